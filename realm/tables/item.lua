-- Things. wear: the place where it is worn; shape: how it looks there, a row of playerHanger (or of this table, for weapons and clothes); what it
-- adds to its bearer: attack, defence, life, magic. A weapon hangs on one bone while its bearer is at peace and on another one in the fight.
-- color, how rare it is: 1 plain, 2 good, 3 rare, 4 famous.
local zero, one = { 0, 0, 0 }, { 1, 1, 1 }

local function weapon(name, career, model, attack, more)
    local hand = career == 3 and "LeftWeapon" or "RightWeapon"
    local row = more or {}
    row.name, row.type, row.wear, row.career, row.attack = name, 10, "weapon", career, attack
    row.color = row.color or 1
    row.modelFile, row.model = model, model
    row.boneNameNormal, row.boneNameFight = { hand }, { hand }
    row.normalPos, row.normalRot, row.normalSca = { zero }, { zero }, { one }
    row.fightPos, row.fightRot, row.fightSca = { zero }, { zero }, { one }
    return row
end

return {
    [1] = { name = "Coins", type = 1, color = 1 },

    -- what heroes begin with
    [101011000] = weapon("Worn sword", 1, "sword", 0),
    [102011000] = weapon("Worn staff", 2, "staff", 0),
    [103011000] = weapon("Worn bow", 3, "bow", 0),
    -- the smith's
    [101011001] = weapon("Forged sword", 1, "sword", 12, { color = 2, price = 120 }),
    [102011001] = weapon("Ash staff", 2, "staff", 14, { color = 2, price = 120 }),
    [103011001] = weapon("Yew bow", 3, "bow", 13, { color = 2, price = 120 }),
    -- Old Thornhide's
    [101011003] = { name = "Thornhide's heart", type = 3, color = 4 },

    [5001] = { name = "Red berry", type = 2, color = 1, cure = 30 },
    [5002] = { name = "Wolf fang", type = 3, color = 1 },
    [5003] = { name = "Moonleaf", type = 3, color = 2 },
}
