-- A map could not be opened: once more, or another hero?
local ui = require "ui"
local server = require "server"
local Window = require "window"

local name = "Lua_MapWindow"
local MapWindow = Window.class { isModel = true, showBlackMask = true, setHasBlackMask = true }

function MapWindow:build()
    local content = self.content
    ui.panel(content, 0, 0, 560, 320)
    ui.title(content, "The road is closed", 0, 90, 38)
    ui.label(content, "This part of the world can't be loaded.", 0, 20, 28)
    ui.button(content, "Heroes", -125, -80, 220, 76, function()
        self:close()
        server.returnToHeroes()
    end, 4)
    ui.button(content, "Try again", 125, -80, 220, 76, function()
        self:close()
        MsgUtil.callFunc("SCENE_CHANGE")
    end)
end

-- The ways are missing, or the scene.
for _, event in ipairs { "LOAD_MPT_ERROR", "SCENE_LOADED_ERROR" } do
    MsgUtil.addEventListener(event, function()
        Window.hide("LoadingScreenWindow")
        Window.show(name)
    end)
end

-- The server may lead the role elsewhere meanwhile.
MsgUtil.addEventListener("SCENE_CHANGE", function() Window.hide(name) end)

return MapWindow
