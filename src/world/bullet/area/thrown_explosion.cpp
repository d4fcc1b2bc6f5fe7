/*
 * Throws a bullet from the caster to a point, lets it wait there and then strikes the enemies
 * around it. CreateBullet settles both the point and the wait, so a target who moves afterwards is
 * not followed. InnerUpdate passes from Move to Delay, and Explode runs once at the end.
 */
#include "world/bullet/area/thrown_explosion.h"

#include <algorithm>

#include "scheme/play/limits.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

KyVector2 PointThrownAt(const BulletCreator& creator) {
    if (const Obj* target = creator.FirstTarget()) return target->mComBase->mPosition;
    // A position of zero counts as not given, and one that comes with a default direction is
    // passed over too; both fall back to the aim.
    if (creator.input.pos != KyVector2::zero && !creator.input.bDefaultDir) return creator.input.pos;
    return creator.PointAimedAt();
}

}  // namespace

bool SkillComParam_BulletTargetPointAOE::Init(const Dictionary& DicParam) {
    if (!ReadKey(DicParam, "speed", nSpeed, Limits::speed)) return false;
    ReadKey(DicParam, "height", nHeight);
    ReadKey(DicParam, "hitBuff", nHitBuff);
    ReadKey(DicParam, "maxLengthDelay", nMaxDelay);
    // The shared keys are read by the base, whose failure also fails this Init.
    return SkillComParam_BulletFollowAOE::Init(DicParam);
}

// The wait grows evenly with the length of the throw. With delays of 200 and 1000, a throw of 3000
// out of 6000 gives 200 + 800 * 3000 / 6000 = 600. Longer throws are held at 1000. The first test
// also keeps the division from meeting a zero length.
uint32_t SkillComParam_BulletTargetPointAOE::DelayOfThrow(int32_t nLength, int32_t nMaxLength) const {
    if (nMaxDelay == 0 || nMaxLength <= 0) return nMinDelay;
    // The span is signed, so a maximum below the minimum shortens the wait with distance instead
    // of wrapping round.
    const int64_t span = int64_t{nMaxDelay} - nMinDelay;
    return static_cast<uint32_t>(nMinDelay + span * std::clamp(nLength, 0, nMaxLength) / nMaxLength);
}

SkillComResult ObjComBulletTargetPointAOE::CreateBullet(const SkillComParam_BulletTargetPointAOE& param,
                                                        const BulletCreator& creator) {
    const KyVector2 start = creator.Caster().mPosition;
    SObjComBulletTargetPointAOEInit init;
    creator.BulletInit(init);
    creator.ExplodeInit(init.nExplodeResID, init.nExplodeAudioID);
    init.param = &param;
    init.nRadius = param.nRadius;
    init.targetPos = PointThrownAt(creator);
    init.nDelay = param.DelayOfThrow(G::Distance(start, init.targetPos), creator.com.mCurRangeInfo().nNormalRange);
    creator.FireFromCaster<ObjComBulletTargetPointAOE>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletTargetPointAOE::Create(const SObjComBulletTargetPointAOEInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_TargetPos = init.targetPos;
    m_nDelay = init.nDelay;
    return true;
}

bool ObjComBulletTargetPointAOE::InnerUpdate(uint32_t nDeltaTime) {
    if (m_Status == EStatus::Move) {
        // The flight does not count toward the delay, which starts in the update after the
        // arrival.
        if (FlyTo(m_TargetPos, m_Param->nSpeed, nDeltaTime)) m_Status = EStatus::Delay;
        return true;
    }
    m_nTimePass += nDeltaTime;
    if (m_nTimePass < m_nDelay) return true;
    Explode();
    return false;
}

void ObjComBulletTargetPointAOE::Explode() {
    const std::vector<Obj*>& targets = EnemiesInBlast(m_Param->nRange, m_Param->bIncludeCreator);
    for (Obj* target : targets)
        Strike(*target);
    const Obj* creator = Creator();
    // The caster gets this buff once, however many enemies were struck, and only if he still
    // exists.
    if (!targets.empty() && m_Param->nHitBuff != 0 && creator)
        creator->mComBuff->AddNew(m_Param->nHitBuff, m_nCreatorID);
    mOwner->FireView(VoEventType::OnHit, nullptr, true);
}

}  // namespace VoWorld
