-- Which script holds the class of each window. The framework asks for windows by these names; tables/moduleRe.json tells it in
-- which pack each comes.
local classes = {
    Lua_StartWindow = "startWindow",
    Lua_ServerSelectWindow = "serverWindow",
    Lua_SelectRoleWindow = "roleWindow",
    Lua_CreateRoleWindow = "createWindow",
    Lua_ReconnectingWindow = "reconnectingWindow",
    Lua_ReconnectWindow = "reconnectWindow",
    Lua_MapWindow = "mapWindow",
    Lua_WorldWindow = "worldWindow",
    Lua_TalkWindow = "talkWindow",
    Lua_ReviveWindow = "reviveWindow",
    Lua_ChatWindow = "chatWindow",
    Lua_SettingsWindow = "settingsWindow",
    Lua_HeroWindow = "heroWindow",
    Lua_SceneWindow = "sceneWindow",
}

-- What a window is to show, from the request until it opens.
local waiting = {}

function c_addWinData(name, data)
    waiting[name] = data
end

function setWindowTable(name)
    local class = require(classes[name] or error("There is no window " .. name))
    WindowMananger.getInstance():setWinTable(name, class.new())
end

function openWin(name, window, container)
    local data = waiting[name]
    waiting[name] = nil
    window:open(name, container, data)
end

function closeWin(window)
    window.windowObj, window.content, window.contentPanel = nil, nil, nil
end

-- Which windows the framework leaves alone when it closes the others, or when the back key is pressed.
Lua_WindowUtil = {}

function Lua_WindowUtil.neverRemoveWin()
    return {
        "Lua_StartWindow", "LoginBgWindow", "LoadingScreenWindow", "Lua_ReconnectingWindow",
        "Lua_WorldWindow", "Lua_MapWindow",
        -- These hear of the back key by events of their own.
        "Lua_SelectRoleWindow", "Lua_CreateRoleWindow",
    }
end

function Lua_WindowUtil.closeMainMenuWin()
    return {}
end

-- These stay, and the key closes what lies below them.
function Lua_WindowUtil.skipRemoveWin()
    return { "OperateAlertWindow", "Lua_ReviveWindow" }
end
