-- The first screen: who plays, and where.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local StartWindow = Window.class { layer = 3000 }

function StartWindow:build()
    local content = self.content
    heroes.scenery(self, false)
    heroes.prepare()
    local head = self:headline()
    ui.title(head, "Dawn Realm", 0, 560, 104)
    ui.caption(head, "Three heroes, one fire, and a road into the wide world", 0, 476, 32)

    local desk = self:desk(-430, 600, 430, 330)
    ui.line(desk, "Account", -250, 162, 24, 300, ui.pale)
    self.account = ui.input(desk, "Your name here", 0, 115, 500, 60, 20, function() self:login() end)
    self.account.text = server.account
    -- Whoever types has read what was missing.
    self.account:addValueChangeFuntion(self, function() self:tell("") end)

    ui.card(desk, 0, 25, 500, 72, false, function()
        if #server.list == 0 then
            self.serverName.text = "Looking for servers ..."
            server.askList()
        else
            Window.show("Lua_ServerSelectWindow")
        end
    end)
    self.dot = ui.image(desk, "dot", -222, 25, 20, 20, 3)
    self.serverName = ui.line(desk, "Looking for servers ...", -195, 25, 28, 300)
    ui.label(desk, "Change", 195, 25, 24, ui.gold)

    self.enter = ui.button(desk, "Enter", 0, -88, 320, 84, function() self:login() end)

    self.notice = ui.label(desk, server.notice, 0, -165, 24, 0xffb49a, 540)
    -- Typing and the enter key are all that it takes, also after a box was in between.
    self:focus()
    self:listen("WINDOW_CLOSED", self.focus)
    self:keys { [Window.enterKey] = function() self:login() end }

    self:listen("SERVER_CHOSEN", self.showServer)
    self:listen("NO_SERVERS", function()
        self:showServer()
        self.askAgain = 5
    end)
    self:listen("SECOND", function()
        self.askAgain = self.askAgain and self.askAgain - 1
        if self.askAgain == 0 then
            server.askList()
        end
    end)
    self:listen("LOGIN_FAILED", self.failed)
    self:listen("ROLES", self.showRoles)
    if server.chosen then
        self:showServer()
    end
    server.askList()
    if server.returns then
        server.returns = false
        self:login()
    end
end

function StartWindow:focus()
    if self.content then
        self.account.mainContent:get(UiInput):focus()
    end
end

-- Stands there until the player does something about it.
function StartWindow:tell(text)
    server.notice = text
    self.notice.text = text
end

function StartWindow:showServer()
    self.notice.text = server.notice
    local chosen = server.chosen or { name = "No server answers", state = "closed" }
    self.serverName.text = chosen.name
    self.dot.colorStr = ui.argb(server.stateOf(chosen).color)
end

function StartWindow:login()
    local account = ui.trim(self.account.text)
    if account == "" then
        self:tell("Please tell us your name first.")
        self:focus()
    elseif not server.chosen then
        self:tell("There is no server to enter yet.")
        server.askList()
    else
        self:tell("")
        self.enter:setBtnEnable(false)
        self.enter.label = "One moment ..."
        server.login(account)
    end
end

function StartWindow:failed()
    self.enter:setBtnEnable(true)
    self.enter.label = "Enter"
    self:showServer()
    self:focus()
end

function StartWindow:showRoles()
    Window.show(#server.roles == 0 and "Lua_CreateRoleWindow" or "Lua_SelectRoleWindow")
    self:close()
end

return StartWindow
