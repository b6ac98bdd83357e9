-- How finely the game is drawn: 0 low, 1 medium, 2 high. Low also leaves the hero a plain round shadow and the maps their simplest
-- effects. What the player chooses here counts again at the next start.
local commands = require "commands"

local quality = {}

local finest = 2
-- The share of the maps' effects that each level shows, in percent.
local effects = { [0] = 33, [1] = 66, [finest] = 100 }

function quality.set(level)
    LuaUtil.setValue(commands.setQuality, level)
    PlayerData.getInstance():setSettingValue("QUALITY_NUM", effects[level])
    LuaUtil.getValue(commands.showMapEffects)
    MsgUtil.callFunc(level > 0 and "SHADOW_ON" or "SHADOW_OFF")
    LuaUtil.setValue(commands.keepNumber, { key = "QUALITY_NUM", value = effects[level] })
    LuaUtil.setValue(commands.keepNumber, { key = "SHADOW_STATUS", value = level > 0 and 1 or 0 })
    LuaUtil.setValue(commands.writeKept)
end

function quality.level()
    return LuaUtil.setValue(commands.quality)
end

-- The level of the last time.
function quality.start()
    local chosen = LuaUtil.setValue(commands.readNumber, { key = "QUALITY_NUM", defaultValue = effects[finest] })
    for level = 0, finest do
        if effects[level] == chosen then
            LuaUtil.setValue(commands.setQuality, level)
        end
    end
end

return quality
