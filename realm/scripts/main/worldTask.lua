-- What the player is asked to do, on the left: the tasks that he has taken, and the next that somebody gives. A press sends the role there.
local ui = require "ui"
require "errands"
local hunt = require "hunt"
local world = require "world"

local most, distance = 3, 84

-- Each with its number, its row, and how far it is if it was taken.
local function wanted()
    local taken, offered = {}, nil
    for number, task in world.eachTask() do
        if world.tasks[number] then
            taken[#taken + 1] = { number, task, world.tasks[number] }
        elseif not offered and world.isOffered(number, task) then
            offered = { number, task }
        end
    end
    taken[#taken + 1] = offered
    return #taken > 0 and taken or { {} }
end

local function box(place, i)
    local shown
    local y = (1 - i) * distance
    local back = ui.image(place, "xxpzdi", 150, y, 300, 76, 1)
    back.clickScale = false
    back:addClickFuntion(function()
        if shown then
            -- It would turn him round at once.
            if hunt.isOn then
                hunt.set(false)
            end
            c_excuTask(shown)
        else
            ui.tell("Open old chests, hunt, or fly over the village.")
        end
    end)
    local name = ui.line(place, "", 20, y + 16, 21, 264, ui.gold)
    local state = ui.line(place, "", 20, y - 14, 19, 270, ui.cream)
    return function(number, task, open)
        shown = number
        if not number then
            name.text, state.text = "Free to roam", "All tasks are done"
            return
        end
        local isUnderWay = open ~= nil and open.count < open.needed
        name.text = isUnderWay and open.needed > 1 and ("%s  %d / %d"):format(task.name, open.count, open.needed) or task.name
        state.text = isUnderWay and task.hint or ("Talk to %s"):format(getConfigInLua("tb_monster", open and task.taker or task.giver, "name"))
    end
end

return function(window, place)
    local places, boxes = {}, {}
    for i = 1, most do
        places[i] = UICreate.createSceneObject(place)
        boxes[i] = box(places[i], i)
    end
    local function show()
        local tasks = wanted()
        for i = 1, most do
            places[i].active = tasks[i] ~= nil
            if tasks[i] then
                boxes[i](table.unpack(tasks[i]))
            end
        end
    end
    window:listen("TASKS", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(12 - right, top - 190, 0)
    end
end
