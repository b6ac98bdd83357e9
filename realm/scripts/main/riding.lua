-- Mounts. One for two is a thing of its own, on which its riders sit; who has one may ask somebody to sit behind him.
local distance = require "distance"
local kinds = require("kinds").thing
local later = require "later"
local server = require "server"
local ui = require "ui"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

local riding = {
    -- The kind of change that tells where somebody sits.
    seat = 1,
}

local yes, no = 1, 2

-- In map units: from how far somebody hears an invitation, and how wide a step is beside a mount.
local called, aside = 550, 120

-- In seconds: for how long a rider still wants what he has to get off for.
local patience = 3

-- Mounts for two by their main rider.
local shared = {}

-- Where the own role sits, while its map still opens: it comes with the map, and the news of its seat may be earlier.
local ownSeat

function riding.isOn()
    return me.data.mount_id ~= 0 or me.data.isInComount
end

function riding.toggle()
    local role = things:getThingById(GlobalVar.roleId)
    if role and role:isFlighting() then
        -- The server knows only where the flight began, and would have him there again.
        ui.tell("First you have to land")
        return
    end
    server.send(11400415, { ride_on = riding.isOn() and 0 or 1 })
end

-- Does what nobody can do up there: at once, or as soon as the role has got off. On a slow line that takes a while.
function riding.onFoot(act)
    if riding.isOn() then
        riding.toggle()
    end
    local left = patience
    local function try()
        if not riding.isOn() then
            act()
        elseif left > 0 then
            left = left - 0.1
            later(0.1, try)
        end
    end
    later(riding.isOn() and 0.5 or 0, try)
end

-- The framework wants the role to ride, before a long way.
function c_rideOn()
    if not riding.isOn() then
        riding.toggle()
    end
end

-- ---- for two

-- Where somebody's name stands depends on his seat, and so does the ring under him.
local function showSeat(id)
    local rider = things:getThingById(id)
    if rider then
        rider.playerLuaTable:updateMountState()
        rider.playerLuaTable:checkSelected()
    end
end

function riding.sit(message)
    local rider, main = things:getThingById(message.role_id), message.src_role_id
    if not rider then
        ownSeat = message.role_id == GlobalVar.roleId and message or ownSeat
        return
    end
    local mount = shared[main]
    if not mount or not things:isThingExists(mount.data.roleId) then
        local data = CooperateMountData()
        data.roleId, data.kind, data.objId, data.mainId = CooperateMountData.genId(), kinds.sharedMount, message.mount_id, main
        data.px, data.py, data.pz, data.dir = rider.data.px, rider.data.py, rider.data.pz, rider.direction
        mount = things:addCoMount(data)
        shared[main] = mount
    end
    mount:addRider(message.role_id == main and 1 or 2, rider)
    showSeat(message.role_id)
end

MsgUtil.addEventListener("SCENE_LOADED", function()
    if ownSeat then
        riding.sit(ownSeat)
        ownSeat = nil
    end
end)

-- He got off, or is out of sight.
function riding.getOff(id)
    ownSeat = id ~= GlobalVar.roleId and ownSeat or nil
    for main, mount in pairs(shared) do
        local second = things:isThingExists(mount.data.roleId) and mount.data.cooperId
        if second and (id == main or id == second) then
            mount:removeRider(id)
            showSeat(id)
            showSeat(second)
        end
        if main == id then
            shared[main] = nil
        end
    end
end

-- Who sat behind the other one steps aside, or both would stand in the same place: to where the player sees him before the mount.
local function stepAside()
    local role, eye = things:getThingById(GlobalVar.roleId), Camera.main.object.position
    local place, left = role.currentPoint, math.rad(role.direction + 90)
    local x, z = aside * math.cos(left), aside * math.sin(left)
    if x * (eye.x * 100 - place.x) + z * (eye.z * 100 - place.z) < 0 then
        x, z = -x, -z
    end
    role:moveTo(Vector3(place.x + x, place.y, place.z + z), nil)
end

server.on(80400243, function(message)
    local satBehind = message.role_id == GlobalVar.roleId and me.data.isInComount and not me.data.isComountOwner
    riding.getOff(message.role_id)
    if satBehind and me.data.hp > 0 and not GlobalVar.isMapLoading then
        stepAside()
    end
    Lua_MsgUtil.callFunc("MY_LOOKS")
end)

-- The own mount has a free seat.
function riding.hasRoom()
    local mount = shared[GlobalVar.roleId]
    return mount ~= nil and mount.data.cooperId == 0
end

function riding.ask(id)
    local role, other = things:getThingById(GlobalVar.roleId), things:getThingById(id)
    if not role or not other then
        return
    end
    local name = other.data.nickname
    if other.data.hp <= 0 then
        OperateAlert.show(("%s has to stand up first"):format(name))
    elseif other.data.mount_id ~= 0 or other.data.isInComount then
        OperateAlert.show(("%s rides already"):format(name))
    elseif distance(role, other) > called then
        OperateAlert.show(("%s is too far away to hear you"):format(name))
    else
        OperateAlert.show(("You ask %s"):format(name))
        server.send(11402401, { role_id = id })
    end
end

server.on(80400241, function(message)
    local function answer(type)
        return function()
            server.send(11402402, { respone_type = type, role_id = message.role_id })
        end
    end
    local question = TipsData()
    question.des = ("%s has room for you. Ride along?"):format(message.role_name)
    question.subName, question.cancelName = "Yes", "No"
    question.onSubClick, question.onCancelClick = answer(yes), answer(no)
    require("window").show("TipsWindow", question)
end)
server.on(80400242, function(message)
    OperateAlert.show(message.respone_type == yes and ("%s rides along"):format(message.role_name) or ("%s would rather walk"):format(message.role_name))
end)
server.on(51402402, function(message)
    if message.condition ~= 0 then
        OperateAlert.show("There is no room any more.")
    end
end)

return riding
