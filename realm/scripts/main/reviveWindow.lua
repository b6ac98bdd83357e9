-- The own role lies on the ground.
local ui = require "ui"
local later = require "later"
local server = require "server"
local Window = require "window"

local ReviveWindow = Window.class { layer = 4500 }

local village, here, wait = 1, 2, 10

function ReviveWindow:build()
    local content = self.content
    -- The hero can still be seen, and who stands over him.
    content.localPosition = Vector3(0, 330, 0)
    ui.panel(content, 0, 0, 620, 270)
    ui.title(content, "You have fallen", 0, 74, 44)
    ui.button(content, "Wake in safety", -150, -60, 270, 76, function() server.send(10400203, { relive = village }) end)
    local stay = ui.button(content, "Stand up here", 150, -60, 270, 76, function() server.send(10400203, { relive = here }) end, 4)
    stay:setGray(true)
    later(wait, function()
        if self.windowObj then
            stay:setGray(false)
        end
    end)
end

return ReviveWindow
