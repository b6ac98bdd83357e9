-- All servers, to choose one.
local ui = require "ui"
local server = require "server"

local ServerWindow = require("window").class { layer = 3500, isModel = true, showBlackMask = true, setHasBlackMask = true }

function ServerWindow:build()
    local content = self.content
    local height = 140 + #server.list * 96
    ui.panel(content, 0, 0, 600, height)
    ui.title(content, "Choose a server", 0, height / 2 - 58, 38)
    ui.image(content, "close_btn", 262, height / 2 - 38, 67, 61, 6):addClickFuntion(function() self:close() end)
    for i, entry in ipairs(server.list) do
        local y = height / 2 - 64 - i * 96
        local state = server.stateOf(entry)
        ui.card(content, 0, y, 520, 84, entry == server.chosen, function()
            server.choose(entry.sort)
            self:close()
        end)
        ui.image(content, "dot", -225, y, 20, 20, 3).colorStr = ui.argb(state.color)
        ui.line(content, entry.name, -195, y, 30, 280)
        ui.label(content, state.name, 205, y, 24, ui.pale)
    end
end

return ServerWindow
