-- Leads through the tutorial. Each row of GuideSteps.csv from firstRow on has a step's text and the event that ends it.
-- The last row is the farewell: the heroes stand together, and where its play would begin the tutorial is over.

local Texts = require("core/Texts")

local Tutorial = {}

local firstRow = 41
local cheer = 41
local pauseSeconds = 0.9 -- to see what one has done
local stepsAboutTheBall = {GuideBallKeep = true, GuideCelebrate = true}

local function readRows()
    local rows = {}
    repeat
        rows[#rows + 1] = ScpUtil.GetGuideStepData(firstRow + #rows)
    until rows[#rows].bTimeOverDoNext
    return rows
end

-- The event's name, and the player whose it must be: nil for anybody.
local function goalOf(row)
    local name, player = row.szTargetEvent:match("^(%a+);?(%d*)$")
    return name, player == "0" and VoWorld.PlayerControl.Instance.mLocalID or tonumber(player)
end

function Tutorial.Start(screen, tips, whenDone)
    local rows = readRows()
    local step, isUnderWay = 1, false

    local function showText()
        local title = Texts.Get(rows[step].szTitle)
        screen:Show("Lesson", true)
        screen:SetText("Lesson/Step", step < #rows and Texts.Get("match_step", title, step, #rows - 1) or title)
        screen:SetText("Lesson/Text", Texts.Get(rows[step].szDesc, Input.LabelOfKey("E"), Input.LabelOfKey("J")))
    end

    local function goOn()
        step = step + 1
        showText()
        Util.SetDungeonGuideInfo(tonumber(rows[step].szEffectParam))
        if step < #rows then return end
        for _, part in ipairs({"Move", "Skills"}) do screen:Show("Controls/" .. part, false) end
    end

    -- The arrow leads to the team-mate who is to get the ball, or else to the ball and then to the goal.
    local function showWay()
        local name, player = goalOf(rows[step])
        local isPass = player and player ~= VoWorld.PlayerControl.Instance.mLocalID
        if stepsAboutTheBall[name] then Util.ShowWaypoint(true, isPass and player or -1) end
    end

    screen:On("OnCombatStateEnter", function(phase)
        if phase == VoWorld.ECombatStateType.StartCD then showText() end
        if phase ~= VoWorld.ECombatStateType.Playing then return end
        if step == #rows then return whenDone() end
        isUnderWay = true
        showWay()
    end)
    for index = 1, #rows - 1 do
        local name, player = goalOf(rows[index])
        screen:OnBus(VoEventID.Guide, VoEventType[name], function()
            if step ~= index or not isUnderWay then return end
            isUnderWay = false
            Util.ShowWaypoint(false, -1)
            Util.PlayUIAudio(cheer)
            if name ~= "GuideCelebrate" then tips.Banner(Texts.Get("match_step_done"), pauseSeconds) end
            screen:After(pauseSeconds, goOn)
        end, player)
    end
end

return Tutorial
