-- The scripts' own events. The framework raises some of them here, too.
Lua_MsgUtil = {}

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

function Lua_MsgUtil.callFunc(name, payload)
    for _, listener in ipairs({ table.unpack(listeners[name] or {}) }) do
        listener.f(listener.owner, payload)
    end
end
