-- Small buttons along the right edge, for windows and other things to do. Each has a letter on the keyboard. One line each:
-- what stands on it, its letter, and what it does.
local ui = require "ui"
local Window = require "window"

local entries = {
    { "Chat", "T", function() Window.show "Lua_ChatWindow" end },
    { "Settings", "O", function() Window.show "Lua_SettingsWindow" end },
}

return function(window, place)
    local keys = {}
    for i, entry in ipairs(entries) do
        local made = ui.button(place, entry[1], 0, -(i - 1) * 78, 72, 72, entry[3], 10)
        made.fontSize = 15
        ui.caption(made.mainContent, entry[2], 0, -22, 13)
        keys[entry[2]:byte()] = entry[3]
    end
    window:keys(keys)

    return function(right, top)
        -- Below the target's life, where that stands at the edge.
        place.localPosition = Vector3(right - 50, top - (right < 500 and 150 or 60), 0)
    end
end
