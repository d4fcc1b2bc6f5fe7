/*
 * Runs a strip that changes the speed of heroes, pushes them, gives them buffs and carries resting
 * balls. The zone on the pitch reports who enters and leaves, and ObjEnterOrExit only notes this
 * in two lists. The work is done in InnerUpdate, which drops the leavers, takes back each rider's
 * last speed change and works out a new one from his place and facing. Whatever a rider still
 * holds must be given back before the belt forgets him, so expiry and deletion both do that.
 */
#include "world/bullet/area/conveyor_belt.h"

#include <algorithm>
#include <memory>

#include "base/math/geometry.h"
#include "base/math/trig.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_ConveyorBelt::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "ballSpeed", nBallMoveSpeed, Limits::speedChange);
    ReadKey(DicParam, "targetype", nTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall);
    ReadKey(DicParam, "addSpeedForTeam", bAddSpeedForTeam);
    ReadKey(DicParam, "subSpeedForTeam", bSubSpeedForTeam);
    ReadKey(DicParam, "addSpeedForEnemy", bAddSpeedForEnemy);
    ReadKey(DicParam, "subSpeedForEnemy", bSubSpeedForEnemy);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    ReadKey(DicParam, "teamBuffIDs", nTeamBuffIDs);
    // Only the keys in this chain are required. The optional ones are read above it, where a
    // missing key can't fail the block.
    return ReadKey(DicParam, "duration", nDuration) &&
           ReadKey(DicParam, "minSpeed", nMinSpeed, Limits::percentChange) &&
           ReadKey(DicParam, "maxSpeed", nMaxSpeed, Limits::percentChange) &&
           ReadKey(DicParam, "minMoveSpeed", nMinMoveSpeed, Limits::speed) &&
           ReadKey(DicParam, "maxMoveSpeed", nMaxMoveSpeed, Limits::speed);
}

const char* SkillComParam_ConveyorBelt::FindLack(const SkillParams& skill) const {
    const auto* range = skill.GetParam<SkillComParam_Range>();
    // The length must be above 0 because Between divides by it. A missing range block isn't
    // reported here, but makes CreateBullet return an error.
    return range && range->nCircle2Range <= 0 ? "a range2 above 0 in the range block" : nullptr;
}

