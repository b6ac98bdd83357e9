-- What hangs on bodies, by shape or name: mounts, wings, what is worn, effects of buffs, marks over heads. The model fileName.ab lies in the
-- folder "floder". hang: a point of the body, of those that realm/art/Skeleton.cs has. wing_pos, wing_rot, wing_sca place it; with 1, 2 or 3
-- added they are for one career.
local function onBody(file, hang, more)
    local row = more or {}
    row.floder, row.fileName, row.modelName, row.hang = row.floder or "/effects", file, file, hang
    return row
end

return {
    -- the trails at the feet of one who jumps
    u1_jump1_left = onBody("jump_trail", "LeftFoot"),
    u1_jump1_right = onBody("jump_trail", "RightFoot"),

    -- buffs
    fear = onBody("fear", "Top"),
}
