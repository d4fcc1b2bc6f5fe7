-- The first screen: the player's name, the choice of a server, and the notices.

local Screens = require("core/Screens")
local Session = require("online/Session")
local Texts = require("core/Texts")

local Login = {}

local nameKey, noticesKey = "LoginName", "NoticesSeen"
-- A server list that is malformed fires no event, so only the time tells.
local listPatienceSeconds = 10
local noticesMark = ""

-- While they are open, nothing is typed into the form behind them.
local function openNotices(screen)
    screen:Show("Notices", true)
    screen:Get("Notices/Message/Btn/Close", "Button"):Select()
end

local function closeNotices(screen)
    screen:Show("Notices", false)
    Util.SavaData(noticesKey, noticesMark)
    local nameField = screen:Get("Form/Name", "InputField")
    if nameField.text == "" then nameField:Select() end
end

local function showNotices(screen)
    local paragraphs = {}
    for _, notice in ipairs(Util.GetNoticeList()) do
        paragraphs[#paragraphs + 1] = "<b>" .. Texts.WithoutTags(notice.szTitle) .. "</b>\n" .. Texts.WithoutTags(notice.szContent)
    end
    local text = table.concat(paragraphs, "\n\n")
    screen:SetText("Notices/Message/Text/View/Content", text)
    screen:Show("OpenNotices", text ~= "")
    -- They open by themselves only while they are new to the player.
    noticesMark = Util.GetMd5Lower(text)
    if Util.ShowNotice() and text ~= "" and Util.GetData(noticesKey) ~= noticesMark then openNotices(screen) end
end

local function setUpNotices(screen)
    screen:Show("OpenNotices", false)
    screen:OnClick("OpenNotices", function() openNotices(screen) end)
    screen:OnClick("Notices/Message/Btn/Close", function() closeNotices(screen) end)
    screen:OnBus(VoEventID.Login, VoEventType.Login_Notice, function() showNotices(screen) end)
    Util.StartNoticeCoroutine((ScpUtil.mClientURL.szNoticeURL:gsub("{language}", Texts.Get("language"))))
end

local function setUpForm(screen, whenLoggedIn)
    local nameField, serverBox = screen:Get("Form/Name", "InputField"), screen:Get("Form/Server", "DropDown")
    local playButton = screen:Get("Form/Play", "Button")
    local servers, listTimer = {}, nil
    local shownTitles -- of the servers in the box, one a line
    local isLoggingIn = false
    local isWaiting = false -- the player has pressed Play or Return, and logs in when the list of servers comes
    local play

    local function showStatus(key, isBusy)
        screen:SetText("Status", key and Texts.Get(key, Session.name) or "")
        playButton.usable = not isBusy
        -- A queue can be long, so the button leaves it.
        screen:SetText("Form/Play/Text", Texts.Get(key == "ui_login_queue" and "ui_cancel" or "ui_login_play"))
    end

    local function showServers()
        Timer.Cancel(listTimer)
        local wereKnown = #servers > 0
        if wereKnown and #Util.nServerAddress == 0 then return end -- the old list is better than none
        servers = Util.nServerAddress
        local titles = {}
        for index, server in ipairs(servers) do
            titles[index] = server.szIP == "127.0.0.1" and Texts.Get("ui_login_this_machine") or server.szIP .. ":" .. server.nPort
        end
        -- SetOptions closes the box, in which the player may be choosing.
        if table.concat(titles, "\n") ~= shownTitles then
            shownTitles = table.concat(titles, "\n")
            serverBox:SetOptions(titles)
        end
        if wereKnown then return end -- the player may still be reading why the last login failed
        showStatus(#servers == 0 and "ui_login_no_servers" or nil)
        -- Whoever has opened the news meanwhile reads them in peace.
        if isWaiting and #servers > 0 and not screen:Find("Notices").active then play() end
        isWaiting = false
    end

    local function askForServers()
        showStatus("ui_login_searching", true)
        listTimer = Timer.After(listPatienceSeconds, showServers)
        Util.OnRequestServerListXML(ScpUtil.mClientURL.szServerListURL)
    end

    -- The servers may have moved since their list came, so the next login gets a new one.
    local function stopLogin(reason)
        isLoggingIn = false
        showStatus(reason)
        Util.OnRequestServerListXML(ScpUtil.mClientURL.szServerListURL)
    end

    function play()
        isWaiting = #servers == 0
        if isLoggingIn or not playButton.usable then return end
        if #servers == 0 then return askForServers() end
        local name = nameField.text:match("^%s*(.-)%s*$")
        if name == "" then
            nameField:Select()
            return showStatus("ui_login_needs_name")
        end
        isLoggingIn = true
        showStatus("ui_login_connecting", true)
        Session.LogIn(servers[serverBox.value + 1], name, function() showStatus("ui_login_queue") end, function(failure)
            if failure then return stopLogin(failure) end
            isLoggingIn = false
            Util.SavaData(nameKey, name)
            showStatus("ui_login_welcome", true)
            whenLoggedIn()
        end)
    end

    local function cancel()
        isWaiting = false
        if not isLoggingIn then return end
        Session.GiveUp()
        stopLogin(nil)
    end

    nameField.text = Util.GetData(nameKey)
    if nameField.text == "" then nameField:Select() end
    nameField:OnSubmit(play)
    -- A complaint about the last name doesn't hold for the next.
    nameField:OnChanged(function()
        isWaiting = false
        if not isLoggingIn and #servers > 0 then showStatus(nil) end
    end)
    -- A name that is known already isn't being typed, so its field hears no Return.
    screen:On("Return", function()
        if screen:Find("Notices").active then closeNotices(screen) else play() end
    end)
    screen:OnClick("Form/Play", function()
        if isLoggingIn then cancel() else play() end
    end)
    screen:On("Back", function()
        if screen:Find("Notices").active then closeNotices(screen) else cancel() end
    end)
    screen:OnBus(VoEventID.Login, VoEventType.Login_ServerList, showServers)
    screen:OnBus(VoEventID.Login, VoEventType.Login_ServerListError, showServers)
    screen:AtClose(function() Timer.Cancel(listTimer) end)
    askForServers()
end

function Login.Open(whenLoggedIn, whenShown)
    return Screens.Open("UILogin", function(screen)
        screen:SetText("Version", Application.version)
        -- The news are asked for first, so that whoever is in a hurry to log in still sees new ones.
        setUpNotices(screen)
        setUpForm(screen, whenLoggedIn)
        if whenShown then whenShown() end
    end)
end

return Login
