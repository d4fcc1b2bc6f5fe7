-- Leads the player from place to place: the login, the lobby, the choice of heroes and a match. He is in one at a time.

local Chat = require("lobby/Chat")
local Events = require("core/Events")
local HeroChoice = require("screens/HeroChoice")
local Lobby = require("screens/Lobby")
local Login = require("screens/Login")
local Match = require("match/Match")
local Notice = require("screens/Notice")
local OnlineMatch = require("online/OnlineMatch")
local Session = require("online/Session")

local Game = {}

local place = Events.Scope() -- closing it leaves the place
local user = Events.Scope() -- lasts from the login to the logout
local openLogin, openLobby

local function stayOn(screen)
    place:AtClose(function() screen:Close() end)
end

local function logOut(reason)
    place:Close()
    user:Close()
    openLogin()
    if reason then Notice.Show(reason) end
end

-- The match has been made already.
local function play()
    place:Close()
    place:AtClose(function() Match.Stop() end)
    Match.Run(openLobby)
end

function openLobby(whenShown)
    place:Close()
    stayOn(Lobby.Open({Play = play, LogOut = logOut}, whenShown))
end

local function followOnlineMatches()
    OnlineMatch.Listen(user, {
        Found = function()
            place:Close()
            Notice.Hide()
        end,
        Choose = function(choice)
            place:Close()
            stayOn(HeroChoice.Open(choice))
        end,
        Play = play,
        Broken = function(reason)
            Match.Stop()
            openLobby()
            Notice.Show(reason)
        end,
    })
end

function openLogin(whenShown)
    local login
    login = Login.Open(function()
        user:AtClose(function()
            login:Close()
            Match.Stop()
        end)
        Session.Keep(user, logOut)
        Notice.FollowLink(user)
        Chat.Listen(user)
        followOnlineMatches()
        -- The login screen stays until the next one covers it.
        openLobby(function() login:Close() end)
        place:AtClose(function() login:Close() end)
    end, whenShown)
end

-- whenShown() is called when the first screen is there.
function Game.Start(whenShown)
    openLogin(function()
        whenShown()
        Notice.Load()
    end)
end

return Game
