-- The screen over a running match. It decides which of its parts are shown in which phase; each has its own module.

local BallArrow = require("match/hud/BallArrow")
local Bars = require("match/hud/Bars")
local Ending = require("match/hud/Ending")
local Replay = require("match/hud/Replay")
local Scoreboard = require("match/hud/Scoreboard")
local Screens = require("core/Screens")
local Skills = require("match/hud/Skills")
local Steering = require("match/hud/Steering")
local Texts = require("core/Texts")
local Tips = require("match/hud/Tips")
local Tutorial = require("match/hud/Tutorial")

local Hud = {}

local Phase = VoWorld.ECombatStateType
local Status = VoWorld.DungeonStatusID
local leaveTexts = {
    [Status.Combat_Local] = "match_leave_practice",
    [Status.Combat_Guide] = "match_leave_practice",
    [Status.Combat_Replay] = "match_leave_replay",
}
local whistle = 13
local countdownBeep = 101

-- A player without others to wait for him finds everybody where he left them when he closes the menu.
local function setUpMenu(screen, leave, beforeOpening)
    local isPlayedAlone = false -- true only during play, because no other phase lets the heroes move
    local function toggle()
        beforeOpening()
        local isOpen = not screen:Find("Menu").active
        screen:Show("Menu", isOpen)
        if isPlayedAlone then Util.DungeonGuidePause(isOpen) end
    end
    screen:On("OnCombatStateEnter", function(phase, status)
        isPlayedAlone = phase == Phase.Playing and (status == Status.Combat_Local or status == Status.Combat_Guide)
        if isPlayedAlone and screen:Find("Menu").active then Util.DungeonGuidePause(true) end
    end)
    screen:OnClick("OpenMenu", toggle)
    screen:OnClick("Menu/Message/Btn/Stay", toggle)
    screen:OnClick("Menu/Message/Btn/Leave", leave)
    screen:On("Back", function()
        if screen:Find("OpenMenu").active then return toggle() end
        -- After the last whistle there is no menu, but a show to skip.
        Util.FireExecute(VoEventID.Camera, VoEventType.JumpCombatMVP, 0)
    end)
end

-- Keys count by their place, which the template names after the letter that an American keyboard has there.
local function labelKeys(screen)
    local keys = {"Move/Keys/Up", "Move/Keys/Left", "Move/Keys/Down", "Move/Keys/Right", "Skills/Attack/Key",
        "Skills/Skill/Key", "Skills/Ultimate/Key", "Skills/Ball/PassKey"}
    for _, key in ipairs(keys) do
        local label = screen:Get("Controls/" .. key .. "/Text", "Text")
        label.text = Input.LabelOfKey(label.text)
    end
end

local function setUpKnockOut(screen, control)
    local localID, isDown = control.mLocalID, false
    -- The viewer of a replay may be following somebody else, who plays on.
    local function show() screen:Show("KnockedOut", isDown and control.nCameraFollowID == localID) end
    screen:OnBus(VoEventID.ObjView, VoEventType.Death, function(death)
        screen:SetText("KnockedOut/Time", "") -- the new number comes a frame later
        isDown = death.bStart
        show()
    end, localID)
    screen:OnBus(VoEventID.Camera, VoEventType.SwitchCameraFollow, show)
    screen:On("OnCombatStateEnter", function()
        isDown = false
        show()
    end)
    -- Dragging the veil moves the camera. It doesn't come while the player still has a dog to steer.
    screen:OnBus(VoEventID.Camera, VoEventType.SwitchDragScreen, function(drag) screen:Show("KnockedOut/Veil", drag.bStart) end)
    screen:OnBus(VoEventID.ObjView, VoEventType.PlayerReviveCD, function(wait)
        screen:SetText("KnockedOut/Time", Texts.Get("match_back_in", math.ceil(wait.nPlayerReviveCD / 1000)))
    end, localID)
end

local function setUpCountdown(screen, tips, isCounted)
    local seconds = ScpUtil.GetDungeonInfo(Util.GetDungeonGamePlayID()).nStartCD / 1000
    local left, shown
    screen:On("OnCombatStateEnter", function(phase)
        left, shown = phase == Phase.StartCD and seconds, nil
        if phase ~= Phase.Playing then return end
        Util.PlayUIAudio(whistle)
        tips.Banner(Texts.Get("tip_go"), 0.8)
    end)
    screen:On("Frame", function()
        if not left or not isCounted then return end
        local number = math.max(math.ceil(left), 1)
        left = left - Time.deltaTime
        if number == shown then return end
        tips.Banner(tostring(number), 1.5)
        Util.TipsAudioPlay(countdownBeep)
        shown = number
    end)
end

local function setUp(screen, players, leave)
    local control = VoWorld.PlayerControl.Instance
    local isTutorial = control.IsGuide
    local tips = Tips.Start(screen, players)
    local replay = Replay.Start(screen)
    Steering.Start(screen)
    Skills.Start(screen, players)
    Bars.Start(screen, players)
    BallArrow.Start(screen)
    Scoreboard.Start(screen, players)
    Ending.Start(screen, players, tips)
    if isTutorial then Tutorial.Start(screen, tips, leave) end
    setUpMenu(screen, leave, replay.Resume)
    labelKeys(screen)
    screen:On("MatchStandsStill", function(isStill) screen:Show("Standstill", isStill) end)
    setUpKnockOut(screen, control)
    setUpCountdown(screen, tips, not isTutorial)

    -- While a match catches up its player sees what is past, but his hero would obey at once. While the menu halts it, he
    -- would obey later.
    local hasControls = false
    local function showControls()
        local isHalted = control.IsLocalDungeon and screen:Find("Menu").active
        screen:Show("Controls", hasControls and not isHalted and not Util.mIsCatchingUp)
    end
    screen:On("Frame", showControls)

    screen:On("OnCombatStateEnter", function(phase, status)
        local isReplay = status == Status.Combat_Replay
        local isInPlay = phase == Phase.StartCD or phase == Phase.Playing
        -- The tutorial has no countdown that would tell the player to wait.
        hasControls = isInPlay and not isReplay and not (isTutorial and phase == Phase.StartCD)
        showControls()
        screen:Show("Bars", isInPlay)
        screen:Show("Score", phase ~= Phase.Preview and not isTutorial)
        screen:Show("Replay", isReplay and phase ~= Phase.End)
        screen:Show("OpenMenu", true)
        screen:SetText("Menu/Message/Text", Texts.Get(leaveTexts[status] or "match_leave_text"))
        if phase == Phase.End then Util.PlayUIAudio(whistle) end
    end)
end

-- leave() ends the match. Returns the screen at once, and calls whenReady() when it listens to the match.
function Hud.Open(players, leave, whenReady)
    return Screens.Open("UIHud", function(screen)
        setUp(screen, players, leave)
        whenReady()
    end)
end

return Hud
