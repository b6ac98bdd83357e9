-- The first script that runs. It brings in everything that the framework calls by name.
-- Names like UICreate and LuaUtil, which no script defines, are C# classes marked [Scripted] in client/ and engine/. The program
-- in realm/builder writes them all down, for you and your editor: "builder names".
require "config"
require "events"
require "windows"
require "server"

-- How far combat numbers stray, lowest and highest in turn: from their place, on their way, from their goal (each x, y, z).
-- Without it those of quick blows would hide each other. First the usual ones, then those on others, then the special ones.
local strays = {
    { -0.3, 0.3, -0.2, 0.2, 0, 0, 0, 0, 0, 0, 0, 0, -0.6, 0.4, -1, 1.2, 0, 0 },
    { -0.6, 0.6, -0.2, 0.2, 0, 0, -0.6, 0.6, 0, 0.8, 0, 0 },
    { -0.3, 0.3, -0.2, 0.2, 0, 0, 0, 0, 0, 0, 0, 0, -0.2, 0.8, -1, 1.2, 0, 0 },
}

local function prepareCombatNumbers()
    LuaUtil.setValue(399)
    for kind, range in ipairs(strays) do
        LuaUtil.setValue(385, { type = kind, values = range })
    end
end

-- Called once, when all classes of the framework are known.
function initLua()
    -- Sound channels.
    LuaUtil.setValue(740)
    -- Tables may come later than the scripts.
    MsgUtil.addEventListener("GAME_INIT_COMPLETE", prepareCombatNumbers)
    -- What is loaded already shows at once, not in the next frame.
    LuaUtil.setValue(551, false)
    require("server").start()
end

-- Called when memory gets short: drop what can be made again.
function LuaGC()
end

-- Called when the player leaves the game for the login.
function clearLua()
    require("server").forget()
end

-- For pictures that the player uploads: which server he plays on.
function c_getServerDataFlag()
    local chosen = require("server").chosen
    return chosen and chosen.flag or ""
end

function getTraceback()
    return debug.traceback("", 2)
end

-- How a combat number of a kind that the table "setting" leaves to us looks.
function getNumType(type, value, source)
    return { addSpecial = false, addPre = false, addAdd = value > 0, addCut = value < 0, addNum = true, tweenType = 1 }
end
