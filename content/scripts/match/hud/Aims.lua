-- An aim is what PlayerControl's Skill takes: x and z are a direction in the world, of length 1, and y is metres. `ahead`
-- is where the player steers, as Steering.Ahead tells it.

local Aims = {}

local passOverreach = 1.4 -- a pass rolls on beyond the skill's range

local function control() return VoWorld.PlayerControl.Instance end

-- The metres that a full push of the stick stands for.
local function reachOf(skill)
    local range = control():GetSkillRangeInfo(skill)
    return ((range and range.nNormalRange or 0) + control().mRadius) / 1000
end

local function along(way, metres)
    local direction = way:Normalized()
    return Vector3(direction.x, metres, direction.z)
end

-- At the target that the skill chooses, and ahead if there is none. isFresh lets it forget the target that it chose last.
function Aims.Automatic(skill, ahead, isFresh)
    local aim, range = control():GetSkillDir(skill, isFresh) / 1000, control():GetSkillRangeInfo(skill)
    -- If there is none, or the hero faces the goal, GetSkillDir tells where he looks and how far the skill reaches.
    local facing, farthest = control().mDefaultDir, (range and range.nNormalRange or 0) / 1000
    local isAtTarget = (aim - Vector3(facing.x, farthest, facing.z)):Length() > 0.01
    if isAtTarget then return aim end
    return skill == VoWorld.SkillType.Shoot and Aims.Shot(skill, ahead) or along(ahead, aim.y)
end

-- The away side sees the pitch turned around.
function Aims.FromStick(skill, offset)
    local share = offset:Length() / AlertManager.Instance.mSkillIconRange
    return along(Vector3(offset.x, 0, offset.y) * control().mDir, share * reachOf(skill))
end

-- As AlertManager takes it.
function Aims.AsOffset(skill, aim)
    return Vector2(aim.x, aim.z) * (math.min(aim.y / reachOf(skill), 1) * AlertManager.Instance.mSkillIconRange)
end

-- At the goal if that is in range, and otherwise as far ahead as the hero can kick.
function Aims.Shot(skill, ahead)
    local pitch = ScpUtil.GetSceneScp(Util.GetDungeonSceneID())
    local here = control().mLocalPosition
    local line = (control().IsMasterView and pitch.nRightX or pitch.nLeftX) / 1000
    local low, high = pitch.nGoalDownZ / 1000 + 1, pitch.nGoalUpZ / 1000 - 1
    -- Where he runs to on the goal line decides the corner.
    local steps = (line - here.x) * ahead.x > 0 and (line - here.x) / ahead.x or 0
    local way = Vector3(line - here.x, 0, math.max(low, math.min(here.z + ahead.z * steps, high)) - here.z)
    return along(way:Length() <= reachOf(skill) and way or ahead, reachOf(skill))
end

-- At the team-mate who stands most nearly ahead, or without one as the skill chooses.
function Aims.Pass(skill, ahead, players)
    local here = control().mLocalPosition
    local best, bestFit
    for _, player in ipairs(players) do
        if player.side == "Ours" and not player.isLocal and not player.isDown then
            local way = Util.GetObjViewPos(player.id) - here
            way.y = 0
            local direction = way:Normalized()
            local fit = direction.x * ahead.x + direction.z * ahead.z
            if way:Length() > reachOf(skill) * passOverreach then fit = fit - 2 end
            if not best or fit > bestFit then best, bestFit = way, fit end
        end
    end
    return best and along(best, best:Length()) or Aims.Automatic(skill, ahead, true)
end

return Aims
