-- What the player is asked to do next, on the left.
local ui = require "ui"
local world = require "world"
local errands = require "errands"

return function(window, place)
    local shown
    -- A press sends the role there.
    local back = ui.image(place, "xxpzdi", 150, 0, 300, 76, 1)
    back.clickScale = false
    back:addClickFuntion(function() errands.press(shown) end)
    local name = ui.line(place, "", 20, 16, 21, 264, ui.gold)
    local state = ui.line(place, "", 20, -14, 19, 264, ui.cream)

    local function show()
        local known = require "task"
        for number, task in ipairs(known) do
            local open = world.tasks[number]
            if open or not world.finished[number] then
                local person = getConfigInLua("tb_monster", open and task.taker or task.giver, "name")
                name.text = task.name
                state.text = open and open.count < open.needed and ("%d of %d"):format(open.count, open.needed) or ("Talk to %s"):format(person)
                place.active, shown = true, number
                return
            end
        end
        place.active = false
    end
    window:listen("TASKS", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(12 - right, top - 190, 0)
    end
end
