-- The chat of all who are logged in. Its lines are kept while the player is in a match.

local Events = require("core/Events")
local Messages = require("core/Messages")
local Session = require("online/Session")
local Texts = require("core/Texts")

local Chat = {}

local mostLines = 400 -- then the older half goes
local lines = {}

-- A line runs from left to right, which takes a mark before and behind a Hebrew or Arabic name.
local lineFormat = "\226\128\142<b>%s</b>\226\128\142  %s"

-- But a text whose first letter is Hebrew or Arabic runs from right to left in it. A player's own line breaks and marks
-- of direction go: with them his text could look like somebody else's line.
local function partOfLine(text)
    text = Texts.WithoutTags(text):gsub("%c", " "):gsub("\226\128[\170-\174]", ""):gsub("\226\129[\166-\169]", "")
    local letter = text:match("[%a\195-\225\227-\239]") or ""
    return letter:find("[\214-\223]") and "\226\128\171" .. text .. "\226\128\172" or text
end

function Chat.Listen(scope)
    lines = {}
    scope:On("Clt_Cht_ChatMsg", function(body)
        local userID, name, text = body:U32(), body:S8(), body:S16()
        if #lines == mostLines then lines = {unpack(lines, mostLines / 2 + 1)} end
        lines[#lines + 1] = {
            template = userID == Session.userID and "Own" or "Other",
            text = lineFormat:format(partOfLine(name), partOfLine(text)),
        }
        Events.Tell("ChatChanged")
    end)
end

local function setUpList(screen)
    local list = screen:Get("Chat/Lines", "KyChatScrollView")
    local shownCount = 0
    list:InitListView(0, function(index)
        local line = lines[index + 1]
        if not line then return nil end
        local item = list:NewListViewItem(line.template)
        local label, rectangle = item.object:Get("Text"), item.object.rectangle
        label.text = line.text
        rectangle.sizeDelta = Vector2(rectangle.sizeDelta.x, label.preferredHeight)
        return item
    end)

    -- A player who has scrolled back is left to read on, unless the new line is his own.
    local function refresh()
        screen:Show("Chat/Empty", #lines == 0)
        list:SetListItemCount(#lines, false)
        local isNextLine = #lines == shownCount + 1 and lines[#lines].template == "Other"
        if #lines > 0 and not isNextLine then list:MovePanelToItemIndex(#lines - 1, 0) end
        shownCount = #lines
    end
    screen:On("ChatChanged", refresh)
    refresh()
end

function Chat.SetUp(screen)
    local field = screen:Get("Chat/Input", "InputField")
    local function send()
        local text = field.text:match("^%s*(.-)%s*$")
        if text == "" or not Session.isOnline then return end
        Messages.Send("Clt_Cht_Chat", function() NetUtil.WriteU16String(text) end)
        field.text = ""
        field:Select()
    end

    setUpList(screen)
    field:OnSubmit(send)
    screen:OnClick("Chat/Send", send)
end

return Chat
