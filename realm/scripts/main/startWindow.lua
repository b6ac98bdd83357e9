-- The first screen: who plays, and where.
local ui = require "ui"
local heroes = require "heroes"
local server = require "server"
local Window = require "window"

local StartWindow = Window.class { layer = 3000 }

function StartWindow:build()
    local content = self.content
    heroes.scenery(false)
    heroes.prepare()
    ui.title(content, "Dawn Realm", 0, 470, 92)
    ui.caption(content, "Three heroes, one fire, and a road into the wide", 0, 392, 26)

    ui.panel(content, 0, -430, 600, 400)
    ui.line(content, "Account", -250, -290, 22, 300, ui.pale)
    self.account = ui.input(content, "Your name here", 0, -335, 500, 60, 20)
    self.account.text = server.account

    ui.card(content, 0, -425, 500, 72, false, function()
        if #server.list == 0 then
            server.askList()
        else
            Window.show("Lua_ServerSelectWindow")
        end
    end)
    self.dot = ui.image(content, "dot", -222, -425, 20, 20, 3)
    self.serverName = ui.line(content, "Looking for servers ...", -195, -425, 26, 300)
    ui.label(content, "Change", 195, -425, 20, ui.gold)

    self.enter = ui.button(content, "Enter", 0, -540, 320, 84, function() self:login() end)

    self:listen("SERVER_CHOSEN", self.showServer)
    self:listen("LOGIN_FAILED", self.failed)
    self:listen("ROLES", self.showRoles)
    if server.chosen then
        self:showServer()
    end
    server.askList()
end

function StartWindow:showServer()
    self.serverName.text = server.chosen.name
    self.dot.colorStr = ui.argb(server.chosen.state == "busy" and 0xffa03c or 0x6ee66a)
end

function StartWindow:login()
    local account = self.account.text:match("^%s*(.-)%s*$")
    if account == "" then
        OperateAlert.show("Please tell us your name first.")
    elseif not server.chosen then
        OperateAlert.show("There is no server to enter yet.")
        server.askList()
    else
        self.enter:setDisableTime(4, 0)
        server.login(account)
    end
end

function StartWindow:failed()
    self.enter:setBtnEnable(true)
end

function StartWindow:showRoles()
    Window.show(#server.roles == 0 and "Lua_CreateRoleWindow" or "Lua_SelectRoleWindow")
    self:close()
end

return StartWindow
