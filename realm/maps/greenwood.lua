-- The wood behind the village: clearings, camps of goblins, old walls on terraces, and a gate that keeps its master in.
local things = {
    -- the way in, and the merchant's camp where the paths meet
    { "signpost", x = -82, z = 4.2, dir = 250 }, { "lantern", x = -78, z = -3.6, dir = 90 },
    { "stores", x = -11.8, z = 6.6, kind = 1, dir = 300 }, { "stores", x = -6, z = 9.6, kind = 2, dir = 250 },
    { "campfire", x = -5.6, z = 4.6 }, { "trunk", x = -3, z = 6.8, dir = 230, size = 0.8 }, { "signpost", x = 3.6, z = 3.4, dir = 250 },

    -- the northern camp
    { "campfire", x = -34, z = 47 }, { "totem", x = -34, z = 55, dir = 270 },
    { "tent", x = -42, z = 49, dir = 340, kind = 0 }, { "tent", x = -27.5, z = 53, dir = 240, kind = 1 }, { "tent", x = -39, z = 56.5, dir = 300, kind = 2 },
    { "palisade", { -49, 41 }, { -49.5, 56 }, { -43, 62.5 } }, { "palisade", { -27, 60 }, { -21, 55 }, { -20.5, 44 } },
    { "bones", x = -31, z = 45 }, { "bones", x = -38.5, z = 44.5, kind = 1 }, { "stores", x = -23.4, z = 49, kind = 0, dir = 200 },

    -- the southern camp
    { "campfire", x = 34, z = -46 }, { "totem", x = 42, z = -50, dir = 160 },
    { "tent", x = 30, z = -54, dir = 70, kind = 2 }, { "tent", x = 41, z = -41, dir = 215, kind = 0 },
    { "palisade", { 22, -54 }, { 28, -61 }, { 38, -61 } }, { "palisade", { 47, -48 }, { 47.5, -38 } },
    { "bones", x = 37, z = -48, kind = 2 }, { "stores", x = 44.4, z = -44.5, kind = 3, dir = 200 },

    -- what is left of the old town
    { "column", x = 7.6, z = 45, kind = 0 }, { "column", x = 20, z = 38.4, kind = 1 }, { "column", x = 1.5, z = 45, kind = 2, dir = 20 },
    { "ruin wall", { 4, 56 }, { 4, 68 }, { 12, 71.5 } }, { "ruin wall", { 31, 39 }, { 38, 45 } },
    { "column", x = 18.5, z = 51.5, kind = 0 }, { "column", x = 26, z = 51, kind = 1 }, { "column", x = 27.5, z = 58, kind = 0 }, { "runestone", x = 21.6, z = 58.6, dir = 255 },
    { "column", x = -0.5, z = -45, kind = 1 }, { "ruin wall", { -8, -50 }, { -3, -53 } }, { "runestone", x = -61.5, z = -31, dir = 20 },

    -- the gate, and the hollow behind it
    { "gate tower", x = 54, z = 4.7, dir = 180 }, { "gate tower", x = 54, z = 17.3, dir = 180 },
    { "column", x = 67, z = 3, kind = 1 }, { "column", x = 84, z = 5, kind = 0 }, { "column", x = 88, z = 27, kind = 1 }, { "column", x = 70, z = 37, kind = 0 }, { "column", x = 80, z = 38, kind = 2, dir = 200 },
    { "bones", x = 72, z = 10 }, { "bones", x = 82, z = 28, kind = 1 }, { "bones", x = 68, z = 27, kind = 2 }, { "totem", x = 89, z = 16, dir = 180 },

    -- clearings: dead wood and rocks
    { "trunk", x = -56, z = 10, dir = 30 }, { "trunk", x = -20, z = -30, dir = 100 }, { "trunk", x = 22, z = -14, dir = 330 }, { "trunk", x = -58, z = 38, dir = 160 },
    { "boulder", x = -48, z = -14 }, { "boulder", x = 38, z = 10, kind = 2 }, { "boulder", x = -12, z = 30, kind = 3 }, { "boulder", x = 14, z = -62, kind = 1 },
    { "mushrooms", x = 0, z = 0, r = 80, every = 11, size = 1.1 }, { "stump", x = 0, z = 0, r = 84, every = 20 },
    { "bush", x = 0, z = 0, r = 85, every = 6.5, size = 1.25 }, { "rock", x = 0, z = 0, r = 85, every = 13, size = 1.2 },
}

