-- The numbers that rise from characters in a fight.

-- How far they stray, lowest and highest in turn: from their place, on their way, from their goal (each x, y, z). Without it
-- those of quick blows would hide each other. First the usual ones, then those on others, then the special ones.
local strays = {
    { -0.3, 0.3, -0.2, 0.2, 0, 0, 0, 0, 0, 0, 0, 0, -0.6, 0.4, -1, 1.2, 0, 0 },
    { -0.6, 0.6, -0.2, 0.2, 0, 0, -0.6, 0.6, 0, 0.8, 0, 0 },
    { -0.3, 0.3, -0.2, 0.2, 0, 0, 0, 0, 0, 0, 0, 0, -0.2, 0.8, -1, 1.2, 0, 0 },
}

-- Tables may come later than the scripts.
MsgUtil.addEventListener("GAME_INIT_COMPLETE", function()
    LuaUtil.setValue(399)
    for kind, range in ipairs(strays) do
        LuaUtil.setValue(385, { type = kind, values = range })
    end
end)

-- How one of a kind that the table "setting" leaves to us looks.
function getNumType(type, value, source)
    return { addSpecial = false, addPre = false, addAdd = value > 0, addCut = value < 0, addNum = true, tweenType = 1 }
end
