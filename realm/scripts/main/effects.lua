-- Effects that move by rules of their own. The table "effect" marks them with inLua; the framework asks here for one table each.
local blades = {}
blades.__index = blades

local count, comes, goes = 5, 2, 70 -- steps, ten to a second

function blades:setEid(id)
    self.id = id
end

function blades:setAvatar(model)
    self.model = model
    self.step = 0
end

-- Around the waist of whoever calls them, wherever he goes.
function blades:initEffectPos(owner)
    self.model:setParent(owner.root, false)
    self.model.localPosition = Vector3(0, 0, 0)
    self.model.localScale = Vector3(1, 1, 1)
    self:show()
end

-- They come one by one, and at the end they fly outwards.
function blades:onEnterFrame()
    self.step = self.step + 1
    self:show()
    if self.step > goes then
        local size = 1 + (self.step - goes) * 0.12
        self.model.localScale = Vector3(size, 1, size)
    end
end

function blades:show()
    for i = 1, count do
        self.model:find("wheel/blade" .. i).active = self.step >= i * comes
    end
end

local kinds = { knight_blades = blades }

Lua_EffectMananger = {}

function Lua_EffectMananger.createEffect(id)
    return setmetatable({}, kinds[id])
end
