-- The four buttons: their icons and cooldowns, and casting by touch or key. While a button or its key is held the ground
-- shows the aim, and letting go casts. The attack is the exception: it strikes at once, and again while it is held.

local Aims = require("match/hud/Aims")
local Steering = require("match/hud/Steering")

local Skills = {}

local SkillType = VoWorld.SkillType
local buttons = {
    [SkillType.Attack] = "Attack", [SkillType.ActorSkill] = "Skill", [SkillType.Ultimate] = "Ultimate", [SkillType.Shoot] = "Ball",
}
local leastDrag = 24 -- in canvas units; a shorter drag aims by itself
local dimmed = 0.35
local aimColor = Color(0, 222, 255, 255) -- no pitch has it
-- Seconds until the next cast may follow one that the match hasn't taken up yet. Most are over within a frame of the match,
-- and news of them takes long on a slow link. It is awaited only after an ultimate, which can last, and by a held attack.
local spacing, patience = 0.1, 1
local sent, sentAt -- the skill that was cast last, until its cooldown begins, and when it was cast
local waiting = {} -- functions that cast, in the order in which the player asked for them

local function control() return VoWorld.PlayerControl.Instance end

local function canCast(skill)
    return control():IsCooldDown(skill) and not control():CheckeSkillFlag(skill)
end

local function showAim(skill, aim)
    local range = control():GetSkillRangeInfo(skill)
    if range then AlertManager.Instance:ShowAlert(range, Aims.AsOffset(skill, aim), 0, true, false, 0) end
end

local function cast(skill, aim, heldSeconds)
    if control():Skill(skill, aim, heldSeconds or 0) then sent, sentAt = skill, Time.realtimeSinceStartup end
end

