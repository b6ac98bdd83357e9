-- The role goes by itself where a task leads: to whoever waits for it, to what grows, or to monsters, whom it hunts then.
local world = require "world"

local me = PlayerData.getInstance()

local errands = {
    -- The task for which it is on its way; 0 for none.
    number = 0,
    -- The task for which it hunts.
    hunted = nil,
}

-- What the framework does at the end of a way.
local talk, gather, hunt, goOn = 1, 2, 8, 12

-- The map on which somebody or something is, this one before all others, and its entry there.
local function find(list, fits)
    local scenes, here = require "tb_scene", me.data.scene_id
    for _, entry in ipairs(scenes[here][list]) do
        if fits(entry.id) then
            return here, entry
        end
    end
    for scene, row in pairs(scenes) do
        for _, entry in ipairs(row[list]) do
            if fits(entry.id) then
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

-- What is still to be gathered around a place.
local around = 500
local function left(id, place)
    for thing, data in pairs(world.alive) do
        if data.objId == id and data.hp > 0 and math.abs(data.px - place.posX) < around and math.abs(data.pz - place.posZ) < around then
            return thing
        end
    end
end

local function isAt(scene, place)
    return scene == me.data.scene_id and math.abs(me.data.px - place.posX) < around and math.abs(me.data.pz - place.posZ) < around
end

function c_excuTask(number)
    local task, open = require("task")[number], world.tasks[number]
    if open and open.count < open.needed and (task.kill or task.get) then
        local scene, herd = find("herds", function(id)
            return task.kill and id == task.kill.id or task.get and gives(id, task.get.id)
        end)
        if scene then
            local grows = getConfigInLuaInt("tb_monster", herd.id, "monster_type") ~= 0
            local plant = grows and left(herd.id, herd)
            local act
            if plant then
                act = { type = gather, collectionId = plant }
            elseif not grows then
                act = { type = hunt, monsterId = 0, dailytask = 0 }
            elseif not isAt(scene, herd) then
                -- What grows there is known when he comes near.
                act = { type = goOn, taskId = number }
            end
            WorldMapUtil.moveTo(scene, herd.posX, herd.posY, herd.posZ, 0, 0, act and WorldMapUtil.genArriveActionVo(act), 0)
        end
    elseif open and open.count < open.needed and task.where then
        WorldMapUtil.moveTo(task.where.map, 100 * task.where.x, 0, 100 * task.where.z, 0, 0, nil, 0)
    else
        -- Somebody far away is not there yet; his place is.
        local person = open and task.taker or task.giver
        local scene, entry = find("npc", function(id) return id == person end)
        if scene then
            WorldMapUtil.moveTo(scene, entry.posX, entry.posY, entry.posZ, 0, 0, WorldMapUtil.genArriveActionVo { type = talk, npcId = person }, 0)
        end
    end
    errands.number = number
    errands.hunted = open and task.kill and number or nil
end

-- What was asked for is done: it need not hunt on.
Lua_MsgUtil.addEventListener("TASKS", errands, function()
    local open = world.tasks[errands.hunted or 0]
    if errands.hunted and not (open and open.count < open.needed) then
        errands.hunted = nil
        require("hunt").set(false)
    end
end)

-- The role has stopped.
function c_clearExcutingTaskId()
    errands.number = 0
end

-- A second press stops it, unless a fight has done so.
function errands.press(number)
    local role = ThingUtil.instance:getThingById(GlobalVar.roleId)
    if errands.number == number and role and role:getMoveingLength() > 0 then
        MsgUtil.callFunc("PLAYER_STOP_WALK")
    else
        c_excuTask(number)
    end
end

return errands
