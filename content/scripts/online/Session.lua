-- The way from a name to a user who is logged in: the agent names a game server and gives a token, and the game server
-- takes the token. The same token brings him back after a dropped link.

local Events = require("core/Events")
local Messages = require("core/Messages")

local Session = {}

local loginLink, baseLink, battleLink = 0, 1, 2
local loggedInElsewhere = 2 -- a type of Clt_A_Logout
-- A server that refuses the client's key says nothing, so only the time tells.
local patienceSeconds = 10

local attempt = Events.Scope()

local function sendToken(message)
    Messages.Send(message, function() NetUtil.WriteU8String(Session.token) end)
end

-- Calls done() when Session.userID and Session.name are set, or done(key) with the text that tells what went wrong.
function Session.LogIn(server, name, done)
    local function finish(failure)
        attempt:Close()
        if failure then Util.OnLogout() end
        done(failure)
    end
    local function unreachable() finish("ui_login_unreachable") end

    attempt:Close()
    attempt:After(patienceSeconds, unreachable)
    attempt:OnBus(VoEventID.Net, VoEventType.NetError, unreachable)
    attempt:OnBus(VoEventID.Net, VoEventType.NetHandshakeDone, function(_, link)
        if link == loginLink then Messages.Send("Clt_L_Login", function() NetUtil.WriteU8String(name) end) end
    end)
    attempt:On("Clt_L_LoginResult", function(body)
        if body:U16() ~= 0 then return finish("ui_login_refused") end
        local address, port = body:S8(), body:U16()
        Session.token = body:S8()
        Util.Connect2Game(address, port)
    end)
    attempt:On("OnClt_G_Login", function() sendToken("Clt_G_Login") end)
    attempt:On("Clt_G_Login", function(body)
        if body:U16() ~= 0 then return finish("ui_login_refused") end
        Session.userID = body:U32()
        Session.name = body:S8()
        Util.OnLoginDone(Session.userID, Session.name)
        finish()
    end)
    Util.Connect2Agent(server.szIP, server.nPort)
end

-- A link that is silent doesn't fail, but its round trip grows until the next heartbeat, which comes every 5 s.
local function watchForSilence(scope)
    local silentMilliseconds = 3000
    local lastHeard = os.time()
    scope:On("Frame", function()
        local roundTrip = math.max(Util.GetNetRtt(false), Session.hasBattleLink and Util.GetNetRtt(true) or 0)
        if roundTrip < silentMilliseconds or not Session.isOnline then lastHeard = os.time() end
        if os.time() - lastHeard > patienceSeconds then Util.OnReconnect() end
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
