-- Who accompanies players: pets, carts, and the spirits that circle them.
local kinds = require("kinds").thing
local server = require "server"
local pack = require "pack"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

local company = {}

-- Kinds of companions, as the framework counts, and which things they are.
local pet, spirit, cart = 1, 2, 3
local bodies = { [pet] = kinds.pet, [spirit] = kinds.spirit, [cart] = kinds.cart }

local function add(kind, id, master, shape)
    local data = PetData(kind, 0, 0, 0)
    data.kind, data.roleId, data.master_id, data.beast_id = bodies[kind], id, master, shape
    data.hp, data.maxHp, data.isShowName = 1, 1, false
    return data
end

server.on(80400103, function(message)
    local data = add(message.type, message.beast_id, message.master_id, message.beast_sort)
    data.nickname, data.spd, data.dir = message.beast_name, message.beast_speed, message.toward
    data.px, data.py, data.pz = message.location.pixel_x, message.location.pixel_y, message.location.pixel_z
    things:addPet(data)
    company.own(message.master_id, message.type, message.beast_id)
end)

-- Masters know them: they are hidden together, and nobody jumps while he leads a cart.
function company.own(master, kind, id)
    -- The own role may come after them.
    local thing = things:getThingById(master)
    local data = master == GlobalVar.roleId and me.data or thing and thing.data
    if data and kind == pet then
        data.pet_id = id
    elseif data and kind == cart then
        data.escort_id = id
    end
end

-- A cart that has come home stays behind on another map, or vanishes unseen.
Lua_MsgUtil.addEventListener("PACK", company, function()
    if not pack.at("cart") then
        me.data.escort_id = 0
    end
end)

-- ---- spirits: each client makes them by itself, for everybody who has one

function company.spirit(data)
    local made = JingLingAddData()
    made.ownerId = data.roleId
    things:removeThing(made.selfId)
    if data.jinglingId ~= 0 then
        local own = add(spirit, made.selfId, data.roleId, data.jinglingId)
        own.px, own.py, own.pz = data.px, data.py, data.pz
        things:addPet(own)
    end
end

-- A body has come, or its owner swims.
MsgUtil.addEventListener("ADD_FOLLOW_JINGLING", function(added)
    company.spirit(things:getThingById(added.ownerId).data)
end)
MsgUtil.addEventListener("REMOVE_FOLLOW_JINGLING", function(added)
    things:removeThing(added.selfId)
end)

-- Somebody has gone out of sight.
function company.gone(id)
    local made = JingLingAddData()
    made.ownerId = id
    things:removeThing(made.selfId)
    local own = things:getThingById(id)
    local master = own and own.data.kind == kinds.cart and things:getThingById(own.data.master_id)
    if master then
        master.data.escort_id = 0
    elseif me.data.escort_id == id then
        -- It left before the map was there.
        me.data.escort_id = 0
    end
end

-- How much further the own role takes drops: its spirit fetches them.
function c_getFairyPickUpRage()
    return getConfigInLuaInt("item", me.data.jinglingId, "reach")
end

return company
