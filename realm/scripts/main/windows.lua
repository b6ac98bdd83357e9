-- Which windows the framework leaves alone when it closes the others.
Lua_WindowUtil = {}

function Lua_WindowUtil.neverRemoveWin()
    return { "OperateAlertWindow" }
end

function Lua_WindowUtil.closeMainMenuWin()
    return {}
end

function Lua_WindowUtil.skipRemoveWin()
    return { "OperateAlertWindow" }
end
