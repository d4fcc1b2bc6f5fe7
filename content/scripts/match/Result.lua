-- The screen after a match: who has won, and what each player did.

local Players = require("match/Players")
local Screens = require("core/Screens")
local Texts = require("core/Texts")

local Result = {}

local columns = {Goals = "Score", Assists = "ScoreAssist", Knockouts = "KillNum", Damage = "OutputDmg"}

local function addRow(screen, record, player)
    local row = Players.CopyFor(player.id, screen:Find("Table/" .. player.side))
    local deeds = record:GetPlayerInfos(player.id)
    Players.ShowFace(row:Find("Hero"), player)
    row:Find("Name"):Get("Text").text = player.name
    row:Find("Own").active = player.isLocal
    row:Find("Best").active = player.id == record.nMVPPlayerID
    for column, statistic in pairs(columns) do
        row:Find(column):Get("Text").text = tostring(deeds and deeds:GetStatisticsValue(EStatisticsType[statistic]) or 0)
    end
end

function Result.Open(record, players, whenLeft, whenShown)
    return Screens.Open("UIMatchResult", function(screen)
        screen:SetText("Verdict", Texts.Get(record.bWinTeam and "match_won" or "match_lost"))
        screen:SetText("Ours/Goals", tostring(record.nSelfScore))
        screen:SetText("Theirs/Goals", tostring(record.nEnemyScore))
        for _, player in ipairs(players) do addRow(screen, record, player) end
        screen:OnClick("Continue", whenLeft)
        screen:On("Back", whenLeft)
        screen:On("Return", whenLeft)
        whenShown()
    end)
end

return Result
