-- The Lua side of the binding.
local read, report, write, noMember = ...

-- C# functions can't raise errors themselves. One that fails leaves its message here and returns while this table is marked "to be
-- closed": Lua closes it after the C# function is gone, and the error is raised where the script made the call.
local failure = setmetatable({}, {
    __close = function(self)
        if self.isLocated and self.message:find("^[^\n]-:%d+: ") then
            error(self.message, 0)
        end
        local level = 3
        while (debug.getinfo(level, "S") or {}).source == "=binding" do
            level = level + 1
        end
        error(self.message, level)
    end,
})

local function unknown(class, member, known)
    error(known and ("%s.%s can't be set"):format(class, member) or noMember(class, tostring(member)), 3)
end

-- Every class gets a table of that name: its static members, and a call of it makes an object.
-- A member: { name, kind, function }. Besides these kinds there are "c", the constructor, and "o", an operator.
local places = { m = "methods", s = "statics", g = "getters", p = "setters", G = "staticGetters", P = "staticSetters" }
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
        local title, kind, f = table.unpack(member)
        if kind == "c" then
            construct = f
        elseif kind == "o" then
            metatable[title] = f
        else
            class[places[kind]][title] = f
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
            unknown(name, member, getters[member] or rawget(methods, member))
        end
        return set(object, value)
    end
    metatable.__name = name

    local staticGetters, staticSetters = class.staticGetters, class.staticSetters
    local functions = setmetatable({}, {
        __index = function(_, member)
            local get = staticGetters[member]
            if get then
                return get()
            end
            unknown(name, member)
        end,
    })
    -- Class.method(object, ...) is another way to write object:method(...), unless a static member has that name.
    for _, source in ipairs { methods, class.statics } do
        for member, f in pairs(source) do
            functions[member] = not staticGetters[member] and f or nil
        end
    end
    return setmetatable({ __class = name }, {
        __index = functions,
        __newindex = function(_, member, value)
            local set = staticSetters[member]
            if not set then
                unknown(name, member, staticGetters[member] or rawget(functions, member))
            end
            return set(value)
        end,
        __call = construct,
        __tostring = function()
            return name
        end,
    })
end

-- The host gives each script once. One that has failed waits here, or the next try would only say that there is none.
local failed = {}

-- require asks the host alone: nothing is sought on the disk.
package.searchers = {
    package.searchers[1],
    function(name)
        local path = name:gsub("%.", "/")
        local code = read(path)
        if code then
            local chunk, problem = load(code, "@" .. path .. ".lua")
            failed[path] = chunk or function() error(problem, 0) end
        end
        local run = failed[path]
        if not run then
            return ("no script \"%s\""):format(path)
        end
        return function(...)
            failed[path] = function() error(("script \"%s\" is still running: it requires itself, or one that requires it"):format(path), 0) end
            local _ <close> = setmetatable({}, { __close = function(_, problem) failed[path] = problem and run end })
            return run(...)
        end, path
    end,
}
package.searchpath, package.loadlib, package.path, package.cpath = nil, nil, "", ""
loadfile, dofile = nil, nil

function print(...)
    local texts = { ... }
    for i = 1, select("#", ...) do
        texts[i] = tostring(texts[i])
    end
    write(table.concat(texts, "\t"))
end

-- From here on each step of the script is an error, so that no pcall in a loop keeps it going, until the error has come to us.
local isHalted = false
local endless = "this ran on and on, and was stopped: does its loop ever end?"

local function halt()
    isHalted = true
    debug.sethook(function() error(endless, 2) end, "", 1)
end

-- Every error says first where in the scripts it was. Addresses would make the same error a new one each time.
local function traceback(problem)
    if isHalted then
        isHalted = false
        debug.sethook()
    end
    problem = type(problem) == "string" and problem or tostring(problem):gsub(": 0x%x+$", "")
    problem = problem:gsub("^binding:%d+: ", "")
    if not problem:find("^[^\n]-:%d+: ") then
        local level = 2
        local at = debug.getinfo(level, "Sl")
        while at and (at.currentline < 0 or at.source == "=binding") do
            level = level + 1
            at = debug.getinfo(level, "Sl")
        end
        problem = (at and ("%s:%d: "):format(at.short_src, at.currentline) or "") .. problem
    end
    return debug.traceback(problem, 2)
end

-- A global by its name, "Tool.open" inside tables.
local paths = {}

local function find(name)
    local path = paths[name]
    if not path then
        path = {}
        for part in name:gmatch("[^.]+") do
            path[#path + 1] = part
        end
        paths[name] = path
    end
    local value = rawget(_G, path[1])
    for i = 2, #path do
        if type(value) ~= "table" then
            return nil
        end
        value = value[path[i]]
    end
    return value
end

-- What scripts do in each frame: UpdateBeat:Add(f, self), :Remove(f, self).
local function beat(name)
    local listeners, changed = {}, false
    local event = {}

    function event:Add(f, owner)
        if f == nil then
            local at = debug.getinfo(2, "Sl")
            report(traceback(("%s:%d: %s:Add got nil in place of a function"):format(at.short_src, at.currentline, name)))
            return
        end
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
    return function(...)
        for i = 1, #listeners do
            local f, owner = listeners[i][1], listeners[i][2]
            if f then
                local fine, problem
                if owner ~= nil then
                    fine, problem = xpcall(f, traceback, owner, ...)
                else
                    fine, problem = xpcall(f, traceback, ...)
                end
                if not fine then
                    report(problem)
                    -- It would hold the game again in each frame.
                    if problem:find(endless, 1, true) then
                        event:Remove(f, owner)
                    end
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
    find = find,
    update = beat("UpdateBeat"),
    late = beat("LateUpdateBeat"),
    fixed = beat("FixedUpdateBeat"),
    traceback = traceback,
    halt = halt,
}
