-- What hangs over heads: names and bars of life. The framework asks for one table for each thing and calls its functions when the thing changes.
local ui = require "ui"

Lua_ThingTableGen = {}

local plate = {}
plate.__index = plate

-- Widgets count in units; in the world a metre has as many of them.
local scale = 0.012

-- A kind of effect that hangs on somebody, as the framework counts.
local selection = 2

-- Kinds of things, as the framework counts.
local user, player, monster, npc, drop = 1, 2, 3, 7, 10
local rides = 2 -- a way to be carried
local colors = { [user] = 0xbfe8ff, [player] = 0xffffff, [monster] = 0xffb09a, [npc] = 0xffe27a, [drop] = 0xe8e0c8 }

function Lua_ThingTableGen.genPlayerTable(kind)
    return setmetatable({}, plate)
end

function plate:setPlayer(thing)
    self.thing = thing
end

-- In metres over the feet; higher over one who rides.
local function height(thing)
    local data = thing.data
    if data.kind == drop then
        return 0.7
    end
    -- Of two on one mount, the name of the second stands over the other's.
    local isSecond = (data.kind == user or data.kind == player) and data.isInComount and not data.isComountOwner
    return 2.15 + (thing:getRideState() == rides and getConfigInLuaInt("playerHanger", data.mount_id, "name_up") or isSecond and 0.4 or 0)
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
        self.name.colorStr = ui.argb(colors[data.kind] or 0xffffff)
    end
    self.name.text = data.nickname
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
