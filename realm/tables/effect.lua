-- Effects in the world, by the name that skills, buffs and scripts use. A model lies in effects/, in a file of its name.
-- Lengths are in map units (100 to a metre); time counts frames, 30 to a second. What each key means: client/effects/EffectConfigData.cs.
local free, onRoot = 0, 1             -- hang
local atOwner, atPlace = 0, 1         -- pos_type
local unturned, asOwner, alongLine = 0, 1, 3 -- direction
local scattered, groundLine, boneLine = 1, 2, 3 -- type
local toPlace, afterTarget = 1, 2     -- moveType

local function effect(path, time, more)
    local row = { path = path, floder = "effects", time = time, limit_num = -1, hang = free, pos_type = atOwner, direction = unturned }
    for key, value in pairs(more or {}) do
        row[key] = value
    end
    return row
end

-- Flies after its target and bursts there.
local function shot(path, seconds, more)
    local row = effect(path, 0, {
        direction = asOwner, offsetPos = { 0, 105, 60 },
        moveType = afterTarget, moveOffsetY = 0.9, moveTime = seconds, moveERemoveTime = 0.7,
        moveHideNode = { "burst" }, moveEShowNode = { "burst" },
    })
    for key, value in pairs(more) do
        row[key] = value
    end
    return row
end

-- Where a blow lands on somebody.
local function hit(path)
    return effect(path, 25, { offsetPos = { 0, 90, 0 } })
end

return {
    -- the knight: three strokes, what he can do, and what his anger does
    knight_slash1 = effect("knight_slash1", 20, { direction = asOwner }),
    knight_slash2 = effect("knight_slash2", 20, { direction = asOwner }),
    knight_slash3 = effect("knight_slash3", 45, { direction = asOwner }),
    knight_whirl = effect("knight_whirl", 40, { hang = onRoot }),
    knight_rift = effect("knight_rift", 60, { direction = asOwner }),
    knight_blades = effect("knight_blades", 240, { inLua = 1, onlyType = 1 }),
    knight_judgement = effect("knight_judgement", 0, {
        pos_type = atPlace, moveType = toPlace, moveNode = { "sword" }, moveSTime = 0.25, moveTime = 0.22, moveERemoveTime = 1.6,
        moveHideNode = { "blow" }, moveEShowNode = { "blow" },
    }),

    -- the mage
    mage_bolt = shot("mage_bolt", 0.32, { moveNode = { "ball", "burst" }, moveEHideNode = { "ball" } }),
    mage_bolt3 = shot("mage_bolt3", 0.38, { moveNode = { "ball", "burst" }, moveEHideNode = { "ball" } }),
    mage_fireball = shot("mage_fireball", 0.45, { moveNode = { "ball", "burst" }, moveEHideNode = { "ball" }, moveERemoveTime = 1.3, sub_ids = { "mage_circle" } }),
    mage_frost = effect("mage_frost", 62, { pos_type = atPlace }),
    mage_lightning = effect("mage_lightning", 13, { type = boneLine, direction = alongLine, hangPath = "RightWeapon", base_len = 1000, offsetPos = { 0, 90, 0 } }),
    mage_meteors = effect("mage_meteor", 0, {
        type = scattered, num = 14, interval = 0.2, range = 420, pos_type = atPlace,
        moveType = toPlace, moveNode = { "ball" }, moveTime = 0.55, moveERemoveTime = 1.6,
        moveHideNode = { "burst" }, moveEHideNode = { "ball" }, moveEShowNode = { "burst" }, sub_ids = { "mage_circle" },
    }),
    mage_circle = effect("mage_circle", 42, { hang = onRoot }),

    -- the archer
    archer_arrow = shot("archer_arrow", 0.24, { moveNode = { "arrow", "burst" }, moveEHideNode = { "arrow" } }),
    archer_arrow3 = shot("archer_arrow3", 0.24, { moveNode = { "arrow", "burst" }, moveEHideNode = { "arrow" } }),
    archer_fan = effect("archer_fan", 22, { direction = asOwner }),
    archer_rain = effect("archer_rain", 75, { pos_type = atPlace }),
    archer_roots = effect("archer_roots", 75, { pos_type = atPlace, sub_ids = { "archer_vine" } }),
    archer_vine = effect("archer_vine", 22, { type = groundLine, direction = alongLine, base_len = 400 }),
    archer_phoenix = shot("archer_phoenix", 0.7, { moveType = toPlace, moveNode = { "bird", "burst" }, moveEHideNode = { "bird" }, moveERemoveTime = 1.3 }),

    -- whoever is hit
    hit = hit "hit",
    hit_fire = hit "hit_fire",
    hit_magic = hit "hit_magic",
    hit_frost = hit "hit_frost",
    hit_arrow = hit "hit_arrow",
    heal = effect("heal", 60, { hang = onRoot, onlyType = 1, resetActive = 1 }),

    -- monsters
    claw = effect("claw", 12, { direction = asOwner }),
    howl = effect("howl", 50),
    spores = effect("spores", 60, { pos_type = atPlace }),
    slam = effect("slam", 75, { pos_type = atPlace }),

    -- everybody. The framework itself asks for "u1_jump" and "rush1".
    u1_jump = effect("jump", 30),
    rush1 = effect("rush", 32, { hang = onRoot, onlyType = 1, resetActive = 1 }),
    levelup = effect("levelup", 75, { hang = onRoot }),
    revive = effect("revive", 80, { hang = onRoot }),
    appear = effect("appear", 32),
    death = effect("death", 55),
    treasure = effect("treasure", 100000, { hang = onRoot, onlyType = 1 }),

    -- what the steps of a hero leave, by the number of what he wears
    [6208] = effect("spring", 45, { floder = "model" }),
}
