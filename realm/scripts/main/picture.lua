-- What happens to the whole picture: a wave runs over it at a new level, and it glows when the hero lets his anger loose.
local commands = require "commands"
local later = require "later"

local wave, waveLasts, glowLasts = 2, 2.5, 1.2 -- seconds
local anger = 0

MsgUtil.addEventListener("PLAYER_LEVEL_UP", function()
    MsgUtil.callFunc("ADD_POST_EFFECT", wave)
    later(waveLasts, function() MsgUtil.callFunc("REMOVE_POST_EFFECT", wave) end)
end)

-- Only a skill makes it less.
MsgUtil.addEventListener("ANGRY_CHANGE", function()
    local before = anger
    anger = PlayerData.getInstance().data.angry
    if anger >= before then
        return
    end
    LuaUtil.setValue(commands.setGlowCamera, { cameraGo = Camera.main.object, layer = 1 })
    -- Only what is bright by itself: sand in the sun is near 0.8.
    LuaUtil.setValue(commands.setGlow, { bl_intensity = 0.7, bl_threshold = 0.88, bl_diffusion = 7, bl_color = { 1, 0.85, 0.6, 1 } })
    later(glowLasts, function() LuaUtil.setValue(commands.showGlow, false) end)
end)