-- The rules drop what is asked of a hero while he casts, even during a mere strike, or break off his shot for it. So each
-- cast waits for its turn. It is aimed when that comes, but ahead is where the player steered when he asked for it.
local function castInTurn(skill, aimOf, heldSeconds)
    local ahead = Steering.Ahead()
    waiting[#waiting + 1] = function() cast(skill, aimOf(ahead), heldSeconds) end
end

local function isBusy(isRepeat)
    for skill in pairs(buttons) do
        if control():IsUseingSkill(skill) then return true end
    end
    local wait = (isRepeat or sent == SkillType.Ultimate) and patience or spacing
    return sent and Time.realtimeSinceStartup < sentAt + wait and canCast(sent)
end

local function castNext()
    if #waiting > 0 and not isBusy() then table.remove(waiting, 1)() end
end

-- Most skills are cast when they are let go. One that lasts while it is held begins with the press instead.
local function press(skill, aim)
    if control():IsPressSkill(skill) then cast(skill, aim) end
end

local function letGo(skill, aimOf, heldSeconds)
    AlertManager.Instance:HideAlert()
    if control():IsPressSkill(skill) then return control():StopSkill(skill) end
    if aimOf then castInTurn(skill, aimOf, heldSeconds) end
end

local function setUpFace(screen, skill, button)
    local face, icon = button:Find("Face"), button:Find("Icon"):Get("Image")
    local charge, wait = button:Find("Charge"):Get("Image"), button:Find("Wait"):Get("Text")
    if skill == SkillType.Ultimate then charge.amount = 0 end

    screen:On("SkillIcon", function(rows)
        local row = rows[skill + 1]
        if row then icon.object:Get("KyItemIconMono"):SetIconWith(row.szIconName, row.nAtlasID) end
    end)
    -- For the ultimate these times are its energy.
    screen:On("SkillCD", function(cooldown)
        if cooldown.nSkillType ~= skill then return end
        if skill == sent and cooldown.nTimePass == 0 then sent = nil end
        local left = cooldown.nCurCount > 0 and 0 or cooldown.nCoolTime - cooldown.nTimePass
        charge.amount = left > 0 and cooldown.nTimePass / cooldown.nCoolTime or 1
        wait.text = skill == SkillType.ActorSkill and left > 0 and tostring(math.ceil(left / 1000)) or ""
    end)
    screen:On("Frame", function()
        local isUsable = canCast(skill)
        face.active = isUsable
        icon:SetAlpha(isUsable and 1 or dimmed)
        charge:SetAlpha((isUsable or charge.amount < 1) and 1 or dimmed)
    end)
end

local function setUpStick(screen, skill, stick)
    local cancel = screen:Find("Controls/Cancel")
    local cancelling = cancel:Get("Image").color * 255
    local isHeld = false

    local function aimOf(offset, ahead)
        return offset:Length() >= leastDrag and Aims.FromStick(skill, offset) or Aims.Automatic(skill, ahead, false)
    end

    stick:SetCancelBtn(cancel, leastDrag)
    stick.activeDetection = function() return canCast(skill) or isHeld and control():IsUseingSkill(skill) end
    stick.CancelCallback = function(isOver) AlertManager.Instance:SetColor(isOver and cancelling or aimColor) end
    stick.DragBeginCallback = function()
        local range = control():GetSkillRangeInfo(skill)
        stick.mSkillRangeType = range and range.nRangeType or VoWorld.SkillRangeType.None
        isHeld = true
        press(skill, Aims.Automatic(skill, Steering.Ahead(), true))
    end
    stick.LongPressCallback = function(offset)
        isHeld = isHeld or canCast(skill) -- a stun may have broken off the aim of a finger that rests
        if isHeld then showAim(skill, aimOf(offset, Steering.Ahead())) end
    end
    stick.DragEndCallback = function(offset, isCancelled, heldSeconds)
        if isHeld then letGo(skill, not isCancelled and function(ahead) return aimOf(offset, ahead) end, heldSeconds) end
        isHeld = false
    end
    -- The stick doesn't report an aim that ends because the ball is lost, or because play has stopped.
    screen:On("Frame", function()
        if isHeld and not (stick.object.activeInHierarchy and (canCast(skill) or control():IsUseingSkill(skill))) then
            isHeld = false
            letGo(skill)
        end
    end)
end

-- aimOf(skill, ahead, isFresh) chooses the aim.
local function setUpKey(screen, skill, key, aimOf)
    local controls = screen:Find("Controls")
    local isHeld = false
    screen:On("Frame", function()
        -- A key that went down too early counts once its skill is ready. A skill that lasts while it is held needs a new
        -- press, or it would begin again and again.
        local isDown = Input.KeyWentDown(key) or Input.IsKeyHeld(key) and not control():IsPressSkill(skill)
        if not isHeld and not isDown then return end
        local isUsable = controls.active and (canCast(skill) or isHeld and control():IsUseingSkill(skill))
        if isUsable and not isHeld then
            isHeld = true
            press(skill, aimOf(skill, Steering.Ahead(), true))
        end
        if not isHeld then return end
        if isUsable and Input.IsKeyHeld(key) then return showAim(skill, aimOf(skill, Steering.Ahead(), false)) end
        isHeld = false
        letGo(skill, isUsable and function(ahead) return aimOf(skill, ahead, false) end)
    end)
end

local function setUpAttack(screen, object)
    -- A press waits for its turn. A held button strikes again only when the hero has nothing else to do.
    local function strike(isRepeat)
        if not object.activeInHierarchy or not canCast(SkillType.Attack) or isRepeat and isBusy(true) then return end
        castInTurn(SkillType.Attack, function(ahead) return Aims.Automatic(SkillType.Attack, ahead, true) end)
    end
    local button = KyAttackScrollCircle.Get(object, true)
    button.OnTouchBegin = strike
    button.OnTouching = strike

    -- Online a strike comes back only after some frames, so a held key repeats no faster than the button.
    local repeatSeconds, nextStrike = 0.2, 0
    screen:On("Frame", function()
        local isRepeat = not Input.KeyWentDown("J")
        if isRepeat and not (Input.IsKeyHeld("J") and Time.time >= nextStrike) then return end
        nextStrike = Time.time + repeatSeconds
        strike(isRepeat)
    end)
end

function Skills.Start(screen, players)
    AlertManager.Instance:Init()
    AlertManager.Instance:SetColor(aimColor)
    screen:AtClose(function() AlertManager.Instance:Release() end)
    for skill, name in pairs(buttons) do
        local button = screen:Find("Controls/Skills/" .. name)
        setUpFace(screen, skill, button)
        if skill == SkillType.Attack then
            setUpAttack(screen, button)
        else
            setUpStick(screen, skill, button:Get("KySkillScrollCircle"))
        end
    end
    setUpKey(screen, SkillType.ActorSkill, "K", Aims.Automatic)
    setUpKey(screen, SkillType.Ultimate, "L", Aims.Automatic)
    setUpKey(screen, SkillType.Shoot, "Space", Aims.Shot)
    setUpKey(screen, SkillType.Shoot, "E", function(skill, ahead) return Aims.Pass(skill, ahead, players) end)
    screen:On("Frame", castNext)
    -- What was asked for before a goal or a kick-off is past.
    screen:On("OnCombatStateEnter", function() waiting, sent = {}, nil end)
end

return Skills
