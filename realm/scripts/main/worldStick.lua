-- The stick that steers. It rests in the lower left corner, and comes to a finger that drags anywhere on the left half of the screen.
-- On a keyboard the arrows and their neighbours on the left do the same.
local commands = require "commands"
local ui = require "ui"
local Window = require "window"

-- Sides of the screen, as the framework counts.
local left = 1

-- A letter and an arrow for each way, as the player sees it.
local ways = {
    { "W", Window.upKey, 0, 1 }, { "A", Window.leftKey, -1, 0 }, { "S", Window.downKey, 0, -1 }, { "D", Window.rightKey, 1, 0 },
}

local function steerByKeys(window)
    local steers = false
    window:each(function(_, seconds)
        local right, up = 0, 0
        if window:hasKeys() then
            for _, way in ipairs(ways) do
                if UiEvents.isHeld(way[1]:byte()) or UiEvents.isHeld(way[2]) then
                    right, up = right + way[3], up + way[4]
                end
            end
        end
        if right ~= 0 or up ~= 0 then
            steers = true
            local turn = math.rad(Camera.main.object.euler.y)
            local sin, cos = math.sin(turn), math.cos(turn)
            MsgUtil.callFunc("JOYSTICK_MOVE", { pos = Vector3(right * cos + up * sin, up * cos - right * sin, 0), deltaTime = seconds })
        elseif steers then
            steers = false
            MsgUtil.callFunc("JOYSTICK_STOP_MOVE")
        end
    end, FixedUpdateBeat)
end

return function(window, place)
    local area = ui.image(place, "black_bg", 170, 170, 340, 340, 0)
    area.alpha = 0.002
    area.clickScale = false
    local stick = Joystick(place)
    -- At rest it shows where it can be taken.
    stick:setLocation(150, 150)

    -- The finger there that does not turn the camera already; -1 for none.
    local function take()
        local middle = LuaUtil.getValue(commands.interfaceCamera):worldToScreen(window.content.position).x
        local finger = LuaUtil.setValue(commands.findFinger, { type = left, range = middle, isNotOverTouch = true, isNotMoveFingerId = true, isCheckUICollider = false })
        stick:onJoystickDown(math.tointeger(finger))
    end
    local function letGo()
        stick:onMouseUp(nil)
    end
    area:addClickFuntion(take)
    area:addMouseUpFuntion(letGo)

    -- A press on the ground that has become a drag, and its end.
    window:listen("MAP_CLICK", function(_, drags)
        if drags then
            take()
        else
            letGo()
        end
    end)

    steerByKeys(window)

    return function(right, top)
        place.localPosition = Vector3(-right, -top, 0)
    end
end
