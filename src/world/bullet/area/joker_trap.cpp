/*
 * Lays a trap that waits to be touched instead of looking for targets. Create puts a collision
 * circle that calls back to this object, makes room among the caster's traps and joins the shared
 * trap list. InnerUpdate arms the trap, and OnObjHit ends it and strikes whoever touched it. The
 * list holds plain pointers, so OnDelete must take the trap off again.
 */
#include "world/bullet/area/joker_trap.h"

#include <algorithm>
#include <memory>

#include "scheme/play/limits.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_JokerTrap::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "radius", nRadius, Limits::distance);
    ReadKey(DicParam, "max", nMaxCount);
    ReadKey(DicParam, "cd", nCD);
    ReadKey(DicParam, "changeWaitTime", nChangeFXWaitTime);
    ReadKey(DicParam, "changeFXID", nChangeFXID);
    return true;
}

SkillComResult ObjComBulletJokerTrap::CreateBullet(const SkillComParam_JokerTrap& param, const BulletCreator& creator) {
    SObjComBulletJokerTrapInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nRadius = param.nRadius;
    creator.com.Match().CreateBullet<ObjComBulletJokerTrap>(creator.input.pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletJokerTrap::Create(const SObjComBulletJokerTrapInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    const auto trigger = std::make_shared<CollisionCircle>();
    trigger->mOnHitCallback = this;
    trigger->mPos = mOwner->mComBase->mPosition;
    trigger->mRadius = m_Param->nRadius;
    trigger->mCamp = m_nCamp;
    trigger->mFindEnemy = true;
    PutShape(trigger);
    // This must come before the trap joins the list, or it would count itself. With a maximum of 3
    // and three traps lying, the oldest ends and the new one makes three again.
    MakeRoom();
    Objects().mBulletLists.traps.push_back(mOwner);
    return true;
}

void ObjComBulletJokerTrap::MakeRoom() const {
    const std::vector<Obj*>& traps = Objects().mBulletLists.traps;
    // New traps join at the back, so the first match is the caster's oldest.
    const auto oldest = std::ranges::find(traps, m_nCreatorID, &Obj::mCreateID);
    if (oldest == traps.end() || std::ranges::count(traps, m_nCreatorID, &Obj::mCreateID) < m_Param->nMaxCount) return;
    (*oldest)->GetCom<ObjComBulletJokerTrap>()->End();
    (*oldest)->FireView(VoEventType::ViewEnd);
}

void ObjComBulletJokerTrap::End() {
    EndShapes();
    mOwner->mInvalid = true;
}

bool ObjComBulletJokerTrap::InnerUpdate(uint32_t nDeltaTime) {
    // An armed trap returns early, so BulletCooldown is fired only once.
    if (m_bActive) return true;
    m_nPassTime += nDeltaTime;
    m_bActive = m_nPassTime >= m_Param->nCD;
    if (m_bActive) mOwner->FireView(VoEventType::BulletCooldown);
    return true;
}

bool ObjComBulletJokerTrap::OnObjHit(MoveStep& step) {
    // A touch before the trap is armed neither strikes nor uses it up.
    if (!m_bActive) return false;
    // The trap is out of play before the strike takes effect.
    End();
    Strike(step.obj);
    return false;
}

void ObjComBulletJokerTrap::OnDelete() {
    // This also covers a trap that is deleted without having passed through End.
    EndShapes();
    std::erase(Objects().mBulletLists.traps, mOwner);
}

}  // namespace VoWorld
