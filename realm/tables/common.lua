-- Tuning values by name. The framework reads them, and the server keeps the same rules. Lengths are in map units (100 are a metre),
-- times in milliseconds where nothing else is said.
return {
    -- connection, in seconds
    reconnect_time = { value = 3 },
    reconnect_interval = { value = 20 },

    -- walking
    player_volume = { value = 40 },             -- how wide a hero is, from his middle
    move_time = { value = 300 },                -- so much of his way he reports at once
    spoor_interval = { value = 500 },
    map_click_interval = { value = 200 },

    -- jumping
    player_jump_dis = { value = 400 },
    max_jump_time = { value = 2 },              -- jumps before he has to land
    map_jump_speed = { value = 400 },           -- from a jump point
    map_jump_acc = { value = 1100 },
    jump_act_len = { value = 1 },
    jump_acts = { arr = { 111 } },              -- crouch, fly, land: motions of the models
    jump_loop = { arr = { 112 } },
    jump_down = { arr = { 113 } },
    -- How long crouching and landing take, in seconds: he and she of each career.
    jump_time = { arr = { { 0.1, 0.2 }, { 0.1, 0.2 }, { 0.1, 0.2 }, { 0.1, 0.2 }, { 0.1, 0.2 }, { 0.1, 0.2 } } },
    jump_point_time = { arr = { { 0.2, 0.2 }, { 0.2, 0.2 }, { 0.2, 0.2 }, { 0.2, 0.2 }, { 0.2, 0.2 }, { 0.2, 0.2 } } },

    -- fighting
    base_attack_interval = { value = 2 },       -- seconds; later the combo begins anew
    skill_common_cd = { value = 500 },
    skill_turn_speed = { value = 10 },
    protected_level = { value = 5 },            -- nobody attacks a hero below it
    dead_kick_back = { value = 100 },
    flash_time = { value = 200 },
    fly_dis = { value = 100 },
    fly_cri_dis = { value = 140 },
    skill_list_1 = { arr = { 110, 111, 112, 113, 114, 100 } },
    skill_list_2 = { arr = { 120, 121, 122, 123, 124, 100 } },
    skill_list_3 = { arr = { 130, 131, 132, 133, 134, 100 } },

    -- growing: what each level takes to the next
    level_experience = { arr = { 60, 140, 260, 430, 660, 950, 1300, 1720, 2210, 2800, 3500, 4300, 5200, 6200, 7300, 8500, 9800, 11200, 12700 } },

    -- hunting by itself
    find_enemy_range = { value = 2500 },
    temp_hook = { value = 5 },                  -- seconds that it rests after the player did something

    -- drops
    pick_range = { value = 150 },
    pickUpTipInterval = { value = 1000 },

    -- the spirit that circles its master
    jingling_radius = { value = 100 },
    jingling_rot_speed = { value = 60 },

    -- what is worn
    wing_bone = { strValue = "Back" },
    tuowei_effect = { strValue = "u1_jump1_left" },
    show_tuowei_effect_lvl = { value = 0 },

    -- drawing
    monster_show_interval_android = { d_value = 0.02 },
    monster_show_interval_ios = { d_value = 0.02 },
    effect_show_interval_android = { d_value = 0.02 },
    effect_show_interval_ios = { d_value = 0.02 },
    shadow_dark = { value = 85 },
    -- Towards the sun of the maps, whose own shadows are part of their ground.
    shadow_cam_pos = { arr = { -7.4, 12, -6 } },
    cam_start_time = { value = 1 },

    -- chat
    min_chat_voice = { value = 1 },
    max_chat_voice = { value = 30 },

    -- uploaded pictures
    img_size = { value = 512 },
    img_width = { value = 1024 },
    img_height = { value = 1024 },
}
