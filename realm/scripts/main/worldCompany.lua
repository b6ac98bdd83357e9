-- What the role does besides fighting, in a row above the stick: its things, riding, flying, hunting. What can't be done here and now is not there.
local ui = require "ui"
local hunt = require "hunt"
local kinds = require("kinds").thing
local pack = require "pack"
local riding = require "riding"
local server = require "server"
local world = require "world"
local Window = require "window"

local me = PlayerData.getInstance()

local function allows(what)
    return getConfigInLuaInt("tb_scene", me.data.scene_id, what) == 1
end

-- Horses stay on the ground.
local function fly()
    riding.onFoot(function() MsgUtil.callFunc("PLAYER_FLIGHT_CLICK") end)
end

-- What heals, and how much of it the role carries.
local function food()
    for index, thing in pairs(pack.carried) do
        if getConfigInLuaInt("item", thing.id, "cure") > 0 then
            return index, thing.amount
        end
    end
end

local function eat()
    pack.use((food()))
end

-- Its letter on the keyboard, what it does, and the words on it, or nil when it is not there.
local entries = {
    { "C", function() Window.hide "Lua_TalkWindow" Window.hide "Lua_ChatWindow" Window.toggle "Lua_HeroWindow" end, function() return "Hero" end },
    { "R", ui.once(riding.toggle), function() return riding.isOn() and "Get off" or pack.at("mount") and "Ride" or nil end },
    { "F", fly, function() return allows("flight") and pack.at("wing") and "Fly" or nil end },
    { "B", eat, function()
        local index, amount = food()
        return index and ("Berry %d"):format(amount)
    end },
    { "H", ui.once(function() hunt.set(not hunt.isOn) end), function() return hunt.isOn and "Stop hunt" or allows("hunt") and "Hunt" or nil end },
    {
        "M", ui.once(function() server.send(11404101, { task_id = world.taskAlone() or 0 }) end),
        function() return me.data.space_id ~= 0 and "Join others" or world.taskAlone() and "Go alone" or nil end,
    },
    {
        "I", function() riding.ask(me.selectedId) end,
        function()
            local chosen = world.alive[me.selectedId]
            return chosen and chosen.kind == kinds.player and riding.hasRoom() and "Invite" or nil
        end,
    },
}

-- Whoever lies on the ground can only look at himself.
local function wordsOf(entry)
    return (me.data.hp > 0 or entry == entries[1]) and entry[3]() or nil
end

return function(window, place)
    local buttons, keys = {}, {}
    for i, entry in ipairs(entries) do
        buttons[i] = ui.button(place, "", 0, 0, 118, 52, entry[2], 4)
        buttons[i].fontSize = 20
        ui.key(buttons[i].mainContent, entry[1], 48, -20)
        keys[entry[1]:byte()] = function()
            if wordsOf(entry) then
                entry[2]()
            end
        end
    end
    window:keys(keys)

    local function show()
        local at = 0
        for i, entry in ipairs(entries) do
            local words = wordsOf(entry)
            buttons[i]:setEnable(words ~= nil)
            if words then
                buttons[i].label = words
                buttons[i]:setLocation(at % 3 * 124, at // 3 * 64)
                at = at + 1
            end
        end
    end
    for _, event in ipairs { "PACK", "MY_LOOKS", "HUNT", "TARGET", "MAP", "TASKS", "MY_VALUES" } do
        window:listen(event, show)
    end
    show()

    return function(right, top)
        place.localPosition = Vector3(78 - right, 300 - top, 0)
    end
end
