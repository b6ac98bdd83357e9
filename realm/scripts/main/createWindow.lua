-- A new hero: what he is, how he looks, and his name.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local CreateWindow = Window.class { layer = 3000 }

-- Why the server takes no hero of this name.
local refusals = {
    [2001] = "Somebody else bears this name already.",
    [2002] = "This name can't be used.",
    [2003] = "This account has no room for another hero.",
    [2004] = "The server could not save this hero.",
}

function CreateWindow:build()
    local content = self.content
    self.known = #server.roles
    heroes.scenery(self, true)
    local head = self:headline()
    ui.image(head, "title_band", 0, 632, 560, 76, 1)
    ui.title(head, "A new hero", 0, 632, 48)
    self.stage = heroes.stage(self, 0, -235)
    self.about = ui.caption(head, "", 0, 556, 32)

    local desk = self:desk(-466, 680, 336)
    self.careers, self.sexes = {}, {}
    for i, career in ipairs(heroes.careers) do
        self.careers[i] = ui.button(desk, career.name, (i - 2) * 214, 108, 200, 64, function() self:choose(i, self.sex) end)
    end
    for i, name in ipairs { "He", "She" } do
        self.sexes[i] = ui.button(desk, name, 136 + (i - 1) * 122, 22, 114, 60, function() self:choose(self.career, i) end)
    end
    self.name = ui.input(desk, "Name", -164, 22, 300, 60, 14, function() self:finish() end)
    self.name:addValueChangeFuntion(self, function() self.notice.text = "" end)
    ui.button(desk, "", 32, 22, 72, 60, function() server.askName(self.sex) end, 4)
    ui.image(desk, "dice", 32, 24, 36, 36, 6)

    ui.button(desk, "Back", -150, -96, 240, 80, function() self:back() end, 4)
    self.create = ui.button(desk, "Create", 150, -96, 240, 80, function() self:finish() end)

    self.notice = ui.label(desk, "", 0, -32, 24, 0xffb49a, 620)

    self:keys {
        [Window.leftKey] = function() self:choose((self.career - 2) % #heroes.careers + 1, self.sex) end,
        [Window.rightKey] = function() self:choose(self.career % #heroes.careers + 1, self.sex) end,
        [Window.enterKey] = function() self:finish() end,
    }
    self:listen("CREATE_ROLE_BACK", self.back)
    self:listen("ROLE_NAME", self.suggest)
    self:listen("ROLE_REFUSED", self.refused)
    self:listen("ROLES", self.goOn)
    self:choose(1, 1)
    server.askName(1)
end

function CreateWindow:choose(career, sex)
    -- A name that we have suggested changes with him or her; one of the player's own stays.
    if self.sex and self.sex ~= sex and self.name.text == self.suggested then
        server.askName(sex)
    end
    self.career, self.sex = career, sex
    for i, button in ipairs(self.careers) do
        button:setStyle(i == career and 1 or 4)
    end
    for i, button in ipairs(self.sexes) do
        button:setStyle(i == sex and 1 or 4)
    end
    self.about.text = heroes.careers[career].about
    self.stage:show { career = career, sex = sex }
end

function CreateWindow:suggest(name)
    self.suggested, self.name.text = name, name
end

-- The server has the last word; this only spares the player the way.
function CreateWindow:finish()
    local name = ui.trim(self.name.text)
    if utf8.len(name) < 2 then
        self.notice.text = "A name has at least two letters."
        return
    end
    self.notice.text = ""
    self.create:setBtnEnable(false)
    server.createRole(name, self.career, self.sex)
end

-- The player may try once more.
function CreateWindow:refused(code)
    self.create:setBtnEnable(true)
    self.notice.text = refusals[code] or ("The server refuses this hero (%d)."):format(code)
end

function CreateWindow:goOn()
    self.create:setBtnEnable(true)
    if #server.roles > self.known then
        server.hero = #server.roles
        Window.show("Lua_SelectRoleWindow")
        self:close()
    end
end

function CreateWindow:back()
    if #server.roles > 0 then
        Window.show("Lua_SelectRoleWindow")
        self:close()
    else
        LuaUtil.relogin()
    end
end

return CreateWindow
