-- Runs the hero by the stick, or else by the keys. PlayerControl is told when the direction changes, and again from
-- time to time: some rules end a walk without a word, and at some moments the hero doesn't listen.

local Steering = {}

local keys = {
    W = Vector2(0, 1), A = Vector2(-1, 0), S = Vector2(0, -1), D = Vector2(1, 0),
    Up = Vector2(0, 1), Left = Vector2(-1, 0), Down = Vector2(0, -1), Right = Vector2(1, 0),
}
local leastPush = 8 -- in canvas units
local leastTurn = 0.03 -- about two degrees
local repeatSeconds = 0.25 -- of the player, however fast the match goes
local turnSeconds = 0.5 -- until his hero has surely turned, though that comes back from the server
local steered, steeredAt -- the player's last direction on the screen, and when he gave it

-- Where the player steers, or else where his hero looks, as a direction in the world.
function Steering.Ahead()
    local control = VoWorld.PlayerControl.Instance
    if not steered or Time.realtimeSinceStartup > steeredAt + turnSeconds then return control.mDefaultDir end
    return Vector3(steered.x, 0, steered.y) * control.mDir
end

local function keyDirection()
    local sum = Vector2()
    for key, direction in pairs(keys) do
        -- A short tap may end in the frame in which it began.
        if Input.IsKeyHeld(key) or Input.KeyWentDown(key) then sum = sum + direction end
    end
    return sum:Length() > 0 and sum:Normalized() or nil
end

function Steering.Start(screen)
    local control = VoWorld.PlayerControl.Instance
    local stick = screen:Get("Controls/Move/Area/Stick", "KyMoveScrollCircle")
    local pushed, sent -- directions, or nil
    local nextRepeat, interval = 0, repeatSeconds
    local wasIdle = false -- the computer played for him

    stick.DragCallback = function(offset) pushed = offset:Length() > leastPush and offset:Normalized() or nil end
    stick.DragEndCallback = function() pushed = nil end
    -- The hero has stopped by himself, as at a kick-off or after some skills. He may need a moment until he listens.
    screen:On("ResetMoveData", function() nextRepeat, interval = 0, 0.1 end)

    screen:On("Frame", function()
        local isShown = stick.object.activeInHierarchy
        if not isShown then pushed = nil end -- a stick that is hidden doesn't always report its end
        local wanted = isShown and (pushed or keyDirection())
        if wanted then steered, steeredAt = wanted, Time.realtimeSinceStartup end
        local isIdle = control:GetAITrust()
        if not wanted then
            -- The hero would also go on with a walk that the computer began.
            if sent or wasIdle and not isIdle then control:StopMove() end
            sent = nil
        elseif not sent or Time.realtimeSinceStartup >= nextRepeat or (wanted - sent):Length() > leastTurn then
            control:Move(Vector3(wanted.x, 0, wanted.y))
            sent, nextRepeat, interval = wanted, Time.realtimeSinceStartup + interval, repeatSeconds
        end
        wasIdle = isIdle
    end)
end

return Steering
