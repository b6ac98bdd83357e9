-- What monsters can do; the keys are those of tb_player_skill. With warn a monster shows first where the blow will land, so many seconds before.
return {
    [301] = {
        name = "Club", skill_type = 5, aoeType = 0, cool = 1.8, distance = 90, object = 1,
        sound = { "claw" }, actions = { 2 }, last_time = { 0.6 }, hit_time = { 0.3 }, power = { 100 }, actionEffect = { "claw" }, injuryEffect = { "hit" },
    },
    [302] = {
        name = "Bite", skill_type = 5, aoeType = 0, cool = 1.5, distance = 90, object = 1,
        sound = { "claw" }, actions = { 2 }, last_time = { 0.6 }, hit_time = { 0.25 }, power = { 100 }, injuryEffect = { "hit" },
    },
    [303] = {
        name = "Howl", skill_type = 1, aoeType = 2, cool = 18, distance = 200, radius = 300, object = 5,
        sound = { "howl" }, actions = { 102 }, last_time = { 0.9 }, hit_time = { 0.5 }, buff = 401, buff_time = 2.5, actionEffect = { "howl" },
    },
    [304] = {
        name = "Spores", skill_type = 5, aoeType = 0, cool = 2.2, distance = 650, object = 1,
        sound = { "roots" }, actions = { 2 }, last_time = { 0.7 }, hit_time = { 0.6 }, power = { 100 }, targetEffect = { "spores" }, injuryEffect = { "hit" },
    },
    [305] = {
        name = "Goblin curse", skill_type = 1, aoeType = 0, cool = 20, distance = 600, object = 1,
        sound = { "howl" }, actions = { 102 }, last_time = { 0.9 }, hit_time = { 0.5 }, buff = 402, buff_time = 5, targetEffect = { "spores" },
    },
    [306] = {
        name = "Paws", skill_type = 5, aoeType = 3, cool = 2, distance = 160, radius = 260, object = 5,
        sound = { "claw" }, actions = { 2 }, last_time = { 0.8 }, hit_time = { 0.4 }, power = { 100 }, actionEffect = { "claw" }, injuryEffect = { "hit" },
    },
    [307] = {
        name = "Quake", skill_type = 1, aoeType = 15, cool = 9, distance = 900, radius = 350, object = 20, warn = 2.4,
        sound = { "quake" }, actions = { 103 }, last_time = { 1.2 }, hit_time = { 0.2 }, power = { 420 }, buff = 403, buff_time = 1.5, targetEffect = { "slam" }, injuryEffect = { "hit" },
    },
}
