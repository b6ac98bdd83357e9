-- What hangs over heads: names and bars of life. The framework asks for one table for each thing and calls its functions when the thing changes.
local ui = require "ui"
local kinds = require("kinds").thing

local things = ThingUtil.instance

Lua_ThingTableGen = {}

local plate = {}
plate.__index = plate

-- Widgets count in units, of which a metre in the world has many.
local scale = 0.012

-- A kind of effect that hangs on somebody, as the framework counts.
local selection = 2

local rides = 2 -- a way to be carried
local colors = { [kinds.player] = 0xbfe8ff, [kinds.role] = 0xffffff, [kinds.monster] = 0xffbfa6, [kinds.villager] = 0xffe27a }
-- Of villagers, and of things on the ground as in the hero's window, by the colour that the framework writes before their names: its own are too
-- dark for grass.
local rarities = { FFFF00 = colors[kinds.villager], ["18c828"] = ui.rarities[1], ["008E8C"] = ui.rarities[2], d900d6 = ui.rarities[3], ed9700 = ui.rarities[4] }

-- The plates that have a place in the world now.
local hanging = {}

-- A scene needs none, and nobody who just passes by, also of those who come while it plays.
local scenePlays, passersBy = false, {}

local function makeRoom(plate)
    plate.headContainer.active = not scenePlays
    local data = plate.thing.data
    if scenePlays and data.kind == kinds.player then
        passersBy[#passersBy + 1] = data.roleId
        things:hidePlayer(data.roleId)
    end
end

function Lua_ThingTableGen.genPlayerTable()
    return setmetatable({}, plate)
end

function plate:setPlayer(thing)
    self.thing = thing
end

local function isOnShared(data)
    return (data.kind == kinds.player or data.kind == kinds.role) and data.isInComount
end

-- In metres over the feet; higher over one who rides, and over monsters as the table says.
local usualHeight = 2.15

local function height(thing)
    local data = thing.data
    if data.kind == kinds.drop then
        return 0.7
    end
    if data.kind == kinds.monster then
        return getConfigInLuaInt("tb_monster", data.objId, "name_up") / 100 + usualHeight
    end
    -- Of two on one mount, the name of the second stands over the other's, also for who looks from behind.
    local isSecond = isOnShared(data) and not data.isComountOwner
    return usualHeight + (thing:getRideState() == rides and getConfigInLuaInt("playerHanger", data.mount_id, "name_up") or isSecond and 0.75 or 0)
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
    makeRoom(self)
    NamePlates.hang(head, nil, false)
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
        -- It gives way to nearer ones; those of things on the ground stand one over the other.
        NamePlates.hang(self.headContainer, self.name, data.kind == kinds.drop)
    end
    self.name.text = data.nickname:gsub("%[[%x%-]+%]", "")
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

-- Hat and hair make room for a helmet. The framework asks for it with each new body of a player.
function plate:ChangeKneadHead()
    local crown = self.thing.avatar and self.thing.avatar:find "Hips/Spine/Chest/Neck/Head/Crown"
    if crown then
        local size = self.thing.data.fashionHeadId == 0 and 1 or 0.01
        crown.localScale = Vector3(size, size, size)
    end
end

-- A ring on the ground under whom the player has chosen: under the mount, if he sits on one for two.
function plate:checkSelected()
    if self.ringed then
        self.ringed:showHideEffect(selection, false)
        self.ringed = nil
    end
    if self.thing.selected then
        self.ringed = isOnShared(self.thing.data) and things:getThingById(self.thing.data.comountRoleId) or self.thing
        self.ringed:addHangerEffect(selection, "selected")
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
        NamePlates.takeDown(self.headContainer)
        self.headContainer:destroy()
        self.headContainer = nil
    end
end

plate.clearRes = plate.hideName
plate.dispose = plate.hideName

Lua_MsgUtil.addEventListener("SCENE", hanging, function(_, plays)
    scenePlays = plays
    for one in pairs(hanging) do
        makeRoom(one)
    end
    if not plays then
        for _, id in ipairs(passersBy) do
            things:showPlayer(id)
        end
        passersBy = {}
    end
end)
