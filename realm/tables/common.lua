-- Tuning values of the framework, by name.
return {
    reconnect_time = { value = 3 },
    reconnect_interval = { value = 20 },
    monster_show_interval_android = { d_value = 0.02 },
    monster_show_interval_ios = { d_value = 0.02 },
    effect_show_interval_android = { d_value = 0.02 },
    effect_show_interval_ios = { d_value = 0.02 },
    shadow_dark = { value = 45 },
    player_volume = { value = 40 },
    pick_range = { value = 300 },
    img_size = { value = 512 },
    img_width = { value = 1024 },
    img_height = { value = 1024 },
}
