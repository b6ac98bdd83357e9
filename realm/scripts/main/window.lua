-- The base of all script windows. A window script says `local StartWindow = require("window").class { layer = 2500 }`, gives it
-- a function `build(data)` that fills `self.content`, and returns it. Panels that it adds later lie below everything until
-- `LuaUtil.updateWindowDepth(self.winName)`.
local commands = require "commands"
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
    local sizes = LuaUtil.getValue(commands.screenSizes)
    return sizes[3], sizes[4]
end

-- The open ones that want an answer before anything else.
local boxes = {}

-- ---- called by the framework

function Window:open(name, container, data)
    self.winName = name
    boxes[self] = self.isModel or nil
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
    self:shield()
    -- It swings in. Boxes are larger where there is much room.
    self:resized(function(width)
        local size = self.isModel and math.min(math.max(width / 720, 1), 1.5) or 1
        self.content.localScale = Vector3(size * 0.94, size * 0.94, 1)
        LuaUtil.fluxOper(2, self.content, LuaUtil.Hash("time", 0.2), { x = size, y = size, z = 1 })
    end)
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
    boxes[self] = nil
    for _, stop in ipairs(self.listening) do
        stop()
    end
    self:closed()
    Lua_MsgUtil.callFunc("WINDOW_CLOSED")
end

-- ---- for the windows themselves

function Window:build()
end

function Window:closed()
end

-- The second half of a double click is meant for what stood there before: a new window takes no press for its first moment.
local deaf = 0.3

function Window:shield()
    local shield = UICreate.createUIAtlasImage(self.front or self.content, ui.atlas, "black_bg", 0, 0, 8000, 8000)
    shield:setDepth(1000)
    shield.alpha = 0.001
    shield.clickScale = false
    shield.mouseEnable = true
    self:each(function(age)
        if shield and age > deaf then
            shield:dispose()
            shield = nil
        end
    end)
end

-- Calls f in each frame, or at another beat, with the seconds that the window is open and those since the last time.
function Window:each(f, beat)
    beat = beat or UpdateBeat
    local age = 0
    local function step(seconds)
        age = age + seconds
        f(age, seconds)
    end
    beat:Add(step)
    self.listening[#self.listening + 1] = function()
        beat:Remove(step)
    end
end

-- Keys by their numbers.
Window.enterKey, Window.leftKey, Window.rightKey, Window.upKey, Window.downKey = 13, 268, 269, 270, 271

local function isTyping()
    local selected = UiEvents.selected
    return selected ~= nil and selected:get(UiInput) ~= nil
end

local function isCovered(window)
    for box in pairs(boxes) do
        if box ~= window then
            return true
        end
    end
    return GlobalVar.isActing or WindowMananger.getInstance():isWindowShowing("TipsWindow")
end

-- Whether keys are meant for the window: nothing is being typed, no scene plays, and no box lies above it.
function Window:hasKeys()
    return not isTyping() and not isCovered(self)
end

-- Calls the function of a key that goes down, unless something is being typed or a box lies above the window.
function Window:keys(functions)
    local typed = false
    self:each(function(age)
        -- The key that ends the typing is not meant for the window.
        local wasTyping = typed
        typed = isTyping()
        if age < deaf or typed or wasTyping or isCovered(self) then
            return
        end
        for key, f in pairs(functions) do
            if UiEvents.isDown(key) then
                f()
                return
            end
        end
    end)
end

-- Calls f with the screen's width and height in units, now and whenever they change.
function Window:resized(f)
    self:listen("SCREEN_RESIZE", function() f(screen()) end)
    f(screen())
end

-- The main panel of a screen: below the middle or, where there is room, larger beside it. Places on it count from its own middle.
-- Beside it stands beyond what is to be seen there: so far to the right of the middle.
function Window:desk(y, w, h, seen)
    local desk = UICreate.createSceneObject(self.content)
    -- Over whoever stands beside it with wide wings, and so over all else.
    desk:add(UiPanel)
    self.front = desk
    ui.panel(desk, 0, 0, w, h)
    self:resized(function(width)
        local size = math.min((width / 2 - (seen or 275) - 60) / w, 1.5)
        local below = math.min(1.2, (width - 60) / w)
        local beside = size >= below
        size = beside and size or below
        desk.localPosition = beside and Vector3(width / 2 - w / 2 * size - 50, -100, 0) or Vector3(0, y, 0)
        desk.localScale = Vector3(size, size, 1)
    end)
    return desk
end

-- For what stands at the upper edge: larger where there is much room.
function Window:headline()
    local head = UICreate.createSceneObject(self.content)
    self:resized(function(width, height)
        local size = width > height and 1.25 or 1
        head.localPosition, head.localScale = Vector3(0, height / 2 * (1 - size), 0), Vector3(size, size, 1)
    end)
    return head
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

-- Closes it if it is open.
function Window.toggle(name)
    MsgUtil.callFunc("WIN_SHOW_HIDE", WinParam.getWinParam(name, WinParam.ACTION_AUTO))
end

function Window.hide(name)
    MsgUtil.callFunc("WIN_SHOW_HIDE", WinParam.getWinParam(name, WinParam.ACTION_CLOSE))
end

return Window
