-- The world as the server tells it: who is there, what becomes of them, and where the own role stands. Walks, blows, buffs and drops are
-- missing here: the framework hears them by itself.
local commands = require "commands"
local server = require "server"
local looks = require "looks"
local company = require "company"
local riding = require "riding"
local scenes = require "scenes"
local happenings = require "happenings"
local later = require "later"
local counts = require "kinds"
local Window = require "window"

local things = ThingUtil.instance
local kinds, changes, states = counts.thing, counts.change, counts.state
local me = PlayerData.getInstance()

local world = {
    inside = false,
    experience = 0,   -- within the level
    alive = {},       -- data of monsters and other players, by id
    tasks = {},       -- open tasks, by number
    finished = {},    -- numbers of those that are done
    skills = {},      -- numbers of those that the role has learnt
    onward = nil,     -- where a way over several maps goes on
    firstScene = 0,   -- what the role has to see when the map is there
    slayer = nil,     -- who has hurt the role last
}

-- The colour of their names, as the framework writes it.
local villagers = "[FFFF00]"

-- Kinds of clearing away: all, or only those who come and go.
local allLeave, othersLeave = 0, 2

-- What bodies do, and what they are busy with, as the framework counts.
local stand = 0
local move, rush, steer = 0, 3, 4

local function place(data, coord)
    data.px, data.py, data.pz = coord.pixel_x, coord.pixel_y, coord.pixel_z
end

local function show(text)
    OperateAlert.show(text)
end

local function sound(id)
    LuaUtil.setValue(commands.playSound, id)
end

-- ---- the own role

-- The map is there, and the role in it.
local function arrive()
    Window.show("Lua_WorldWindow")
    Lua_MsgUtil.callFunc("MAP")
    if world.firstScene ~= 0 then
        scenes.start(world.firstScene)
        world.firstScene = 0
    end
    -- Unless the player has sent him elsewhere since the map is there.
    local role = things:getThingById(GlobalVar.roleId)
    if world.onward and role and role.curAction == stand and role:getMoveingLength() == 0 then
        WorldMapUtil.exceArriveActionVo(world.onward)
    end
    world.onward = nil
end

function world.start()
    for id, hear in pairs(world.hears) do
        server.on(id, hear)
    end
    -- What burns on one map stays there.
    MsgUtil.addEventListener("SCENE_CHANGE", function()
        EffectManager.getInstance():disposeEffect()
    end)
    MsgUtil.addEventListener("SCENE_LOADED", function()
        -- The map has its own music.
        LuaUtil.setValue(commands.stopLoginMusic, "denglubgm")
        -- Not at once: the frame in which a map opens has enough to do.
        later(0.03, function()
            -- The server may have sent the player away in between.
            if world.inside and me.data.roleId ~= 0 then
                arrive()
            end
        end)
    end)
    MsgUtil.addEventListener("PICK_UP_DROP", function(id)
        server.send(10400002, { drop_id = id })
    end)
    MsgUtil.addEventListener("SHOW_NPC_TALK", function(id)
        -- Whoever has begun to write on the way, or has to answer something, goes on with that. Another press begins the talk.
        if not Window:hasKeys() then
            return
        end
        Window.hide "Lua_ChatWindow"
        Window.hide "Lua_HeroWindow"
        Window.show("Lua_TalkWindow", math.tointeger(tonumber(tostring(id))))
    end)
end

-- The player is back at the login.
function world.forget()
    world.inside, world.alive, world.tasks, world.finished, world.skills = false, {}, {}, {}, {}
end

local function enter(message, _, body)
    -- Whoever is here has an older life, looks and seat, also the own role. After a broken line nobody is.
    things:removeAll(allLeave)
    Window.hide("Lua_ReviveWindow")
    me:readFrom(body)
    riding.getOff(message.role_id)
    me.data.angry = message.angry
    looks.dress(me.data, message.shape_info)
    world.firstScene = message.main_act
    world.alive, world.experience, world.slayer = {}, message.experience, nil
    GlobalVar.cur_tick = message.cur_tick
    world.onward = nil
    world.select(0)
    if world.inside then
        MsgUtil.callFunc("SCENE_CHANGE")
        Lua_MsgUtil.callFunc("MY_VALUES")
        return
    end
    world.inside = true
    -- A tap on the ground leads there.
    GlobalVar.isClickMove = true
    Window.hide("Lua_SelectRoleWindow")
    Window.hide("LoginBgWindow")
    require("camera").start()
    MsgUtil.callFunc("CONFIG_LOADED")
end

local function changeMap(message)
    Window.hide("Lua_TalkWindow")
    me.data.scene_id, me.data.space_id, world.alive = message.scene_id, message.space_id, {}
    me.data.px, me.data.py, me.data.pz = message.pixel_x, message.pixel_y, message.pixel_z
    -- The server says anew who leads what.
    me.data.escort_id = 0
    world.select(0)
    MsgUtil.callFunc("SCENE_CHANGE")
