-- Small buttons along the right edge, for windows and other things to do. Each has a letter on the keyboard. One line each:
-- what it is called, its picture and its letter, and what it does.
local ui = require "ui"
local Window = require "window"

local entries = {
    { "Chat", "icon_chat", "T", function() Window.hide "Lua_TalkWindow" Window.hide "Lua_HeroWindow" Window.toggle "Lua_ChatWindow" end },
    { "Settings", "icon_settings", "O", function() Window.show "Lua_SettingsWindow" end },
}

return function(window, place)
    local keys = {}
    for i, entry in ipairs(entries) do
        local made = ui.button(place, "", 0, -(i - 1) * 92, 72, 72, entry[4], 10)
        ui.image(made.mainContent, entry[2], 0, 6, 36, 36, 6).clickScale = false
        ui.caption(made.mainContent, entry[1], 0, -32, 18)
        ui.key(made.mainContent, entry[3], 28, 26)
        keys[entry[3]:byte()] = entry[4]
    end
    window:keys(keys)

    return function(right, top)
        -- Below the target's life, where that stands at the edge.
        place.localPosition = Vector3(right - 50, top - (right < 500 and 150 or 60), 0)
    end
end
