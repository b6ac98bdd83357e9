-- While the framework tries to get the connection back.
local ui = require "ui"

local ReconnectingWindow = require("window").class { isModel = true, showBlackMask = true, setHasBlackMask = true }

function ReconnectingWindow:build()
    ui.panel(self.content, 0, 0, 440, 250)
    self.spinner = ui.image(self.content, "spinner", 0, 30, 96, 96, 3)
    ui.label(self.content, "Looking for the server ...", 0, -60, 28)
    LuaUtil.fluxOper(4, self.spinner.mainContent, LuaUtil.Hash("z", -360 * 60, "time", 60, "easetype", "linear", "islocal", true))
end

return ReconnectingWindow
