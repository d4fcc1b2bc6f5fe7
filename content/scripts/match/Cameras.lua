-- Drives the one scene camera through a match: the fly-through, play with its close-ups and shakes, each celebration,
-- the winners' pose and the best player's show. One camera has it at a time, until the match gives the next cue.

local Cameras = {}

-- After a goal the camera draws back from the scorer. The offsets are metres from him: up, and along the ground.
-- Whoever stands between the two is moved aside.
local celebration = {from = Vector3(0, 2.7, 3.6), to = Vector3(0, 3.6, 5), seconds = 0.7}

-- Call it before the fly-through begins. Closing the scope frees the camera.
function Cameras.Start(scope)
    local object = Scene.Find("Main Camera")
    local camera, shake = object:Get("Camera"), object:Get("KyCameraShake")
    local control = VoWorld.PlayerControl.Instance
    local preview, follow, closeUp = CameraPreview(), CameraFollow(), CameraCloseUp()
    local celebrate, best = CameraCelebrate(), CameraMVP()
    local current

    local function letGo()
        closeUp:End()
        if current and current ~= celebrate then current:OnEnd() end
        current = nil
    end

    local function handTo(taker, ...)
        letGo()
        if not taker:Init(...) then return end
        current = taker
        taker:OnStart()
    end

    scope:AtClose(letGo)

    -- A close-up only interrupts the follow camera, which goes on hearing its events and glides back afterwards. It shows
    -- the local player's hero, so a replay that follows somebody else has none.
    scope:On("Frame", function()
        if control.nCameraFollowID == control.mLocalID and closeUp:Update() then return end
        closeUp:End()
        if current and current ~= best then current:Update() end
    end)

    scope:On("OnChangeCameraToPreview", function(path, base) handTo(preview, path, base, camera) end)
    scope:OnBus(VoEventID.Combat, VoEventType.CombatPreview, function()
        if current == preview then return end -- the tutorial has given the cue above already
        handTo(preview, ScpUtil.GetSceneScp(Util.GetDungeonSceneID()).nPreviewID, Vector3(0, 0, 0), camera)
    end)
    scope:OnBus(VoEventID.Combat, VoEventType.CombatStartCD, function() handTo(follow, camera, shake, false) end)
    scope:On("OnCameraChangeToCelebrate", function()
        handTo(celebrate, celebration.from, celebration.to, camera, celebration.seconds)
    end)
    scope:On("OnChangeCameraToMVP", function() handTo(best, camera) end)

    -- A close-up ends by its own time, so that a quick skill gets all of it.
    scope:OnBus(VoEventID.Camera, VoEventType.SkillCloseUp, function(cue)
        if cue.bStart and current == follow then closeUp:Init(camera, cue.nScpID, cue.nRoleID, shake) end
    end)
    scope:OnBus(VoEventID.Camera, VoEventType.CameraShake, function(cue)
        shake:OnShake(cue.fAmount, cue.fDuration, cue.fInterval)
    end)
end

return Cameras
