-- The first morning: the hero lies by the well, a fox has a look at him, and he gets up.
local things = ThingUtil.instance
local camera = CameraControl.Instance

local lies, stands = 4, 0
local foxId = 90001

local role, fox

local function say(words)
    return function() Lua_MsgUtil.callFunc("SCENE_TEXT", words) end
end

return {
    { 0, function()
        role = things:getThingById(GlobalVar.roleId)
        role:forceUpdate(lies, true, -1, 0, false, -1, 0)
        role:forceResetPlay("dead", 1)
        camera:rotCamTo(30, 22, 9)
        say("Dawnhaven. The sun has been up for a while.")()
        local data = PetData(1, 0, 0, 0)
        data.kind, data.roleId, data.beast_id, data.hp, data.maxHp, data.spd = 8, foxId, 6101, 1, 1, 260
        data.px, data.py, data.pz, data.mustShow = role.data.px - 900, role.data.py, role.data.pz - 300, true
        fox = things:addPet(data)
        ActingManager.getInstance():addCreateThing(foxId)
    end },
    { 0.5, function() fox:walking { Vector3(role.data.px - 200, role.data.py, role.data.pz - 30) } end },
    { 3, say("Somebody is still asleep.") },
    { 2, function()
        fox:walking { Vector3(role.data.px + 1400, role.data.py, role.data.pz - 500) }
        role:forceUpdate(stands, true, -1, 0, false, -1, 0)
        say("Or was.")()
    end },
    { 2.5, function() end },
}
