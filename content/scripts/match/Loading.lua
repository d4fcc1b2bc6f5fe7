-- The screen that shows both sides while a match loads. It closes when the fly-through begins.

local Players = require("match/Players")
local Screens = require("core/Screens")
local Texts = require("core/Texts")

local Loading = {}

local function addCard(screen, player)
    local card = Players.CopyFor(player.id, screen:Find(player.side .. "/Card"))
    Players.ShowFace(card:Find("Hero"), player)
    card:Find("Name"):Get("Text").text = player.name
    card:Find("Role"):Get("Text").text = player.name ~= player.role.szName and player.role.szName or ""
    local bar, progress = card:Find("Progress"):Get("Image"), 0
    screen:On("Frame", function()
        local entry = Util.GetMatchPlayer(player.id)
        if not entry then return end
        -- The reported steps differ much in length. Meanwhile the bar goes on by a share of what is left.
        progress = math.max(entry.nProgress / 100, progress + (1 - progress) * math.min(Time.deltaTime, 1) / 2)
        bar.amount = entry.bAI and 1 or progress
    end)
end

-- Resources load one a frame, so the frames should be quick: the pitch behind the screen is not drawn.
local function hidePitch(screen)
    local camera = Scene.Find("Main Camera"):Get("Camera")
    local layers = camera.layers
    camera.layers = 0
    VoAtmosphere.Instance.mShadowOpen = false
    screen:AtClose(function()
        camera.layers = layers
        VoAtmosphere.Instance.mShadowOpen = Util.FXQualityGood
    end)
end

function Loading.Open(players, leave, whenShown)
    return Screens.Open("UIMatchLoading", function(screen)
        screen:SetText("Pitch", Texts.Get("scene_" .. Util.GetDungeonSceneID() .. "_name"))
        local isTutorial = VoWorld.PlayerControl.Instance.IsGuide
        screen:SetText("Aim", Texts.Get(isTutorial and "guide_4_title" or "match_goal_target", Util.GetScpSceneWinScore()))
        for _, player in ipairs(players) do addCard(screen, player) end
        screen:OnBus(VoEventID.Combat, VoEventType.CombatPreview, function() screen:Close() end)
        screen:OnClick("Leave", leave)
        screen:On("Back", leave)
        hidePitch(screen)
        whenShown()
    end)
end

return Loading
