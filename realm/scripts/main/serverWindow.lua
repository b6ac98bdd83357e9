-- All servers, to choose one.
local ui = require "ui"
local server = require "server"

local ServerWindow = require("window").class { layer = 3500, isModel = true, showBlackMask = true, setHasBlackMask = true }

local states = { open = { "Open", 0x6ee66a }, busy = { "Busy", 0xffa03c } }

function ServerWindow:build()
    local content = self.content
    local height = 210 + #server.list * 96
    ui.panel(content, 0, 0, 600, height)
    ui.title(content, "Choose a server", 0, height / 2 - 62, 36)
    ui.image(content, "close_btn", 262, height / 2 - 38, 67, 61, 6):addClickFuntion(function() self:close() end)
    for i, entry in ipairs(server.list) do
        local y = height / 2 - 70 - i * 96
        local state = states[entry.state] or states.open
        ui.card(content, 0, y, 520, 84, entry == server.chosen, function()
            server.choose(entry.sort)
            self:close()
        end)
        ui.image(content, "dot", -225, y, 20, 20, 3).colorStr = ui.argb(state[2])
        ui.line(content, entry.name, -195, y, 28, 280)
        ui.label(content, state[1], 205, y, 22, ui.pale)
    end
end

return ServerWindow
