-- The own life, magic, anger and experience, in the upper left corner.
local ui = require "ui"
local world = require "world"

return function(window, place)
    local data = PlayerData.getInstance().data
    ui.panel(place, 150, -62, 300, 124)
    local name = ui.name(place, "", 20, -29, 24, 262, ui.gold)
    local life = ui.life(window, place, 18, -54, 264, 20)
    local magic = ui.bar(place, 18, -76, 264, 14, 0x4a86ff)
    local anger = ui.bar(place, 18, -92, 264, 8, 0xffb02e)
    local experience = ui.bar(place, 18, -105, 264, 6, 0x7fe07a)
    local count = ui.label(place, "", 150, -54, 16, 0xffffff)

    local function show()
        name.text = ("%d  %s"):format(data.lvl, data.nickname)
        count.text = ("%d / %d"):format(data.hp, data.maxHp)
        life:set(data.hp / math.max(1, data.maxHp))
        magic:set(data.mp / math.max(1, data.maxMp))
        anger:set(data.angry / 100)
        experience:set(world.experience / math.max(1, getConfigInLuaInt("common", "level_experience", "arr", data.lvl)))
    end
    window:listen("MY_VALUES", show)
    show()

    return function(right, top)
        place.localPosition = Vector3(12 - right, top - 12, 0)
    end
end
