-- The goals, the clock, and who is knocked out. The player's own side is always the left one.

local Players = require("match/Players")

local Scoreboard = {}

local knockedOutAlpha = 0.3

-- A match whose length is negative ends only by goals.
local function showTime(screen, rules, milliseconds)
    local seconds = math.ceil(milliseconds / 1000)
    local time = string.format("%d:%02d", math.floor(seconds / 60), seconds % 60)
    screen:SetText("Score/Clock", rules.nDungeonTime < 0 and "∞" or time)
end

local function countGoals(screen, rules)
    local control = VoWorld.PlayerControl.Instance
    local score, goalCount, isOver = {Ours = 0, Theirs = 0}, 0, false
    local goalScores = rules.nGoalScore or {}
    local function set(side, points)
        score[side] = points
        screen:SetText("Score/" .. side .. "/Goals", tostring(points))
    end

    -- A ball that rolls in after the time is up doesn't count.
    screen:OnBus(VoEventID.SceneView, VoEventType.BallShotFX, function(goal)
        if isOver then return end
        local side = goal.mGoalTeam == control.mLocalTeam and "Theirs" or "Ours"
        goalCount = goalCount + 1
        set(side, score[side] + (goalScores[math.min(goalCount, #goalScores)] or 1))
    end)
    screen:On("OnCombatStateEnter", function()
        local record = Util.GetCurCombatInfos()
        if not record then return end
        isOver = true
        screen:Show("Score/GoldenGoal", false)
        set("Ours", record.nSelfScore)
        set("Theirs", record.nEnemyScore)
        showTime(screen, rules, math.max(rules.nDungeonTime - record.nCombatUseTime, 0))
    end)
end

function Scoreboard.Start(screen, players)
    local rules = ScpUtil.GetDungeonInfo(Util.GetDungeonGamePlayID())
    countGoals(screen, rules)
    showTime(screen, rules, rules.nDungeonTime)
    screen:On("CombatTime", function(milliseconds) showTime(screen, rules, milliseconds) end)
    screen:OnBus(VoEventID.Combat, VoEventType.CombatNormalTimeOver, function()
        showTime(screen, rules, 0)
        screen:Show("Score/GoldenGoal", true)
    end)
    for _, player in ipairs(players) do
        local face = Players.CopyFor(player.id, screen:Find("Score/" .. player.side .. "/Heroes/Hero"))
        Players.ShowFace(face, player)
        screen:OnBus(VoEventID.ObjView, VoEventType.Death, function(death)
            face:Get("CanvasGroup").alpha = death.bStart and knockedOutAlpha or 1
        end, player.id)
    end
end

return Scoreboard
