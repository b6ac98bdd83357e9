-- What the player has chosen for his device, by the framework's names. It lasts. How finely the game is drawn stands in quality.lua.
local commands = require "commands"

local settings = {}

local player = PlayerData.getInstance()

-- What must happen besides, when a setting changes.
local effects = {
    MUSIC_VOLUME = function() LuaUtil.setValue(commands.applyMusicVolume) end,
    HIGHT_FRAME_COUNT_1 = function(frames) LuaUtil.setValue(commands.setFrameRate, frames) end,
    SHOW_FPS = function(isOn)
        if isOn == 1 then
            MsgUtil.callFunc("SHOW_FPS")
        end
        local counter = LuaUtil.getValue(commands.frameCounter)
        if counter then
            counter.enabled = isOn == 1
        end
    end,
}

-- Where ours differs from the framework's, until somebody chooses.
local usual = { HIGHT_FRAME_COUNT_1 = 60, SHOW_FPS = 0 }

function settings.get(name)
    return math.tointeger(LuaUtil.setValue(commands.readNumber, { key = name, defaultValue = usual[name] or player:getSettingValue(name) }))
end

function settings.set(name, value)
    player:setSettingValue(name, value)
    LuaUtil.setValue(commands.keepNumber, { key = name, value = value })
    LuaUtil.setValue(commands.writeKept)
    if effects[name] then
        effects[name](value)
    end
end

function settings.start()
    effects.HIGHT_FRAME_COUNT_1(settings.get("HIGHT_FRAME_COUNT_1"))
    effects.SHOW_FPS(settings.get("SHOW_FPS"))
end

return settings
