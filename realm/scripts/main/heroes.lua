-- The kinds of heroes, and a stage on which one stands and can be turned by hand.
local ui = require "ui"
local kinds = require("kinds").thing
local later = require "later"

local heroes = {
    careers = {
        { name = "Knight", about = "Stands in front, and does not move aside" },
        { name = "Mage", about = "Asks the fire politely, and it answers" },
        { name = "Archer", about = "Sees far, and is gone before you look back" },
    },
}

local crowd, meadow = "/images/loading/login_bg.jpg", "/images/loading/meadow.jpg"

-- Puts the village behind a window: with three heroes around the fire, or empty.
function heroes.scenery(window, empty)
    MsgUtil.callFunc("LOGIN_BG_CHANGE", empty and meadow or crowd)
    -- The picture stands still, but its fire burns, wherever the shape of the screen puts it. Effects are drawn above a widget:
    -- this one under all others, which nobody sees.
    local ground = ui.image(window.content, "glow", 0, 0, 10, 10, -5)
    ground.alpha = 0
    local fire = UICreate.createUIEffect(window.content, "/model/fire", "fire", 0, 0)
    fire:SetRenderQueue(ground, 1, 2)
    window:resized(function(width, height)
        local size = math.max(width / 2048, height / 1152)
        fire:setLocation(77 * size, (empty and -122 or -84) * size)
        fire:setSacle(110 * size, 110 * size, 110 * size)
    end)
end

-- Fetches what the next windows show while the player still types.
function heroes.prepare()
    local picture, model, atlas = 1, 2, 6
    local function fetch(kind, url, seconds)
        LoadManagerLua.Load({ fileType = kind, url = url }, 1, seconds or 300, false, 0, 0)
    end
    -- The frame of the confirm box stays for the whole game, or the box would stand there without it at first.
    fetch(atlas, "/uiatlas/bigimage2.ab", 1e6)
    fetch(atlas, "/uiatlas/autoUpdate.ab", 1e6)
    fetch(picture, meadow)
    fetch(model, "/effects/appearance.ab")
    for career, weapon in ipairs { "sword", "staff", "bow" } do
        fetch(model, ("/model/clothes_%d1.ab"):format(career))
        fetch(model, ("/model/clothes_%d2.ab"):format(career))
        fetch(model, ("/model/%s.ab"):format(weapon))
    end
end

-- For one who stands in a window, on foot. He wears nothing yet.
function heroes.figure(career, sex, level)
    local data = UsData()
    data.kind, data.career, data.gender, data.lvl, data.hp, data.maxHp = kinds.player, career, sex, level, 1, 1
    data.dir, data.IsUI, data.mustShow, data.isShowName = 90, true, true, false
    return data
end

-- What heroes can do, as their models know it, and the seconds for which they greet.
local stand, greet, greeting = 0, 121, 1.5

local Stage = {}
Stage.__index = Stage

function heroes.stage(window, x, y)
    local parent = window.content
    local stage = setmetatable({ parent = parent, place = Vector3(x, y, 0), model = ModelPlayer() }, Stage)
    stage.shadow = ui.image(parent, "shadow_spot", x, y, 360, 100, -1)
    stage.light = UICreate.createUIEffect(parent, nil, nil, x, y + 300)
    stage.light:setSacle(300, 300, 300)
    window.listening[#window.listening + 1] = function() stage.model:dispose() end
    return stage
end

-- role: one of the server's list, with what he wears. One who is still to be made has only a career and a sex.
function Stage:show(role)
    local who = role.role_id or role.career * 10 + role.sex
    if self.who == who then
        return
    end
    self.who = who
    local data = heroes.figure(role.career, role.sex, role.level or 1)
    data.clothes_id = role.clothes ~= 0 and role.clothes or require("career")[role.career].clothes[role.sex]
    data.weapon_id = role.weapon or 0
    data.wingId, data.cloakId, data.fashionHeadId = role.wing or 0, role.cloak or 0, role.fashion_head or 0
    data.faqiId, data.fairyId, data.spoorId = role.mw_shape or 0, role.fairy_shape or 0, role.spoor_shape or 0
    self.model:addLuaLoadedCallBack(nil, function()
        self.model:setAction(greet)
        later(greeting, function()
            if self.who == who then
                self.model:setAction(stand)
            end
        end)
    end)
    self.model:init(self.parent, self.place, Vector3(0, 180, 0), data, nil, 320)
    self.model:setRotEnable(true, 0, 300, 420, 640, 1)
    self.model:SetRenderQueue(self.shadow, 1, 2)
    self.light:setUrl("/effects/appearance", "appearance")
    self.light:SetRenderQueue(self.shadow, 4, 2)
end

return heroes
