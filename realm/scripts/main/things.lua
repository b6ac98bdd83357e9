-- What hangs over heads: names and bars of life. The framework asks for one table for each thing and calls its functions when the thing changes.
local ui = require "ui"

Lua_ThingTableGen = {}

local plate = {}
plate.__index = plate

-- Widgets count in units; in the world a metre has as many of them, as far away as the hero usually is. Names keep their size in the
-- picture: else those before the camera would be huge, and those behind the hero too small to read.
local scale, usual, farthest = 0.012, 17, 34

-- A kind of effect that hangs on somebody, as the framework counts.
local selection = 2

-- Kinds of things, as the framework counts.
local user, player, monster, npc, drop = 1, 2, 3, 7, 10
local rides = 2 -- a way to be carried
local colors = { [user] = 0xbfe8ff, [player] = 0xffffff, [monster] = 0xffbfa6, [npc] = 0xffe27a }
-- Of villagers, and of things on the ground as in the hero's window, by the colour that the framework writes before their names: its own are too
-- dark for grass.
local rarities = { FFFF00 = colors[npc], ["18c828"] = 0xfff4dc, ["008E8C"] = 0x9fe88f, d900d6 = 0x8fc8ff, ed9700 = 0xffb85a }

-- The plates that have a place in the world now.
local hanging = {}

function Lua_ThingTableGen.genPlayerTable(kind)
    return setmetatable({}, plate)
end

function plate:setPlayer(thing)
    self.thing = thing
end

-- In metres over the feet; higher over one who rides, and over monsters as the table says.
local usualHeight = 2.15

local function height(thing)
    local data = thing.data
    if data.kind == drop then
        return 0.7
    end
    -- Of two on one mount, the name of the second stands over the other's.
    if data.kind == monster then
        return (getConfigInLuaInt("tb_monster", data.objId, "name_up") or 0) / 100 + usualHeight
    end
    local isSecond = (data.kind == user or data.kind == player) and data.isInComount and not data.isComountOwner
    return usualHeight + (thing:getRideState() == rides and getConfigInLuaInt("playerHanger", data.mount_id, "name_up") or isSecond and 0.4 or 0)
end

function plate:updateMountState()
    local head = self.headContainer
    if head then
        head.localPosition = Vector3(head.localPosition.x, height(self.thing), 0)
    end
end

function plate:loadBodyComplete()
    local data = self.thing.data
    if self.headContainer or not self.thing.root or not (data.isShowName or data.isShowHpBar) then
        return
    end
    local head = UICreate.createSceneObject(self.thing.root)
    head.localPosition = Vector3(0, height(self.thing), 0)
    head.localScale = Vector3(scale, scale, scale)
    self.headContainer = head
    hanging[self] = true
    self:showName()
    self:updateHpBar()
    self.thing:faceToCam()
end

function plate:showName()
    local data = self.thing.data
    if not self.headContainer or not data.isShowName then
        return
    end
    if not self.name then
        self.name = ui.caption(self.headContainer, "", 0, 18, 28)
        self.name.effectColorStr = ui.argb(0x14101f)
        self.name:setEffectDistance(1.5, 1.5)
        self.name.colorStr = ui.argb(rarities[data.nickname:match("^%[(%x+)%]")] or not data.isCollect and colors[data.kind] or 0xffffff)
    end
    self.letters = data.nickname:gsub("%[[%x%-]+%]", "")
    self.name.text = self.letters
end

function plate:updateHpBar()
    local data = self.thing.data
    if not self.headContainer or not data.isShowHpBar then
        return
    end
    -- The dead need none.
    if data.hp <= 0 then
        self:hideName()
        return
    end
    self.bar = self.bar or ui.bar(self.headContainer, -45, -4, 90, 9, 0xff5a4a)
    self.bar:set(data.hp / math.max(1, data.maxHp))
end

-- A ring under whom the player has chosen.
function plate:checkSelected()
    if self.thing.selected then
        self.thing:addHangerEffect(selection, "selected")
    else
        self.thing:showHideEffect(selection, false)
    end
end

-- Also before the body is taken away: widgets go back to their pools by themselves only with the window that they stand on.
function plate:hideName()
    hanging[self] = nil
    if self.name then
        self.name:dispose()
        self.name = nil
    end
    if self.bar then
        self.bar:dispose()
        self.bar = nil
    end
    if self.headContainer then
        self.headContainer:destroy()
        self.headContainer = nil
    end
end

plate.clearRes = plate.hideName
plate.dispose = plate.hideName

-- ---- where there are many

local lineHeight = 30

-- Whether a name would lie on one that stands there already.
local function covers(taken, x, y, half, high)
    for _, other in ipairs(taken) do
        if math.abs(other.x - x) < other.half + half and math.abs(other.y - y) < high then
            return true
        end
    end
    return false
end

-- The nearest come first. Others on whom they would lie wait, and things on the ground put theirs one line higher.
local function arrange()
    local camera = Camera.main
    if not camera then
        return
    end
    local seen = {}
    for one in pairs(hanging) do
        local head = one.headContainer
        local place = camera:worldToScreen(head.position)
        local size = scale * math.max(0.3, math.min(place.z, farthest) / usual)
        head.localScale = Vector3(size, size, size)
        if one.name and place.z > 0 then
            seen[#seen + 1] = { plate = one, x = place.x, y = place.y, z = place.z }
        end
    end
    table.sort(seen, function(a, b) return a.z < b.z end)
    local unit = scale / usual * camera.pixelRect.height / 2 / math.tan(math.rad(camera.fieldOfView / 2))
    local taken = {}
    for _, entry in ipairs(seen) do
        local one = entry.plate
        local isDrop = one.thing.data.kind == drop
        local half = #one.letters * 8 * unit
        local line = 0
        while covers(taken, entry.x, entry.y + line * lineHeight * unit, half, lineHeight * unit * (one.waits and 1.1 or 0.9)) and line < (isDrop and 4 or 1) do
            line = line + 1
        end
        one.waits = not isDrop and line > 0
        one.name.alpha = one.waits and 0 or 1
        one.name:setLocation(0, 18 + (isDrop and line or 0) * lineHeight)
        if not one.waits then
            taken[#taken + 1] = { x = entry.x, y = entry.y + line * lineHeight * unit, half = half }
        end
    end
end

-- A scene needs none.
Lua_MsgUtil.addEventListener("SCENE", hanging, function(_, plays)
    for one in pairs(hanging) do
        one.headContainer.active = not plays
    end
end)

local passed = 0
UpdateBeat:Add(function(seconds)
    passed = passed + seconds
    if passed > 0.08 then
        passed = 0
        arrange()
    end
end)
