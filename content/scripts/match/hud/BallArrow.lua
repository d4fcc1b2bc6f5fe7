-- While the ball is out of sight, an arrow at the edge of the screen points at it.

local BallArrow = {}

local margin = 76 -- canvas units between the arrow and the edge

function BallArrow.Start(screen)
    local arrow, tip, bars = screen:Find("BallArrow"), screen:Find("BallArrow/Tip"), screen:Find("Bars")
    local canvas = Scene.Find("UIRoot"):Get("Canvas")
    screen:On("Frame", function()
        local ball = bars.active and (Util.GetAllBallIDs() or {})[1]
        local point = ball and Util.WorldPos2UIPos(arrow, Util.GetBallPos(ball), canvas)
        local size = screen.object.rectangle.size
        local halfWidth, halfHeight = size.x / 2, size.y / 2
        arrow.active = ball and (math.abs(point.x) > halfWidth or math.abs(point.y) > halfHeight)
        if not arrow.active then return end
        arrow.rectangle.position = point / math.max(math.abs(point.x) / (halfWidth - margin), math.abs(point.y) / (halfHeight - margin))
        tip.localEuler = Vector3(0, 0, math.deg(math.atan2(-point.x, point.y)))
    end)
end

return BallArrow
