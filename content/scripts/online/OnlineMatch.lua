-- The scripts' share of an online match, in the order of docs/protocol.md. Rejoining one takes the same way, because the
-- server begins again with Clt_W_MatchSuccess.

local Events = require("core/Events")
local Messages = require("core/Messages")
local Session = require("online/Session")

local OnlineMatch = {}

local wordCount = 18

-- Players meet if they ask for the same. The rules of a match have the team's size as their id.
function OnlineMatch.Search(teamSize, pitch)
    Messages.Send("Clt_W_RequestMatch", function()
        NetUtil.WriteByte(VoWorld.PlayModel.Quick)
        NetUtil.WriteByte(teamSize)
        NetUtil.WriteUint(teamSize)
        NetUtil.WriteUint(pitch)
        NetUtil.WriteUint(Application.versionNumber)
        NetUtil.WriteU8String(Util.mClientPublicKey)
    end)
end

function OnlineMatch.EndSearch()
    Messages.Send("Clt_W_RequestMatch")
end

function OnlineMatch.ChooseHero(words, isFinal)
    Messages.Send("Clt_B_ChooseHero", function()
        NetUtil.WriteBool(isFinal)
        for _, word in ipairs(words) do NetUtil.WriteUint(word) end
    end)
end

local function readWords(body)
    local words = {}
    for index = 1, wordCount do words[index] = body:U32() end
    return words
end

local function readPlayers(body)
    local players = {}
    for index = 1, body:U8() do
        local player = VoNet.SMatchHero()
        player.nUserID, player.szName, player.nHeadID, player.nCamp = body:U32(), body:S8(), body:U32(), body:U32()
        player.bAI, player.bIsReady, player.nProgress = body:Bool(), body:Bool(), body:U8()
        player:SetHeroInfo(readWords(body))
        players[index] = player
    end
    Util.SetMatchHeroList(players)
end

local function readChoice(body)
    local userID, isFinal = body:U32(), body:Bool()
    Util.UpdateMatchHero(userID, readWords(body))
    if isFinal then Util.SetMatchPlayerReady(userID) end
end

local function makeMatch(battleKey, body)
    Util.OnMatchSuccess(battleKey, body:S8(), body:S8(), body:U16())
    Util.SetMatchLS(body:U32(), body:U32(), body:Bool())
    Util.CreateDungeon(body:U8(), body:U8(), body:U32(), body:U32(), body:U32())
end

-- A match that is rejoined races through all that has happened, and shall do so in silence.
local function muteWhileCatchingUp(match)
    match:OnBus(VoEventID.Combat, VoEventType.CombatReconnection, function() Util.IsCurReconnection = true end)
    match:On("Frame", function()
        if Util.IsCurReconnection and not Util.mIsLockStepMaxScale then Util.IsCurReconnection = false end
    end)
    match:AtClose(function() Util.IsCurReconnection = false end)
end

-- Until the scope closes, the steps of each online match are told to the functions of `steps`:
--
--     Found()         a match is about to be made, so any other must end
--     Choose(choice)  the players choose their heroes; nStartTime and nTimeLength are the battle server's seconds
--     Play()          the match may load
--     Broken(key)     it can't go on, for the reason in that text
function OnlineMatch.Listen(scope, steps)
    local match = Events.Scope()
    -- The server may miss that the player has left, and invite him back.
    local leftBattleKey

    local function breakOff(reason)
        match:Close()
        steps.Broken(reason)
    end

    local function follow(battleKey)
        Session.hasBattleLink = true
        match:AtClose(function() Session.hasBattleLink = false end)
        match:On("Clt_B_MatchList", readPlayers)
        match:On("Clt_B_ChooseHero", readChoice)
        match:OnBus(VoEventID.Clients, VoEventType.StartChooseHero, steps.Choose)
        match:OnBus(VoEventID.Clients, VoEventType.WaitStartLoad, steps.Play)
        match:On("Clt_B_CombatReady", function() Util.SetAllPlayerReady() end)
        match:On("Clt_G_CombatEnd", function()
            Util.FireExecute(VoEventID.Combat, VoEventType.CombatReleaseFromServer, 0)
        end)
        match:On("MatchStops", function()
            leftBattleKey = battleKey
            Messages.Send("Clt_B_DungeonExit")
            match:Close()
        end)
        muteWhileCatchingUp(match)

        match:On("LinkChanged", function()
            -- The best player's show needs no server.
            if Util.GetDungeonStatusID() ~= VoWorld.DungeonStatusID.CombatEnd then breakOff("ui_link_match_lost") end
        end)
        match:On("OnEnterMainUI", function() breakOff("ui_link_match_closed") end)
        match:OnBus(VoEventID.Combat, VoEventType.CombatClose, function() breakOff("ui_link_match_closed") end)
    end

    scope:AtClose(function() match:Close() end)
    scope:On("Clt_W_MatchSuccess", function(body)
        local battleKey = body:S8()
        if battleKey == leftBattleKey then return end
        match:Close()
        steps.Found()
        Util.DungeonRelease()
        makeMatch(battleKey, body)
        if not Util.IsInDungeon() then return steps.Broken("ui_search_refused") end
        follow(battleKey)
    end)
end

return OnlineMatch
