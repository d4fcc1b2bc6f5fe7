-- The way from a name to a user who is logged in: the agent names a game server and gives a token, and the game server
-- takes the token.

local Events = require("core/Events")
local Messages = require("core/Messages")

local Session = {}

local loginLink = 0
-- A server that refuses the client's key says nothing, so only the time tells.
local patienceSeconds = 10

local attempt = Events.Scope()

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
    attempt:On("OnClt_G_Login", function()
        Messages.Send("Clt_G_Login", function() NetUtil.WriteU8String(Session.token) end)
    end)
    attempt:On("Clt_G_Login", function(body)
        if body:U16() ~= 0 then return finish("ui_login_refused") end
        Session.userID = body:U32()
        Session.name = body:S8()
        Util.OnLoginDone(Session.userID, Session.name)
        finish()
    end)
    Util.Connect2Agent(server.szIP, server.nPort)
end

return Session
