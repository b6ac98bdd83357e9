-- What the role does besides fighting, in a row above the lower edge: its things, riding, flying, hunting. What can't be done here is not there.
local ui = require "ui"
local hunt = require "hunt"
local pack = require "pack"
local riding = require "riding"
local server = require "server"
local world = require "world"
local Window = require "window"

local me = PlayerData.getInstance()

return function(window, place)
    local function button(text, f)
        local made = ui.button(place, text, 0, 0, 100, 52, f, 4)
        made.fontSize = 20
        return made
    end

    local hero = button("Hero", function() Window.show("Lua_HeroWindow") end)
    local ride = button("Ride", riding.toggle)
    local fly = button("Fly", function() MsgUtil.callFunc("PLAYER_FLIGHT_CLICK") end)
    local hunting = button("Hunt", function() hunt.set(not hunt.isOn) end)
    local alone = button("Alone", function() server.send(11404101, { task_id = world.taskAlone() or 0 }) end)
    local invite = button("Invite", function() riding.ask(me.selectedId) end)

    local function show()
        local function allows(what)
            return getConfigInLuaInt("tb_scene", me.data.scene_id, what) == 1
        end
        local chosen = world.alive[me.selectedId]
        ride.label = riding.isOn() and "Get off" or "Ride"
        alone.label = me.data.space_id ~= 0 and "Together" or "Alone"
        hunting.label = hunt.isOn and "Rest" or "Hunt"
        local shown = {
            { hero, true },
            { ride, riding.isOn() or pack.at("mount") ~= nil },
            { fly, allows("flight") and not riding.isOn() and pack.at("wing") ~= nil },
            { hunting, allows("hunt") or hunt.isOn },
            { alone, me.data.space_id ~= 0 or world.taskAlone() ~= nil },
            { invite, riding.hasRoom() and chosen ~= nil and chosen.kind == 1 },
        }
        local at = 0
        for _, entry in ipairs(shown) do
            entry[1]:setEnable(entry[2])
            if entry[2] then
                entry[1]:setLocation(at * 108, 0)
                at = at + 1
            end
        end
    end
    for _, event in ipairs { "PACK", "MY_LOOKS", "HUNT", "TARGET", "MAP", "TASKS" } do
        window:listen(event, show)
    end
    show()

    return function(right, top)
        place.localPosition = Vector3(70 - right, 300 - top, 0)
    end
end
