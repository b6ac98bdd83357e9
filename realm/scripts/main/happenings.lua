-- Effects that belong to no skill: somebody is healed, rises to a new level, or is dead and fades away.
local later = require "later"
local changes = require("kinds").change

-- The number of a change that was a cure.
local cure = 4

-- The whole picture glows for a while.
local glow, glows = "1", 1.3

-- The dead lie a while; the server takes them away after 4 seconds.
local lies = 3

local happenings = {}

function happenings.play(thing, effect)
    EffectManager.getInstance():playActionEffect(thing, effect, 0, 0, 0, nil)
end

function happenings.show(id, change)
    local thing = ThingUtil.instance:getThingById(id)
    if not thing then
        return
    elseif change.type == changes.level then
        happenings.play(thing, "levelup")
    elseif change.type == changes.anger and change.value == 0 and id == GlobalVar.roleId then
        -- The great skill has taken all of it.
        MsgUtil.callFunc("ADD_POST_EFFECT", glow)
        later(glows, function() MsgUtil.callFunc("REMOVE_POST_EFFECT", glow) end)
    elseif change.type == changes.life and change.tips2 == cure then
        happenings.play(thing, "heal")
    elseif change.type == changes.life and change.tips1 == 0 and id ~= GlobalVar.roleId then
        later(lies, function()
            local dead = ThingUtil.instance:getThingById(id)
            if dead and dead.data.hp <= 0 then
                happenings.play(dead, "death")
            end
        end)
    end
end

return happenings
