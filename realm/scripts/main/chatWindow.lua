-- The chat: what was said, and what the player has to say, by hand or by voice.
local ui = require "ui"
local chat = require "chat"
local voice = require "voice"
local Window = require "window"

local ChatWindow = Window.class { layer = 3500 }

-- Of a message, in letters; from how many on the player sees what is left.
local longest, nearEnd = 160, 40

-- Where the newest words end and the oldest begin, and the height of a name and of the space between two messages.
local bottom, top, nameHeight, gap = -216, 266, 26, 12

-- As the framework counts: where a label's place is, and that it grows downwards.
local topLeft, resizeHeight = 0, 3

function ChatWindow:build()
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, -14, 660, 740)
    ui.title(desk, "Chat", 0, 304, 36)
    ui.image(desk, "close_btn", 292, 322, 67, 61, 6):addClickFuntion(function() self:close() end)

    self.list, self.rows = UICreate.createSceneObject(desk), {}

    -- For everybody, or for the one whose words were pressed.
    self.toAll = ui.button(desk, "To all", -232, -254, 150, 56, function() self:talkTo() end, 4)
    self.hint = ui.name(desk, "", -140, -254, 22, 290, ui.pale)
    self.room = ui.label(desk, "", 232, -254, 20, ui.pale, 160)
    self.input = ui.input(desk, "Say something", -118, -312, 384, 56, longest, function() self:say() end)
    ui.button(desk, "Say", 130, -312, 90, 56, function() self:say() end)
    self.input:addValueChangeFuntion(self, self.count)
    local speak = ui.button(desk, "Hold to speak", 246, -312, 130, 56, function() self:listenToPlayer() end, 4)
    speak.fontSize = 18
    speak:addMouseUpFuntion(self, self.sendVoice)
    self:talkTo()

    self:listen("CHAT", self.show)
    self:show()
    self:resized(function(width, height)
        local size = width > 1000 and 1.5 or math.min(width / 690, 1.15)
        desk.localScale = Vector3(size, size, 1)
        desk.localPosition = Vector3(0, width > 1000 and 0 or 396 * size - height / 2, 0)
    end)
    self.input.mainContent:get(UiInput):focus()
end

-- The newest stand at the bottom; as many as have room.
function ChatWindow:show()
    for _, widget in ipairs(self.rows) do
        widget:dispose()
    end
    self.rows = {}
    local y = bottom
    for i = #chat.lines, 1, -1 do
        y = self:put(chat.lines[i], y)
        if not y then
            break
        end
    end
end

-- Puts a message above y, and answers where the next one ends, or nil when this one has no room.
function ChatWindow:put(entry, y)
    local words = ui.line(self.list, "", -300, 0, 24, 600)
    words.widget.markup, words.pivot, words.overflowMethod = false, topLeft, resizeHeight
    words.text = chat.words(entry)
    self.rows[#self.rows + 1] = words
    local height = words.height + nameHeight
    if y + height > top then
        words:setEnable(false)
        return
    end
    words:setLocation(-300, y + words.height)
    local name = ui.line(self.list, "", -300, y + height - nameHeight / 2, 20, 600, ui.gold)
    name.widget.markup, name.text = false, chat.speaker(entry)
    local area = ui.image(self.list, "black_bg", 0, y + height / 2, 610, height + gap, 1)
    area.alpha, area.clickScale = 0.002, false
    area:addClickFuntion(function() self:touch(entry) end)
    self.rows[#self.rows + 1], self.rows[#self.rows + 2] = name, area
    return y + height + gap
end

function ChatWindow:count()
    local left = longest - self.input:getInputLenth(false)
    self.room.text = left > nearEnd and "" or left > 0 and ("%d letters left"):format(left) or "No room for more"
    self.room.colorStr = ui.argb(left > 0 and ui.pale or 0xffb49a)
end

-- A voice is heard; whoever wrote something is answered.
function ChatWindow:touch(entry)
    if voice.isVoice(entry) then
        voice.play(entry)
    elseif entry.role_id ~= GlobalVar.roleId or entry.target_id ~= 0 then
        self:talkTo(chat.partner(entry))
    end
end

function ChatWindow:talkTo(person, name)
    self.person = person
    self.toAll:setEnable(person ~= nil)
    self.hint.text = person and ("Only %s will read this."):format(name) or ""
end

function ChatWindow:say()
    local words = ui.trim(self.input.text)
    if words ~= "" then
        chat.say(words, self.person)
        self.input.text = ""
    end
    self.input.mainContent:get(UiInput):focus()
end

-- It records as long as the button is held.
function ChatWindow:listenToPlayer()
    self.isRecording = voice.begin()
    OperateAlert.show(self.isRecording and "Speak now" or "No microphone was found.")
end

function ChatWindow:sendVoice()
    if self.isRecording then
        self.isRecording = false
        if not voice.send() then
            OperateAlert.show("Hold the button while you speak.")
        end
    end
end

function ChatWindow:closed()
    if self.isRecording then
        voice.cancel()
    end
end

return ChatWindow
