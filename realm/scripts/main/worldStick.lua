-- The stick that steers, in the lower left corner. It stands where the finger comes down.
local ui = require "ui"

return function(window, place)
    local area = ui.image(place, "black_bg", 170, 170, 340, 340, 0)
    area.alpha = 0.002
    area.clickScale = false
    local stick = Joystick(place)
    -- At rest it shows where it can be taken.
    stick:setLocation(150, 150)
    area:addClickFuntion(function()
        -- The touch on this part of the screen, or the mouse.
        local finger = LuaUtil.setValue(186, { type = 0, range = 0, isNotOverTouch = true, isNotMoveFingerId = true, isCheckUICollider = false })
        stick:onJoystickDown(finger and finger >= 0 and math.tointeger(finger) or 0)
    end)
    area:addMouseUpFuntion(function(thing) stick:onMouseUp(thing) end)

    return function(right, top)
        place.localPosition = Vector3(-right, -top, 0)
    end
end
