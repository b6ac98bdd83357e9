-- The first script that runs. It brings in everything that the framework calls by name.
-- Names like UICreate and LuaUtil, which no script defines, are C# classes marked [Scripted] in client/, framework/ and engine/. The program
-- in realm/builder writes them all down, for you and your editor: "builder names".
local commands = require "commands"

require "config"
require "events"
require "windows"
require "server"
require "combatNumbers"
require "effects"
require "picture"
require "things"
require "targets"
require "pack"
require "hunt"
require "marks"

-- Called once, when all classes of the framework are known.
function initLua()
    -- Sound channels.
    LuaUtil.setValue(commands.startSound)
    -- What is loaded already shows at once, not in the next frame.
    LuaUtil.setValue(commands.loadLater, false)
    require("quality").start()
    require("server").start()
    require "mapWindow"
    require("world").start()
    require("settings").start()
    require("chat").start()
    require("voice").start()
end

-- Called when memory gets short: drop what can be made again.
function LuaGC()
end

-- Called while the role moves, and when somebody is elsewhere at once. Scripts that keep places of their own would note them here; ours ask the
-- things where they are.
function setMyPos(x, y, z, direction)
end

function setThingPos(id, x, y, z)
end

-- Called when the player leaves the game for the login.
function clearLua()
    require("server").forget()
    require("world").forget()
    require("scenes").forget()
    require("hunt").forget()
    require("chat").forget()
end

-- For pictures that the player uploads: which server he plays on.
function c_getServerDataFlag()
    local chosen = require("server").chosen
    return chosen and chosen.flag or ""
end

function getTraceback()
    return debug.traceback("", 2)
end
