-- What the framework counts and several scripts ask for, under names: thing.data.kind == kinds.thing.monster.
local function named(names)
    return setmetatable(names, { __index = function(_, name) error(("kinds.lua has no \"%s\""):format(name), 2) end })
end

return {
    -- Who or what stands in the world. "role" is the player's own.
    thing = named { player = 1, role = 2, monster = 3, villager = 7, pet = 8, drop = 10, cart = 11, spirit = 16, sharedMount = 17 },

    -- What a fight changes.
    change = named { life = 1, magic = 2, anger = 8, level = 12 },

    -- What a player is ready for or does: bits of data.curState.
    state = named { fights = 0, rides = 4 },
}
