-- What the role carries and what it has put on, by the numbers under which the server keeps them.
local commands = require "commands"
local server = require "server"
local ui = require "ui"

local pack = { carried = {}, worn = {} }

local carriedKind, wornKind = 1, 2

local function tell()
    Lua_MsgUtil.callFunc("PACK")
end

-- In the world now, for the first time or again.
server.on(80400101, function()
    for _, kind in ipairs { carriedKind, wornKind } do
        server.send(11400101, { pack_type = kind })
    end
end)

server.on(51400101, function(message)
    local list = {}
    for _, thing in ipairs(message.item_list) do
        list[thing.index] = { id = thing.id, amount = thing.amount }
    end
    pack[message.pack_type == wornKind and "worn" or "carried"] = list
    tell()
end)

server.on(81400101, function(message)
    for _, thing in ipairs(message.pack_item_list) do
        local before = pack.carried[thing.index]
        local more = thing.amount - (before and before.amount or 0)
        pack.carried[thing.index] = { id = thing.id, amount = thing.amount }
        if more > 0 then
            OperateAlert.show(("%s  +%d"):format(getConfigInLua("item", thing.id, "name") or "?", more))
            LuaUtil.setValue(commands.playSound, "found")
        end
    end
    tell()
end)

server.on(81400102, function(message)
    for _, gone in ipairs(message.del_item_list) do
        local thing = pack.carried[gone.del_index]
        local left = thing and thing.amount - gone.del_amount or 0
        pack.carried[gone.del_index] = left > 0 and { id = thing.id, amount = left } or nil
    end
    tell()
end)

function pack.amount(item)
    for _, thing in pairs(pack.carried) do
        if thing.id == item then
            return thing.amount
        end
    end
    return 0
end

-- Puts a thing on, or eats it.
function pack.use(index)
    local me, thing = PlayerData.getInstance().data, pack.carried[index]
    local isFood = thing and getConfigInLuaInt("item", thing.id, "cure") > 0
    if isFood and me.hp <= 0 then
        ui.tell("Whoever has fallen can't eat.")
    elseif isFood and me.hp >= me.maxHp then
        ui.tell("You are not hurt.")
    else
        server.send(11400110, { index = index, amount = 1 })
    end
end

function pack.takeOff(index)
    local role, thing = ThingUtil.instance:getThingById(GlobalVar.roleId), pack.worn[index]
    if thing and getConfigInLua("item", thing.id, "wear") == "wing" and role and role:isFlighting() then
        -- Nobody would believe him where he comes down.
        ui.tell("First you have to land")
        return
    end
    server.send(11400107, { pack_type = wornKind, index = index })
end

-- What is worn at a place: an item's number, or nil.
function pack.at(place)
    for _, thing in pairs(pack.worn) do
        if getConfigInLua("item", thing.id, "wear") == place then
            return thing.id
        end
    end
end

return pack
