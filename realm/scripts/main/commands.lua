-- What the framework does and knows by number, under names: LuaUtil.setValue(commands.playSound, "click"). There are more: the classes
-- named ...Commands in client/ hold them all, and each that a script uses gets its name here. "builder names" lists these, too.
local commands = {
    -- LuaUtil.setValue: sounds
    startSound = 740, -- makes the channels; once, at the start
    playSound = 107, -- a name of tables/sound.json
    stopLoginMusic = 108, -- the name of that music
    applyMusicVolume = 130, -- after the setting has changed

    -- LuaUtil.setValue: voices
    record = 118, -- { index = device, loop = , max = seconds, frequency = }; answers the sound that grows
    packVoice = 119, -- a sound; answers its bytes
    unpackVoice = 121, -- { code = bytes, channel = , frequency = }; answers the sound
    playVoice = 122, -- { test = sound, voiceLength = seconds }

    -- LuaUtil.setValue: what lasts on this device
    readNumber = 327, -- { key = , defaultValue = }
    readText = 328, -- the key
    keepNumber = 331, -- { key = , value = }
    keepText = 332, -- { key = , value = }
    writeKept = 323, -- to the disk

    -- LuaUtil.setValue: the picture
    setQuality = 445, -- 0 low, 1 medium, 2 high
    quality = 441, -- answers the same
    setFrameRate = 460, -- frames a second
    setGlowCamera = 51, -- { cameraGo = the camera's object, layer = }
    setGlow = 55, -- { bl_intensity = , bl_threshold = , bl_diffusion = , bl_color = }
    showGlow = 53, -- true or false
    drawThroughTexture = 56, -- { camGo = the camera's object, postType = , w = , h = }
    startCombatNumbers = 399, -- once the tables are there
    combatNumberSwell = 389, -- the scale to which a number swells for a moment; it stays at 0.015
    strayCombatNumbers = 385, -- { type = kind, values = from and to of each axis }

    -- LuaUtil.setValue: input and loading
    hook = 500, -- { key = your name for it, index = which event, func = }: the framework calls the function
    findFinger = 186, -- { type = side, range = its edge, ... }; answers the finger or -1
    loadLater = 551, -- false: what is loaded already comes at once

    -- LuaUtil.setValue: the server
    setAccount = 28, -- who plays
    setServer = 153, -- an entry of the list of servers
    openWorld = 126, -- what moves the world, before the first map
    connection = 631, -- a number; answers the connection
    isConnected = 640, -- a connection
    disconnect = 641, -- a connection

    -- LuaUtil.getValue
    seconds = 2, -- since the program's start
    interfaceCamera = 50,
    screenSizes = 60, -- six numbers; the third and fourth are width and height in units of the interface
    serverListAddress = 117, -- where the list of servers is asked for
    showMapEffects = 164, -- as many as the settings now say
    frameCounter = 220, -- nil until it was shown once
}

return setmetatable(commands, { __index = function(_, name) error(("commands.lua has no \"%s\""):format(name), 2) end })
