-- The name and health above each hero and dog. It also keeps isDown of each player true to the match.

local Players = require("match/Players")

local Bars = {}

local healthPerSegment = 500
local headroom = 1.3 -- metres; much, because the camera looks down steeply

local function addBar(screen, id, role, template, name)
    local object = Players.CopyFor(id, screen:Find("Bars/" .. template))
    local bar = object:Get("HPBar")
    object:Find("Name"):Get("Text").text = name
    object.localScale = Vector3(1, 1, 1) * (name == "" and 0.5 or 0.85)
    bar.sprite = "xuge_bai"
    bar.mLerpSpeed = 1.5
    bar:Init(math.max(1, math.min(math.ceil(Util.GetMaxHPWithPlayID(id) / healthPerSegment), 16)))

    local canvas = Scene.Find("UIRoot"):Get("Canvas")
    local height = role.fHeight + headroom
    local isDown, isHidden = false, false
    screen:OnBus(VoEventID.ObjView, VoEventType.HPChange, function(change)
        bar:SetValue(change.nCurHP / math.max(change.nMaxHp, 1))
        if change.bIsDamage then bar:GetHit() end
    end, id)
    screen:OnBus(VoEventID.ObjView, VoEventType.Death, function(death) isDown = death.bStart end, id)
    screen:OnBus(VoEventID.ObjView, VoEventType.ViewEffect, function(effect)
        if effect.nEffect == VoWorld.ObjViewEffect.Stealth then isHidden = effect.bAdd and template == "Theirs" end
    end, id)
    screen:On("Frame", function()
        object.active = not isDown and not isHidden
        bar:OnUpdate()
        local place = Util.GetObjViewPos(id)
        place.y = place.y + height
        Util.SetUIPointWithWordPos(object, place, canvas)
    end)
    return object
end

local function addBars(screen, players)
    local control = VoWorld.PlayerControl.Instance
    for _, dog in ipairs(Util.GetFollowObjList()) do
        addBar(screen, dog.nID, ScpUtil.GetRoleData(dog.nHeroID), control:IsSameCampWithLocal(dog.nCamp) and "Ours" or "Theirs", "")
    end
    local own
    for _, player in ipairs(players) do
        local object = addBar(screen, player.id, player.role, player.isLocal and "Own" or player.side, player.name)
        screen:OnBus(VoEventID.ObjView, VoEventType.Death, function(death) player.isDown = death.bStart end, player.id)
        if player.isLocal then own = object end
    end
    if own then own:MakeLastSibling() end
end

function Bars.Start(screen, players)
    screen:On("OnCombatStateEnter", function(phase)
        if phase == VoWorld.ECombatStateType.Preview then addBars(screen, players) end
    end)
end

return Bars
