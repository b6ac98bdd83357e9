-- The scripts' own events. The framework raises some of them here, too.
local guard = require "guard"

Lua_MsgUtil = {}

for _, name in ipairs { "SCREEN_RESIZE", "MAP_CLICK", "SKILL_COOLDOWN" } do
    MsgUtil.addEventListener(name, function(payload) Lua_MsgUtil.callFunc(name, payload) end)
end

local listeners = {}

function Lua_MsgUtil.addEventListener(name, owner, f)
    local list = listeners[name] or {}
    listeners[name] = list
    list[#list + 1] = { owner = owner, f = f }
end

function Lua_MsgUtil.removeEventListener(name, owner, f)
    local list = listeners[name] or {}
    for i = #list, 1, -1 do
        if list[i].owner == owner and list[i].f == f then
            table.remove(list, i)
        end
    end
end

-- One that fails keeps nobody else from hearing, nor the one who tells from going on.
function Lua_MsgUtil.callFunc(name, payload)
    for _, listener in ipairs({ table.unpack(listeners[name] or {}) }) do
        guard(listener.f, listener.owner, payload)
    end
end
