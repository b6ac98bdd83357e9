-- The first script that runs. It brings in everything that the framework calls by name.
-- Names like UICreate and LuaUtil, which no script defines, are C# classes marked [Scripted] in client/ and engine/.
require "config"
require "events"
require "windows"
require "server"

-- Called once, when all classes of the framework are known.
function initLua()
    -- Sound channels, and the look of combat numbers.
    LuaUtil.setValue(740)
    LuaUtil.setValue(399)
    require("server").start()
end

-- Called when memory gets short: drop what can be made again.
function LuaGC()
end

-- Called when the player leaves the game for the login.
function clearLua()
    require("server").forget()
end

function getTraceback()
    return debug.traceback("", 2)
end

-- How a combat number of a kind that the table "setting" leaves to us looks.
function getNumType(type, value, source)
    return { addSpecial = false, addPre = false, addAdd = value > 0, addCut = value < 0, addNum = true, tweenType = 1 }
end
