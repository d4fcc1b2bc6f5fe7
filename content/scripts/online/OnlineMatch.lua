-- The way into an online match, from the search to its result.
--
-- Each step below begins with news from the server, and ends with the news of a later one. What fails on the way leads
-- back to the lobby, where the player reads why: a step that takes too long, a message that can't be read, or a hero
-- whom this client doesn't know. News of a step that is past is ignored: a server may repeat itself or be late.
--
-- If the link fails, the server invites the player back once he is there again. The way then begins anew with Join, and
-- leaves out the choice of heroes if that is past.

local Events = require("core/Events")
local Match = require("match/Match")
local MatchMessages = require("online/MatchMessages")
local Messages = require("core/Messages")
local Notice = require("screens/Notice")
local Session = require("online/Session")
local Texts = require("core/Texts")

local OnlineMatch = {}

-- `shows` names a function of Listen, and `waiting` the text that the lobby has while it is there. Whoever has waited
-- for that many `seconds` is back in the lobby, and reads `late`.
local steps = {
    -- until the server has found the players
    Search = {order = 1, shows = "Lobby", waiting = "ui_search_begun", seconds = 180, late = "ui_search_late"},
    -- until all of them have come to the battle server
    Join = {order = 2, shows = "Lobby", waiting = "ui_match_found", seconds = 60, late = "ui_match_late"},
    -- until each has a hero
    Choose = {order = 3, shows = "Choice", waiting = "ui_match_found", seconds = 120, late = "ui_match_late"},
    -- until each has loaded the pitch
    Load = {order = 4, shows = "Match", seconds = 120, late = "ui_match_late"},
    -- until the server has the result; before the decision each tick of the match begins the time anew
    Play = {order = 5, seconds = 30, late = "ui_match_silent"},
    -- until the celebration is over, which ends by itself
    Result = {order = 6, seconds = math.huge},
}
local standstillSeconds = 3 -- without a tick; after these the player is told
local mostFailures = 3 -- of the link, each before the player has played for steadySeconds
local steadySeconds = 10
local invitationSeconds = 5 -- that a server needs at most to invite a player back

local show -- the functions of Listen
local way = Events.Scope() -- lasts for as long as the player is on the way
local step -- nil: he isn't
local idleSeconds, stillSeconds, lastTick, isStandingStill = 0, 0, 0, false
local failures = 0
local battleKey -- names the last match to which the server has invited him
local leftKey -- the last that he has left; the server may miss that, and invite him back
local hasEndedSearch = false -- the server may have found a match before it hears of that

-- The lobby's text while he waits there; nil: he doesn't. Each change is told as "WaitingForMatch".
OnlineMatch.waitingText = nil

local function setWaiting(text)
    OnlineMatch.waitingText = text
    Events.Tell("WaitingForMatch")
end

-- Leaves the way at any step. The text of `reason` tells the player why, unless he wanted it.
function OnlineMatch.Leave(reason)
    if step == steps.Search then
        hasEndedSearch = true
        way:Close()
        Messages.Send("Clt_W_RequestMatch")
    elseif step then
        Match.Stop() -- which ends the way, see follow
        show.Lobby()
    end
    if reason then Notice.Show(reason) end
end

-- Returns the result of take(message), or nil if the message is wrong.
local function takeOrLeave(take, message)
    local isSound, result = pcall(take, message)
    if isSound then return result end
    printerror(result)
    OnlineMatch.Leave("ui_match_unreadable")
end

-- A player who has still to choose has no hero.
local function isKnown(player)
    if player.nHeroID == 0 then return step.order < steps.Load.order end
    if not ScpUtil.GetRoleData(player.nHeroID) then return false end
    for _, itemID in ipairs(ScpUtil.GetHeroSkinItemIDs(player.nHeroID) or {}) do
        if player.nSkinID == itemID then return true end
    end
    return player.nSkinID == 0
end

-- What keeps this client from showing the match, or nil.
local function faultOfPlayers()
    if not Util.GetMatchPlayer(Session.userID) then
        printerror("Clt_B_MatchList lacks the player himself, user " .. Session.userID)
        return "ui_match_unreadable"
    end
    for _, player in ipairs(Util.GetAllMatchPlayer()) do
        if not isKnown(player) then
            local fault = "User %d plays hero %d with skin %d, which the tables lack"
            printerror(fault:format(player.nUserID, player.nHeroID, player.nSkinID))
            return "ui_match_unknown_hero"
        end
    end
end

-- Returns false for a step that is past.
local function goOn(next, news)
    if step and next.order <= step.order then return false end
    step, idleSeconds, stillSeconds = next, 0, 0
    local fault = (next == steps.Choose or next == steps.Load) and faultOfPlayers()
    if fault then
        OnlineMatch.Leave(fault)
        return false
    end
    if next.shows then show[next.shows](news) end
    setWaiting(next.waiting and Texts.Get(next.waiting))
    return true
end

local function showResult()
    if not goOn(steps.Result) then return end
    leftKey = battleKey -- an invitation back would only tear the celebration away
    Util.FireExecute(VoEventID.Combat, VoEventType.CombatReleaseFromServer, 0)
end

local function isDecided() return Util.IsInDungeon() and Util.GetCurCombatInfos() end

-- Once a match is decided, its result needs no server.
local function unlessDecided(act, ...)
    if isDecided() then showResult() else act(...) end
end

