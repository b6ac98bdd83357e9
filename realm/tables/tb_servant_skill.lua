-- What pets can do; the keys are those of tb_player_skill.
return {
    [401] = {
        name = "Snap", skill_type = 5, aoeType = 0, cool = 1.6, distance = 70, object = 1,
        actions = { 2 }, last_time = { 0.6 }, hit_time = { 0.25 }, power = { 100 }, injuryEffect = { "hit" },
    },
}