end

local function putBack(coord)
    local role = things:getThingById(GlobalVar.roleId)
    if role then
        role:setPosPoint(coord.pixel_x, coord.pixel_y, coord.pixel_z, true)
        -- It tells the server where it stops: there, whatever it has reported meanwhile.
        role:stopMove(true)
    end
end

-- The server answers each walk; one that it refuses it takes back, and a jump alike. Who still walks goes back at once. Anybody else has come
-- to where he is by what he told last, and only that can be refused: all before it has been judged without it.
local function walked(message)
    GlobalVar.setReciveTime()
    local back, wish, told = message.error_coord, message.coord, GlobalVar.playerLastMovePoint
    local role = things:getThingById(GlobalVar.roleId)
    if not role or back.pixel_x == 0 and back.pixel_z == 0 then
        return
    end
    if role:isFlighting() or role.ac:isDoingAction(rush) then
        return
    end
    local jumps = role:isJumping()
    local walks = not jumps and (role.ac:isDoingAction(move) or role.ac:isDoingAction(steer))
    if not walks and (math.abs(told.x - wish.pixel_x) > 20 or math.abs(told.z - wish.pixel_z) > 20) then
        return
    end
    if jumps then
        role:cancelJumpAndRushActions()
    end
    putBack(back)
end

local function rushed(message)
    local role = things:getThingById(GlobalVar.roleId)
    if role and message.need_correct == 1 then
        role:cancelJumpAndRushActions()
        putBack(message)
    end
end

local function revived(message)
    me.data.hp, me.data.mp = message.cur_blood, message.cur_magic
    putBack(message.coord)
    world.select(0)
    world.slayer = nil
    local role = things:getThingById(GlobalVar.roleId)
    if role then
        role:forceUpdate(stand, false, -1, 0, false, -1, 0)
        role:revive()
    end
    Lua_MsgUtil.callFunc("MY_VALUES")
end

local function values(message)
    me.data.lvl, me.data.maxHp, me.data.maxMp = message.level, message.max_blood, message.max_magic
    me.data.attack, me.data.defence = message.attack, message.defence
    Lua_MsgUtil.callFunc("MY_VALUES")
end

-- Always the same blow would sound like a machine.
local hits, blow = { "hit", "hit2", "hit3" }, 0

-- The framework has taken it already, but for the anger.
local function changed(message)
    local change = message.fight_info
    happenings.show(message.fighter_id, change)
    if change.type == changes.life and change.value > 0 and (message.fighter_id == GlobalVar.roleId or message.fighter_id == me.selectedId) then
        blow = blow % #hits + 1
        sound(hits[blow])
    end
    if message.fighter_id == GlobalVar.roleId then
        local attacker = world.alive[change.attackor_id]
        if change.type == changes.life and change.value > 0 and attacker then
            world.slayer = attacker.nickname
        end
        if change.type == changes.anger then
            me.data.angry = math.floor(change.value)
            MsgUtil.callFunc("ANGRY_CHANGE")
        elseif change.type == changes.life and me.data.hp <= 0 then
            -- Somebody may raise the role, which the framework sees by the life that it had.
            later(0, function() Lua_MsgUtil.callFunc("MY_VALUES") end)
        elseif change.type == changes.life then
            me.data.hp = change.tips1
        elseif change.type == changes.magic then
            me.data.mp = change.tips1
        elseif change.type == changes.level then
            show(("Level %d"):format(change.value))
            sound "risen"
            MsgUtil.callFunc("PLAYER_LEVEL_UP")
        end
        Lua_MsgUtil.callFunc("MY_VALUES")
    elseif message.fighter_id == me.selectedId and change.type == changes.life then
        Lua_MsgUtil.callFunc("TARGET_LIFE", change.tips1)
    end
end

-- ---- the others

-- A newer server knows careers and monsters that our tables lack. They look like somebody whom we know, for nobody may strike unseen.
local usualMonster = 3001

local function known(value, most)
    return value >= 1 and value <= most and value or 1
end

