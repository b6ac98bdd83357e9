-- The numbers that rise from characters in a fight.
local commands = require "commands"

-- How far they stray, lowest and highest in turn: from their place, on their way, from their goal (each x, y, z). Without it
-- those of quick blows would hide each other. First those that the player deals, then those that he takes, then the special ones.
-- The heights bring them down to our heroes, who are small.
local strays = {
    { -0.7, 0.7, -1.5, -0.8, 0, 0, 0, 0, 0, 0, 0, 0, -1.2, 0.6, -2.6, -0.4, 0, 0 },
    { -0.6, 0.6, -2, -1.6, 0, 0, -0.6, 0.6, -1.6, -0.9, 0, 0 },
    { -0.7, 0.7, -1.2, -0.6, 0, 0, 0, 0, 0, 0, 0, 0, -0.6, 1.2, -2.4, -0.2, 0, 0 },
}

-- Tables may come later than the scripts.
MsgUtil.addEventListener("GAME_INIT_COMPLETE", function()
    LuaUtil.setValue(commands.startCombatNumbers)
    -- Larger ones would hide the fight.
    LuaUtil.setValue(commands.combatNumberSwell, 0.021)
    for kind, range in ipairs(strays) do
        LuaUtil.setValue(commands.strayCombatNumbers, { type = kind, values = range })
    end
end)

-- How one of a kind that the table "setting" leaves to us looks.
function getNumType(type, value, source)
    return { addSpecial = false, addPre = false, addAdd = value > 0, addCut = value < 0, addNum = true, tweenType = 1 }
end
