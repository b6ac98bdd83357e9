-- What players wear and ride, out of the server's messages, also while one sees them.
local states = require("kinds").state
local server = require "server"
local company = require "company"
local riding = require "riding"

local things = ThingUtil.instance

local looks = {}

-- shape: a record of the server's, when somebody comes into sight.
function looks.dress(data, shape)
    data.weapon_id, data.clothes_id, data.wingId = shape.weapon, shape.clothes, shape.wing
    data.fairyId, data.faqiId, data.spoorId = shape.fairy_shape, shape.mw_shape, shape.spoor_shape
    data.fashionHeadId, data.longmaiId, data.cloakId = shape.fashion_headdress_id, shape.longmai_shape, shape.cloak
    data.jinglingId = shape.fairy_id
    -- Boots hurry, raise dust, and glitter at rest.
    data.isScurry = shape.shield_id ~= 0
    data.scurry1Id, data.scurry2Id = data.isScurry and "boots_dust" or "", data.isScurry and "boots_glitter" or ""
    data.mount_id = shape.mount_shape
    data.curState:setState(states.rides, shape.mount_shape ~= 0)
end

-- All that hangs on the body, for one who stands in a window.
function looks.copy(from, to)
    for _, key in ipairs { "weapon_id", "clothes_id", "wingId", "fairyId", "faqiId", "spoorId", "fashionHeadId", "longmaiId", "cloakId" } do
        to[key] = from[key]
    end
end

-- Somebody whom we see, or the own role, has put something on or taken it off, has mounted or got off.
server.on(80400208, function(message)
    local player = things:getThingById(message.role_id)
    if message.update_type == riding.seat then
        riding.sit(message)
    elseif player then
        local data = player.data
        looks.dress(data, {
            weapon = message.weapon_id, clothes = message.clothes_id, wing = message.wing_id, fairy_shape = message.fairy_shape, mw_shape = message.mw_id,
            spoor_shape = message.spoor_shape, fashion_headdress_id = message.fashion_hat, longmai_shape = message.longmai_exterior,
            cloak = message.cloak, mount_shape = message.mount_id, fairy_id = message.fairy_id, shield_id = message.shield_id,
        })
        player:initWeapons()
        for kind = 1, 9 do
            player:initPutOn(kind)
        end
        player:ChangeKneadHead()
        player:setState(data.curState, true)
        company.spirit(data)
    end
    if message.role_id == GlobalVar.roleId or message.update_type == riding.seat then
        Lua_MsgUtil.callFunc("MY_LOOKS")
    end
end)

return looks
