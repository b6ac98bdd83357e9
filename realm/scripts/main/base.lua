-- The first script that runs. It brings in everything that the framework calls by name.
require "config"
require "events"
require "windows"

-- Called once, when all classes of the framework are known.
function initLua()
    print("scripts are ready")
end

-- Called when memory gets short: drop what can be made again.
function LuaGC()
end

-- Called when the player leaves the game for the login.
function clearLua()
end

function getTraceback()
    return debug.traceback("", 2)
end
