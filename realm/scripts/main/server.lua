-- The server as the windows see it: its list, the login, roles, and a connection that is watched.
local commands = require "commands"
local pb2 = require "pb2"
local json = require "cjson"
local Window = require "window"

local server = {
    list = {},        -- of the web interface: name, state, address
    chosen = nil,     -- one of them
    roles = {},       -- of this account
    hero = nil,       -- the number of the chosen role
    account = "",
    lost = false,     -- since the connection broke
    returns = false,  -- from the world to the choice of heroes
    notice = "",      -- why the player is not in: for the login to show until he does something
}

-- How servers are, as their list says it.
local states = {
    open = { name = "Open", color = 0x6ee66a },
    busy = { name = "Busy", color = 0xffa03c },
    closed = { name = "Closed", color = 0xff6a5a },
    silent = { name = "No answer", color = 0x8e99c4 },
}

local noList = "The list of servers can't be reached."
local noAnswer = "The server does not answer."
local notFound = "The server could not be found again."

local main = 1
local wanted = false  -- there should be a connection
local sentAway = false
local dismissed = false -- the server has said that it ends the line
local seeks = false   -- the line broke, and nobody has let us in since
local longestWait = 10
local patience = 0    -- seconds that the server still has to let us in, and then to name the heroes
local quiet = 0       -- seconds since it said anything
local longestQuiet = 16
local beats = false   -- its heart was heard: one without may be silent for as long as nothing happens
local sinceBeat = 0
local isRare = false  -- it was missed before: from then on one beat promises no other
local unheard = nil   -- seconds that a new line has been silent, in place of a lost one

-- ---- messages

-- Without values the message has no body.
local function send(id, values)
    ProtolBuffer.msgid = id
    ProtolBuffer.data = values and pb2.encode("Proto" .. id, values) or nil
    LuaUtil.sendSocket(main)
end
server.send = send

-- Calls f(message, error code, body) for each message of that class.
local function on(id, f)
    LuaUtil.addLuaMsg(id, server, function(_, packet)
        quiet = 0
        local body = packet.data or ""
        f(pb2.decode("Proto" .. id, body), packet.errno, body)
    end)
end
server.on = on

-- The number of the role that was played last on this device.
local function lastHero()
    local id = LuaUtil.setValue(commands.readText, "hero")
    for i, role in ipairs(server.roles) do
        if tostring(role.role_id) == id then
            return i
        end
    end
    return 1
end

local function connected()
    return LuaUtil.setValue(commands.isConnected, LuaUtil.setValue(commands.connection, main))
end

local function hangUp()
    LuaUtil.setValue(commands.disconnect, LuaUtil.setValue(commands.connection, main))
end

-- ---- from the program's start

