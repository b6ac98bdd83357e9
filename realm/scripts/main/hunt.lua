-- The role hunts by itself: whoever is near, with the best skill that is ready, and takes what falls. It rests while the player does something.
local riding = require "riding"
local server = require "server"
local targets = require "targets"
local world = require "world"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

local hunt = { isOn = false }

-- Seconds, and map units.
local pause = 0.3
local reach, sight = 900, 6000
local rest, waited = 0, 0
-- The player knows that nobody is there.
local hasTold = false

-- What lies around, by id: the server's second from which on the role may take it. What somebody else has won is his for a while.
local drops = {}

server.on(80400112, function(message)
    drops[message.drop_id] = GlobalVar.cur_tick + (message.viewer_set[1] == GlobalVar.roleId and 0 or message.left_protect_sec + 1)
end)

function hunt.set(isOn)
    -- Whom he was about to strike at the end of his way is the player's business again.
    local role = hunt.isOn and not isOn and things:getThingById(GlobalVar.roleId)
    if role then
        role:stopMove(true)
    end
    hunt.isOn, rest, hasTold, GlobalVar.hooking = isOn, 0, false, isOn
    server.send(11400011, { hooking = isOn })
    Lua_MsgUtil.callFunc("HUNT")
end

-- The next hero has not begun it.
function hunt.forget()
    hunt.isOn, drops = false, {}
end

local function nearestDrop(role)
    local found, shortest = nil, reach * reach
    for id, freeAt in pairs(drops) do
        local thing = things:getThingById(id)
        if thing and GlobalVar.cur_tick >= freeAt and c_getBagEmptySize() > 0 then
            local x, z = thing.currentPoint.x - role.currentPoint.x, thing.currentPoint.z - role.currentPoint.z
            if x * x + z * z < shortest then
                found, shortest = thing, x * x + z * z
            end
        elseif not thing then
            drops[id] = nil
        end
    end
    return found
end

local function step(role)
    local foe = world.alive[me.selectedId]
    local drop = not (foe and foe.hp > 0) and nearestDrop(role)
    if drop then
        role:moveTo(drop, nil)
        return
    end
    -- From a mount for two nobody strikes.
    if me.data.isInComount and c_findTarget(true) ~= "0" then
        riding.toggle()
        return
    end
    -- The last one that a hero learns is his best. Those that still rest are refused, so that the first one is left.
    local skills = require("career")[me.data.career].skills
    for i = #skills, 1, -1 do
        if getConfigInLuaInt("tb_player_skill", skills[i].id, "noTarget") == 0 then
            role.fightControl:useSkill(skills[i].id, 0, true, true)
        end
        if role.fightControl.isFighting then
            return
        end
    end
    if world.alive[me.selectedId] then
        return
    end
    local prey = targets.nearest(sight)
    if prey then
        role:moveTo(prey, nil)
    elseif not hasTold then
        hasTold = true
        OperateAlert.show("There is nobody near to hunt.")
    end
end

UpdateBeat:Add(function(seconds)
    rest, waited = math.max(0, rest - seconds), waited + seconds
    if not hunt.isOn or rest > 0 or waited < pause then
        return
    end
    waited = 0
    if me.data.hp <= 0 then
        -- Who stands up again must not run back to whoever slew him.
        hunt.set(false)
        return
    end
    local role = things:getThingById(GlobalVar.roleId)
    if role and not GlobalVar.isActing and not role.fightControl.isFighting then
        step(role)
    end
end)

-- ---- the framework calls these by name

function c_start()
    hunt.set(true)
end

function c_stop()
    hunt.set(false)
end

-- Leaves the role to the player for so many seconds.
function c_resetControlTime(seconds)
    rest = seconds
    if seconds > 0 then
        Lua_MsgUtil.callFunc("PLAYER_ACTS")
    end
end

function c_hookSetMonsterTarget(id)
    world.select(math.tointeger(tonumber(id)))
end

return hunt
