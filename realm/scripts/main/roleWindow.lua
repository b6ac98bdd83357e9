-- The roles of the account: one stands before us, the others wait below.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local RoleWindow = Window.class { layer = 3000 }

local most = 4

function RoleWindow:build()
    local content = self.content
    heroes.scenery(true)
    ui.image(content, "title_band", 0, 600, 560, 76, 1)
    ui.title(content, "Your heroes", 0, 600, 44)
    self.stage = heroes.stage(content, 0, -235)
    self.name = ui.title(content, "", 0, 520, 38)
    self.about = ui.caption(content, "", 0, 474, 24)
    ui.panel(content, 0, -470, 680, 330)
    self.cards = {}
    ui.button(content, "Back", -150, -560, 240, 80, function() self:back() end, 4)
    ui.button(content, "Play", 150, -560, 240, 80, function() self:enter() end)
    self:listen("SELECT_ROLE_BACK", self.back)
    self:listen("ROLES", self.show)
    self:show()
end

function RoleWindow:show()
    if #server.roles == 0 then
        Window.show("Lua_CreateRoleWindow")
        self:close()
        return
    end
    for _, widget in ipairs(self.cards) do
        widget:dispose()
    end
    self.cards = {}
    self.chosen = self.chosen and server.roles[self.chosen] and self.chosen or 1
    for i = 1, most do
        self:card(i, server.roles[i], -246 + (i - 1) * 164)
    end
    local role = server.roles[self.chosen]
    self.name.text = role.name
    self.about.text = ("Level %d  ·  %s"):format(role.level, heroes.careers[role.career].name)
    self.stage:show(role.career, role.sex)
end

function RoleWindow:card(i, role, x)
    local card = ui.card(self.content, x, -410, 152, 150, i == self.chosen, function()
        if role then
            self.chosen = i
            self:show()
        else
            Window.show("Lua_CreateRoleWindow")
            self:close()
        end
    end)
    local face = ui.label(self.content, role and heroes.careers[role.career].name or "+", x, role and -385 or -410, role and 24 or 64, role and ui.gold or ui.dim)
    local name = ui.label(self.content, role and role.name or "", x, -432, 20)
    for _, widget in ipairs { card, face, name } do
        self.cards[#self.cards + 1] = widget
    end
end

function RoleWindow:back()
    LuaUtil.relogin()
end

function RoleWindow:enter()
    OperateAlert.show("The world is not open yet.")
end

return RoleWindow
