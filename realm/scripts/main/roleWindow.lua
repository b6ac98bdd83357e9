-- The roles of the account: one stands before us, the others wait below.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local RoleWindow = Window.class { layer = 3000 }

local most = 4

function RoleWindow:build()
    local content = self.content
    heroes.scenery(self, true)
    local head = self:headline()
    ui.image(head, "title_band", 0, 632, 560, 76, 1)
    ui.title(head, "Your heroes", 0, 632, 48)
    self.stage = heroes.stage(self, 0, -235)
    self.name = ui.title(head, "", 0, 556, 46)
    self.about = ui.caption(head, "", 0, 502, 30)
    self.panel = self:desk(-466, 680, 336)
    self.cards = {}
    ui.button(self.panel, "Back", -218, -96, 190, 80, function() self:back() end, 4)
    ui.button(self.panel, "Delete", 0, -96, 190, 80, function() self:remove() end, 4)
    ui.button(self.panel, "Play", 218, -96, 190, 80, function() self:enter() end)
    self:keys {
        [Window.leftKey] = function() self:choose(server.hero - 1) end,
        [Window.rightKey] = function() self:choose(server.hero + 1) end,
        [Window.enterKey] = function() self:enter() end,
    }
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
    for i = 1, most do
        self:card(i, server.roles[i], -234 + (i - 1) * 156)
    end
    local role = server.roles[server.hero]
    self.name.text = role.name
    self.about.text = ("Level %d  ·  %s"):format(role.level, heroes.careers[role.career].name)
    self.stage:show(role)
end

-- A hero, or a free place for another one.
function RoleWindow:card(i, role, x)
    local function add(widget)
        self.cards[#self.cards + 1] = widget
    end
    add(ui.card(self.panel, x, 60, 144, 160, i == server.hero, function()
        if role then
            self:choose(i)
        else
            Window.show("Lua_CreateRoleWindow")
            self:close()
        end
    end))
    if role then
        add(ui.label(self.panel, heroes.careers[role.career].name, x, 86, 26, ui.gold, 120))
        add(ui.label(self.panel, role.name, x, 36, 24, ui.cream, 120))
    else
        add(ui.label(self.panel, "+", x, 60, 64, ui.dim))
    end
end

function RoleWindow:choose(number)
    if server.roles[number] then
        server.hero = number
        self:show()
    end
end

function RoleWindow:remove()
    local role = server.roles[server.hero]
    local question = TipsData()
    question.des = ("%s would leave the realm for good. Do you want that?"):format(role.name)
    question.subName = "Delete"
    question.onSubClick = function() server.removeRole(role) end
    Window.show("TipsWindow", question)
end

function RoleWindow:back()
    LuaUtil.relogin()
end

function RoleWindow:enter()
    -- Over a slow line a player presses twice.
    if not server.playing then
        server.enter(server.roles[server.hero].role_id)
    end
end

return RoleWindow
