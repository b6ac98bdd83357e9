-- Scenes that play while the player only looks on. The framework takes the control from him, brings in the pack acting_lua, and calls c_startAct
-- with a row of the table "acting". The script scene1, scene2 ... of that pack returns a list of steps: each a time in seconds after the one
-- before, and what happens then. Whoever has seen enough skips the rest.
local Window = require "window"

local scenes = {}

local manager = ActingManager.getInstance()
local playing, steps, at, waited = false, nil, 1, 0

-- In the dark: its script and the hero's body are still on their way.
function scenes.start(id)
    playing = true
    Window.show("Lua_SceneWindow")
    manager:startAct(id, nil)
end

-- The first step has set the stage.
function scenes.hasBegun()
    return steps ~= nil and at > 1
end

local function close()
    playing, steps = false, nil
    Window.hide("Lua_SceneWindow")
    Lua_MsgUtil.callFunc("SCENE", false)
end

-- The role has its place and the camera its distance again, however far the scene has come.
function scenes.finish()
    if not playing then
        return
    end
    close()
    local role = ThingUtil.instance:getThingById(GlobalVar.roleId)
    if role then
        role:forceUpdate(0, true, -1, 0, false, -1, 0)
        CameraControl.Instance:SetFollowTarget(role.root)
        CameraControl.Instance:updateToDefault(false)
    end
    manager:endAct()
end

-- The game has ended in the midst of one: the next hero has nothing to do with it.
function scenes.forget()
    if playing then
        close()
        manager:dispose()
    end
end

function c_startAct(id)
    steps, at, waited = require("scene" .. id), 1, 0
    Lua_MsgUtil.callFunc("SCENE", true)
end

UpdateBeat:Add(function(seconds)
    local role = steps and ThingUtil.instance:getThingById(GlobalVar.roleId)
    -- The hero has a part in it: it waits for his body.
    if not role or not role.avatar then
        return
    end
    waited = waited + seconds
    while steps and steps[at] and waited >= steps[at][1] do
        waited = waited - steps[at][1]
        at = at + 1
        steps[at - 1][2]()
    end
    if steps and not steps[at] then
        scenes.finish()
    end
end)

-- Jump points of this realm jump; none of them plays a scene.
function c_actingJumpCheck()
    return false
end

return scenes
