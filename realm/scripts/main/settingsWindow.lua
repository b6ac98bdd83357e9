-- What the player can choose: each line has a few answers side by side. The world behind it stands still.
local commands = require "commands"
local ui = require "ui"
local quality = require "quality"
local server = require "server"
local settings = require "settings"

local SettingsWindow = require("window").class { layer = 3500, isModel = true, showBlackMask = true, setHasBlackMask = true }

local function kept(name)
    return function() return settings.get(name) end, function(value) settings.set(name, value) end
end

-- The question; its answers with their values; what is chosen, and how to choose.
local lines = {
    { "Picture", { "Low", 0, "Medium", 1, "High", 2 }, quality.level, quality.set },
    { "Frames a second", { "30", 30, "60", 60, "No limit", 0 }, kept "HIGHT_FRAME_COUNT_1" },
    { "Frame counter", { "Hidden", 0, "Shown", 1 }, kept "SHOW_FPS" },
    { "Music", { "Off", 0, "Soft", 50, "Loud", 100 }, kept "MUSIC_VOLUME" },
    { "Sounds", { "Off", 0, "Soft", 50, "Loud", 100 }, kept "SOUND_VOLUME" },
    { "Camera", { "Free", 1, "Fixed", 0 }, kept "SCREEN_TYPE" },
    { "Camera shake", { "On", 0, "Off", 1 }, kept "IS_SHOCK" },
}

local lineHeight = 70

-- How the framework passes the camera's pictures on, and what a camera wipes away before it draws.
local everyFrame, onceThenGone = 0, 3
local nothing = 4

function SettingsWindow:build()
    local content = self.content
    local height = 232 + #lines * lineHeight
    ui.panel(content, 0, 0, 660, height)
    ui.title(content, "Settings", 0, height / 2 - 54, 38)
    ui.image(content, "close_btn", 292, height / 2 - 38, 67, 61, 6):addClickFuntion(function() self:close() end)
    for i, line in ipairs(lines) do
        self:line(content, height / 2 - 70 - i * lineHeight, table.unpack(line))
    end
    ui.button(content, "Other hero", -150, 62 - height / 2, 260, 70, function()
        self:close()
        server.returnToHeroes()
    end, 4)
    ui.button(content, "Leave the game", 150, 62 - height / 2, 260, 70, function() SDKLua.Exit() end, 4)
    self:resized(function() self:takePicture() end)
    -- Meanwhile the line may have been lost, or the hero taken elsewhere.
    self:listen("MAP", function() self:takePicture() end)
    self:each(function() self:keepPicture() end)
end

function SettingsWindow:line(content, y, question, answers, get, set)
    ui.line(content, question, -300, y, 26, 220)
    local count, buttons = #answers // 2, {}
    local width = 372 / count
    local function show()
        for value, button in pairs(buttons) do
            button:setStyle(value == get() and 1 or 4)
        end
    end
    for i = 1, count do
        local value = answers[2 * i]
        buttons[value] = ui.button(content, answers[2 * i - 1], -70 + width * (i - 0.5), y, width - 8, 56, function()
            set(value)
            show()
            self:takePicture()
        end)
        buttons[value].fontSize = 24
    end
    show()
end

-- Behind the window one picture of the world is enough: it stays in a texture, to which the camera adds nothing more. A new one is taken
-- when it would look different.
function SettingsWindow:takePicture()
    self:showWorld()
    LuaUtil.setValue(commands.drawThroughTexture, { camGo = Camera.main.object, postType = everyFrame, w = 0, h = 0 })
    self.frames = 0
end

function SettingsWindow:keepPicture()
    self.frames = self.frames + 1
    if self.frames == 3 then
        local camera = Camera.main
        self.seen = { camera.cullingMask, camera.clearMode }
        camera.cullingMask, camera.clearMode = 0, nothing
    end
end

function SettingsWindow:showWorld()
    if self.seen then
        Camera.main.cullingMask, Camera.main.clearMode = table.unpack(self.seen)
        self.seen = nil
    end
end

function SettingsWindow:closed()
    self:showWorld()
    LuaUtil.setValue(commands.drawThroughTexture, { camGo = Camera.main.object, postType = onceThenGone })
end

return SettingsWindow
