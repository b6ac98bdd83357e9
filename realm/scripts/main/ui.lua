-- Widgets in the realm's style. Places count from the middle of the screen, upwards.
local commands = require "commands"

local ui = { atlas = "iconantlas1" }

ui.cream, ui.gold, ui.pale, ui.dim = 0xfff4dc, 0xffdf8a, 0xc3cdf0, 0x8e99c4
-- Of things, by the colour that the table "item" gives them.
ui.rarities = { 0xfff4dc, 0x9fe88f, 0x8fc8ff, 0xffb85a }

local center = 4
local shrink, resize = 0, 2
local outline, outline8 = 2, 3

-- The looks of buttons: as they are, and pressed. The confirm box asks for 4 and 8.
UICreate.addStyle(1, "Button1_defaultImage", "Button_pressed")
UICreate.addStyle(4, "Button2_defaultImage", "Button_pressed")
UICreate.addStyle(8, "Button1_defaultImage", "Button_pressed")
-- Round ones, for skills.
UICreate.addStyle(10, "round", "round")
UICreate.addStyle(11, "round_warm", "round_warm")

-- Buttons and cards grow a little under the mouse.
LuaUtil.setValue(commands.hook, {
    key = "hover",
    index = 4,
    func = function(_, thing, over)
        if thing.name == "Button" or thing.name == "Card" then
            local size = over and 1.03 or 1
            LuaUtil.fluxOper(2, thing, LuaUtil.Hash("time", 0.1), { x = size, y = size, z = 1 })
        end
    end,
})

-- Colours travel as decimal ARGB.
local function argb(rgb)
    return tostring(0xff000000 + rgb)
end
ui.argb = argb

function ui.trim(text)
    return text:match("^%s*(.-)%s*$")
end

function ui.image(parent, sprite, x, y, w, h, depth)
    local image = UICreate.createUIAtlasImage(parent, ui.atlas, sprite, x, y, w, h)
    image:setDepth(depth or 0)
    return image
end

-- Its middle stands at x. With a width, its letters shrink until they fit.
function ui.label(parent, text, x, y, size, color, width)
    local label = UICreate.createLabel(parent, text, x, y, width or 600, size + 8, size)
    label.pivot = center
    label.overflowMethod = width and shrink or resize
    label.colorStr = argb(color or ui.cream)
    label:setDepth(5)
    return label
end

-- A text that begins at x and ends, cut off, after some units.
function ui.line(parent, text, x, y, size, width, color)
    local label = UICreate.createLabel(parent, text, x, y, width, size + 8, size)
    label.colorStr = argb(color or ui.cream)
    label:setDepth(5)
    return label
end

-- The same for a player's name and what is said of him: a long one keeps its end, in smaller letters.
function ui.name(...)
    local label = ui.line(...)
    label.overflowMethod = shrink
    return label
end

-- A text that stands on a picture.
function ui.caption(parent, text, x, y, size)
    local label = ui.label(parent, text, x, y, size, 0xffffff)
    label.effectStyle = outline8
    label.effectColorStr = ui.argb(0x3c3a63)
    label:setEffectDistance(2, 2)
    return label
end

-- The letter of a button's key, on a small dark plate.
function ui.key(parent, letter, x, y)
    ui.image(parent, "xxpzdi", x, y, 24, 24, 7).clickScale = false
    ui.label(parent, letter, x, y, 17, ui.cream):setDepth(8)
end

-- Large golden letters with a dark rim.
function ui.title(parent, text, x, y, size)
    local label = ui.label(parent, text, x, y, size, 0xffffff)
    label.applyGradient = 1
    label.gradientTop, label.gradientBottom = argb(0xfffbe2), argb(0xffb83f)
    label.effectStyle = outline8
    label.effectColorStr = argb(0x4a2440)
    label:setEffectDistance(size / 22, size / 22)
    return label
end

