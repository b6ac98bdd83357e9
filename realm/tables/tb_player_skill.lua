-- What heroes can do. Lists have one entry for each step of the skill. Lengths are in map units, times in seconds.
-- skill_type: 1 of the career, 2 needs full anger, 5 the base attack, 6 in a jump.
-- aoeType, who is hit: 0 the target, 1 around the target, 2 around oneself, 3 a fan, 6 oneself, 15 around a point ahead, 16 a line.
-- Effects are rows of the table "effect". icon: the picture on its button, of those in art/interface/SkillIcons.cs; without it "skill" and its number.
-- Only the server reads: hit_time, when a step's blow lands; power, in percent of the attack; heal, in percent of the life; buff and buff_time.
return {
    -- everybody: strikes down out of a jump
    [100] = {
        name = "Falling strike", skill_type = 6, aoeType = 2, noTarget = 1, no_object_limit = 1, cool = 6, magic = { 10, 11, 12, 13, 14 },
        distance = 350, radius = 220, object = 5, sound = { "heavy_swing" }, actions = { 103 }, last_time = { 0.7 }, detail = { { jumpSpeed = 700, jumpAcc = 1800 } },
        hit_time = { 0.6 }, power = { 150 }, actionEffect = { "u1_jump" }, injuryEffect = { "hit" },
        shake_time = { 0.2 }, shake_gapPos = { 6 }, shake_delay = { 0.1 }, shake_freq = { 0.3 },
    },

    -- knight
    [110] = {
        name = "Sword", skill_type = 5, aoeType = 3, distance = 130, radius = 170, object = 4, joyRot = 1,
        sound = { "swing", "swing2", "heavy_swing" }, actions = { 2, 102, 103 }, last_time = { 0.5, 0.5, 0.65 }, hit_time = { 0.2, 0.2, 0.3 }, power = { 90, 100, 150 },
        actionEffect = { "knight_slash1", "knight_slash2", "knight_slash3" }, injuryEffect = { "hit" },
        shake_time = { 0, 0, 0.15 }, shake_gapPos = { 0, 0, 5 }, shake_delay = { 0, 0, 0 }, shake_freq = { 0.2, 0.2, 0.2 },
    },
    [111] = {
        name = "Circling blades", skill_type = 1, aoeType = 6, noTarget = 1, no_object_limit = 1, cool = 16, magic = { 14, 16, 18, 20, 22 }, object = 1, can_move = 1,
        sound = { "whirl" }, actions = { 102 }, last_time = { 0.5 }, hit_time = { 0.2 }, heal = 10, buff = 409, buff_time = 8, actionEffect = { "knight_blades" },
    },
    [112] = {
        name = "Whirl", skill_type = 1, aoeType = 2, noTarget = 1, no_object_limit = 1, cool = 7, magic = { 16, 18, 20, 22, 24 }, auto_distance = 200,
        radius = 260, object = 8, can_move = 1, joyRot = 1, sound = { "whirl" }, actions = { 103 }, last_time = { 0.9 }, hit_time = { 0.45 }, power = { 190 },
        actionEffect = { "knight_whirl" }, injuryEffect = { "hit" },
    },
    [113] = {
        name = "Rift", skill_type = 1, aoeType = 16, cool = 9, magic = { 18, 20, 22, 24, 26 }, distance = 250, onrushRange = { 250, 900 }, object = 6, object_from_server = 1,
        sound = { "quake" }, actions = { 103 }, last_time = { 0.7 }, hit_time = { 0.35 }, power = { 200 }, buff = 403, buff_time = 1.2,
        actionEffect = { "knight_rift" }, injuryEffect = { "hit" }, shake_time = { 0.25 }, shake_gapPos = { 7 }, shake_delay = { 0.1 }, shake_freq = { 0.3 },
    },
    [114] = {
        name = "Judgement", skill_type = 2, aoeType = 1, cool = 1, distance = 400, radius = 400, object = 20, object_from_server = 1, hideWeapon = 1,
        sound = { "light" }, actions = { 103 }, last_time = { 1.2 }, hit_time = { 0.5 }, power = { 420 }, targetEffect = { "knight_judgement" }, injuryEffect = { "hit" },
        shake_animator = { "jolt" }, shake_time = { 0.4 }, shake_gapPos = { 9 }, shake_delay = { 0 }, shake_freq = { 0.5 },
    },

    -- mage
    [120] = {
        name = "Spark", skill_type = 5, aoeType = 0, distance = 750, object = 1, joyRot = 1,
        sound = { "bolt", "bolt2", "bolt3" }, actions = { 2, 102, 103 }, last_time = { 0.55, 0.55, 0.7 }, hit_time = { 0.35, 0.35, 0.4 }, power = { 90, 95, 140 },
        actionEffect = { "mage_bolt", "mage_bolt", "mage_bolt3" }, injuryEffect = { "hit_magic" },
    },
    [121] = {
        name = "Fireball", skill_type = 1, aoeType = 1, cool = 6, magic = { 20, 22, 24, 26, 28 }, distance = 800, radius = 220, object = 6,
        sound = { "fire" }, actions = { 102 }, last_time = { 0.6 }, hit_time = { 0.5 }, power = { 190 }, buff = 408, buff_time = 4, actionEffect = { "mage_fireball" }, injuryEffect = { "hit_fire" },
        shake_time = { 0.2 }, shake_gapPos = { 6 }, shake_delay = { 0 }, shake_freq = { 0.3 },
    },
    [122] = {
        name = "Chain lightning", skill_type = 1, aoeType = 1, cool = 8, magic = { 24, 26, 28, 30, 32 }, distance = 700, radius = 400, object = 4,
        sound = { "lightning" }, actions = { 103 }, last_time = { 0.6 }, hit_time = { 0.2 }, power = { 170 }, everyEffect = { "mage_lightning" }, everyHurtEffect = { "hit_magic" }, injuryEffect = { "hit_magic" },
    },
    [123] = {
        name = "Frost", skill_type = 1, aoeType = 15, noTarget = 1, no_object_limit = 1, cool = 11, magic = { 26, 28, 30, 32, 34 }, distance = 350, radius = 280, object = 8,
        object_from_server = 1, sound = { "frost" }, actions = { 102 }, last_time = { 0.6 }, hit_time = { 0.3 }, power = { 120 }, buff = 406, buff_time = 4,
        targetEffect = { "mage_frost" }, injuryEffect = { "hit_frost" },
    },
    [124] = {
        name = "Rain of fire", skill_type = 2, aoeType = 2, noTarget = 1, no_object_limit = 1, cool = 1, auto_distance = 400, radius = 480, object = 20, object_from_server = 1,
        sound = { "fire" }, actions = { 103 }, last_time = { 1.1 }, hit_time = { 1.6 }, power = { 400 }, buff = 408, buff_time = 5, actionEffect = { "mage_meteors" }, injuryEffect = { "hit_fire" },
        shake_animator = { "jolt" }, shake_time = { 0.5 }, shake_gapPos = { 8 }, shake_delay = { 0.2 }, shake_freq = { 0.5 },
    },

    -- archer
    [130] = {
        name = "Bow", skill_type = 5, aoeType = 0, distance = 800, object = 1, joyRot = 1,
        sound = { "arrow", "arrow2", "arrow3" }, actions = { 2, 102, 103 }, last_time = { 0.5, 0.5, 0.6 }, hit_time = { 0.25, 0.25, 0.3 }, power = { 90, 95, 135 },
        actionEffect = { "archer_arrow", "archer_arrow", "archer_arrow3" }, injuryEffect = { "hit_arrow" },
    },
    [131] = {
        name = "Fan of arrows", skill_type = 1, aoeType = 3, cool = 6, magic = { 14, 15, 16, 17, 18 }, distance = 450, radius = 500, object = 8,
        sound = { "arrow" }, actions = { 103 }, last_time = { 0.6 }, hit_time = { 0.3 }, power = { 170 }, actionEffect = { "archer_fan" }, injuryEffect = { "hit_arrow" },
    },
    [132] = {
        name = "Snare of roots", skill_type = 1, aoeType = 1, cool = 11, magic = { 16, 17, 18, 19, 20 }, distance = 700, radius = 250, object = 8,
        sound = { "roots" }, actions = { 102 }, last_time = { 0.5 }, hit_time = { 0.4 }, power = { 80 }, buff = 405, buff_time = 3, targetEffect = { "archer_roots" }, injuryEffect = { "hit_arrow" },
    },
    [133] = {
        name = "Rain of arrows", skill_type = 1, aoeType = 1, cool = 9, magic = { 20, 21, 22, 23, 24 }, distance = 800, radius = 280, object = 8,
        sound = { "arrow" }, actions = { 103 }, last_time = { 0.8 }, hit_time = { 0.7 }, power = { 190 }, targetEffect = { "archer_rain" }, injuryEffect = { "hit_arrow" },
    },
    [134] = {
        name = "Phoenix", skill_type = 2, aoeType = 16, cool = 1, distance = 500, object = 20, object_from_server = 1,
        sound = { "fire" }, actions = { 103 }, last_time = { 1 }, hit_time = { 0.6 }, power = { 380 }, buff = 408, buff_time = 4, targetEffect = { "archer_phoenix" }, injuryEffect = { "hit_fire" },
        shake_animator = { "jolt" }, shake_time = { 0.3 }, shake_gapPos = { 6 }, shake_delay = { 0 }, shake_freq = { 0.5 },
    },
}