local function addUser(message)
    local data = UsData()
    data.roleId, data.kind, data.nickname = message.role_id, kinds.player, message.name
    -- The usual weapon depends on these two.
    data.career, data.gender = known(message.career, #require "career"), known(message.sex, 2)
    data.lvl, data.hp, data.maxHp, data.spd, data.dir = message.level, message.blood, message.max_blood, message.speed, message.toward
    data.scene_id = message.scene_id
    -- The legs of heroes are made for this speed.
    data.aniSpeed = data.spd / 480
    place(data, message.coord)
    looks.dress(data, message.shape_info)
    data.curState:setState(states.fights, message.fight_state ~= 0)
    -- Nobody plays a villager: he is called like the others who live here, and can't be asked to ride along.
    if message.copy_player then
        data.nickname = villagers .. data.nickname
    else
        world.alive[message.role_id] = data
    end
    happenings.play(things:addUser(data), "appear")
end

local function addMonster(message)
    local isKnown = require("tb_monster")[message.ai_sort] ~= nil
    local data = MonsterData(message.ai_id, isKnown and message.ai_sort or usualMonster)
    data.nickname = isKnown and data.nickname or "Somebody unknown"
    data.kind, data.lvl, data.spd, data.dir = kinds.monster, message.lvl, message.speed, message.toward
    data.hp, data.maxHp, data.scene_id = message.ai_blood, message.max_blood, message.scene_id
    place(data, message.coord)
    world.alive[message.ai_id] = data
    things:addAnimal(data)
end

local function gone(message)
    world.alive[message.mover_id] = nil
    if me.selectedId == message.mover_id then
        world.select(0)
    end
    riding.getOff(message.mover_id)
    company.gone(message.mover_id)
    things:removeThing(message.mover_id)
end

-- A ring that closes where a heavy blow will land.
local function warned(message)
    local skill = require("tb_monster_skill")[message.skill_id]
    if not skill then
        return
    end
    -- Its size counts in units of widgets. The inner ring has grown when 88 degrees have passed.
    local radius, speed = math.floor(skill.radius / 1.2), math.ceil(88 / skill.warn)
    things:addWarnEffect(message.skill_pixel_x, 0, message.skill_pixel_y, radius, radius, skill.warn, speed, "iconantlas2", "warn_out", "iconantlas2", "warn_in")
end

-- Who is selected is seen on the screen.
function world.select(id)
    for _, other in ipairs { me.selectedId, id } do
        local thing = things:getThingById(other)
        if thing then
            thing.selected = other == id
        end
    end
    me.selectedId = id
    Lua_MsgUtil.callFunc("TARGET", world.alive[id])
end

-- ---- tasks

local function taskList(message)
    world.tasks, world.finished = {}, {}
    for _, task in ipairs(message.task_list) do
        -- One that has gone from the table is no longer asked.
        if require("task")[task.task_id] then
            local condition = task.cond_list[1] or { value = 0, final_value = 0 }
            world.tasks[task.task_id] = { count = condition.value, needed = condition.final_value }
        end
    end
    for _, number in ipairs(message.task_finish) do
        world.finished[number] = true
    end
    Lua_MsgUtil.callFunc("TASKS")
end

local function taskChange(message)
    if not require("task")[message.task_id] then
        return
    end
    local isDone = message.cmd == 2
    world.tasks[message.task_id] = not isDone and { count = message.cur_value, needed = message.final_value } or nil
    world.finished[message.task_id] = isDone or nil
    if isDone then
        sound "done"
    end
    Lua_MsgUtil.callFunc("TASKS")
end

-- All tasks in the order of their numbers, which may have gaps: for number, task in world.eachTask() do ...
function world.eachTask()
    local numbers, i = {}, 0
    for number in pairs(require "task") do
        numbers[#numbers + 1] = number
    end
    table.sort(numbers)
    return function()
        i = i + 1
        return numbers[i], require("task")[numbers[i]]
    end
end

-- Somebody gives it now.
function world.isOffered(number, task)
    return not world.tasks[number] and not world.finished[number] and (not task.after or world.finished[task.after])
end

-- The task that somebody has to give, or waits for; and whether it is done.
function world.taskOf(person)
    for number, task in world.eachTask() do
        local open = world.tasks[number]
        if open and task.taker == person and open.count >= open.needed then
            return number, task, "done"
        elseif task.giver == person and world.isOffered(number, task) then
            return number, task, "new"
        end
    end
end

-- The open task for which the role may have this map for itself.
function world.taskAlone()
    for number in pairs(world.tasks) do
        if require("task")[number].mirror == me.data.scene_id then
            return number
        end
    end
end

world.hears = {
    [80400101] = enter,
    [80400102] = addUser,
    [80400104] = gone,
    [80400111] = addMonster,
    [50400701] = function(message)
        for _, skill in ipairs(message.skill_list) do
            world.skills[skill.skill_id] = true
        end
    end,
    [80400109] = function(message)
        world.skills[message.skill.skill_id] = true
        Lua_MsgUtil.callFunc("SKILL", message.skill)
    end,
    [80400117] = function(message)
        world.experience = message.exp
        Lua_MsgUtil.callFunc("MY_VALUES")
    end,
    [80400202] = changed,
    [80400206] = values,
    [80400220] = warned,
    -- The same map, but nobody else is there; or back again.
    [80400115] = function(message)
        me.data.space_id, world.alive = message.space_id, {}
        things:removeAll(othersLeave)
        company.spirit(me.data)
        Lua_MsgUtil.callFunc("MAP")
    end,
    [81401703] = function(message)
        me.data:addClearWall(message.even_id)
    end,
    [50400109] = walked,
    [50400110] = changeMap,
    [50400117] = rushed,
    [50400203] = revived,
    [51400325] = taskList,
    [81400203] = taskChange,
}

return world
