-- What people have for the role, as a mark over their heads: a new task, one that they wait for, or thanks.
local world = require "world"

local things = ThingUtil.instance
local me = PlayerData.getInstance()

local marks = { new = 1, waits = 2, done = 3 }

-- A scene needs none.
local scenePlays = false

local function stateOf(person)
    local _, _, state = world.taskOf(person)
    for number in pairs(state and {} or world.tasks) do
        if require("task")[number].taker == person then
            return "waits"
        end
    end
    return state
end

local function show()
    for _, entry in ipairs((require("tb_scene")[me.data.scene_id] or { npc = {} }).npc) do
        local person = things:getThingById(entry.id)
        if person and world.finished[getConfigInLuaInt("tb_monster", entry.id, "till")] then
            things:removeThing(entry.id)
        elseif person then
            person.taskEffect = not scenePlays and marks[stateOf(entry.id)] or 0
        end
    end
end

local function showAgain()
    if world.inside and not GlobalVar.isMapLoading then
        show()
    end
end
Lua_MsgUtil.addEventListener("TASKS", marks, showAgain)
Lua_MsgUtil.addEventListener("SCENE", marks, function(_, plays)
    scenePlays = plays
    showAgain()
end)
-- People and walls are there now.
MsgUtil.addEventListener("INIT_SCENE_CONFIG_OBJECT", function()
    show()
    MsgUtil.callFunc("WALL_CLEAR")
end)
