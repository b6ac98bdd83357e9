-- The own hero as he looks now, to be turned by hand; what he wears and carries: a press puts it on, takes it off, or eats it.
local ui = require "ui"
local looks = require "looks"
local pack = require "pack"
local Window = require "window"

local HeroWindow = Window.class { layer = 3500 }

local me = PlayerData.getInstance()
local columns, rows = 4, 4
local colors = { 0xfff4dc, 0x9fe88f, 0x8fc8ff, 0xffb85a }

function HeroWindow:build()
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, 0, 690, 1060)
    ui.title(desk, me.data.nickname, 0, 470, 40)
    ui.image(desk, "close_btn", 306, 488, 67, 61, 6):addClickFuntion(function() self:close() end)
    self.values = ui.label(desk, "", 0, 420, 22, ui.pale, 620)

    self.spot = ui.image(desk, "shadow_spot", 0, 40, 330, 90, 1)
    self.model = ModelPlayer()
    self.stage = UICreate.createSceneObject(desk)

    self.cards = {}
    self.page = 1
    self.before = ui.button(desk, "<", -300, -40, 60, 60, function() self:turn(-1) end, 4)
    self.after = ui.button(desk, ">", 300, -40, 60, 60, function() self:turn(1) end, 4)
    self.list = UICreate.createSceneObject(desk)
    self.nothing = ui.label(desk, "You carry nothing yet.", 0, -250, 24, ui.dim)
    self:listen("PACK", self.show)
    self:listen("MY_LOOKS", self.dress)
    self:listen("MY_VALUES", self.count)
    self:dress()
    self.model:setRotEnable(true, 0, 180, 420, 400, 3)
    self:show()
    self:resized(function(width, height)
        local size = math.min(height / 1120, width / 700, 1.3)
        desk.localScale = Vector3(size, size, 1)
    end)
end

-- A copy of what is known of the role: it stands here on foot, and wears all that it wears outside.
function HeroWindow:dress()
    local data = UsData()
    data.kind, data.career, data.gender, data.lvl, data.hp, data.maxHp = 1, me.data.career, me.data.gender, me.data.lvl, 1, 1
    data.dir, data.IsUI, data.mustShow, data.isShowName = 90, true, true, false
    looks.copy(me.data, data)
    self.model:init(self.stage, Vector3(0, 50, 0), Vector3(0, 180, 0), data, nil, 165)
    self.model:SetRenderQueue(self.spot, 1, 2)
    self:count()
end

function HeroWindow:count()
    local data = me.data
    self.values.text = ("Level %d   ·   Attack %d   ·   Defence %d   ·   Life %d   ·   Speed %d"):format(data.lvl, data.attack, data.defence, data.maxHp, data.spd)
end

function HeroWindow:turn(step)
    self.page = self.page + step
    self:show()
end

-- What is worn comes first.
function HeroWindow:show()
    for _, card in ipairs(self.cards) do
        card:dispose()
    end
    self.cards = {}
    local things = {}
    for _, kind in ipairs { "worn", "carried" } do
        local places = {}
        for index in pairs(pack[kind]) do
            places[#places + 1] = index
        end
        table.sort(places)
        for _, index in ipairs(places) do
            things[#things + 1] = { index = index, id = pack[kind][index].id, amount = pack[kind][index].amount, isWorn = kind == "worn" }
        end
    end
    self.nothing:setEnable(#things == 0)
    local size = columns * rows
    local last = math.max(1, math.ceil(#things / size))
    self.page = math.max(1, math.min(self.page, last))
    self.before:setEnable(self.page > 1)
    self.after:setEnable(self.page < last)
    for i = 1, size do
        local thing = things[(self.page - 1) * size + i]
        local x, y = ((i - 1) % columns - (columns - 1) / 2) * 164, -130 - (i - 1) // columns * 100
        if thing then
            self:put(thing, x, y)
        elseif #things > 0 then
            local free = ui.image(self.list, "card", x, y, 156, 92, 1)
            free.alpha = 0.35
            self.cards[#self.cards + 1] = free
        end
    end
end

function HeroWindow:put(thing, x, y)
    local row = require("item")[thing.id]
    self.cards[#self.cards + 1] = ui.card(self.list, x, y, 156, 92, thing.isWorn, function()
        if thing.isWorn then
            pack.takeOff(thing.index)
        elseif row.wear or row.cure then
            pack.use(thing.index)
        end
    end)
    self.cards[#self.cards + 1] = ui.label(self.list, row.name, x, y + 12, 20, colors[row.color], 140)
    self.cards[#self.cards + 1] = ui.label(self.list, thing.isWorn and "worn" or thing.amount > 1 and ("× %d"):format(thing.amount) or "", x, y - 20, 17, ui.dim, 140)
end

function HeroWindow:closed()
    self.model:dispose()
end

return HeroWindow
