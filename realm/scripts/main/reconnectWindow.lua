-- A round of tries was in vain: once more, or back to the start?
local ui = require "ui"

local ReconnectWindow = require("window").class { layer = 5500, isModel = true, showBlackMask = true, setHasBlackMask = true }

function ReconnectWindow:build()
    local content = self.content
    ui.panel(content, 0, 0, 560, 320)
    ui.title(content, "No connection", 0, 90, 36)
    ui.label(content, "The server does not answer.", 0, 25, 26)
    ui.button(content, "Leave", -125, -80, 220, 76, function()
        self:close()
        LuaUtil.relogin()
    end, 4)
    ui.button(content, "Try again", 125, -80, 220, 76, function()
        self:close()
        MsgUtil.callFunc("START_RECONNECT")
    end)
end

return ReconnectWindow
