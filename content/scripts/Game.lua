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
local isInLobby = false
local user = Events.Scope() -- lasts from the login to the logout
local openLogin, openLobby

local emptyScene = 50000
local music, musicFadeSeconds = 1, 1 -- the music is a row of Audio.csv
local hasPitch, isClearingPitch = false, false

-- The last match's pitch would go on being drawn behind the screens.
local function clearPitch()
    if not hasPitch then return end
    hasPitch, isClearingPitch = false, true
    Events.Once(VoEventID.SceneView, VoEventType.SceneLoadDone, function()
        isClearingPitch = false
        Events.Tell("PitchCleared")
    end)
    Util.LoadScene(emptyScene)
end

local function stayOn(screen)
    place:AtClose(function() screen:Close() end)
end

-- Until the next place's screen is shown, that of the last stays.
local function chooseHero(choice)
    local last = place
    place, isInLobby = Events.Scope(), false
    stayOn(HeroChoice.Open(choice, function() last:Close() end))
    place:AtClose(function() last:Close() end)
end

local function logOut(reason)
    user:Close() -- first: whoever has logged in elsewhere goes on with the match there, so it isn't left
    place:Close()
    openLogin()
    if reason then Notice.Show(reason) end
end

-- The match has been made already.
local function play()
    place:Close()
    place:AtClose(function() Match.Stop() end)
    local function run()
        hasPitch = true
        Match.Run(openLobby)
    end
    -- A match takes the first scene that arrives for its own.
    if isClearingPitch then place:On("PitchCleared", run) else run() end
end

function openLobby(whenShown)
    place:Close()
    isInLobby = true
    place:AtClose(function() isInLobby = false end)
    stayOn(Lobby.Open({Play = play, LogOut = logOut}, function()
        clearPitch()
        if whenShown then whenShown() end
    end))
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
        OnlineMatch.Listen(user, {
            Lobby = function()
                if not isInLobby then openLobby() end
            end,
            Choice = chooseHero,
            Match = play,
        })
        -- The login screen stays until the next one covers it.
        openLobby(function() login:Close() end)
        place:AtClose(function() login:Close() end)
    end, whenShown)
end

-- All screens outside a match share one tune. The client fades out whatever plays when it releases a match.
local function startMusic()
    local function play() Util.BGMFadeIn(music, musicFadeSeconds) end
    play()
    Events.Scope():OnBus(VoEventID.Combat, VoEventType.DungeonRelease, play)
end

-- whenShown() is called when the first screen is there.
function Game.Start(whenShown)
    openLogin(function()
        whenShown()
        startMusic()
        Notice.Load()
        -- It chooses the effects' quality at the first start, and applies the stored choice at the later ones.
        Util.OnPerformanceTest(true)
    end)
end

-- Closes the screens that the player is on, for tests and tools that run a match themselves.
function Game.Leave()
    place:Close()
end

return Game
