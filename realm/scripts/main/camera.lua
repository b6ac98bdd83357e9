-- What the player may do with the camera. How it stands at first, each map says itself.
local commands = require "commands"
local settings = require "settings"

local camera = {}

-- An upright window needs a wide view from top to bottom. In a wide one it would stretch everybody who stands at its sides.
local function fit()
    local sizes = LuaUtil.getValue(commands.screenSizes)
    MsgUtil.callFunc("CAM_FieldOfView", sizes[3] > sizes[4] and 40 or 60)
end

function camera.start()
    local rig = CameraControl.Instance
    -- Drag on the right half to turn and tilt it; two fingers or the mouse wheel bring it nearer.
    MsgUtil.callFunc("TOUCH_CAN_TILTOPER", true)
    MsgUtil.callFunc("TOUCH_CAN_FOVOPER", true)
    -- From so high it still looks over a rock face right behind the hero.
    rig:updateLimit(15, 80, 9999, 9999)
    -- A wall pulls it in; then it need not look for another side by itself.
    MsgUtil.callFunc("CAM_Hc_CanChangeDistance", true)
    MsgUtil.callFunc("CAM_Hc_CheckClosestSwitch", false)
    -- On a long walk it swings behind the hero, as high and as far away as the maps want it.
    rig:setAutoToBackData(30, 17, 9999)
    fit()
end

-- Degrees between the way to whom the hero looks at, and the view.
local aside = 40

-- After a walk the camera is right behind the hero, whose back would hide whom he talks to. A fixed one stays as it is.
function camera.showBoth(role, other)
    local from, to = role.currentPoint, other.currentPoint
    local way = math.deg(math.atan(to.x - from.x, to.z - from.z))
    local off = (Camera.main.object.euler.y - way + 180) % 360 - 180
    if math.abs(off) < aside and settings.get("SCREEN_TYPE") == 1 then
        CameraControl.Instance:rotCamTo(way + (off < 0 and -aside or aside), 9999, 9999)
    end
end

MsgUtil.addEventListener("SCREEN_RESIZE", fit)

return camera