-- The woods between the clearings.
for _, grove in ipairs {
    { -68, 22, 10 }, { -62, -16, 9 }, { -46, 24, 11 }, { -38, 10, 8 }, { -44, -32, 10 }, { -30, -56, 12 }, { -56, -50, 9 }, { -20, -16, 9 },
    { -16, 48, 8 }, { -14, 66, 11 }, { -56, 62, 9 }, { 8, 24, 8 }, { 28, 24, 10 }, { 22, -30, 8 }, { 6, -26, 8 }, { 10, -66, 10 }, { 44, -20, 8 }, { 36, 66, 11 }, { -2, -62, 7 }, { 40, -4, 7 },
    { -22, 24, 5 }, { -2, 36, 5 }, { 30, -24, 5 }, { -32, -28, 5 }, { 66, 6, 4 }, { 40, 34, 6 },
} do
    things[#things + 1] = { "tree", x = grove[1], z = grove[2], r = grove[3], every = 4.5, size = 1.5 }
    things[#things + 1] = { "pine", x = grove[1], z = grove[2], r = grove[3] + 1, every = 5, size = 1.5 }
end

return {
    id = 1002, name = "Greenwood", src_id = "s1002",
    size = 200, music = "wood",
    look = { sun = 0xffeabf, sky = 0x6aa8d8, horizon = 0xd8ead8, haze = 0xaecdb6, clear = 18, far = 150 },
    land = {
        seed = 8, hills = 14, wild = 1, meadow = 0x84b34c, shady = 0x4a7f3e,
        edge = {
            { -98, -4 }, { -84, -8 }, { -74, -30 }, { -60, -62 }, { -30, -80 }, { 0, -76 }, { 26, -80 }, { 50, -62 }, { 58, -38 }, { 52, -14 },
            { 50, 2 }, { 54, 6 }, { 60, 2 }, { 70, -5 }, { 86, -2 }, { 95, 16 }, { 90, 36 }, { 74, 45 }, { 62, 34 }, { 60, 20 }, { 54, 16 }, { 49, 21 },
            { 47, 40 }, { 48, 64 }, { 24, 82 }, { -8, 80 }, { -38, 82 }, { -64, 66 }, { -78, 36 }, { -84, 8 }, { -98, 4 },
        },
        rises = { { x = -34, z = 50, r = 18, up = 0.9 }, { x = -60, z = 0, r = 16, up = -0.5 }, { x = 78, z = 18, r = 20, up = -1.1 }, { x = 36, z = -46, r = 17, up = 0.8 } },
        paths = {
            { width = 3, { -150, 4 }, { -116, -3 }, { -98, 0 }, { -80, 0 }, { -62, 3 }, { -40, -3 }, { -20, 1 }, { 0, 0 }, { 18, 4 }, { 36, 12 }, { 54, 11 }, { 72, 16 } },
            { width = 2.2, { -40, -3 }, { -33, 16 }, { -30, 32 }, { -34, 46 } },
            { width = 2.2, { 0, 0 }, { 10, -14 }, { 16, -32 }, { 33, -45 } },
            { width = 2, { 0, 0 }, { -2, 18 }, { 8, 34 }, { 14, 44 } },
            { width = 2, { -20, 1 }, { -30, -18 }, { -22, -38 }, { -12, -44 } },
            { width = 1.8, { -62, 3 }, { -54, -14 }, { -58, -28 } },
        },
        places = {
            { x = -34, z = 49, r = 7.5 }, { x = 35, z = -47, r = 7 }, { x = -5, z = 4, r = 5 }, { x = 78, z = 18, r = 9 },
            { x = 12, z = 43, r = 5, of = "paving" }, { x = 22, z = 54, r = 6, of = "paving" }, { x = -58.5, z = -30, r = 3, of = "paving" }, { x = 54, z = 11, r = 4.5, of = "paving" },
        },
        water = { { depth = 1.5, { -44, -58 }, { -36, -66 }, { -24, -66 }, { -18, -60 }, { -22, -52 }, { -34, -49 } } },
        terraces = {
            { up = 1.7, of = "masonry", { 14, 49 }, { 24, 47 }, { 32, 51 }, { 32.5, 61 }, { 23, 64 }, { 14, 60.5 } },
            { up = 2.6, of = "masonry", { 12, 67.5 }, { 21, 67.6 }, { 24, 73 }, { 17, 77 }, { 10, 74 } },
            { up = 2.2, { -70, 42 }, { -63, 41 }, { -60, 47 }, { -65, 53 }, { -71, 49 } },
        },
    },
    things = things,
    arrival = { x = -88, z = 0, dir = 0 },
    exits = { { map = 1001, x = -94, z = 0, r = 2, to = { x = 50, z = 9, dir = 180 } } },
    npcs = { { id = 2004, x = -7.4, z = 6, dir = 270 }, { id = 2006, x = -9.6, z = 8.8, dir = 200 } },
    monsters = {
        -- Wolves bite by themselves: not beside the road.
        { id = 3002, x = -57, z = 35, r = 6, count = 3, again = 20 },
        { id = 3001, x = -34, z = 42.5, r = 8, count = 6, again = 25 },
        { id = 3001, x = 33, z = -41.5, r = 8, count = 6, again = 25 },
        { id = 3002, x = 24, z = -13, r = 5, count = 4, again = 25 },
        { id = 3003, x = -18, z = -42, r = 7, count = 3, again = 40 },
        { id = 3003, x = 14, z = 40, r = 5, count = 2, again = 40 },
        { id = 3004, x = 79, z = 18, r = 3, count = 1, again = 180 },
    },
    gather = {
        { id = 3101, x = -58, z = -34, again = 30 }, { id = 3101, x = -46, z = -48, again = 30 }, { id = 3101, x = 2, z = -52, again = 30 }, { id = 3101, x = 42, z = 32, again = 30 },
        { id = 3102, x = 17, z = 72.5, again = 180 }, { id = 3102, x = -66, z = 47.5, again = 180 },
    },
    jumps = {
        { x = 13, z = 45.6, r = 1.5, to = { x = 18.5, z = 54.5 }, mid = { { x = 15.6, z = 49.6, y = 3 } } },
        { x = 30, z = 54.5, r = 1.5, to = { x = 37, z = 52 }, mid = { { x = 33.6, z = 53.2, y = 3.4 } } },
        { x = 19.4, z = 61.4, r = 1.5, to = { x = 18, z = 70 }, mid = { { x = 18.7, z = 65.6, y = 5 } } },
        { x = 12.6, z = 73.4, r = 1.5, to = { x = 5.5, z = 74.5 }, mid = { { x = 9, z = 74, y = 4.4 } } },
        { x = -58, z = 41.5, r = 1.5, to = { x = -63.8, z = 45.4 }, mid = { { x = -60.8, z = 43.2, y = 4 } } },
        { x = -64.5, z = 50, r = 1.5, to = { x = -61, z = 56 }, mid = { { x = -62.6, z = 53, y = 4 } } },
    },
    walls = { { id = 1, task = 5, from = { x = 54, z = 5.6 }, to = { x = 54, z = 16.4 }, height = 4 } },
    effects = {
        { effect = "fireflies", x = -31, z = -57, y = 0.6, r = 8, class = 1 }, { effect = "fireflies", x = 20, z = 56, y = 2, r = 8, class = 2 },
        { effect = "fireflies", x = 78, z = 18, y = 0.6, r = 10, class = 2 }, { effect = "fireflies", x = -60, z = -30, y = 0.6, r = 6, class = 1 },
    },
    camera = { pan = 0, tilt = 30, distance = 17, nearest = 6, farthest = 24 },
    pictures = {
        { x = -84, z = 0, pan = 60 }, { x = -4, z = 1 }, { x = -34, z = 43 }, { x = 34, z = -50, pan = 20 }, { x = 12, z = 42 },
        { x = 21, z = 54 }, { x = 48, z = 11, pan = 70 }, { x = 76, z = 14, pan = 30 }, { x = -30, z = -47, pan = 190 }, { x = -58, z = 2, tilt = 14, distance = 14, pan = 40 },
    },
}