function server.start()
    server.account = LuaUtil.setValue(commands.readText, "account")
    on(50700101, server.welcome)
    on(50600107, function(message)
        patience, server.notice = 0, ""
        server.roles = message.role_data
        server.hero = math.max(math.min(server.hero or lastHero(), #server.roles), 1)
        Lua_MsgUtil.callFunc("ROLES")
    end)
    on(50600102, function(_, code)
        if code ~= 0 then
            Lua_MsgUtil.callFunc("ROLE_REFUSED", code)
        end
    end)
    on(50600101, function(message, code)
        if code ~= 0 then
            OperateAlert.show("This hero has left the realm.")
            server.returnToHeroes()
        elseif #message.scene_addrs == 0 then
            server.playing = nil
            OperateAlert.show("The world is not open yet.")
        end
    end)
    on(50600105, function(message)
        Lua_MsgUtil.callFunc("ROLE_NAME", message.name)
    end)
    -- What the server itself has to say.
    on(80200007, function(message)
        if message.type == 0 then
            OperateAlert.show(message.content)
            return
        end
        -- It stands there until the player has read it.
        local notice = TipsData()
        notice.type, notice.des, notice.subName = 2, message.content, "I see"
        Window.show("TipsWindow", notice)
    end)
    -- Its heart beats as long as we are in the world. Ours answers, so that it knows how long messages travel.
    on(80200008, function()
        beats = beats or not isRare or sinceBeat < longestQuiet
        sinceBeat = 0
        send(10999999)
    end)
    on(50999999, function() dismissed = true end)
    MsgUtil.addEventListener("CONNECTION_TIPS", server.refuse)
    MsgUtil.addEventListener("NET_START_RECONNECT", function() seeks = true end)
    MsgUtil.addEventListener("CONNECT_SUCCESS", function(kind)
        unheard = kind == main and wanted and 0 or unheard
    end)

    local waited = 0
    UpdateBeat:Add(function(seconds)
        waited = waited + seconds
        if waited >= 1 then
            waited = 0
            Lua_MsgUtil.callFunc("SECOND")
        end
    end)
    Lua_MsgUtil.addEventListener("SECOND", server, server.watch)
end

-- The player is back at the login.
function server.forget()
    -- After some rounds in vain the framework brings him there.
    if seeks and server.notice == "" then
        server.notice = notFound
        if server.chosen then
            server.chosen.state = "silent"
        end
    end
    wanted, sentAway, dismissed, seeks, patience, beats, isRare = false, false, false, false, 0, false, false
    server.lost, server.roles, server.hero, server.playing = false, {}, nil, nil
end

-- ---- the list of servers

local function missed()
    server.notice = server.notice == "" and noList or server.notice
    Lua_MsgUtil.callFunc("NO_SERVERS")
end

function server.askList()
    UploadManager.getInstance():uploadPhpPost {
        url = LuaUtil.getValue(commands.serverListAddress) .. "/velk/serverNew2/server",
        tokenstr = "func=server",
        namestr = "servers",
        lt = server,
        doneFun = function(_, text)
            -- Where the web interface is closed, others may answer in its place, with a page for people.
            local isList, list = pcall(json.decode, text)
            if not isList or type(list) ~= "table" then
                return missed()
            end
            server.list, server.chosen = list, nil
            server.notice = server.notice ~= noList and server.notice or ""
            server.choose(tonumber(LuaUtil.setValue(commands.readText, "server")) or 1)
        end,
        errorFun = missed,
    }
end

function server.stateOf(entry)
    return states[entry.state] or states.closed
end

function server.choose(number)
    for _, entry in ipairs(server.list) do
        if entry.sort == number or not server.chosen then
            server.chosen = entry
        end
    end
    Lua_MsgUtil.callFunc("SERVER_CHOSEN")
end

-- ---- login

function server.login(account)
    server.forget()
    server.account, patience = account, longestWait
    server.notice = ""
    -- Both are there again at the next start.
    LuaUtil.setValue(commands.keepText, { key = "account", value = account })
    LuaUtil.setValue(commands.keepText, { key = "server", value = tostring(server.chosen.sort) })
    LuaUtil.setValue(commands.writeKept)
    -- Who wants to play, and where.
    LuaUtil.setValue(commands.setAccount, account)
    LuaUtil.setValue(commands.setServer, server.chosen)
    MsgUtil.callFunc("SERVER_PROXY_CONNECT")
end

-- The server has let us in, for the first time or again.
function server.welcome()
    wanted, dismissed, seeks, unheard = true, false, false, nil
    patience = server.playing and 0 or longestWait
    Window.hide("Lua_ReconnectingWindow")
    if server.lost then
        server.lost = false
        OperateAlert.show("Connected again")
    end
    if server.playing then
        server.enter(server.playing)
    else
        server.askRoles()
    end
end

-- A connection ends or has not come about, and the framework or we say why.
function server.refuse(reason)
    -- Whoever was walking still wants to send: that is the same end, not another one.
    if sentAway then
        return
    end
    -- One that broke comes back. One that still stands is ended by the server, and for good; so is one that it has closed while its last
    -- words waited for a map.
    sentAway = wanted and (dismissed or connected())
    if sentAway or not wanted then
        wanted, patience = false, 0
        server.notice = reason
        if not sentAway and server.chosen then
            server.chosen.state = "silent"
        end
        Lua_MsgUtil.callFunc("LOGIN_FAILED")
    end
end

-- Leaves the world for another hero of the same account; the start window logs in by itself.
function server.returnToHeroes()
    server.returns = true
    LuaUtil.relogin()
end

local function once(event, f)
    local function heard(_, payload)
        Lua_MsgUtil.removeEventListener(event, server, heard)
        f(payload)
    end
    Lua_MsgUtil.addEventListener(event, server, heard)
end

-- The program asks for this when it is started with --play: into the world with the first hero, or a new one.
function playAtOnce(account)
    require("quality").set(0)
    local function enter()
        server.enter(server.roles[1].role_id)
    end
    once("ROLES", function()
        if #server.roles > 0 then
            enter()
            return
        end
        once("ROLE_NAME", function(name)
            once("ROLES", enter)
            server.createRole(name, 1, 1)
        end)
        server.askName(1)
    end)
    if server.chosen then
        server.login(account)
    else
        once("SERVER_CHOSEN", function() server.login(account) end)
    end
end

-- ---- roles

function server.askRoles()
    send(10600107)
end

function server.askName(sex)
    send(10600105, { sex = sex })
end

function server.createRole(name, career, sex)
    send(10600102, { name = name, career = career, sex = sex })
end

-- Into the world, for the first time or after a broken line. world.lua hears when the role stands there.
function server.enter(id)
    server.playing = id
    LuaUtil.setValue(commands.keepText, { key = "hero", value = tostring(id) })
    -- The world's controller takes a moment to be made; the server's answer takes one, too.
    LuaUtil.setValue(commands.openWorld)
    send(10600101, { account = server.account, role_id = id })
end

function server.removeRole(role)
    send(10600104, { role_id = role.role_id })
end

-- ---- the connection

-- A line can be dead and seem to stand.
local function listen()
    sinceBeat = sinceBeat + 1
    -- Also one without a heart owes us the world.
    local isDue = beats or not ThingUtil.instance:getThingById(GlobalVar.roleId)
    quiet = isDue and server.playing and connected() and not GlobalVar.isMapLoading and quiet + 1 or 0
    if quiet == 8 then
        OperateAlert.show("The server does not answer")
    end
    if quiet >= longestQuiet then
        beats, isRare = false, true
        hangUp()
    end
end

-- The line is back, but nobody lets us in: the world is empty until then.
local function awaitWelcome()
    unheard = unheard and connected() and unheard + 1 or nil
    if unheard == 1 then
        Window.show("Lua_ReconnectingWindow")
    elseif unheard == 8 then
        unheard = nil
        hangUp()
        Window.hide("Lua_ReconnectingWindow")
        Window.show("Lua_ReconnectWindow")
    end
end

-- Each second. The framework gets a lost connection back by itself only after the first map; until then we begin it.
function server.watch()
    listen()
    awaitWelcome()
    if patience > 0 then
        patience = patience - 1
        if patience == 0 and wanted then
            -- The line stands, and a late answer still leads on.
            server.notice = noAnswer
            Lua_MsgUtil.callFunc("LOGIN_FAILED")
        elseif patience == 0 then
            server.refuse(noAnswer)
        end
    end
    if sentAway then
        LuaUtil.relogin()
    end
    -- After a round of tries in vain the player is asked. While a map opens, the server's last words wait: they may say why.
    local windows = WindowMananger.getInstance()
    local waits = windows:isWindowShowing("Lua_ReconnectWindow") or windows:isWindowShowing("LoadingScreenWindow")
    if not wanted or connected() or waits or GlobalVar.reconnect == 1 then
        return
    end
    if not server.lost then
        server.lost = true
        OperateAlert.show("The connection is lost")
    end
    MsgUtil.callFunc("START_RECONNECT")
end

return server
