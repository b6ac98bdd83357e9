-- Things. wear: the place where it is worn; shape: how it looks there, a row of playerHanger (or of this table, for weapons and clothes); what it
-- adds to its bearer: attack, defence, life, magic. A weapon hangs on one bone while its bearer is at peace and on another one in the fight.
-- color, how rare it is: 1 plain, 2 good, 3 rare, 4 famous.
-- Mounts and company are put on, too. speed: percent that a rider is faster; seats: a mount for two, a row of comount_config; skills: a pet's, rows of
-- tb_servant_skill; reach: how much further a spirit takes drops, in map units; home: the map to which a cart is led, and pays what that brings.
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

local function clothes(name, model)
    return { name = name, type = 11, color = 1, modelFile = model, model = model }
end

return {
    [1] = { name = "Coins", type = 1, color = 1 },

    -- what heroes begin with
    [101011000] = weapon("Worn sword", 1, "sword", 0),
    [102011000] = weapon("Worn staff", 2, "staff", 0),
    [103011000] = weapon("Worn bow", 3, "bow", 0),
    [6301] = clothes("Squire's tunic", "clothes_11"), [6302] = clothes("Squire's tunic", "clothes_12"),
    [6303] = clothes("Novice's robe", "clothes_21"), [6304] = clothes("Novice's robe", "clothes_22"),
    [6305] = clothes("Hunter's jerkin", "clothes_31"), [6306] = clothes("Hunter's jerkin", "clothes_32"),
    -- the smith's
    [101011001] = weapon("Forged sword", 1, "sword_forged", 12, { color = 2 }),
    [102011001] = weapon("Ash staff", 2, "staff_ash", 14, { color = 2 }),
    [103011001] = weapon("Yew bow", 3, "bow_yew", 13, { color = 2 }),
    -- Old Thornhide's
    [101011003] = { name = "Thornhide's heart", type = 3, color = 4, drop_effect = "treasure" },

    [5001] = { name = "Red berry", type = 2, color = 1, cure = 60 },
    [5002] = { name = "Wolf fang", type = 3, color = 1 },
    [5003] = { name = "Moonleaf", type = 3, color = 2 },

    -- to ride
    [6001] = { name = "Chestnut", type = 12, wear = "mount", color = 2, speed = 60 },
    [6002] = { name = "Sky disc", type = 12, wear = "mount", color = 3, speed = 80 },
    [6003] = { name = "Old drake", type = 12, wear = "mount", color = 4, speed = 70, seats = 1 },
    -- company
    [6101] = { name = "Red fox", type = 13, wear = "pet", color = 2, skills = { 401 } },
    [6102] = { name = "Little spirit", type = 13, wear = "spirit", color = 3, reach = 500 },
    [6103] = { name = "Oswin's cart", type = 13, wear = "cart", color = 1, home = 1001, pays = 300 },
    -- to wear
    [6201] = { name = "Swan wings", type = 11, wear = "wing", color = 3, life = 40 },
    [6202] = { name = "Ember wings", type = 11, wear = "wing", color = 4, life = 60, attack = 6 },
    [6203] = { name = "Blue cloak", type = 11, wear = "cloak", color = 2, defence = 3 },
    [6204] = { name = "Green cloak", type = 11, wear = "cloak", color = 2, life = 30 },
    [6205] = { name = "Crested helmet", type = 11, wear = "fashion_headdress_id", color = 2, defence = 5 },
    [6206] = { name = "Rune of three", type = 11, wear = "mw_shape", color = 3, attack = 5 },
    [6207] = { name = "Blue butterfly", type = 11, wear = "fairy_shape", color = 2, magic = 20 },
    [6208] = { name = "Steps of spring", type = 11, wear = "spoor_shape", color = 3, magic = 10 },
    [6209] = { name = "Banner of Dawnhaven", type = 11, wear = "longmai_shape", color = 3, attack = 3 },
    [6210] = { name = "Wind boots", type = 11, wear = "boots", color = 3, speed = 15 },
}
