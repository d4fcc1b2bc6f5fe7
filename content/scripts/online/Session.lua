-- The way from a name to a user who is logged in: the agent names a game server and gives a token, and the game server
-- takes the token. The same token brings him back after a dropped link.

local Events = require("core/Events")
local Messages = require("core/Messages")

local Session = {}

local loginLink, baseLink, battleLink = 0, 1, 2
local loggedInElsewhere = 2 -- a type of Clt_A_Logout
local refusals = {"ui_login_refused", "ui_login_full"} -- by the result in Clt_L_LoginResult

-- A server that refuses the client's key or has broken down says nothing, so only the time tells.
local patienceSeconds = 10
local queuePatienceSeconds = 60

local attempt = Events.Scope()

local function sendToken(message)
    Messages.Send(message, function() NetUtil.WriteU8String(Session.token) end)
end

-- Ends a login that is under way. Its functions are not called.
function Session.GiveUp()
    attempt:Close()
    Util.OnLogout()
end

-- Calls done() when Session.userID and Session.name are set, or done(key) with the text that tells what went wrong.
-- Before that, whenQueued() is called if the server lets the player wait for a place.
function Session.LogIn(server, name, whenQueued, done)
    local patience = Events.Scope()
    local silence = "ui_login_unreachable" -- what a silent server means

    local function fail(reason)
        Session.GiveUp()
        done(reason)
    end
    local function waitFor(seconds)
        patience:Close()
        patience:After(seconds, function() fail(silence) end)
    end
    local function sendName()
        Messages.Send("Clt_L_Login", function() NetUtil.WriteU8String(name) end)
    end

    attempt:Close()
    attempt:AtClose(function() patience:Close() end)
    waitFor(patienceSeconds)
    attempt:OnBus(VoEventID.Net, VoEventType.NetError, function() fail("ui_login_unreachable") end)
    attempt:OnBus(VoEventID.Net, VoEventType.NetHandshakeDone, function(_, link)
        if link == loginLink then sendName() end
    end)
    -- The client has not sent the name, because the handshake took too long. A heartbeat may measure a better link.
    attempt:On("OnNetBad", function()
        silence = "ui_link_weak"
        attempt:After(1, sendName)
    end)
    attempt:On("Clt_L_LoginQueue", function()
        waitFor(queuePatienceSeconds)
        whenQueued()
    end)
    attempt:On("Clt_L_LoginResult", function(body)
        local result = body:U16()
        if result ~= 0 then return fail(refusals[result] or "ui_login_failed") end
        local address, port = body:S8(), body:U16()
        Session.token = body:S8()
        waitFor(patienceSeconds)
        Util.Connect2Game(address, port)
    end)
    attempt:On("OnClt_G_Login", function() sendToken("Clt_G_Login") end)
    attempt:On("Clt_G_Login", function(body)
        if body:U16() ~= 0 then return fail("ui_login_failed") end
        Session.userID = body:U32()
        Session.name = body:S8()
        attempt:Close()
        Util.OnLoginDone(Session.userID, Session.name)
        done()
    end)
    Util.Connect2Agent(server.szIP, server.nPort)
end

-- The client begins a failed link anew by itself. But a link can also fall silent, and a server can accept a new one and
-- then not answer: the first shows in the round trip, which grows until the next heartbeat, and the second in the time.
-- After a pause of the link that heartbeat comes late, but a match whose ticks go on shows that the pause is over.
local function watchForSilence(scope)
    local silentMilliseconds = 3000
    local silentSeconds, lastTick = 0, 0
    -- Each attempt gets the whole patience.
    scope:OnBus(VoEventID.Net, VoEventType.NetConnecting, function() silentSeconds = 0 end, baseLink)
    scope:On("Frame", function()
        local roundTrip = math.max(Util.GetNetRtt(false), Session.hasBattleLink and Util.GetNetRtt(true) or 0)
        local tick = Session.hasBattleLink and Util.GetDungeonTickCount() or 0
        local isHeard = Session.isOnline and (roundTrip < silentMilliseconds or tick ~= lastTick)
        lastTick = tick
        -- A frame is as long as the client was halted, which says nothing about the server.
        silentSeconds = isHeard and 0 or silentSeconds + math.min(Time.unscaledDeltaTime, 1)
        if silentSeconds <= patienceSeconds then return end
        silentSeconds = 0
        Util.OnReconnect()
    end)
end

-- Keeps the user logged in until the scope closes. Each change of Session.isOnline is told as "LinkChanged".
-- whenLoggedOut(key) is called with the reason's text if the server wants no more of him.
function Session.Keep(scope, whenLoggedOut)
    local function setOnline(isOnline)
        if Session.isOnline == isOnline then return end
        Session.isOnline = isOnline
        Events.Tell("LinkChanged", isOnline)
    end

    Session.isOnline = true
    scope:AtClose(Util.OnLogout)
    -- The client tries a failed base link again by itself. After the other failures it has to be told.
    scope:OnBus(VoEventID.Net, VoEventType.NetError, function() setOnline(false) end, baseLink)
    scope:OnBus(VoEventID.Net, VoEventType.NetError, function() Util.OnReconnect() end, battleLink)
    scope:On("OnApplicationPause", function() Util.OnReconnect() end)
    watchForSilence(scope)

    scope:On("OnClt_G_Relogin", function() sendToken("Clt_G_Relogin") end)
    scope:On("Clt_G_Relogin", function(body)
        if body:U16() ~= 0 then return whenLoggedOut("ui_logged_out") end
        setOnline(true)
    end)
    scope:On("OnClt_A_Logout", function(kind)
        whenLoggedOut(kind == loggedInElsewhere and "ui_logged_in_elsewhere" or "ui_logged_out")
    end)
end

return Session
