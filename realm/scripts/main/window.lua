-- The base of all script windows. A window script says `local StartWindow = require("window").class { layer = 2500 }`, gives it
-- a function `build(data)` that fills `self.content`, and returns it. Panels that it adds later lie below everything until
-- `LuaUtil.updateWindowDepth(self.winName)`.
local ui = require "ui"

local Window = {
    layer = 3500,
    isModel = false,
    showBlackMask = false,
    setHasBlackMask = false,
    isFullSizeWin = false,
    offsetDepth = 10,
}
Window.__index = Window

function Window.class(fields)
    local class = setmetatable(fields, Window)
    class.__index = class
    function class.new()
        return setmetatable({ listening = {} }, class)
    end
    return class
end

-- Width and height in units.
local function screen()
    local sizes = LuaUtil.getValue(60)
    return sizes[3], sizes[4]
end

-- How much larger than on a phone a panel can be beside the middle of the screen; below 1 it has no room there.
local function room(width)
    return math.min((width / 2 - 230) / 680, 1.35)
end

-- ---- called by the framework

function Window:open(name, container, data)
    self.winName = name
    self.windowObj = UICreate.createSceneObject(container)
    self.windowObj.name = name
    self.content = UICreate.createSceneObject(self.windowObj)
    self.contentPanel = self.content:add(UiPanel)
    if self.showBlackMask then
        self.mask = UICreate.createUIAtlasImage(self.content, "iconantlas1", "black_bg", 0, 0, 8000, 8000)
        self.mask:setDepth(-10)
        self.mask.alpha = 0.6
        self.mask.clickScale = false
        -- It takes the presses that would reach what lies below.
        self.mask.mouseEnable = true
    end
    self:build(data)
    -- It swings in. Boxes are larger where there is much room.
    local size = self.isModel and math.max(room(screen()), 1) or 1
    self.content.localScale = Vector3(size * 0.94, size * 0.94, 1)
    LuaUtil.fluxOper(2, self.content, LuaUtil.Hash("time", 0.2), { x = size, y = size, z = 1 })
end

function Window:getPreLoadList()
    return { { resName = "iconantlas1", type = 2 } }
end

function Window:setDepth()
end

function Window:setBlackMaskFun(on)
    if self.mask then
        self.mask:setEnable(on)
    end
end

function Window:setShowData()
end

function Window:disposeFront()
    for _, stop in ipairs(self.listening) do
        stop()
    end
    self:closed()
end

-- ---- for the windows themselves

function Window:build()
end

function Window:closed()
end

-- Calls f with the screen's width and height in units, now and whenever they change.
function Window:resized(f)
    self:listen("SCREEN_RESIZE", function() f(screen()) end)
    f(screen())
end

-- The main panel of a screen: below the middle or, where there is room, larger beside it. Places on it count from its own middle.
function Window:desk(y, w, h)
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, 0, w, h)
    self:resized(function(width)
        local size = room(width)
        local beside = size >= 1
        desk.localPosition = beside and Vector3(width / 2 - w / 2 * size - 40, -100, 0) or Vector3(0, y, 0)
        desk.localScale = beside and Vector3(size, size, 1) or Vector3(1, 1, 1)
    end)
    return desk
end

-- Hears an event of ours as long as the window is open.
function Window:listen(event, f)
    Lua_MsgUtil.addEventListener(event, self, f)
    self.listening[#self.listening + 1] = function()
        Lua_MsgUtil.removeEventListener(event, self, f)
    end
end

function Window:close()
    Window.hide(self.winName)
end

function Window.show(name, data)
    MsgUtil.callFunc("WIN_SHOW_HIDE", WinParam.getWinParam(name, WinParam.ACTION_OPEN, data))
end

function Window.hide(name)
    MsgUtil.callFunc("WIN_SHOW_HIDE", WinParam.getWinParam(name, WinParam.ACTION_CLOSE))
end

return Window
