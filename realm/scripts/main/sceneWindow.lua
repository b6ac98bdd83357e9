-- What stands before a scene: dark bars, the words, and the way out.
local later = require "later"
local ui = require "ui"
local Window = require "window"

local SceneWindow = Window.class { layer = 4500 }

function SceneWindow:build()
    -- Its edges are soft, and stay outside.
    local top = ui.image(self.content, "black_bg", 0, 0, 10, 10, 1)
    local bottom = ui.image(self.content, "black_bg", 0, 0, 10, 10, 1)
    -- On a place of its own: a label's scale is 1 again with each new text.
    local place = UICreate.createSceneObject(self.content)
    local text = ui.label(place, "", 0, 0, 30, ui.cream, 660)
    local skip = ui.button(self.content, "Skip", 0, 0, 130, 52, function() require("scenes").finish() end, 4)
    skip:setEnable(false)
    local dark = ui.image(self.content, "black_bg", 0, 0, 8000, 8000, 0)
    self:each(function(age, seconds)
        -- Nothing else is told meanwhile.
        if WindowMananger.getInstance():isWindowShowing("OperateAlertWindow") then
            Window.hide("OperateAlertWindow")
        end
        local hasBegun = require("scenes").hasBegun()
        if hasBegun and dark.alpha > 0 then
            dark.alpha = math.max(0, dark.alpha - seconds * 1.5)
        end
        -- Without its script nobody stays in the dark.
        if hasBegun or age > 5 then
            skip:setEnable(true)
        end
    end)
    self:listen("SCENE_TEXT", function(_, words) text.text = words end)
    self:resized(function(width, height)
        local bar = math.floor(height * 0.13)
        for _, entry in ipairs { { top, 1 }, { bottom, -1 } } do
            entry[1]:SetDimensions(math.ceil(width) + 300, bar + 120)
            entry[1]:setLocation(0, entry[2] * (height - bar + 120) / 2)
        end
        -- Units are small on a screen that is wider than high.
        local size = width > height and 1.7 or 1
        place.localScale, place.localPosition = Vector3(size, size, 1), Vector3(0, (bar - height) / 2, 0)
        skip:setScale(size, size)
        skip:setLocation(width / 2 - 85 * size, (height - bar) / 2)
    end)
end

-- Whoever sends it away with a key skips the scene, too. A game that ends forgets the scene before that.
function SceneWindow:closed()
    later(0, function() require("scenes").finish() end)
end

return SceneWindow
