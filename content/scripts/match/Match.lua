-- Takes a match of any kind from its loading screen to its result. It never speaks to a server.

local Cameras = require("match/Cameras")
local Events = require("core/Events")
local Hud = require("match/Hud")
local Loading = require("match/Loading")
local Players = require("match/Players")
local Result = require("match/Result")

local Match = {}

local matchShadows = 0 -- a pose of the shadows' projector
local shown = Events.Scope() -- all that belongs to the match
local result = Events.Scope() -- the screen that follows it

local function endMatch()
    Events.Tell("MatchStops") -- while the battle link is still open
    shown:Close()
    Util.DungeonRelease()
end

-- Ends the match and all its screens at once. The whenOver of Match.Run is not called.
function Match.Stop()
    endMatch()
    result:Close()
end

-- Call it as soon as the match may load: when it has been made, or for an online one on (Clients, WaitStartLoad).
-- whenOver() is called when the player has left the match or its result, and at once if there is no match.
function Match.Run(whenOver)
    shown:Close()
    result:Close()
    if not Util.IsInDungeon() then return whenOver() end
    local players = Players.List()

    local function leave()
        Match.Stop()
        whenOver()
    end

    local isOver = false -- somebody else may still release the match while its result loads
    local function showResult()
        if isOver then return end
        isOver = true
        local record = Util.GetCurCombatInfos()
        if not record then return leave() end
        -- The heroes stay on the pitch until the result covers them.
        local screen = Result.Open(record, players, leave, endMatch)
        result:AtClose(function() screen:Close() end)
    end

    shown:OnBus(VoEventID.Combat, VoEventType.CombatRelease, showResult)
    -- Somebody else has released the match. The event may also be left over from the match before.
    shown:OnBus(VoEventID.Combat, VoEventType.DungeonRelease, function()
        if Util.IsInDungeon() then return end
        endMatch()
        showResult()
    end)
    Cameras.Start(shown)
    VoAtmosphere.Instance.mPosition = matchShadows

    -- The HUD opens before the match loads, because it must hear of the hero's skills when he is made.
    local loading
    loading = Loading.Open(players, leave, function()
        local hud = Hud.Open(players, leave, function()
            loading.object:MakeLastSibling()
            Util.FireExecute(VoEventID.Clients, VoEventType.StartLoad, 0)
        end)
        shown:AtClose(function() hud:Close() end)
    end)
    shown:AtClose(function() loading:Close() end)
end

return Match
