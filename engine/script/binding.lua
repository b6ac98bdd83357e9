-- The Lua side of the binding.
local reader = ...

-- C# functions can't raise errors themselves. One that fails leaves its message here and returns while this table is marked "to be
-- closed": Lua closes it after the C# function is gone, and the error is raised where the script made the call.
local failure = setmetatable({}, {
    __close = function(self)
        local level = 3
        while (debug.getinfo(level, "S") or {}).source == "=binding" do
            level = level + 1
        end
        error(self.message, level)
    end,
})

local function unknown(class, member)
    error(("%s has no member \"%s\""):format(class, tostring(member)), 3)
end

-- Every class gets a table of that name: its static members, and a call of it makes an object.
-- A member: { name, kind, function }; kind: m method, s static method, g/p get/put, G/P static, c constructor.
local classes = {}

local function define(name, base, members, metatable)
    local class = { methods = {}, getters = {}, setters = {}, statics = {}, staticGetters = {}, staticSetters = {} }
    classes[name] = class
    if base and classes[base] then
        for kind, inherited in pairs(classes[base]) do
            for member, value in pairs(inherited) do
                class[kind][member] = value
            end
        end
    end
    local construct
    for _, member in ipairs(members) do
        local title, kind, f = member[1], member[2], member[3]
        if kind == "m" then
            class.methods[title] = f
        elseif kind == "s" then
            class.statics[title] = f
        elseif kind == "g" then
            class.getters[title] = f
        elseif kind == "p" then
            class.setters[title] = f
        elseif kind == "G" then
            class.staticGetters[title] = f
        elseif kind == "P" then
            class.staticSetters[title] = f
        else
            construct = f
        end
    end

    local methods, getters, setters = class.methods, class.getters, class.setters
    if next(getters) then
        metatable.__index = function(object, member)
            local method = methods[member]
            if method then
                return method
            end
            local get = getters[member]
            if get then
                return get(object)
            end
            unknown(name, member)
        end
    else
        metatable.__index = setmetatable(methods, { __index = function(_, member) unknown(name, member) end })
    end
    metatable.__newindex = function(object, member, value)
        local set = setters[member]
        if not set then
            unknown(name, member)
        end
        return set(object, value)
    end
    metatable.__name = name

    local statics, staticGetters, staticSetters = class.statics, class.staticGetters, class.staticSetters
    return setmetatable({ __class = name }, {
        __index = function(_, member)
            local value = statics[member]
            if value then
                return value
            end
            local get = staticGetters[member]
            if get then
                return get()
            end
            -- Class.method(object, ...) is another way to write object:method(...).
            value = rawget(methods, member)
            return value or unknown(name, member)
        end,
        __newindex = function(_, member, value)
            local set = staticSetters[member]
            if not set then
                unknown(name, member)
            end
            return set(value)
        end,
        __call = construct and function(_, ...)
            return construct(...)
        end,
        __tostring = function()
            return name
        end,
    })
end

-- require asks the host alone: nothing is sought on the disk.
package.searchers = {
    package.searchers[1],
    function(name)
        local path = name:gsub("%.", "/")
        local code = reader(path)
        if not code then
            return ("\n\tno script \"%s\""):format(path)
        end
        local chunk, problem = load(code, "@" .. path)
        if not chunk then
            error(problem, 0)
        end
        return chunk, path
    end,
}
package.searchpath, package.loadlib, package.path, package.cpath = nil, nil, "", ""
loadfile, dofile = nil, nil

-- What scripts do in each frame: UpdateBeat:Add(f, self), :Remove(f, self).
local function beat(name)
    local listeners, changed = {}, false
    local event = {}

    function event:Add(f, owner)
        listeners[#listeners + 1] = { f, owner }
    end
    function event:Remove(f, owner)
        for _, listener in ipairs(listeners) do
            if listener[1] == f and listener[2] == owner then
                listener[1] = nil
                changed = true
                return
            end
        end
    end
    function event:Count()
        local count = 0
        for _, listener in ipairs(listeners) do
            count = listener[1] and count + 1 or count
        end
        return count
    end
    _G[name] = event
    return function(report, ...)
        for i = 1, #listeners do
            local f, owner = listeners[i][1], listeners[i][2]
            if f then
                local fine, problem
                if owner ~= nil then
                    fine, problem = xpcall(f, debug.traceback, owner, ...)
                else
                    fine, problem = xpcall(f, debug.traceback, ...)
                end
                if not fine then
                    report(problem)
                end
            end
        end
        if changed then
            local kept = {}
            for _, listener in ipairs(listeners) do
                if listener[1] then
                    kept[#kept + 1] = listener
                end
            end
            listeners, changed = kept, false
        end
    end
end

return {
    define = define,
    failure = failure,
    get = function(table, key) return table[key] end,
    set = function(table, key, value) table[key] = value end,
    length = function(table) return #table end,
    next = next,
    text = tostring,
    update = beat("UpdateBeat"),
    late = beat("LateUpdateBeat"),
    fixed = beat("FixedUpdateBeat"),
    traceback = function(problem)
        if type(problem) ~= "string" then
            problem = tostring(problem)
        end
        return debug.traceback(problem, 2)
    end,
}
