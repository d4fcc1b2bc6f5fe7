/*
 * A hook runs through phases that InnerUpdate picks from its state: FlyOut until it catches
 * something, finds a wall or reaches its end, a pause after a catch or a wall, then FlyBack or
 * PullCaster. ToBack is the one way out of FlyOut and sets the flags and the speed for what
 * follows. OnBackHome closes the last phase by setting m_bIsDone, which ends both the bullet and
 * the waiting cast. m_TargetPos is first the far end of the flight and later the point in front of
 * the caster.
 */
#include "world/bullet/tethered/hook.h"

#include <algorithm>

#include "base/events/view_records.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_BulletHook::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "forwardspeed", nForwardSpeed, Limits::speed);
    ReadKey(DicParam, "missbackspeed", nMissBackSpeed, Limits::speed);
    ReadKey(DicParam, "dragselfspeed", nDragSelfSpeed, Limits::speed);
    ReadKey(DicParam, "hitbackspeed", nHitBackSpeed, Limits::speed);
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "HitPause", nHitPauseTime);
    ReadKey(DicParam, "range", nRange, Limits::distance);
    ReadKey(DicParam, "offset", nOffset);
    ReadKey(DicParam, "time", nTime);
    ReadKey(DicParam, "hookBall", bHookBall);
    ReadKey(DicParam, "hookBallBuffIDs", nHookBallBuff);
    ReadKey(DicParam, "hookWall", bHookWall);
    ReadKey(DicParam, "hookWallBuffIDs", nHookWallBuff);
    return true;
}

