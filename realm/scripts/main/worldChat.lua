-- What was said last: between the stick and the skills, or above them where it is narrow. A press opens the chat.
local ui = require "ui"
local chat = require "chat"
local Window = require "window"

local shown, fades = 3, 12 -- lines; seconds
local width, most = 372, 80 -- of a line, in units and in letters
local resizeFreely = 2

-- As much of a text as a line holds.
local function short(line, text)
    if line:lastPrintedSize(text).x <= width then
        return text
    end
    local count = math.min(utf8.len(text), most)
    local cut
    repeat
        cut = text:sub(1, utf8.offset(text, count) - 1) .. " ..."
        count = count - 1
    until line:lastPrintedSize(cut).x <= width
    return cut
end

return function(window, place)
    local area = ui.image(place, "xxpzdi", 0, 0, 412, 88, 1)
    area.clickScale = false
    area:addClickFuntion(function() Window.show("Lua_ChatWindow") end)
    local lines = {}
    for i = 1, shown do
        lines[i] = ui.line(place, "", -186, 26 * (2 - i), 18, width)
        lines[i].overflowMethod = resizeFreely
        -- What players write is no markup.
        lines[i].widget.markup = false
    end

    local told = 0
    local function show()
        local first = math.max(0, #chat.lines - shown)
        for i = 1, shown do
            local entry = chat.lines[first + i]
            lines[i].text = entry and short(lines[i], ("%s: %s"):format(chat.speaker(entry), chat.words(entry))) or ""
            lines[i].colorStr = ui.argb(entry and entry.target_id ~= 0 and ui.gold or ui.cream)
        end
        told = 0
    end
    window:listen("CHAT", show)
    window:listen("SECOND", function() told = told + 1 end)
    window:each(function()
        -- The open chat has the same words, and would leave a piece of these beside it.
        place.active = #chat.lines > 0 and told < fades and not WindowMananger.getInstance():isWindowShowing("Lua_ChatWindow")
    end)
    show()

    return function(right, top)
        -- Above the buttons and below the messages of the framework.
        place.localPosition = right < 500 and Vector3(212 - right, 429 - top, 0) or Vector3(0, 56 - top, 0)
    end
end
