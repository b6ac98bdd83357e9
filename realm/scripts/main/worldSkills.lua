-- The skills, in the lower right corner: the base attack large, the others in an arc around it.
local ui = require "ui"
local riding = require "riding"
local skillFire = require "skillFire"
local world = require "world"

local skillTable = "tb_player_skill"
local career, anger, base = 1, 2, 5
local fullAnger = 100

-- What a spell may forbid, as the framework counts.
local fight = 3

-- How pictures show a part of themselves, as the framework counts: here like a clock.
local filled, clockwise = 3, 4

return function(window, place)
    local data = PlayerData.getInstance().data
    local shown, shades, resting, now = {}, {}, {}, 0
    -- Of the great skill: it burns as high as the player's anger.
    local burn

    -- Who holds the base attack strikes on; other skills have a second to come between the blows.
    local pause, nextBlow = 0.25, 0

    local function use(id, seconds)
        nextBlow = now + (seconds or 1)
        local function strike() MsgUtil.callFunc("USE_SKILL_KESTAL", tostring(id)) end
        if not data.isInComount then
            strike()
        -- From a mount for two nobody strikes.
        elseif c_findTarget() ~= "0" or getConfigInLuaInt(skillTable, id, "noTarget") == 1 then
            riding.onFoot(strike)
        end
    end

    local function panel(below)
        local made = UICreate.createSceneObject(below)
        made:add(UiPanel)
        return made
    end

    -- What a press lacks, or nil. The level of a skill rises with every third of its hero, and so does its price.
    local function lack(skill)
        local row = require(skillTable)[skill.id]
        local price = row.magic and row.magic[math.min(#row.magic, 1 + (data.lvl - skill.level) // 3)] or 0
        return data.hp <= 0 and "First you have to stand up"
            or not data:getBuffCanDo(fight) and "A spell holds you: you can't strike"
            or skill.level > data.lvl and ("You learn %s at level %d"):format(row.name, skill.level)
            or not world.skills[skill.id] and ("Nobody has taught you %s yet"):format(row.name)
            or row.skill_type == anger and data.angry < fullAnger and "Fight on: this needs all of your anger"
            or price > data.mp and "You are out of magic"
    end

    -- A press that does nothing says why.
    local function try(skill, seconds)
        local why = lack(skill)
        if not why then
            use(skill.id, seconds)
            -- A leap may keep him from striking, too.
            why = c_findTarget() == "0" and getConfigInLuaInt(skillTable, skill.id, "noTarget") ~= 1 and "There is nobody near to strike"
        end
        if why then
            ui.tell(why)
        end
    end

    -- A button, and its picture over its key. Of the great one they lie in a panel of their own, above the fire.
    local function button(id, x, y, size, key, press)
        local isAnger = getConfigInLuaInt(skillTable, id, "skill_type") == anger
        local under = isAnger and panel(place) or place
        local over = isAnger and panel(under) or place
        local made = ui.button(under, "", x, y, size, size, press, isAnger and 11 or 10)
        local picture = getConfigInLua(skillTable, id, "icon") or "skill" .. id
        local icon = UICreate.createUIAtlasImage(over, "skillicons", picture, x, y + size * 0.06, size * 0.66, size * 0.66)
        icon:setDepth(6)
        ui.caption(over, key, x, y - size * 0.33, math.floor(size / 12 + 11))
        -- Lies over the skill while it rests, and opens.
        local shade = ui.image(over, "round", x, y, size, size, 7)
        shade.type, shade.fillDirection, shade.fillAmount = filled, clockwise, 0
        shade.colorStr = ui.argb(0x000000)
        shade.alpha = 0.6
        shades[id] = shade
        if isAnger then
            burn = skillFire(under, made, x, y, size)
        end
        return { made, icon }
    end

    -- All that this career can learn; what it has not learnt yet is grey. On a keyboard the space bar strikes, and digits do the rest.
    local skills = require("career")[data.career].skills
    local at, keys = 0, {}
    for _, skill in ipairs(skills) do
        local kind = getConfigInLuaInt(skillTable, skill.id, "skill_type")
        local function press() try(skill) end
        if kind == base then
            local space = (" "):byte()
            local byButton, byKey = false, false
            shown[skill] = button(skill.id, -100, 100, 150, "Space", function()
                byButton = true
                try(skill, pause)
            end)
            shown[skill][1]:addMouseUpFuntion(nil, function() byButton = false end)
            keys[space] = function()
                byKey = true
                try(skill, pause)
            end
            window:each(function()
                byKey = byKey and UiEvents.isHeld(space)
                if (byButton or byKey) and now >= nextBlow then
                    use(skill.id, pause)
                end
            end)
        else
            at = at + 1
            keys[("0"):byte() + at] = press
            -- Five fit into an arc; more stand in a wider one behind it.
            local arc, i = (at - 1) // 5, (at - 1) % 5
            local angle, radius = math.rad(86 + i * 24), 215 + arc * 100
            shown[skill] = button(skill.id, -100 + math.cos(angle) * radius, 100 + math.sin(angle) * radius, 88, tostring(at), press)
        end
    end

    window:keys(keys)

    local function rest(id, seconds)
        local known = resting[id]
        if shades[id] and seconds > 0 and (not known or known.ends < now + seconds) then
            resting[id] = { ends = now + seconds, seconds = seconds }
        end
    end
    window:listen("SKILL_COOLDOWN", function(_, id)
        rest(id, tonumber(getConfigInLua(skillTable, id, "cool")) or 0)
        -- The others of the career rest a moment with it.
        if getConfigInLuaInt(skillTable, id, "skill_type") == career then
            for other in pairs(shades) do
                if getConfigInLuaInt(skillTable, other, "skill_type") == career then
                    rest(other, getConfigInLuaInt("common", "skill_common_cd", "value") / 1000)
                end
            end
        end
    end)
    -- The server knows better when a skill is ready.
    window:listen("SKILL", function(_, skill)
        resting[skill.skill_id] = shades[skill.skill_id] and { ends = now, seconds = 1 }
        rest(skill.skill_id, skill.use_sec - GlobalVar.cur_tick)
    end)
    window:each(function(age)
        now = age
        for id, time in pairs(resting) do
            shades[id].fillAmount = math.max(0, (time.ends - now) / time.seconds)
            if time.ends <= now then
                resting[id] = nil
            end
        end
    end)

    local function show()
        for skill, pictures in pairs(shown) do
            local isAnger = getConfigInLuaInt(skillTable, skill.id, "skill_type") == anger
            for _, picture in ipairs(pictures) do
                picture:setGray(skill.level > data.lvl or isAnger and data.angry < fullAnger)
            end
            if isAnger then
                burn(skill.level > data.lvl and 0 or math.min(data.angry / fullAnger, 1))
            end
        end
    end
    window:listen("MY_VALUES", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(right - 20, 20 - top, 0)
    end
end
