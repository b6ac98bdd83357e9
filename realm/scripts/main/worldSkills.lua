-- The skills, in the lower right corner: the base attack large, the others in an arc around it.
local ui = require "ui"

local skillTable = "tb_player_skill"
local anger, base = 2, 5

return function(window, place)
    local data = PlayerData.getInstance().data
    local shown = {}

    local function use(id)
        MsgUtil.callFunc("USE_SKILL_KESTAL", tostring(id))
    end

    local function button(id, x, y, size)
        -- One word a line, or long names would not fit.
        local name = getConfigInLua(skillTable, id, "name"):gsub(" ", "\n")
        local made = ui.button(place, name, x, y, size, size, function() use(id) end, getConfigInLuaInt(skillTable, id, "skill_type") == anger and 11 or 10)
        made.fontSize = math.floor(size / 6)
        return made
    end

    -- All that this career can learn; what it has not learnt yet is grey. On a keyboard the space bar strikes, and digits do the rest.
    local skills = require("career")[data.career].skills
    local at, keys = 0, {}
    for _, skill in ipairs(skills) do
        local kind = getConfigInLuaInt(skillTable, skill.id, "skill_type")
        if kind == base then
            shown[skill] = button(skill.id, -100, 100, 150)
            keys[(" "):byte()] = function() use(skill.id) end
        else
            at = at + 1
            keys[("0"):byte() + at] = function() use(skill.id) end
            local angle = math.rad(62 + at * 24)
            shown[skill] = button(skill.id, -100 + math.cos(angle) * 215, 100 + math.sin(angle) * 215, 88)
        end
    end

    window:keys(keys)

    local function show()
        for skill, made in pairs(shown) do
            made:setGray(skill.level > data.lvl)
        end
    end
    window:listen("MY_VALUES", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(right - 20, 20 - top, 0)
    end
end
