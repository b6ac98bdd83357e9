-- The screen in the world. It lies below all other windows and stays open; each of its parts is a script of its own, which gets this window
-- and a place to build on, and returns a function that hears how far the edges are from the middle.
local guard = require "guard"
local Window = require "window"

local WorldWindow = Window.class { layer = 500 }

local parts = { "worldStatus", "worldTarget", "worldSkills", "worldTask", "worldStick", "worldChat", "worldMenu", "worldCompany" }

function WorldWindow:getPreLoadList()
    return { { resName = "iconantlas1", type = 2 }, { resName = "iconantlas2", type = 2 } }
end

function WorldWindow:build()
    local screen = UICreate.createSceneObject(self.content)
    local resizes = {}
    for _, name in ipairs(parts) do
        local place = UICreate.createSceneObject(screen)
        local resize = guard(function() return require(name)(self, place) end)
        -- A mistake in one part costs that part alone.
        place.active = place.active and resize ~= nil
        resizes[#resizes + 1] = resize
    end
    -- Nothing stands before a scene.
    self:listen("SCENE", function(_, plays) screen.active = not plays end)
    self:resized(function(width, height)
        -- Units are small on a screen that is wider than high.
        local size = width > height and 1.4 or 1
        screen.localScale = Vector3(size, size, 1)
        for _, resize in ipairs(resizes) do
            guard(resize, width / 2 / size, height / 2 / size)
        end
    end)
end

return WorldWindow
