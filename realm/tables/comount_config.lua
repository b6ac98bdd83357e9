-- Mounts for two. hang, wing_pos, wing_rot and wing_sca place a rider alone; with 1 and 2 added, the first and the second of two.
return {
    [1] = {
        floder = "/mounts", fileName = "drake", modelName = "drake",
        hang = "Saddle", wing_pos = { 0, -0.7, 0.05 },
        hang1 = "Saddle", wing_pos1 = { 0, -0.7, 0.2 },
        hang2 = "Saddle", wing_pos2 = { 0, -0.7, -0.32 },
    },
}