SkillComResult ObjComBulletConveyorBelt::CreateBullet(const SkillComParam_ConveyorBelt& param,
                                                      const BulletCreator& creator) {
    SObjComBulletConveyorBeltInit init;
    // The bullet keeps this pointer for its whole life, so the settings must outlive it. The range
    // block is needed only during Create.
    init.param = &param;
    init.range = ExpectParam<SkillComParam_Range>(creator.com);
    if (!init.range) return SkillComResult::Error;
    creator.BulletInit(init);
    const bool isAway = creator.com.mOwner->mComCamp->mTeam == TeamType::Away;
    // Turning the direction round swaps left and right and so reverses the belt. The strip lies
    // evenly about its centre and covers the same ground.
    const KyVector2 dir = isAway ? creator.input.dir.back() : creator.input.dir;
    creator.com.Match().CreateBullet<ObjComBulletConveyorBelt>(creator.input.pos, dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletConveyorBelt::Create(const SObjComBulletConveyorBeltInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_nWidth = init.range->nCircle2Range;
    const ObjComBase& base = *mOwner->mComBase;
    m_StartPos = base.mPosition + base.mDirection.left() * (m_nWidth / 2);
    m_EndPos = base.mPosition + base.mDirection.right() * (m_nWidth / 2);
    m_Dir = G::GetDir(m_StartPos, m_EndPos);

    const auto strip = std::make_shared<BulletCollisionConveyorBelt>();
    // The strip's width is the length of the belt, because the belt runs across the bullet's
    // direction. The "width" of the range block becomes its height.
    strip->nWidth = m_nWidth;
    strip->nHeight = init.range->nRectWidth;
    strip->mScanType = m_Param->nTargetType;
    // Both callbacks hold a bare pointer to this bullet, so they must not be called once it is
    // gone. OnDelete marks the strip invalid.
    strip->ObjEnterCallback = [this](uint32_t nID) { ObjEnterOrExit(nID, true); };
    strip->ObjExitCallback = [this](uint32_t nID) { ObjEnterOrExit(nID, false); };
    PutZone(strip, base.mPosition, base.mDirection);
    return true;
}

void ObjComBulletConveyorBelt::ObjEnterOrExit(uint32_t nID, bool bEnter) {
    const Obj* obj = Objects().Get(nID);
    if (!obj) return;
    if (obj->mType == ObjType::Ball) {
        // Erasing first keeps a ball from being listed twice if it enters again.
        std::erase(m_nBallList, nID);
        if (bEnter && m_Param->nBallMoveSpeed > 0) m_nBallList.push_back(nID);
        return;
    }
    const auto rider = std::ranges::find(m_TargetList, nID, &Rider::nID);
    // A leaver is only marked, because his speed change must still be given back. If he returns
    // before the next update, the mark is cleared and he keeps his entry.
    if (rider != m_TargetList.end())
        rider->hasLeft = !bEnter;
    else if (bEnter)
        m_TargetList.emplace_back().nID = nID;
}

bool ObjComBulletConveyorBelt::InnerUpdate(uint32_t nDeltaTime) {
    m_LifeTimer += nDeltaTime;
    // The cast turns a negative duration into a huge one: -1 becomes 4294967295, which the timer
    // can't exceed.
    if (m_LifeTimer > static_cast<uint32_t>(m_Param->nDuration)) {
        ResetObjSpeed();
        mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
        return false;
    }
    DropLeavers();
    for (Rider& rider : m_TargetList) {
        // Without this the changes would pile up, 20 percent in one tick and another 20 in the
        // next. It comes before the check for life, so a dead hero loses his change too.
        rider.speedChange.GiveBack();
        Obj* hero = Objects().Get(rider.nID);
        if (hero && hero->mComProp->IsAlive()) ActOn(*hero, rider.speedChange, nDeltaTime);
    }
    CarryBalls(nDeltaTime);
    return true;
}

void ObjComBulletConveyorBelt::DropLeavers() {
    // Must come before the erasure, which destroys the record of what he holds.
    for (Rider& rider : m_TargetList)
        if (rider.hasLeft) rider.speedChange.GiveBack();
    std::erase_if(m_TargetList, [](const Rider& rider) { return rider.hasLeft; });
}

void ObjComBulletConveyorBelt::ActOn(Obj& hero, Holdings& speedChange, uint32_t nDeltaTime) const {
    const ObjComBase& base = *hero.mComBase;
    const int64_t facing = MathUtil::dot(base.mDirection, m_Dir);
    const KyVector2 onAxis = MathUtil::nearestPOnLine(m_StartPos, m_EndPos, base.mPosition);
    // fromStart is measured along the axis, so a hero's distance to its side doesn't matter. The
    // cap keeps Between from going past its upper value, and m_nWidth - fromStart from falling
    // below 0.
    const int32_t fromStart = std::min(G::Distance(m_StartPos, onAxis), m_nWidth);
    const bool isEnemy = hero.mComCamp->IsEnemy(m_nCamp);

    if (isEnemy && facing < 0) GiveBuffs(hero, m_Param->nEnemyBuffIDs, m_nCreatorID);
    if (const int32_t nPercent = SpeedChange(isEnemy, facing, fromStart); nPercent != 0)
        speedChange.Percent(hero, ObjPropID::MoveSpeed, nPercent);
    if (!isEnemy) GiveBuffs(hero, m_Param->nTeamBuffIDs, m_nCreatorID);
    // A hero who walks at a slant isn't pushed; he only gets the change of speed above.
    if (hero.mComMove && (facing == 0 || !hero.mComAI->mIsMoving()))
        hero.mComMove->BeConveyorBelt(m_Dir, nDeltaTime,
                                      Between(m_Param->nMinMoveSpeed, m_Param->nMaxMoveSpeed, fromStart));
}

// The percent that the belt adds to a hero's speed. facing is above 0 if he faces along the belt.
int32_t ObjComBulletConveyorBelt::SpeedChange(bool isEnemy, int64_t facing, int32_t fromStart) const {
    if (facing > 0 && (isEnemy ? m_Param->bAddSpeedForEnemy : m_Param->bAddSpeedForTeam))
        return Between(m_Param->nMinSpeed, m_Param->nMaxSpeed, fromStart);
    if (facing < 0 && (isEnemy ? m_Param->bSubSpeedForEnemy : m_Param->bSubSpeedForTeam))
        return -Between(m_Param->nMinSpeed, m_Param->nMaxSpeed, m_nWidth - fromStart);
    return 0;
}

// Goes from least to most, rounded up, as way goes from 0 to the length of the belt.
int32_t ObjComBulletConveyorBelt::Between(int32_t least, int32_t most, int32_t way) const {
    // From 10 to 15 on a length of 6000, a way of 1000 adds 0.83, which is rounded up to 1 and
    // gives 11.
    return least + CeilToInt(static_cast<float>(most - least) * static_cast<float>(way) / static_cast<float>(m_nWidth));
}

void ObjComBulletConveyorBelt::CarryBalls(uint32_t nDeltaTime) const {
    for (const uint32_t nID : m_nBallList) {
        const Obj* ball = Objects().Get(nID);
        // A rolling ball stays in the list and is carried once it comes to rest on the belt.
        if (ball && !ball->mComAI->mIsBallMoving())
            ball->mComBall->ControlMove(m_Dir, m_Param->nBallMoveSpeed, nDeltaTime, true);
    }
}

void ObjComBulletConveyorBelt::ResetObjSpeed() {
    for (Rider& rider : m_TargetList)
        rider.speedChange.GiveBack();
}

void ObjComBulletConveyorBelt::OnDelete() {
    // Needed for a belt that is deleted before its time is up. After a normal end it runs a second
    // time, so GiveBack must bear being repeated.
    ResetObjSpeed();
    EndShapes();
}

// m_Param stays out, since the belt only reads these settings.
void ObjComBulletConveyorBelt::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_TargetList, m_nBallList, m_LifeTimer, m_StartPos, m_EndPos, m_Dir, m_nWidth);
}

}  // namespace VoWorld