SkillComResult ObjComBulletHook::CreateBullet(const SkillComParam_BulletHook& param, const BulletCreator& creator) {
    SObjComBulletHookInit init;
    init.param = &param;
    init.range = ExpectParam<SkillComParam_Range>(creator.com);
    // Without the skill's range block there is no target type to scan for, so the cast fails
    // before a bullet is made.
    if (!init.range) return SkillComResult::Error;
    creator.BulletInit(init);
    init.nLineResID = creator.FXID(param.nFXInfoID);
    creator.FireFromCaster<ObjComBulletHook>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletHook::Create(const SObjComBulletHookInit& init) {
    m_Param = init.param;
    m_Range = init.range;
    m_CurSpeed = m_Param->nForwardSpeed;
    const ObjComBase& base = *mOwner->mComBase;
    m_TargetPos = base.mPosition + base.mDirection * (m_Param->nTime * m_Param->nForwardSpeed / G::UNIT);
    return ObjComTetheredBullet::Create(init);
}

// A water wall ends a hook by setting mInvalid, and the cast must not go on waiting for it.
SkillComResult ObjComBulletHook::OnLoop(ObjComSkill& /*skill*/, const SkillInput& /*input*/) {
    return m_bIsDone || mOwner->mInvalid ? SkillComResult::OK : SkillComResult::Wait;
}

bool ObjComBulletHook::InnerUpdate(uint32_t nDeltaTime) {
    Obj* caster = Creator();
    if (!caster || caster->mComProp->IsDead()) return false;
    if (IsPausing(nDeltaTime)) return !m_bIsDone;
    // The wall is tested before m_bBack, because ToBack sets m_bBack for a wall as well. The other
    // way round, the hook would fly home and never pull the caster.
    if (m_SlipSelfTargetPoint)
        PullCaster(*caster, nDeltaTime);
    else if (m_bBack)
        FlyBack(*caster, nDeltaTime);
    else
        FlyOut(*caster, nDeltaTime);
    return !m_bIsDone;
}

bool ObjComBulletHook::IsPausing(uint32_t nDeltaTime) {
    if (!m_bHitPause) return false;
    m_nHitPauseTimer += nDeltaTime;
    // The tick that completes the pause already moves: with a pause of 200 and ticks of 66, the
    // hook waits at 66, 132 and 198 and goes on at 264.
    if (m_nHitPauseTimer < m_Param->nHitPauseTime) return true;
    m_bHitPause = false;
    m_bBack = true;
    FirePhase();
    return false;
}

// The hook looks for a catch where it is at the start of the tick, and moves on even in the tick in which it finds one.
void ObjComBulletHook::FlyOut(Obj& caster, uint32_t nDeltaTime) {
    m_nCurTimer += nDeltaTime;
    if (m_nCurTimer >= static_cast<uint32_t>(m_Param->nTime)) {
        ToBack();
        return;
    }
    // A catch goes before a wall, which is looked for only if nothing was caught.
    if (Obj* found = FindCatch()) {
        Capture(*found);
        if (found->mComBall) GiveBuffs(caster, m_Param->nHookBallBuff, m_nCreatorID);
    } else if (m_Param->bHookWall) {
        m_SlipSelfTargetPoint = FindWall(caster);
    }
    const bool isAtEnd = Advance(nDeltaTime);
    if (!m_CaptureObj && !m_SlipSelfTargetPoint) {
        if (!isAtEnd) return;
        // Advance reports the end up to one move early, so the hook is set onto it. With a time of
        // 450 and ticks of 100, the fourth move leaves half a move to go.
        mOwner->mComBase->mPosition = m_TargetPos;
    }
    ToBack();
    if (m_SlipSelfTargetPoint) GiveBuffs(caster, m_Param->nHookWallBuff, m_nCreatorID);
}

void ObjComBulletHook::FlyBack(const Obj& caster, uint32_t nDeltaTime) {
    KyVector2& position = mOwner->mComBase->mPosition;
    // Worked out anew in each tick, because the caster may move or turn while the hook returns.
    m_TargetPos = caster.mComBase->mPosition + caster.mComBase->mDirection * m_Param->nOffset;
    if (m_CaptureObj && !m_CaptureObj->mComBall) {
        // A hero who dies on the way is let go, and the hook comes home empty.
        if (m_CaptureObj->mComProp->IsDead())
            ClearCaptureObjFlag(true);
        else
            m_CaptureObj->mComMove->Drag(G::GetDir(position, m_TargetPos), nDeltaTime, m_CurSpeed);
    }
    // Taken before Advance moves the hook. With an offset of 300 and a way of 50, a hook 200 away
    // is home now, though Advance alone would still say no at 150.
    const bool wasNear = G::IsWithin(m_TargetPos, position, m_Param->nOffset);
    if (!Advance(nDeltaTime) && !wasNear) return;
    position = m_TargetPos;
    OnBackHome();
}

bool ObjComBulletHook::Advance(uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    const int32_t way = Low32(WayLength(m_CurSpeed, nDeltaTime));
    base.mDirection = G::GetDir(base.mPosition, m_TargetPos);
    base.mPosition += base.mDirection * way;
    // This also catches an overshoot: with a way of 100, a hook 160 away stops 60 short and one 40
    // away lands 60 beyond, and both count as there.
    return G::IsWithin(m_TargetPos, base.mPosition, way);
}

void ObjComBulletHook::PullCaster(const Obj& caster, uint32_t nDeltaTime) {
    const KyVector2 wall = *m_SlipSelfTargetPoint;
    const KyVector2& position = caster.mComBase->mPosition;
    // The position is held by reference, so a call after the drag sees where the caster has got
    // to.
    const auto isThere = [&] { return G::IsWithin(wall, position, m_Param->nOffset); };
    // Measured before the drag. With an offset of 100 and a way of 300, a caster 150 from the
    // point ends up 150 beyond it: he isn't there, but he has passed it, so the pull ends.
    const bool passesIt = G::IsWithin(wall, position, WayLength(m_CurSpeed, nDeltaTime));
    const bool hasEnded = isThere() || caster.mComMove->Drag(G::GetDir(position, wall), nDeltaTime, m_CurSpeed);
    // A pull that carries him past the point by more than the offset would swing him to and fro for ever.
    if (hasEnded || (passesIt && !isThere())) OnBackHome();
}

Obj* ObjComBulletHook::FindCatch() {
    const SkillScan scan = m_Param->bHookBall ? SkillScan::CreateRoleAndBallScan(m_Param->nRange, m_Range->nTargetType)
                                              : SkillScan::CreateCircleScan(m_Param->nRange, m_Range->nTargetType);
    // The list outlives the tick, so earlier finds must go before the new scan.
    m_TargetList.clear();
    ScanAt(mOwner->mComBase->mPosition, m_Param->nRange, scan, m_TargetList);
    // The search goes on past a target that can't be caught, so an invincible hero doesn't shield
    // those behind him in the list.
    const auto found = std::ranges::find_if(m_TargetList, [this](const Obj* obj) {
        return obj->mComBall ? obj->mComBall->CanSnatch(m_nCreatorID) : !obj->mComProp->HasFlag(ObjFlagID::Invincible);
    });
    return found == m_TargetList.end() ? nullptr : *found;
}

// The hook of a caster who walks through walls finds only the border.
std::optional<KyVector2> ObjComBulletHook::FindWall(const Obj& caster) const {
    MoveStep step = MoveStep::Of(*mOwner, mOwner->mComBase->mDirection);
    // With the scan range as its radius, the step meets a wall that the hook itself hasn't touched
    // yet.
    step.nRadius = static_cast<int32_t>(m_Param->nRange);
    const bool ignoresWalls = caster.mComProp->HasFlag(ObjFlagID::IgnoreWall);
    const bool isHit = ignoresWalls ? Pitch().mWall->OnObjCheck(step) : Pitch().OnObjCheck(step);
    return isHit ? std::optional(step.position) : std::nullopt;
}

void ObjComBulletHook::ToBack() {
    // A miss turns back at once without a pause. A catch pauses first, and IsPausing sets m_bBack
    // afterwards. A wall sets both flags, and InnerUpdate looks at the pause first.
    m_bBack = !m_CaptureObj;
    m_bHitPause = m_CaptureObj || m_SlipSelfTargetPoint;
    if (m_SlipSelfTargetPoint)
        m_CurSpeed = m_Param->nDragSelfSpeed;
    else
        m_CurSpeed = m_CaptureObj ? m_Param->nHitBackSpeed : m_Param->nMissBackSpeed;
    FirePhase();
}

void ObjComBulletHook::OnBackHome() {
    m_bIsDone = true;
    // The strike comes before the release, while m_CaptureObj still names the hero. A ball is only
    // released.
    if (m_CaptureObj && !m_CaptureObj->mComBall) Execute(m_CaptureObj, *mOwner->mComBase);
    ClearCaptureObjFlag(true);  // a ball that nobody picks up then returns to the centre in time
}

// A miss reports once, as it turns back. A catch or a wall reports twice, at the start of the
// pause and at its end.
void ObjComBulletHook::FirePhase() const {
    const SBulletHookHitViewContext phase{.nID = m_CaptureObj ? m_CaptureObj->mID : 0,
                                          .bSlipSelf = m_SlipSelfTargetPoint.has_value(),
                                          .bStartBack = m_bBack};
    mOwner->FireView(VoEventType::OnHit, phase, true);
}

void ObjComBulletHook::AddTo(StateDigest& state) const {
    // m_TargetList is left out, because FindCatch refills it before each use and nothing carries
    // over in it.
    ADD_FIELDS(state, m_TargetPos, m_CurSpeed, m_nCurTimer, m_nHitPauseTimer, m_bHitPause, m_bBack, m_bIsDone,
               m_SlipSelfTargetPoint);
}

}  // namespace VoWorld
