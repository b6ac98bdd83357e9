-- The kinds of heroes, and a stage on which one stands and can be turned by hand.
local ui = require "ui"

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
    for career in ipairs(heroes.careers) do
        fetch(model, ("/model/hero_%d1.ab"):format(career))
        fetch(model, ("/model/hero_%d2.ab"):format(career))
    end
end

-- What heroes can do, as their models know it.
local stand, greet = 0, 121

local Stage = {}
Stage.__index = Stage

function heroes.stage(parent, x, y)
    local stage = setmetatable({}, Stage)
    stage.shadow = ui.image(parent, "shadow_spot", x, y, 360, 100, -1)
    stage.effect = UICreate.createUIEffect(parent, nil, nil, x, y)
    stage.effect:setSacle(320, 320, 320)
    stage.effect:setRot(0, 180, 0)
    stage.effect:setRotEnable(true, 100 + x, 300 + y, 420, 640, 1)
    stage.light = UICreate.createUIEffect(parent, nil, nil, x, y + 300)
    stage.light:setSacle(300, 300, 300)
    return stage
end

function Stage:show(career, sex)
    local model = ("hero_%d%d"):format(career, sex)
    if self.model ~= model then
        self.model = model
        self.effect:setUrl("/model/" .. model, model)
        self.effect:setAction(stand, greet)
        self.effect:SetRenderQueue(self.shadow, 1, 2)
        self.light:setUrl("/effects/appearance", "appearance")
        self.light:SetRenderQueue(self.shadow, 4, 2)
    end
end

return heroes
