-- The chat: what was said, and what the player has to say, by hand or by voice.
local ui = require "ui"
local chat = require "chat"
local voice = require "voice"
local Window = require "window"

local ChatWindow = Window.class { layer = 3500 }

local rows, rowHeight, longest = 8, 62, 60

function ChatWindow:build()
    local desk = UICreate.createSceneObject(self.content)
    ui.panel(desk, 0, -14, 660, 740)
    ui.title(desk, "Chat", 0, 304, 36)
    ui.image(desk, "close_btn", 292, 322, 67, 61, 6):addClickFuntion(function() self:close() end)

    self.rows = {}
    for i = 1, rows do
        local y = 250 - (i - 1) * rowHeight
        local row = { name = ui.line(desk, "", -300, y, 20, 590, ui.gold), words = ui.line(desk, "", -300, y - 26, 24, 590) }
        row.name.widget.markup, row.words.widget.markup = false, false
        row.area = ui.image(desk, "black_bg", 0, y - 13, 610, rowHeight - 4, 1)
        row.area.alpha = 0.002
        row.area.clickScale = false
        row.area:addClickFuntion(function() self:touch(row.entry) end)
        self.rows[i] = row
    end

    -- For everybody, or for the one whose words were pressed.
    self.toAll = ui.button(desk, "To all", -232, -254, 150, 56, function() self:talkTo() end, 4)
    self.hint = ui.line(desk, "", -140, -254, 22, 440, ui.pale)
    self.input = ui.input(desk, "Say something", -118, -312, 384, 56, longest, function() self:say() end)
    ui.button(desk, "Say", 130, -312, 90, 56, function() self:say() end)
    local speak = ui.button(desk, "Hold to speak", 246, -312, 130, 56, function() self:listenToPlayer() end, 4)
    speak.fontSize = 18
    speak:addMouseUpFuntion(self, self.sendVoice)
    self:talkTo()

    self:listen("CHAT", self.show)
    self:show()
    self:resized(function(width, height)
        local size = width > 1000 and 1.25 or 1
        desk.localScale = Vector3(size, size, 1)
        desk.localPosition = Vector3(0, width > 1000 and 0 or 396 - height / 2, 0)
    end)
    self.input.mainContent:get(UiInput):focus()
end

function ChatWindow:show()
    local first = math.max(0, #chat.lines - rows)
    for i, row in ipairs(self.rows) do
        local entry = chat.lines[first + i]
        row.entry = entry
        row.name.text = entry and chat.speaker(entry) or ""
        row.words.text = entry and chat.words(entry) or ""
    end
end

-- A voice is heard; whoever wrote something is answered.
function ChatWindow:touch(entry)
    if not entry then
        return
    elseif voice.isVoice(entry) then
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
