-- Configuration tables by name: each is a script of the same name that returns a table, brought in when first needed.
local guard = require "guard"

local tables = {}

local function find(name, ...)
    local value = tables[name]
    if value == nil then
        local found, result = pcall(require, name)
        if not found then
            if tostring(result):find("module '" .. name .. "' not found", 1, true) then
                return nil -- it may still come with the next tables
            end
            guard(error, result, 0)
        end
        value = found and result or false
        tables[name] = value
    end
    for i = 1, select("#", ...) do
        if type(value) ~= "table" then
            return nil
        end
        local step = select(i, ...)
        value = value[step]
    end
    return value
end

-- By these the framework asks, and this one always gives a text. In a script the row itself is nearer: require("item")[6205].
function getConfigInLua(...)
    local value = find(...)
    return value ~= nil and value ~= false and tostring(value) or nil
end

function getConfigInLuaInt(...)
    return find(...) or 0
end

function getConfigInLuaLen(...)
    local value = find(...)
    return type(value) == "table" and #value or 0
end

function getConfigInLuaContain(...)
    return (find(...) or nil) ~= nil
end
