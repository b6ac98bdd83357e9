-- Somebody of the realm talks: about a task, or the weather. Whoever has more to say goes on.
local ui = require "ui"
local camera = require "camera"
local distance = require "distance"
local server = require "server"
local world = require "world"
local Window = require "window"

local TalkWindow = Window.class { layer = 3500 }

local accept, finish = 11400326, 11400328

-- In map units: whoever is further away has walked off.
local earshot = 900

function TalkWindow:build(person)
    self.person = person
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, 0, 680, 300)
    ui.label(desk, getConfigInLua("tb_monster", person, "name"), 0, 112, 30, ui.gold, 620)
    -- Long texts grow downwards, away from the name.
    self.text = ui.line(desk, "", -310, 79, 26, 620, ui.cream)
    self.text.pivot = 0
    self.text.overflowMethod = 3
    self.leave = ui.button(desk, "", 0, -98, 240, 72, function() self:close() end, 4)
    self.answer = ui.button(desk, "", 150, -98, 240, 72, function() self:reply() end)
    self:keys { [Window.enterKey] = function() self:reply() end }
    self:listen("TASKS", self.goOn)
    local isSeen = false
    self:each(function()
        local role, speaker = ThingUtil.instance:getThingById(GlobalVar.roleId), ThingUtil.instance:getThingById(person)
        if not (role and speaker) then
            return
        end
        if distance(role, speaker) > earshot then
            self:close()
        elseif not isSeen then
            isSeen = true
            camera.showBoth(role, speaker)
        end
    end)
    self:show()
    self:resized(function(width, height)
        local size = width > 1000 and 1.35 or 1
        desk.localScale = Vector3(size, size, 1)
        desk.localPosition = Vector3(0, 190 * size - height / 2, 0)
    end)
end

function TalkWindow:show()
    self.number, self.task, self.state = world.taskOf(self.person)
    local task, isDone = self.task, self.state == "done"
    self.text.text = task and (isDone and task.done or task.text) or getConfigInLua("tb_monster", self.person, "words") or "A fine day. Keep your boots dry."
    self.leave.label = task and "Later" or "Farewell"
    self.leave:setLocation(task and -150 or 0, -98)
    self.answer.label = isDone and "Thank you" or "I will"
    self.answer:setEnable(task ~= nil)
end

function TalkWindow:reply()
    if self.task then
        server.send(self.state == "done" and finish or accept, { task_id = self.number })
    else
        self:close()
    end
end

function TalkWindow:goOn()
    if world.taskOf(self.person) then
        self:show()
    else
        self:close()
    end
end

return TalkWindow
