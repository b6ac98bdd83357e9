-- The stick that steers. It rests in the lower left corner, and comes to a finger that drags anywhere on the left half of the screen.
local ui = require "ui"

-- Sides of the screen, as the framework counts.
local left = 1

return function(window, place)
    local area = ui.image(place, "black_bg", 170, 170, 340, 340, 0)
    area.alpha = 0.002
    area.clickScale = false
    local stick = Joystick(place)
    -- At rest it shows where it can be taken.
    stick:setLocation(150, 150)

    -- The finger there that does not turn the camera already; -1 for none.
    local function take()
        local middle = LuaUtil.getValue(50):worldToScreen(window.content.position).x
        local finger = LuaUtil.setValue(186, { type = left, range = middle, isNotOverTouch = true, isNotMoveFingerId = true, isCheckUICollider = false })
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

    return function(right, top)
        place.localPosition = Vector3(-right, -top, 0)
    end
end
