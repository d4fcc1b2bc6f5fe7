-- The buttons of a replay: its speed, and whom the camera follows.

local Replay = {}

local speeds = {0, 1, 2, 4}

-- Returns a table with Resume(), which ends a pause: no screen can move during one.
function Replay.Start(screen)
    local current
    local function setSpeed(speed)
        current = speed
        Util.SetReplayPlaySpeed(speed)
        for _, other in ipairs(speeds) do screen:Show("Replay/Buttons/" .. other .. "/Chosen", other == speed) end
    end

    setSpeed(1)
    for _, speed in ipairs(speeds) do
        screen:OnClick("Replay/Buttons/" .. speed, function() setSpeed(speed) end)
    end
    screen:OnClick("Replay/Buttons/Camera", function() VoWorld.PlayerControl.Instance:SwitchCamera() end)
    screen:On("OnCombatStateEnter", function(phase)
        if phase == VoWorld.ECombatStateType.End then setSpeed(1) end
    end)
    screen:AtClose(function() Util.SetReplayPlaySpeed(1) end)

    return {
        Resume = function()
            if current == 0 then setSpeed(1) end
        end,
    }
end

return Replay
