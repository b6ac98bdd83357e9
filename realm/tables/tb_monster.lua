-- All that is neither player nor ground: people of the realm, monsters, things to gather. Maps name them by these numbers.
-- noSelect = 1 means, against its name, that it can be attacked. repelled = 0 lets the last blow throw it back.
-- words: what somebody says, or what one sees, when there is no task to talk about. till: is gone when the player has done that task.
-- name_up: how much higher than over a goblin the name stands, in centimetres.
-- monster_type 1 to 9 is gathered, which takes collect_time milliseconds.
-- Only the server reads: level, life, attack, defence, speed; skills, the best first; sight, from how far it attacks by itself; experience;
-- drops, each with its chance in percent.
return {
    -- people
    [2001] = { name = "Elder Maren", jid = "elder", volume = 50 },
    [2002] = { name = "Hode the smith", jid = "smith", volume = 50 },
    [2003] = { name = "Tilda of the stable", jid = "stablegirl", volume = 50 },
    [2004] = { name = "Oswin, merchant", jid = "merchant", volume = 50 },
    [2005] = { name = "Hazel", jid = "horse", volume = 60, name_up = 20, words = "She chews, and looks at you with one eye." },
    [2006] = { name = "Oswin's cart", jid = "cart", volume = 60, name_up = -40, words = "Its wheels are greased. It waits for a road without goblins.", till = 5 },

    -- monsters
    [3001] = {
        name = "Goblin", jid = "goblin", level = 1, life = 130, attack = 16, defence = 3, speed = 260, volume = 45,
        skills = { 301 }, sight = 0, experience = 20, drops = { { item = 1, amount = 12, chance = 60 }, { item = 5001, chance = 25 } },
        noSelect = 1, show_blood = 1, sky_hit = 1, repelled = 0, show_flash = 1, flashColor = { 255, 255, 255, 255 }, flashWidth = 0.5,
    },
    [3002] = {
        name = "Wolf", jid = "wolf", level = 2, life = 170, attack = 22, defence = 4, speed = 400, volume = 70, name_up = -50,
        skills = { 303, 302 }, sight = 700, experience = 32, drops = { { item = 1, amount = 15, chance = 50 }, { item = 5002, chance = 40 } },
        noSelect = 1, show_blood = 1, sky_hit = 1, repelled = 0, show_flash = 1, flashColor = { 255, 255, 255, 255 }, flashWidth = 0.5,
    },
    [3003] = {
        name = "Mushroom witch", jid = "mushroomwitch", level = 4, life = 320, attack = 34, defence = 6, speed = 220, volume = 50,
        skills = { 305, 304 }, sight = 800, experience = 70, drops = { { item = 1, amount = 30, chance = 70 }, { item = 5001, amount = 2, chance = 50 }, { item = 6203, chance = 12 }, { item = 6206, chance = 8 } },
        noSelect = 1, show_blood = 1, sky_hit = 1, repelled = 0, show_flash = 1, flashColor = { 190, 120, 255, 255 }, flashWidth = 0.5,
    },
    [3004] = {
        name = "Old Thornhide", jid = "thornhide", level = 6, life = 4200, attack = 60, defence = 14, speed = 300, volume = 150, name_up = 150,
        skills = { 307, 306 }, sight = 900, experience = 600, drops = { { item = 1, amount = 500, chance = 100 }, { item = 101011003, chance = 100 }, { item = 5001, amount = 5, chance = 100 } },
        noSelect = 1, show_blood = 1, boss = 1, repelled = 1, show_flash = 1, flashColor = { 255, 200, 120, 255 }, flashWidth = 0.4,
    },

    -- to gather
    [3101] = { name = "Moonleaf", jid = "herb", name_up = -110, monster_type = 1, collect_time = 1500, volume = 20, drops = { { item = 5003, chance = 100 } }, no_face_target = 1 },
    [3102] = { name = "Old chest", jid = "chest", name_up = -80, monster_type = 2, collect_time = 2000, volume = 40, drops = { { item = 1, amount = 80, chance = 100 }, { item = 6207, chance = 30 }, { item = 6208, chance = 30 } }, no_face_target = 1 },
}
