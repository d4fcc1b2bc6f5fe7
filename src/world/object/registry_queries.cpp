// How objects are found.

#include <algorithm>

#include "base/log.h"
#include "world/bullet/bullet.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"

namespace VoWorld {

namespace {

// Measures from centre to centre, without the radii.
int64_t SqrDistance(const Obj& a, const Obj& b) {
    return G::SqrMagnitude(a.mComBase->mPosition, b.mComBase->mPosition);
}

}  // namespace

Obj* ObjManager::mBall(KyVector2 pos, bool bIncludeGoalBall) const {
    Obj* nearest = nullptr;
    int64_t best = 0;
    for (Obj* ball : mBallList) {
        if (!bIncludeGoalBall && ball->mComProp->HasFlag(ObjFlagID::OnGoal)) continue;
        const int64_t distance = G::SqrMagnitude(pos, ball->mComBase->mPosition);
        // The test of nearest lets the first ball through, as best is still 0 then. Of equally
        // near balls the first in mBallList wins.
        if (nearest && distance >= best) continue;
        nearest = ball;
        best = distance;
    }
    return nearest;
}

Obj* ObjManager::GetGoalie(TeamType nTeam, bool bEnemy) const {
    if (nTeam != TeamType::Home && nTeam != TeamType::Away) return nullptr;
    // The subtraction swaps the teams only if Home is 0: Away - Home gives Away, and Away - Away
    // gives 0. The check above keeps other values out of the index.
    const auto& goalies = m_Goalie[bEnemy ? TeamType::Away - nTeam : nTeam];
    return goalies.empty() ? nullptr : goalies.front();
}

void ObjManager::GetNearestObj(const Obj& obj, int32_t range, SkillScanTargetType targetType, std::vector<Obj*>& result,
                               int32_t maxCount) const {
    // The range must not be negative, because the cast would turn -1 into 4294967295.
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(range), targetType, maxCount);
    scan.InitWithObj(obj);
    Scan(scan, result);
}

void ObjManager::Scan(const SkillScan& scan, std::vector<Obj*>& targetList) const {
    // What the caller already had in the list stays in front, unsorted and uncounted. This is an
    // index, not an iterator, because insert may move the list's memory.
    const auto known = static_cast<std::ptrdiff_t>(targetList.size());
    const auto distance = [&scan](const Obj* obj) { return G::SqrMagnitude(scan.centerPos, obj->mComBase->mPosition); };
    for (Obj* obj : *this) {
        if (!scan.OnCheck(*obj)) continue;
        // Of two that are equally far the first stays first, on every client.
        const auto place =
            std::ranges::upper_bound(targetList.begin() + known, targetList.end(), distance(obj), {}, distance);
        targetList.insert(place, obj);
        // Dropping the last entry removes the farthest. With maxCount 2 and squared distances 9, 4
        // and 1, the new part becomes 4, 9, then 1, 4, 9, and the 9 is dropped. A maxCount of 0 or
        // less sets no limit.
        if (scan.maxCount > 0 && std::ssize(targetList) > known + scan.maxCount) targetList.pop_back();
    }
}

Obj* ObjManager::GetNearestBulletWithFlag(std::span<const uint32_t> flags, const Obj& obj, bool findEnemy,
                                          int32_t range) const {
    Obj* nearest = nullptr;
    // Squared in 64 bits: a range of 50000 gives 2500000000, too much for int32_t. A bullet
    // exactly at the range still counts, and of two equally near the one in the later slot wins.
    int64_t best = int64_t{range} * range;
    for (Obj* bullet : *this) {
        if (bullet->mType != ObjType::Bullet && bullet->mType != ObjType::CollisionBullet) continue;
        const auto* tag = bullet->GetCom<ObjComFlag>();
        if (!tag || obj.mComCamp->IsEnemy(tag->nCamp) != findEnemy) continue;
        if (std::find(flags.begin(), flags.end(), tag->nFlag) == flags.end()) continue;
        const int64_t distance = SqrDistance(*bullet, obj);
        if (distance > best) continue;
        nearest = bullet;
        best = distance;
    }
    return nearest;
}

// Unlike Scan, it empties the list first and leaves what it finds in slot order, not by distance.
// The radii count too: with radii 50 and 40, a range of 300 reaches 390 from centre to centre.
void ObjManager::GetDeathTeam(const Obj& obj, int32_t range, std::vector<Obj*>& targetList) const {
    targetList.clear();
    for (Obj* role : *this) {
        if (role->mType != ObjType::Role || obj.IsEnemy(*role) || !role->mComProp->IsDead()) continue;
        const int64_t reach = int64_t{obj.mComBase->mRadius} + range + role->mComBase->mRadius;
        if (G::IsWithin(role->mComBase->mPosition, obj.mComBase->mPosition, reach)) targetList.push_back(role);
    }
}

Obj* ObjManager::GetNearestSceneProp(const Obj& obj, int32_t range) const {
    Obj* nearest = nullptr;
    int64_t best = int64_t{range} * range;
    // Goes backwards and lets an equal distance replace the find, so of two equally near objects
    // the one offered first wins.
    for (auto prop = m_ScenePropList.rbegin(); prop != m_ScenePropList.rend(); ++prop) {
        const int64_t distance = SqrDistance(**prop, obj);
        if (distance > best) continue;
        nearest = *prop;
        best = distance;
    }
    return nearest;
}

bool ObjManager::CheckIsNearestSceneProp(const Obj& obj, const Obj& sceneProp, uint32_t nCamp) const {
    const int64_t distance = SqrDistance(obj, sceneProp);
    for (const Obj* role : *this) {
        if (role->mType != ObjType::Role || role == &obj) continue;
        // CampNone switches the camp filter off, so dead heroes of either side count.
        if (nCamp != ObjCamp::CampNone && role->mComCamp->IsEnemy(nCamp)) continue;
        if (role->mComProp->IsDead() && SqrDistance(*role, sceneProp) < distance) return false;
    }
    return true;
}

uint32_t ObjManager::GetAITargetObjID(TeamType nTeamType, int32_t nIndex, bool bFindEnemy, uint32_t nID) const {
    if (nIndex < 0) {
        TRACE::LogError("GetAITargetObjID AI 配置出错，目标索引错误============={0}", nIndex);
        return 0;
    }
    const auto index = static_cast<size_t>(nIndex);
    if (bFindEnemy) {
        const auto& enemies = mTeamPlayerID[nTeamType == TeamType::Away ? TeamType::Home : TeamType::Away];
        // Enemies are counted from 1, in the order in which CreateRole added them, so index 0
        // finds nobody.
        return index >= 1 && index <= enemies.size() ? enemies[index - 1] : 0;
    }
    if (nIndex == 0) return nID;
    if (nTeamType != TeamType::Home && nTeamType != TeamType::Away) return 0;
    const auto& team = mTeamPlayerID[nTeamType];
    if (index >= team.size()) return 0;
    const auto found = std::find_if(team.begin() + nIndex - 1, team.end(), [nID](uint32_t id) { return id != nID; });
    return found == team.end() ? 0 : *found;
}

}  // namespace VoWorld
