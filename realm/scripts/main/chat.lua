-- What players say: to all, or to one. The server sends the own words back, too. voice.lua speaks and listens.
local server = require "server"

local chat = {
    lines = {},   -- the newest last: the entries as they came
}

local most = 40

-- As the framework counts: the channel for all, and what an entry holds.
local toAll, written = 1, 1

-- The list of words that nobody wants to read.
local badWords = 0

local function heard(message)
    for _, entry in ipairs(message.content) do
        -- Some clients send line breaks, for which nobody has room.
        entry.content = LanUtil.GetFilterStr(entry.content:gsub("%c+", " "), badWords)
        chat.lines[#chat.lines + 1] = entry
        if #chat.lines > most then
            table.remove(chat.lines, 1)
        end
    end
    Lua_MsgUtil.callFunc("CHAT")
end

function chat.start()
    server.on(80200002, heard)
    server.on(80200003, heard)
end

-- The player is back at the login.
function chat.forget()
    chat.lines = {}
end

-- Without a person it is for everybody.
function chat.say(words, person)
    if person then
        server.send(10200003, { dst_role_id = person, type = written, wcontent = words })
    else
        server.send(10200002, { channel = toAll, type = written, wcontent = words })
    end
end

-- With whom the player talks there: the other one, where only two hear it.
function chat.partner(entry)
    if entry.target_id ~= 0 and entry.role_id == GlobalVar.roleId then
        return entry.target_id, entry.target_name
    end
    return entry.role_id, entry.name
end

-- Who says it, as it stands before the words.
function chat.speaker(entry)
    if entry.target_id == 0 then
        return entry.name
    end
    return entry.role_id == GlobalVar.roleId and ("To %s"):format(entry.target_name) or ("%s, to you"):format(entry.name)
end

function chat.words(entry)
    return require("voice").isVoice(entry) and ("»  voice, %d s"):format(entry.voice_len) or entry.content
end

return chat
