-- The village where everybody begins: a square with its well, a smithy, a stable, gardens and a pond.
return {
    id = 1001, name = "Dawnhaven", src_id = "s1001",
    size = 120, music = "village", flight = 1,
    look = { haze = 0xc4dfe6, clear = 24, far = 200 },
    land = {
        seed = 3, hills = 12,
        edge = {
            { -52, -20 }, { -40, -44 }, { -14, -52 }, { 12, -50 }, { 38, -42 }, { 52, -20 },
            { 50, 2 }, { 57, 6 }, { 58, 13 }, { 50, 18 }, { 46, 36 }, { 24, 50 }, { -4, 53 }, { -30, 46 }, { -50, 26 }, { -55, 2 },
        },
        rises = { { x = -36, z = 24, r = 14, up = 1.4 }, { x = 36, z = -36, r = 13, up = 1.2 }, { x = -34, z = -34, r = 12, up = 0.9 } },
        paths = {
            { width = 3.2, { -46, -7 }, { -34, -3 }, { -20, 1 }, { -8, 0 }, { 0, 0 }, { 12, 2 }, { 26, 5 }, { 42, 9 }, { 57, 9 }, { 74, 12 }, { 120, 8 } },
            { width = 2.6, { 0, 0 }, { 2, -12 }, { -3, -24 }, { 2, -36 }, { 0, -47 } },
            { width = 2.6, { 0, 0 }, { -3, 12 }, { 4, 24 }, { 3, 36 }, { -6, 46 } },
            { width = 1.8, { -12, 0 }, { -20, -12 }, { -30, -22 }, { -37, -26 } },
            { width = 1.8, { 2, -14 }, { 9, -19 }, { 15, -22 } },
            { width = 1.6, { 4, 25 }, { -8, 27 }, { -18, 27 } },
            { width = 1.6, { 26, 5 }, { 31, 16 }, { 31, 25 } },
            { width = 1.6, { -20, 1 }, { -27, 12 }, { -33, 18 }, { -36, 22 } },
        },
        places = {
            { x = 0, z = 0, r = 8.2, of = "paving" }, { x = -37, z = -26, r = 3 }, { x = 19, z = 5, r = 3.2 }, { x = 31, z = 27, r = 2.6 },
            { x = -17, z = 27, r = 2.2 },
        },
        water = { { depth = 1.7, { 22, -34 }, { 32, -34 }, { 38, -27 }, { 34, -19 }, { 25, -16 }, { 17, -20 }, { 16, -29 } } },
        terraces = { { up = 2.4, { -31, 33 }, { -23, 30.5 }, { -16.5, 33 }, { -17, 40 }, { -25, 43 }, { -32, 39.5 } } },
    },
    things = {
        -- the square
        { "well", x = 0, z = 0.5, dir = 250 },
        { "stall", x = -6.6, z = 4.6, dir = 310, kind = 0 }, { "stall", x = 7, z = 4.4, dir = 235, kind = 1 },
        { "bench", x = -5.6, z = -4.6, dir = 45 }, { "bench", x = 5.4, z = -5, dir = 130 },
        { "lantern", x = -7.6, z = -1.9, dir = 0 }, { "lantern", x = 8, z = -1.4, dir = 180 }, { "lantern", x = 2.2, z = 8.6, dir = 250 },
        { "signpost", x = 9.8, z = 0.2, dir = 260 }, { "signpost", x = 50.5, z = 12, dir = 240 },
        { "stores", x = -8.6, z = 5.6, kind = 1, dir = 300 }, { "stores", x = 9, z = 5.4, kind = 2, dir = 200 },

        -- houses with what belongs to them
        { "house", x = -14, z = 12, dir = 300, kind = 0, size = 1.3 }, { "bed", x = -20, z = 13.5, dir = 300, kind = 0 }, { "bed", x = -19, z = 10.6, dir = 300, kind = 1 },
        { "house", x = 13, z = 14, dir = 240, kind = 1, size = 1.35 }, { "bed", x = 18.6, z = 18, dir = 240, kind = 2 }, { "stores", x = 8.6, z = 15.5, kind = 3, dir = 240 },
        { "house", x = -9, z = 24, dir = 285, kind = 2, size = 1.2 }, { "bed", x = -5, z = 20.5, dir = 270, kind = 5 },
        { "house", x = 32, z = 31.5, dir = 262, kind = 3, size = 1.3 }, { "hay", x = 37.5, z = 29, kind = 0 }, { "bed", x = 26, z = 29.5, dir = 270, kind = 3 }, { "bed", x = 26, z = 32.4, dir = 270, kind = 4 },
        { "house", x = -31, z = 7, dir = 275, kind = 4, size = 1.25 }, { "bed", x = -36.4, z = 5, dir = 0, kind = 2 },
        { "house", x = -41.5, z = -25, dir = 10, kind = 1, size = 1.2 }, { "stores", x = -39.5, z = -29.5, kind = 3, dir = 20 },
        { "house", x = 10, z = 33, dir = 190, kind = 0, size = 1.25 }, { "hedge", { 14, 28 }, { 19, 28 }, { 19, 37 } },

        -- the smithy and the stable
        { "smithy", x = 18.5, z = -7, dir = 130, size = 1.12 }, { "stores", x = 13.2, z = -11, kind = 0, dir = 90 }, { "stores", x = 22, z = -2.6, kind = 3, dir = 130 },
        { "stable", x = -19, z = -15, dir = 45, size = 1.15 }, { "hay", x = -13.4, z = -20.4, kind = 1, dir = 60 }, { "hay", x = -24.5, z = -9, kind = 0 }, { "cart", x = -11.5, z = -13, dir = 160 },
        { "fence", { -14, -24 }, { -26, -30 }, { -33, -19 }, { -28, -13 } },

        -- the mill on its rise, and a quiet place at the end of each path
        { "windmill", x = -38, z = 25, dir = 292, size = 1.15 }, { "stores", x = -34.6, z = 27.4, kind = 1, dir = 320 }, { "cart", x = -30.4, z = 24.6, dir = 20 },
        { "runestone", x = 0.4, z = -49.4, dir = 90, size = 1.2 }, { "bench", x = -3.4, z = -46.6, dir = 20 }, { "bench", x = 3.6, z = -46.4, dir = 160 },
        { "lantern", x = -2.6, z = -43.6, dir = 0 }, { "bed", x = -3, z = -49.4, kind = 0, dir = 60 }, { "bed", x = 3.8, z = -49.4, kind = 1, dir = 120 },
        { "bench", x = -8.8, z = 48, dir = 300 }, { "lantern", x = -3.8, z = 47.6, dir = 200 }, { "hay", x = -13, z = 46.4, kind = 0 }, { "hay", x = -16.4, z = 47.6, kind = 1, dir = 30 },
        { "fence", { -20, 47.4 }, { -20.4, 42.6 } },

        -- gardens, meadows, the pond
        { "fence", { 8.4, 20.5 }, { 21.5, 20.5 }, { 21.8, 11 } },
        { "fence", { -22.6, 17.5 }, { -22.8, 9.4 } }, { "hedge", { -22, 18 }, { -13, 18.6 } },
        { "field wall", { -41.5, 13.6 }, { -33.8, 14.4 } }, { "field wall", { 39, 2 }, { 40, -12 } },
        { "fence", { 42, 13 }, { 34.5, 11.5 } }, { "fence", { 44, 5 }, { 36, 3 } },
        { "bench", x = 15.4, z = -17.8, dir = 300 }, { "stump", x = 11.4, z = -26.4 },
        { "campfire", x = -37, z = -26 }, { "trunk", x = -35.2, z = -23.2, dir = 215, size = 0.8 }, { "stump", x = -34, z = -27.4 },
        { "runestone", x = -25.5, z = 39, dir = 290 }, { "blossom", x = -29, z = 36.5, kind = 0, size = 1.2 },

        { "blossom", x = 4.8, z = 12.6, kind = 0, size = 1.3 }, { "blossom", x = -24, z = 3.5, kind = 1, size = 1.3 }, { "blossom", x = 26.5, z = 22, kind = 0, size = 1.3 },
        { "blossom", x = 11.5, z = -15.6, kind = 1, size = 1.25 }, { "tree", x = -9.8, z = 8.4, kind = 1, size = 1.3 }, { "tree", x = 22, z = 9.6, kind = 2, size = 1.35 }, { "tree", x = 9, z = -28, kind = 4, size = 1.4 },
        { "tree", x = -38, z = -12, r = 8, every = 4.6, size = 1.3 }, { "tree", x = -12, z = -38, r = 10, every = 4.6, size = 1.35 },
        { "pine", x = 41, z = 24, r = 7, every = 3.8, size = 1.35 }, { "pine", x = 17, z = 43, r = 7, every = 3.8, size = 1.3 }, { "pine", x = -46, z = 14, r = 5, every = 3.8, size = 1.3 },
        { "tree", x = 43, z = -22, r = 7, every = 4.6, size = 1.3 }, { "blossom", x = -8, z = 38, r = 7, every = 5, size = 1.25 }, { "tree", x = 14, z = -42, r = 7, every = 4.6, size = 1.3 },
        { "bush", x = 0, z = 0, r = 46, every = 8.5, size = 1.2 }, { "rock", x = 0, z = 0, r = 46, every = 12 },
    },
    arrival = { x = 0, z = -4.6, dir = 90 },
    exits = { { map = 1002, x = 55, z = 9.5, r = 2, to = { x = -88, z = 0, dir = 0 } } },
    npcs = {
        { id = 2001, x = 3.6, z = 2.6, dir = 235 },
        { id = 2002, x = 15.6, z = -4.6, dir = 140 },
        { id = 2003, x = -14.6, z = -10.4, dir = 45 },
        { id = 2005, x = -17.6, z = -10.8, dir = 70 },
    },
    -- They are after the turnips.
    monsters = { { id = 3001, x = -21.5, z = -24, r = 3.6, count = 4, again = 6 } },
    gather = {
        { id = 3101, x = -26, z = 36.5, again = 20 }, { id = 3101, x = -28, z = 38.5, again = 20 },
        { id = 3101, x = 33, z = -40, again = 30 }, { id = 3101, x = -20, z = -44, again = 30 },
        { id = 3102, x = -20, z = 38.5, again = 120 },
    },
    jumps = {
        { x = -19, z = 27.6, r = 1.5, to = { x = -21.5, z = 34 }, mid = { { x = -20.2, z = 30.6, y = 3.2 } } },
        { x = -18.8, z = 36.5, r = 1.5, to = { x = -12.4, z = 33.6 }, mid = { { x = -15.6, z = 35, y = 4 } } },
    },
    safe = { { x = 0, z = 0, r = 26 } },
    effects = {
        { effect = "fireflies", x = 27, z = -26, y = 0.6, r = 8, class = 2 },
    },
    camera = { pan = 0, tilt = 30, distance = 17, nearest = 6, farthest = 24 },
    pictures = {
        { x = 0, z = -4 }, { x = 14, z = -2, pan = 20 }, { x = 54, z = 9, pan = 80 }, { x = -6, z = 47 }, { x = -22, z = 35 },
        { x = -22, z = 8, pan = 320, tilt = 20, distance = 14 }, { x = 14, z = -24, pan = 60 }, { x = -46, z = -30, pan = 250 }, { x = 28, z = 22 }, { x = 0, z = -12, tilt = 14, distance = 14 },
    },
}
