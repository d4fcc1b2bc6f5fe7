-- After the last whistle: the verdict, the winners' pose, and the best player's name during his show. The player may skip
-- all of it.

local Players = require("match/Players")
local Texts = require("core/Texts")

local Ending = {}

local wonTune, lostTune = 107, 108 -- rows of Audio.csv
local musicFadeSeconds = 1

local function showBest(screen, players)
    local best = Util.GetCombatMVPPlayer()
    local player = best and Players.Find(players, best.nUserID)
    screen:Show("LowBanner/Text", false)
    screen:Show("Best", true)
    screen:Show("Best/Plate", player ~= nil)
    screen:SetText("Best/Plate/Name", player and player.name or "")
    screen:SetText("Best/Plate/Deeds", player and Texts.Get("match_best_deeds", best:GetStatisticsValue(EStatisticsType.Score),
        best:GetStatisticsValue(EStatisticsType.KillNum)) or "")
end

-- The match takes a skip as soon as it has been released, though it first ends its pause before the winners' pose.
local function offerSkip(screen)
    local function skip()
        screen:Show("Skip", false)
        Util.FireExecute(VoEventID.Camera, VoEventType.JumpCombatMVP, 0)
    end
    screen:Show("Skip", true)
    screen:OnClick("Skip", skip)
    screen:On("Return", skip)
end

function Ending.Start(screen, players, tips)
    local isReplay = false -- which ends without a show
    screen:On("OnCombatStateEnter", function(phase, status)
        isReplay = status == VoWorld.DungeonStatusID.Combat_Replay
        local record = phase == VoWorld.ECombatStateType.End and Util.GetCurCombatInfos()
        if not record then return end
        tips.LowBanner(Texts.Get(record.bWinTeam and "match_won" or "match_lost"), 7)
        Util.TipsAudioPlay(record.bWinTeam and wonTune or lostTune)
    end)
    -- At the same event the client fades out the pitch's music, so it comes back a frame later.
    screen:OnBus(VoEventID.Combat, VoEventType.CombatEnd, function()
        local music = ScpUtil.GetSceneScp(Util.GetDungeonSceneID()).nLoopBGMRestID
        screen:After(0, function() Util.BGMFadeIn(music, musicFadeSeconds) end)
    end)
    screen:OnBus(VoEventID.Combat, VoEventType.CombatOverPreview, function()
        for _, part in ipairs({"Score", "OpenMenu", "Menu"}) do screen:Show(part, false) end
    end)
    screen:OnBus(VoEventID.Combat, VoEventType.CombatReleaseFromServer, function()
        if not isReplay then offerSkip(screen) end
    end)
    screen:OnBus(VoEventID.Combat, VoEventType.CombatMVP, function() showBest(screen, players) end)
end

return Ending
