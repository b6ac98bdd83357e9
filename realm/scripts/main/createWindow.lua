-- A new hero: what he is, how he looks, and his name.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local CreateWindow = Window.class { layer = 3000 }

function CreateWindow:build()
    local content = self.content
    self.career, self.sex = 1, 1
    heroes.scenery(true)
    ui.image(content, "title_band", 0, 600, 560, 76, 1)
    ui.title(content, "A new hero", 0, 600, 44)
    self.stage = heroes.stage(content, 0, -235)
    self.about = ui.caption(content, "", 0, 520, 24)

    ui.panel(content, 0, -480, 680, 380)
    self.careers, self.sexes = {}, {}
    for i, career in ipairs(heroes.careers) do
        self.careers[i] = ui.button(content, career.name, (i - 2) * 214, -350, 200, 64, function() self:choose(i, self.sex) end)
    end
    for i, name in ipairs { "He", "She" } do
        self.sexes[i] = ui.button(content, name, 136 + (i - 1) * 122, -432, 114, 56, function() self:choose(self.career, i) end)
    end
    self.name = ui.input(content, "Name", -164, -432, 300, 60, 14)
    ui.button(content, "?", 32, -432, 72, 56, function() server.askName(self.sex) end, 4)

    ui.button(content, "Back", -150, -560, 240, 80, function() self:back() end, 4)
    self.create = ui.button(content, "Create", 150, -560, 240, 80, function() self:finish() end)

    self:listen("CREATE_ROLE_BACK", self.back)
    self:listen("ROLE_NAME", function(_, name) self.name.text = name end)
    self:listen("ROLE_CREATED", self.answered)
    self:listen("ROLES", self.arrived)
    self:choose(1, 1)
    server.askName(self.sex)
end

function CreateWindow:choose(career, sex)
    self.career, self.sex = career, sex
    for i, button in ipairs(self.careers) do
        button:setStyle(i == career and 1 or 4)
    end
    for i, button in ipairs(self.sexes) do
        button:setStyle(i == sex and 1 or 4)
    end
    self.about.text = heroes.careers[career].about
    self.stage:show(career, sex)
end

-- The server has the last word; this only spares the player the way.
function CreateWindow:finish()
    local name = self.name.text:match("^%s*(.-)%s*$")
    if utf8.len(name) < 2 then
        OperateAlert.show("A name has at least two letters.")
        return
    end
    self.create:setDisableTime(2, 0)
    server.createRole(name, self.career, self.sex)
end

function CreateWindow:answered(created)
    self.created = created
end

function CreateWindow:arrived()
    if self.created then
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
