-- The role goes by itself where a task leads: to whoever waits for it, to what grows, or to foes, whom the player strikes himself.
local later = require "later"
local server = require "server"
local ui = require "ui"
local world = require "world"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

-- The task for which the role is on its way, and the one for which it waits until it can walk: after fear, a spell or a jump.
local current, held
-- What it gathers for a task, and that task.
local plant, gathersFor
-- The herd to which it is on its way without having seen anybody, and that task.
local unseen, seeksFor

-- What the framework does at the end of a way.
local talk, gather, goOn, call = 1, 2, 12, 13
-- The same as goOn, where the framework looks for it in a way.
local goesOn = 13

-- What a spell may take from somebody, as the framework counts.
local walk = 1

-- In map units: how far a herd strays, and how near to a foe the role goes at least.
local around, near = 900, 250

-- The last level on which one hears how to strike.
local beginner = 2

local function role()
    return things:getThingById(GlobalVar.roleId)
end

local function distance(x, z)
    return math.sqrt((me.data.px - x) ^ 2 + (me.data.pz - z) ^ 2)
end

local function isAt(scene, place)
    return scene == me.data.scene_id and distance(place.posX, place.posZ) < around
end

-- Where somebody or something is: the map, this one before all others, and its entry there.
local function find(list, fits)
    local scenes, here = require "tb_scene", me.data.scene_id
    for _, entry in ipairs(scenes[here][list]) do
        if fits(entry, here) then
            return here, entry
        end
    end
    for scene, row in pairs(scenes) do
        for _, entry in ipairs(row[list]) do
            if fits(entry, scene) then
                return scene, entry
            end
        end
    end
end

-- Who leaves that item, or is it himself.
local function gives(id, item)
    for _, drop in ipairs(require("tb_monster")[id].drops or {}) do
        if drop.item == item then
            return true
        end
    end
    return false
end

-- The nearest of a herd who is there.
local function alive(herd)
    local nearest, shortest
    for id, data in pairs(world.alive) do
        local thing = data.objId == herd.id and data.hp > 0 and things:getThingById(id)
        local place = thing and thing.currentPoint
        if place and math.abs(place.x - herd.posX) < around and math.abs(place.z - herd.posZ) < around then
            local far = distance(place.x, place.z)
            if not nearest or far < shortest then
                nearest, shortest = thing, far
            end
        end
    end
    return nearest, shortest
end

-- An archer need not go where a knight must.
local function reach()
    local first = require("career")[me.data.career].skills[1]
    return math.max(near, getConfigInLuaInt("tb_player_skill", first.id, "distance"))
end

-- What is struck or gathered. Where nobody is left one goes on to the next place of the map.
local function seek(number, task)
    local function fits(entry)
        return task.kill and entry.id == task.kill.id or task.get and gives(entry.id, task.get.id)
    end
    local home = find("herds", fits)
    local scene, herd = find("herds", function(entry, scene)
        return scene == home and fits(entry) and not (isAt(scene, entry) and not alive(entry))
    end)
    if not scene then
        ui.tell("Nobody is left here. They will come back.")
        current = nil
        return
    end
    -- Who lives there is known when the role comes near.
    local one, far = alive(herd)
    if not one then
        unseen, seeksFor = herd, number
        WorldMapUtil.moveTo(scene, herd.posX, herd.posY, herd.posZ, 0, 0, WorldMapUtil.genArriveActionVo { type = goOn, taskId = number }, 0)
    elseif getConfigInLuaInt("tb_monster", herd.id, "monster_type") ~= 0 then
        plant, gathersFor = one.data.roleId, number
        role():moveTo(one, WorldMapUtil.genArriveActionVo { type = gather, collectionId = plant })
    else
        world.select(one.data.roleId)
        if far > reach() * 1.2 then
            local place = one.currentPoint
            WorldMapUtil.moveToPos(math.floor(place.x), math.floor(place.y), math.floor(place.z), reach())
        else
            -- He may be on his way into their midst.
            role():stopMove(false)
            if me.data.lvl <= beginner then
                OperateAlert.show("Strike with the large button")
            end
        end
    end
end

-- A place, and where one looks there.
local function visit(task)
    local place = task.where
    local x, z, angle = 100 * place.x, 100 * place.z, math.rad(place.dir or 0)
    local function look()
        role():faceTarget(Vector3(x + 1000 * math.cos(angle), 0, z + 1000 * math.sin(angle)), false)
        OperateAlert.show(task.hint)
    end
    WorldMapUtil.moveTo(place.map, x, 0, z, 0, 0, WorldMapUtil.genArriveActionVo { type = call, func = look }, 0)
end

local function isFree()
    return me.data:getBuffCanDo(walk) and not me.data:getBuffKongJu()
end

local function canGo()
    local one = role()
    return one and isFree() and not GlobalVar.isMapLoading and not one:isJumping()
end

function c_excuTask(number)
    held, plant, unseen = nil, nil, nil
    if not canGo() then
        held = number
        return
    end
    current = number
    local task, open = require("task")[number], world.tasks[number]
    local isUnderWay = open and open.count < open.needed
    if isUnderWay and (task.kill or task.get) then
        seek(number, task)
    elseif isUnderWay and task.where then
        visit(task)
    else
        -- Somebody far away is not there yet; his place is.
        local person = open and task.taker or task.giver
        local scene, entry = find("npc", function(entry) return entry.id == person end)
        if scene then
            WorldMapUtil.moveTo(scene, entry.posX, entry.posY, entry.posZ, 0, 0, WorldMapUtil.genArriveActionVo { type = talk, npcId = person }, 0)
        end
    end
end

-- The role has stopped. Nobody stays among wolves because one of them has howled.
function c_clearExcutingTaskId()
    if me.data.hp <= 0 then
        held = nil
    elseif current and not isFree() then
        held = current
    end
    current = nil
end

-- Whoever steers, taps or strikes has changed his mind.
Lua_MsgUtil.addEventListener("PLAYER_ACTS", {}, function() current, held = nil, nil end)

UpdateBeat:Add(function()
    if held and canGo() then
        c_excuTask(held)
    elseif unseen and WorldMapUtil.findArraiveActionStep(goesOn) == 0 and alive(unseen) then
        -- Now he knows whom he seeks, and need not walk into their midst.
        c_excuTask(seeksFor)
    end
end)

-- One leaf is in the bag, and the task may want more.
server.on(50400010, function(message)
    if message.id ~= plant then
        return
    end
    later(0.3, function()
        local open = world.tasks[gathersFor]
        if message.id == plant and open and open.count < open.needed then
            c_excuTask(gathersFor)
        end
    end)
end)
