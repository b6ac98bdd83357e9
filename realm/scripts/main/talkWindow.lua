-- Somebody of the realm talks: about a task, or the weather.
local ui = require "ui"
local server = require "server"
local world = require "world"
local Window = require "window"

local TalkWindow = Window.class { layer = 3500 }

function TalkWindow:build(person)
    local number, task, state = world.taskOf(person)
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, 0, 680, 300)
    ui.label(desk, getConfigInLua("tb_monster", person, "name"), 0, 112, 30, ui.gold, 620)
    local text = ui.line(desk, state == "done" and task.done or task and task.text or "A fine day. Keep your boots dry.", -310, 62, 26, 620, ui.cream)
    text.overflowMethod = 3
    ui.button(desk, task and "Later" or "Farewell", task and -150 or 0, -98, 240, 72, function() self:close() end, 4)
    if task then
        ui.button(desk, state == "done" and "Thank you" or "I will", 150, -98, 240, 72, function()
            server.send(state == "done" and 11400328 or 11400326, { task_id = number })
            self:close()
        end)
    end
    self:resized(function(width, height)
        local size = width > 1000 and 1.35 or 1
        desk.localScale = Vector3(size, size, 1)
        desk.localPosition = Vector3(0, 190 * size - height / 2, 0)
    end)
end

return TalkWindow
