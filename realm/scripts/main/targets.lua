-- Whom the player fights, gathers or picks up. The framework asks these functions by name.
local commands = require "commands"
local distance = require "distance"
local happenings = require "happenings"
local kinds = require("kinds").thing
local later = require "later"
local server = require "server"
local world = require "world"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

local targets = {}

-- In map units: further away nobody is chosen by itself.
local reach = 1500

local function suits(data)
    return data ~= nil and data.hp > 0 and getConfigInLuaInt("tb_monster", data.objId, "noSelect") == 1
end

-- The nearest foe who is not further away, or nil.
function targets.nearest(within)
    local role, nearest, shortest = things:getThingById(GlobalVar.roleId), nil, within
    for id, data in pairs(world.alive) do
        local thing = role and suits(data) and things:getThingById(id)
        local far = thing and distance(role, thing)
        if far and far < shortest then
            nearest, shortest = thing, far
        end
    end
    return nearest
end

-- The selected one as long as it lives, then the nearest.
function c_findTarget(isAuto)
    if suits(world.alive[me.selectedId]) then
        return tostring(me.selectedId)
    end
    local nearest = targets.nearest(reach)
    if nearest then
        world.select(nearest.data.roleId)
    end
    return tostring(nearest and nearest.data.roleId or 0)
end

function c_isTargetSuit(id, isAuto)
    return suits(world.alive[math.tointeger(tonumber(id))])
end

-- What the role does on arrival, as the framework counts.
local gather = 2

-- What the player means with something in the world that he presses: to talk, to gather, or to have it as his next target.
local function wishFor(thing)
    local data = thing.data
    if data.kind == kinds.villager then
        return function()
            WorldMapUtil.moveTo(me.data.scene_id, 0, 0, 0, data.roleId, kinds.villager, nil, 0)
        end
    elseif data.kind == kinds.monster and data.isCollect then
        return function()
            things:getThingById(GlobalVar.roleId):moveTo(thing, WorldMapUtil.genArriveActionVo { type = gather, collectionId = data.roleId })
        end
    elseif suits(world.alive[data.roleId]) or data.kind == kinds.player and world.alive[data.roleId] then
        return function()
            world.select(data.roleId)
        end
    end
end

-- A press may yet become a drag, so the wish waits until the finger is up. Meanwhile it means no place on the ground.
local wish

function c_thingClick(thing)
    wish = wishFor(thing)
    GlobalVar.isClickMove = not wish
    return false
end

local function forget()
    wish = nil
    -- The second half of a double tap means no place either.
    later(0.25, function()
        GlobalVar.isClickMove = not wish
    end)
end

MsgUtil.addEventListener("MAP_CLICK", function(drags)
    if drags and wish then
        forget()
    end
end)

-- The framework tells of every press and release.
LuaUtil.setValue(commands.hook, {
    key = "press",
    index = 5,
    func = function(_, area, isDown)
        if wish and not isDown and area.name == "mapClick" then
            local fulfil = wish
            forget()
            fulfil()
        end
    end,
})

-- Something was hit.
function c_hookCurMonsterTarget(id)
    local chosen = math.tointeger(tonumber(id))
    if chosen ~= 0 and chosen ~= me.selectedId then
        world.select(chosen)
    end
end

-- The next one, when this one can't be reached.
function c_switchTarget()
    me.selectedId = 0
    c_findTarget(true)
end

function c_checkFightTargetTeamState(id)
    return true
end

-- The server counts the time, and answers with what there was.
function c_startCollect(id, kind)
    local wish = { id = math.tointeger(tonumber(id)) }
    server.send(10400010, wish)
    later(getConfigInLuaInt("tb_monster", math.tointeger(tonumber(kind)), "collect_time") / 1000, function()
        server.send(10400010, wish)
    end)
end

-- The link of an order that goes on with the next map, as the framework counts.
local waits = 6

-- The server takes the role to the next map when it stands at the exit. The framework asks in each step of its way, and an answer takes its
-- time. Whoever still stands there then asks again: the server may have had him too far away.
local hasAsked = false
function enterExitPlayer(exit, map)
    if hasAsked then
        return
    end
    hasAsked = true
    local here = me.data.scene_id
    later(0.5, function()
        hasAsked = false
        MsgUtil.callFunc("CheckEixt")
        if not hasAsked and me.data.scene_id == here then
            world.onward = nil
        end
    end)
    -- What the role meant to do behind it. All other orders are for this map, such as one that leads over a jump point.
    local role = things:getThingById(GlobalVar.roleId)
    local order = role and role.actionVo
    if order then
        world.onward = WorldMapUtil.findArraiveActionStep(waits) == 0 and order or nil
    end
    server.send(10400110, { scene_id = map })
end

function c_showReviveWindow()
    require("window").show("Lua_ReviveWindow")
end

-- The own role stands up again.
function c_hideReviveWindow()
    require("window").hide("Lua_ReviveWindow")
    happenings.play(things:getThingById(GlobalVar.roleId), "revive")
end

-- Whoever stands on a drop asks for it again and again. The server knows whether it fits into the bag: when it refuses, he waits a while.
local waits = false

server.on(50400002, function(_, code)
    if code ~= 0 and not waits then
        waits = true
        later(10, function() waits = false end)
    end
end)

function c_getBagEmptySize()
    return waits and 0 or 1
end

return targets