local function keepTime()
    -- The match stands still, because its player has hidden the window.
    if Time.deltaTime == 0 then return end
    local tick = Util.GetDungeonTickCount()
    -- A client that was halted itself has missed nothing yet.
    local passed = math.min(Time.unscaledDeltaTime, 1)
    idleSeconds, stillSeconds = idleSeconds + passed, stillSeconds + passed
    if tick ~= lastTick then
        lastTick, stillSeconds = tick, 0
        -- A server that waits for somebody else's result goes on with the ticks.
        if not isDecided() then idleSeconds = 0 end
    end
    local isStill = step == steps.Play and stillSeconds > standstillSeconds
    if isStill ~= isStandingStill then
        isStandingStill = isStill
        Events.Tell("MatchStandsStill", isStill)
    end
    if idleSeconds > step.seconds then unlessDecided(OnlineMatch.Leave, step.late) end
end

local function begin(first)
    way:Close()
    way:AtClose(function()
        step = nil
        setWaiting(nil)
    end)
    goOn(first)
    way:On("Frame", keepTime)
end

function OnlineMatch.Search(teamSize, pitch)
    hasEndedSearch = false
    begin(steps.Search)
    way:On("MatchCount", function(counts) setWaiting(Texts.Get("ui_search_count", counts[1], counts[2])) end)
    way:On("Clt_W_RequestMatch", function(body)
        local result = takeOrLeave(body.U16, body)
        if result and result ~= 0 then OnlineMatch.Leave("ui_search_refused") end
    end)
    way:On("LinkChanged", function() OnlineMatch.Leave("ui_search_lost") end)
    -- A link that is too weak refuses the request at once. Later it may refuse others, which don't end the search.
    local refusal = Events.Scope()
    refusal:On("OnNetBad", function() way:Close() end)
    MatchMessages.SendSearch(teamSize, pitch)
    refusal:Close()
end

local function awaitInvitation()
    local seconds = 0
    way:On("Frame", function()
        seconds = Session.isOnline and seconds + math.min(Time.unscaledDeltaTime, 1) or 0
        if seconds < invitationSeconds then return end
        way:Close()
        Notice.Show("ui_match_over")
    end)
end

local function onLinkLost()
    failures = failures + 1
    if failures == mostFailures then return OnlineMatch.Leave("ui_match_unreachable") end
    way:Close() -- first, so that the match isn't left
    Match.Stop()
    show.Lobby()
    Notice.Show("ui_link_match_lost")
    awaitInvitation()
end

local function startPlay()
    if not goOn(steps.Play) then return end
    Util.SetAllPlayerReady()
    way:After(steadySeconds, function() failures = 0 end)
end

-- A match races through all that the player has missed, and shall do so in silence.
local function muteWhileCatchingUp()
    way:On("Frame", function() Util.IsCurReconnection = Util.mIsCatchingUp end)
    way:AtClose(function() Util.IsCurReconnection = false end)
end

-- Listens to the battle server's news, and to all that ends a match.
local function follow()
    Session.hasBattleLink = true
    way:AtClose(function() Session.hasBattleLink = false end)
    way:On("Clt_B_MatchList", function(body)
        local players = takeOrLeave(MatchMessages.ReadPlayers, body)
        if players then Util.SetMatchHeroList(players) end
    end)
    way:On("Clt_B_ChooseHero", function(body)
        local choice = takeOrLeave(MatchMessages.ReadHero, body)
        if not choice then return end
        Util.UpdateMatchHero(choice.userID, choice.words)
        if choice.isFinal then Util.SetMatchPlayerReady(choice.userID) end
    end)
    way:OnBus(VoEventID.Clients, VoEventType.StartChooseHero, function(choice) goOn(steps.Choose, choice) end)
    way:OnBus(VoEventID.Clients, VoEventType.WaitStartLoad, function() goOn(steps.Load) end)
    way:On("Clt_B_CombatReady", startPlay)
    way:On("Clt_G_CombatEnd", showResult)
    muteWhileCatchingUp()

    way:On("MatchStops", function()
        leftKey = battleKey
        Messages.Send("Clt_B_DungeonExit")
        way:Close()
    end)
    way:On("LinkChanged", function() unlessDecided(onLinkLost) end)
    way:On("OnEnterMainUI", function() OnlineMatch.Leave("ui_link_match_closed") end)
    way:OnBus(VoEventID.Combat, VoEventType.CombatClose, function()
        unlessDecided(OnlineMatch.Leave, "ui_link_match_closed")
    end)
end

local function makeMatch(invitation)
    Util.OnMatchSuccess(unpack(invitation.server))
    Util.SetMatchLS(unpack(invitation.clock))
    Util.CreateDungeon(unpack(invitation.match))
end

local function onInvitation(body)
    local invitation = takeOrLeave(MatchMessages.ReadInvitation, body)
    if not invitation then return end
    if hasEndedSearch then leftKey, hasEndedSearch = invitation.battleKey, false end
    if invitation.battleKey == leftKey then return end
    if invitation.battleKey ~= battleKey then failures = 0 end
    battleKey = invitation.battleKey
    way:Close()
    Match.Stop() -- the player may be in any other
    Util.SetMatchHeroList({}) -- its players are not this one's
    Notice.Hide()
    begin(steps.Join)
    follow()
    takeOrLeave(makeMatch, invitation)
    if step and not Util.IsInDungeon() then OnlineMatch.Leave("ui_search_refused") end
end

-- Until the scope closes, the player is led into each match to which the server invites him. The functions of `places`
-- take him to the lobby, unless he is there, to the choice of heroes, and into a match that may load.
function OnlineMatch.Listen(scope, places)
    show, hasEndedSearch = places, false
    scope:AtClose(function() way:Close() end)
    scope:On("Clt_W_MatchSuccess", onInvitation)
    -- These may come after he has left.
    for _, late in ipairs({"Clt_W_RequestMatch", "Clt_G_CombatEnd"}) do scope:On(late, function() end) end
end

return OnlineMatch
