-- Voices in the chat: voice.begin() while the player holds a button, voice.send() when he lets go, voice.play(entry) to hear one.
local commands = require "commands"
local server = require "server"

local voice = {}

-- Kinds of entries and channels, as the framework counts.
local toAll, spoken = 1, 2

-- All clients must agree on these, since they don't travel with the sound.
local frequency, channels = 8000, 1
local longest = 30

local recorder = ChatRecordSound.getInstance()
local clip, began

local function now()
    return LuaUtil.getValue(commands.seconds)
end

-- False when nothing here can hear the player.
function voice.begin()
    clip = recorder:DevicesLength() > 0 and LuaUtil.setValue(commands.record, { index = 0, loop = false, max = longest, frequency = frequency }) or nil
    began = now()
    return clip ~= nil
end

-- Forgets what was said.
function voice.cancel()
    recorder:DevicesEnd(false, 0)
    clip = nil
end

-- False when it was too short to say anything.
function voice.send()
    local said, seconds = clip, now() - began
    voice.cancel()
    if not said or seconds < 0.5 then
        return false
    end
    server.send(10200002, {
        channel = toAll,
        type = spoken,
        voice_len = math.min(math.ceil(seconds), longest),
        vcontent = LuaUtil.setValue(commands.packVoice, said),
    })
    return true
end

function voice.isVoice(entry)
    return entry.type == spoken
end

-- Entries of the chat only carry the number of their voice; the server sends the sound when we ask.
function voice.play(entry)
    server.send(10200006, { channel = entry.channel, voice_id = entry.voice_id })
end

function voice.start()
    server.on(50200006, function(message)
        if #message.content == 0 then
            OperateAlert.show("That is too long ago.")
            return
        end
        local heard = LuaUtil.setValue(commands.unpackVoice, { code = message.content, channel = channels, frequency = frequency })
        -- The music is silent meanwhile, so nobody may name a longer time.
        LuaUtil.setValue(commands.playVoice, { test = heard, voiceLength = math.min(message.voice_length, longest) })
    end)
end

return voice