-- A bar that begins at x and fills from the left.
function ui.bar(parent, x, y, w, h, rgb)
    local left = 3
    local bar = { ui.image(parent, "white_bg", x, y, w, h, 2), ui.image(parent, "white_bg", x + 1, y, w - 2, h - 2, 3) }
    for i, color in ipairs { 0x181c30, rgb } do
        bar[i].pivot = left
        bar[i].colorStr = argb(color)
    end
    function bar:set(part)
        self[2]:SetDimensions(math.max(1, math.floor((w - 2) * math.min(1, math.max(0, part)))), h - 2)
    end
    function bar:dispose()
        self[1]:dispose()
        self[2]:dispose()
    end
    return bar
end

-- A bar for somebody's life: what he loses can be seen for a moment, and drains away.
function ui.life(window, parent, x, y, w, h)
    local bar = ui.bar(parent, x, y, w, h, 0xe2503f)
    local trail = ui.image(parent, "white_bg", x + 1, y, w - 2, h - 2, 2)
    trail.pivot, trail.type, trail.fillDirection, trail.fillAmount = 3, 3, 0, 0 -- from the left, and empty
    trail.colorStr = argb(0xb8703c)
    local trails = ProccessBarManager.getInstance()
    local id = trails:HandleLuaContent {
        bgSprite = trail, bgSpriteAltasName = ui.atlas, bgSpriteName = "white_bg", depth = 2,
        cur_di_num = 0, preNum = 0, cur_is_new = 0, isSingle = true, speed = 0.01, delay = 0.02,
    }
    window.listening[#window.listening + 1] = function() trails:remoMathProccess(id) end
    local set = bar.set
    -- `isOther`: it shows somebody else from now on.
    function bar:set(part, isOther)
        set(self, part)
        part = math.min(1, math.max(0, part))
        trails:changeLuaContent { flag = id, preNum = part, cur_di_num = isOther and part or math.max(part, trail.fillAmount) }
    end
    return bar
end

-- A surface for other widgets. It takes the presses that miss them, which would reach the world behind it.
function ui.panel(parent, x, y, w, h)
    local panel = ui.image(parent, "dikuang", x, y, w, h, 0)
    panel.clickScale = false
    panel.mouseEnable = true
    return panel
end

-- What a press does is heard.
local function heard(f)
    return function(...)
        LuaUtil.setValue(commands.playSound, "click")
        return f(...)
    end
end

-- For what turns something on and off: a double click would do both.
function ui.once(f)
    local last = 0
    return function(...)
        local now = LuaUtil.getValue(commands.seconds)
        if now - last > 0.3 then
            last = now
            f(...)
        end
    end
end

-- Why a press does nothing. Whoever presses again reads it still.
local told, stands = {}, 1.5

function ui.tell(text)
    local now = LuaUtil.getValue(commands.seconds)
    if now - (told[text] or -stands) >= stands then
        told[text] = now
        OperateAlert.show(text)
    end
end

-- Styles: 1 warm, 4 cool, 10 and 11 round.
function ui.button(parent, text, x, y, w, h, f, style)
    local button = UICreate.createButton(parent, text, x, y, w, h)
    button:setStyle(style or 1)
    button:setDepth(4)
    button.fontSize = math.floor(h * 0.44)
    button.txt.colorStr = argb(0xffffff)
    button.txt.effectStyle = outline
    button.txt.effectColorStr = argb(0x3c3a63)
    button.txt:setEffectDistance(1.5, 1.5)
    button:addClickFuntion(heard(f))
    return button
end

-- The enter key calls f.
function ui.input(parent, hint, x, y, w, h, limit, f)
    ui.image(parent, "field", x, y, w, h, 2)
    local input = UICreate.createInput(parent, "", x - w / 2 + 24, y, w - 48, h, math.floor(h * 0.45))
    input.defaultText = hint
    input.colorStr = argb(ui.cream)
    input.characterLimit = limit
    input.mainContent:get(UiInput).submitted = f
    input:setDepth(5)
    return input
end

-- A line that the user can choose: picture, texts on it, and what a press does.
function ui.card(parent, x, y, w, h, chosen, f)
    local card = ui.image(parent, chosen and "card_on" or "card", x, y, w, h, 2)
    card.name = "Card"
    card.clickScale = false
    card:addClickFuntion(heard(f))
    return card
end

return ui
