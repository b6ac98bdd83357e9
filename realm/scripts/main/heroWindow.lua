-- The own hero as he looks now, to be turned by hand; what he wears and carries: a press puts it on, takes it off, or eats it.
local ui = require "ui"
local heroes = require "heroes"
local looks = require "looks"
local pack = require "pack"
local Window = require "window"

local HeroWindow = Window.class { layer = 3500 }

local me = PlayerData.getInstance()

local money = 1 -- a type of things

local columns, rows, cardWidth, cardHeight = 2, 5, 312, 104

-- What a press does, and how a thing is then, by the place where it is worn.
local with, without = { "Take along", "With you" }, { "Put on", "Worn" }
local uses = { mount = { "Saddle", "Yours to ride" }, pet = with, spirit = with, cart = with, weapon = { "Take in hand", "In your hand" } }

-- What a thing does, by the keys of its row.
local effects = {
    { "attack", "Attack +%d" }, { "defence", "Defence +%d" }, { "life", "Life +%d" }, { "magic", "Magic +%d" }, { "cure", "Heals %d" },
    { "speed", "%d%% faster" }, { "seats", "room for two" }, { "skills", "fights beside you" }, { "reach", "fetches what lies around" },
    { "pays", "worth %d coins at home" },
}

local function about(row)
    local texts = {}
    for _, effect in ipairs(effects) do
        local value = row[effect[1]]
        if value and value ~= 0 then
            texts[#texts + 1] = effect[2]:format(type(value) == "number" and value or 0)
        end
    end
    local text = #texts > 0 and table.concat(texts, ", ") or row.wear and "Looks good on you" or row.type == money and "Well earned" or "Somebody may ask for it"
    return text:sub(1, 1):upper() .. text:sub(2)
end

-- Things keep their places while the game runs, whether worn or not: each kind gets the next one when it is first seen.
local places, last = {}, 0

local function inOrder()
    local things = {}
    for _, kind in ipairs { "worn", "carried" } do
        for index, thing in pairs(pack[kind]) do
            things[#things + 1] = { index = index, id = thing.id, amount = thing.amount, isWorn = kind == "worn" }
        end
    end
    table.sort(things, function(a, b) return a.id < b.id or a.id == b.id and a.index < b.index end)
    for _, thing in ipairs(things) do
        if not places[thing.id] then
            last = last + 1
            places[thing.id] = last
        end
    end
    table.sort(things, function(a, b)
        if a.id ~= b.id then
            return places[a.id] < places[b.id]
        end
        return a.isWorn and not b.isWorn or a.isWorn == b.isWorn and a.index < b.index
    end)
    return things
end

function HeroWindow:build()
    local desk = UICreate.createSceneObject(self.content)
    local panel = ui.panel(desk, 0, 0, 10, 10)
    local close = ui.image(desk, "close_btn", 0, 0, 67, 61, 6)
    close:addClickFuntion(function() self:close() end)

    local hero = UICreate.createSceneObject(desk)
    ui.title(hero, me.data.nickname, 0, 250, 40)
    self.values = ui.label(hero, "", 0, 200, 22, ui.pale, 600)
    self.spot = ui.image(hero, "shadow_spot", 0, -220, 330, 90, 1)
    self.model = ModelPlayer()
    self.stage = UICreate.createSceneObject(hero)

    self.list, self.cards, self.page = UICreate.createSceneObject(desk), {}, 1
    self.before = ui.button(desk, "<", 0, 0, 60, 52, function() self:turn(-1) end, 4)
    self.after = ui.button(desk, ">", 0, 0, 60, 52, function() self:turn(1) end, 4)
    self.count = ui.label(desk, "", 0, 0, 20, ui.pale)
    self.nothing = ui.label(self.list, "You carry nothing yet.", 0, -260, 24, ui.dim)

    self:listen("PACK", self.show)
    self:listen("MY_LOOKS", self.dress)
    self:listen("MY_VALUES", self.tell)
    self:dress()
    self.model:setRotEnable(true, 0, 180, 420, 400, 3)
    -- The things lie below the hero, or beside him.
    self:resized(function(width, height)
        local isWide = width > height
        local w, h = isWide and 1290 or 690, isWide and 730 or 1270
        local size = math.min(height / (h + 60), width / (w + 20), 1.9)
        desk.localScale = Vector3(size, size, 1)
        panel:SetDimensions(w, h)
        close:setLocation(w / 2 - 39, h / 2 - 42)
        hero.localPosition = isWide and Vector3(-318, 20, 0) or Vector3(0, 320, 0)
        local x, top = isWide and 300 or 0, isWide and 284 or 40
        self.list.localPosition = Vector3(x, top, 0)
        for i, widget in ipairs { self.before, self.count, self.after } do
            widget:setLocation(x + (i - 2) * 110, 44 - h / 2)
        end
        self:show()
    end)
end

-- A copy of what is known of the role: it stands here on foot, and wears all that it wears outside.
function HeroWindow:dress()
    local data = heroes.figure(me.data.career, me.data.gender, me.data.lvl)
    looks.copy(me.data, data)
    self.model:init(self.stage, Vector3(0, -210, 0), Vector3(0, 180, 0), data, nil, 180)
    self.model:SetRenderQueue(self.spot, 1, 2)
    self:tell()
end

function HeroWindow:tell()
    local data = me.data
    self.values.text = ("Level %d   ·   Attack %d   ·   Defence %d   ·   Life %d   ·   Speed %d"):format(data.lvl, data.attack, data.defence, data.maxHp, data.spd)
end

function HeroWindow:turn(step)
    self.page = self.page + step
    self:show()
end

function HeroWindow:show()
    for _, widget in ipairs(self.cards) do
        widget:dispose()
    end
    self.cards = {}
    local things, size = inOrder(), columns * rows
    local pages = math.max(1, math.ceil(#things / size))
    self.page = math.max(1, math.min(self.page, pages))
    self.nothing:setEnable(#things == 0)
    self.before:setEnable(self.page > 1)
    self.after:setEnable(self.page < pages)
    self.count.text = pages > 1 and ("%d / %d"):format(self.page, pages) or ""
    for i = 1, size do
        local thing = things[(self.page - 1) * size + i]
        if thing then
            self:put(thing, ((i - 1) % columns - (columns - 1) / 2) * (cardWidth + 8), -((i - 1) // columns) * (cardHeight + 6) - cardHeight / 2)
        end
    end
end

-- For what a newer server gives, and our table lacks.
local unknown = { name = "Something unknown", color = 1 }

local dress = ui.once(function(thing)
    if thing.isWorn then
        pack.takeOff(thing.index)
    else
        pack.use(thing.index)
    end
end)

function HeroWindow:put(thing, x, y)
    local row = require("item")[thing.id] or unknown
    local use = uses[row.wear] or without
    local stranger = row.career and row.career ~= me.data.career
    local state = thing.isWorn and use[2] or stranger and ("For a %s"):format(heroes.careers[row.career].name:lower()) or row.wear and use[1] or row.cure and "Eat" or ""
    local function add(widget)
        self.cards[#self.cards + 1] = widget
        return widget
    end
    add(ui.card(self.list, x, y, cardWidth, cardHeight, thing.isWorn, function()
        if row.cure then
            pack.use(thing.index)
        elseif thing.isWorn or row.wear and not stranger then
            dress(thing)
        end
    end))
    local picture = add(UICreate.createUIAtlasImage(self.list, "thingicons", row.icon or "item" .. thing.id, x - cardWidth / 2 + 50, y, 80, 80))
    picture:setDepth(4)
    local left, width = x - cardWidth / 2 + 98, cardWidth - 108
    add(ui.line(self.list, thing.amount > 1 and ("%s × %d"):format(row.name, thing.amount) or row.name, left, y + 30, 21, width, ui.rarities[row.color]))
    add(ui.line(self.list, about(row), left, y + 2, 17, width, ui.pale))
    add(ui.line(self.list, state, left, y - 28, 17, width, thing.isWorn and ui.gold or ui.dim))
end

function HeroWindow:closed()
    self.model:dispose()
end

return HeroWindow
