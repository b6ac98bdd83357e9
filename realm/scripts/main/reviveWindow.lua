-- The own role lies on the ground: who did that, and when it can stand up again.
local ui = require "ui"
local server = require "server"
local world = require "world"
local Window = require "window"

local ReviveWindow = Window.class {}

local village, here, wait = 1, 2, 10

-- Windows in the same place: while one of them is open, this one would stick out behind it.
local neighbours = { "Lua_ChatWindow", "Lua_HeroWindow", "Lua_SettingsWindow" }

local function isCovered()
    local windows = WindowMananger.getInstance()
    for _, name in ipairs(neighbours) do
        if windows:isWindowShowing(name) then
            return true
        end
    end
end

function ReviveWindow:build()
    -- The player must see what has happened. Only the chat may stay: perhaps he is calling for help.
    for _, name in ipairs { "Lua_TalkWindow", "Lua_HeroWindow", "Lua_SettingsWindow" } do
        Window.hide(name)
    end
    local content = UICreate.createSceneObject(self.content)
    self:resized(function(width, height)
        -- The hero can still be seen, and who stands over him.
        local size = width > height and 1.3 or 1
        content.localScale = Vector3(size, size, 1)
        content.localPosition = Vector3(0, width > height and height / 2 - 170 * size or 330, 0)
    end)
    ui.panel(content, 0, 0, 620, 310)
    ui.title(content, "You have fallen", 0, 98, 44)
    local who = ui.label(content, "", 0, 42, 26, ui.cream, 580)
    local why = ui.label(content, "", 0, 6, 21, ui.cream, 580)
    ui.button(content, "Wake in safety", -150, -80, 270, 76, function() server.send(10400203, { relive = village }) end)
    local stay = ui.button(content, "", 150, -80, 270, 76, function() server.send(10400203, { relive = here }) end, 4)
    local left
    self:each(function(age)
        content.active = not isCovered()
        -- The window may open before the last blow is told.
        who.text = world.slayer and ("The last blow came from: %s"):format(world.slayer) or ""
        local now = math.max(0, math.ceil(wait - age))
        if now == left then
            return
        end
        left = now
        stay:setGray(left > 0)
        stay.label = left > 0 and ("Stand up in %d"):format(left) or "Stand up nearby"
        why.text = left > 0 and "Whoever struck you is still about: wait, or wake far from here." or "Nobody sees you any more."
    end)
end

return ReviveWindow
