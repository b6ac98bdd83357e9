-- A round of tries was in vain: once more, or back to the start? Who says nothing gets another round.
local ui = require "ui"

local ReconnectWindow = require("window").class { isModel = true, showBlackMask = true, setHasBlackMask = true }

function ReconnectWindow:build()
    local content = self.content
    ui.panel(content, 0, 0, 560, 320)
    ui.title(content, "No connection", 0, 90, 38)
    self.text = ui.label(content, "", 0, 20, 28)
    ui.button(content, "Leave", -125, -80, 220, 76, function()
        self:close()
        LuaUtil.relogin()
    end, 4)
    ui.button(content, "Try again", 125, -80, 220, 76, function() self:try() end)
    self.seconds = 10
    self:listen("SECOND", self.count)
    self:count()
end

function ReconnectWindow:count()
    self.text.text = ("The next try begins in %d s."):format(self.seconds)
    if self.seconds == 0 then
        self:try()
    end
    self.seconds = self.seconds - 1
end

function ReconnectWindow:try()
    self:close()
    MsgUtil.callFunc("START_RECONNECT")
end

return ReconnectWindow
