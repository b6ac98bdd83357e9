-- Whom the player has chosen, at the top.
local ui = require "ui"

return function(window, place)
    ui.panel(place, 0, 0, 300, 70)
    local name = ui.label(place, "", 0, 11, 22, ui.cream, 270)
    local bar = ui.life(window, place, -130, -17, 260, 14)
    local most = 1

    local function choose(_, data)
        place.active = data ~= nil
        if data then
            most = math.max(1, data.maxHp)
            name.text = ("%s  ·  %d"):format(data.nickname, data.lvl)
            bar:set(data.hp / most, true)
        end
    end
    window:listen("TARGET", choose)
    window:listen("TARGET_LIFE", function(_, life) bar:set(life / most) end)
    choose()

    return function(right, top)
        -- On a narrow screen the own values need the room beside it.
        place.localPosition = right < 500 and Vector3(right - 162, top - 48, 0) or Vector3(0, top - 48, 0)
    end
end
