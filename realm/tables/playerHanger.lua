-- What hangs on bodies, by shape or name: mounts, wings, what is worn, effects of buffs, marks over heads. The model fileName.ab lies in the
-- folder "floder". hang: a point of the body, of those that realm/art/figures/Skeleton.cs has. wing_pos, wing_rot, wing_sca place it; with 1, 2 or 3
-- added they are for one career.
local function onBody(file, hang, more)
    local row = more or {}
    row.floder, row.fileName, row.modelName, row.hang = row.floder or "/effects", file, file, hang
    return row
end

return {
    -- the trails at the feet of one who jumps, by careers
    u1_jump1_left = onBody("jump_trail", "LeftFoot"), u1_jump1_right = onBody("jump_trail", "RightFoot"),
    u2_jump1_left = onBody("jump_trail", "LeftFoot"), u2_jump1_right = onBody("jump_trail", "RightFoot"),
    u3_jump1_left = onBody("jump_trail", "LeftFoot"), u3_jump1_right = onBody("jump_trail", "RightFoot"),

    -- the player's target
    selected = onBody("selected", "base"),

    -- over people who have a task, wait for it, or thank for it
    npc_task_accept = onBody("task_new", "Top", { floder = "/model", wing_pos = { 0, 0.62, 0 }, wing_sca = { 1.5, 1.5, 1.5 } }),
    npc_task_doing = onBody("task_open", "Top", { floder = "/model", wing_pos = { 0, 0.62, 0 }, wing_sca = { 1.5, 1.5, 1.5 } }),
    npc_task_finish = onBody("task_done", "Top", { floder = "/model", wing_pos = { 0, 0.62, 0 }, wing_sca = { 1.5, 1.5, 1.5 } }),

    -- buffs
    fear = onBody("fear", "Top"),
    stunned = onBody("stunned", "Top"),
    burning = onBody("burning", "base"),
    frozen = onBody("frozen", "base"),
    caught = onBody("caught", "base"),

    -- bodies of companions lie with those of all others
    fox = { floder = "/model" },
    spirit = { floder = "/model" },
    cart = { floder = "/model" },
    [6101] = onBody("fox", nil, { floder = "/model" }),
    [6102] = onBody("spirit", nil, { floder = "/model" }),
    [6103] = onBody("cart", nil, { floder = "/model" }),

    -- mounts: hang is where the rider sits, with his feet at the place. act_gu: he stands there, whatever he does. name_up: so
    -- much higher his name stands
    [6001] = onBody("horse", "Saddle", { floder = "/mounts", wing_pos = { 0, -0.7, 0 }, name_up = 0.85 }),
    [6002] = onBody("disc", "Saddle", { floder = "/mounts", act_gu = 4000, name_up = 0.5 }),

    -- worn. "base" is the place where one stands
    [6203] = onBody("cloak_blue", "Back", { floder = "/model" }),
    [6204] = onBody("cloak_green", "Back", { floder = "/model" }),
    [6205] = onBody("helmet", "Head", { floder = "/model", wing_pos = { 0, 0.095, -0.01 }, wing_sca = { 1.07, 1.07, 1.07 } }),
    [6206] = onBody("runes", "base", { floder = "/model" }),
    [6207] = onBody("butterfly", "base", { floder = "/model" }),
    [6208] = onBody("spring", "base", { floder = "/model" }),
    [1106209] = onBody("banner", "Back", { floder = "/model", wing_pos = { -0.04, -0.05, 0 }, wing_rot = { 0, 0, 24 }, wing_sca = { 0.82, 0.82, 0.82 } }),
    boots_dust = onBody("boots_dust", "base", { floder = "/model" }),
    boots_glitter = onBody("boots_glitter", "base", { floder = "/model" }),
}
