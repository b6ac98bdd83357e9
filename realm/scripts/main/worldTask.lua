-- What the player is asked to do next, on the left. A press sends the role there.
local ui = require "ui"
local errands = require "errands"
local world = require "world"

-- The first task that is not done: its number and row, and how far it is if it was taken.
local function next()
    for number, task in ipairs(require "task") do
        if world.tasks[number] or not world.finished[number] then
            return number, task, world.tasks[number]
        end
    end
end

return function(window, place)
    local shown
    local back = ui.image(place, "xxpzdi", 150, 0, 300, 76, 1)
    back.clickScale = false
    back:addClickFuntion(function() errands.press(shown) end)
    local name = ui.line(place, "", 20, 16, 21, 264, ui.gold)
    local state = ui.line(place, "", 20, -14, 19, 270, ui.cream)

    local function show()
        local number, task, open = next()
        shown, place.active = number, number ~= nil
        if not number then
            return
        end
        local isUnderWay = open ~= nil and open.count < open.needed
        name.text = isUnderWay and open.needed > 1 and ("%s  %d / %d"):format(task.name, open.count, open.needed) or task.name
        state.text = isUnderWay and task.hint or ("Talk to %s"):format(getConfigInLua("tb_monster", open and task.taker or task.giver, "name"))
    end
    window:listen("TASKS", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(12 - right, top - 190, 0)
    end
end
