/*
 * Runs a bullet through three stages: it flies to the aimed point, catches enemies there, and then
 * trails its caster while it drags the captives along. InnerUpdate drives the stages through
 * m_MoveType. Catch fills m_DragObjList, whose entries hold an enemy's ID and the flags set on
 * him. Those flags have to be given back: DragObj does so for captives who die or vanish, and
 * OnDelete for those still held when the bullet ends.
 */
#include "world/bullet/area/lock_in_range.h"

#include <utility>

#include "base/events/view_records.h"
#include "scheme/play/limits.h"
#include "world/control/ai_component.h"
#include "world/hero/damage.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_BulletLockInRange::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "flySpeed", nFlySpeed, Limits::speed);
    ReadKey(DicParam, "dragSpeed", nDragSpeed, Limits::speed);
    ReadKey(DicParam, "dragDmg", nDragDamage);
    ReadKey(DicParam, "subSkillCD", nSubSkillCD);
    ReadKey(DicParam, "buffIDs", nBuffIDs);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "lineFXID", nLineFXID);
    ReadKey(DicParam, "ringFXID", nRingFXID);
    ReadKey(DicParam, "groundFXID", nGroundFXID);
    return true;
}

SkillComResult ObjComBulletLockInRange::CreateBullet(const SkillComParam_BulletLockInRange& param,
                                                     const BulletCreator& creator) {
    SObjComBulletLockInRangeInit init;
    init.param = &param;
    init.range = ExpectParam<SkillComParam_Range>(creator.com);
    // Catch and Trail read the range block unchecked, so no bullet is made without it.
    if (!init.range) return SkillComResult::Error;
    creator.BulletInit(init);
    init.nLineFXID = creator.FXID(param.nLineFXID);
    init.nRingFXID = creator.FXID(param.nRingFXID);
    init.nGroundFXID = creator.FXID(param.nGroundFXID);
    init.mTargetPos = creator.input.pos;
    creator.FireFromCaster<ObjComBulletLockInRange>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletLockInRange::Create(const SObjComBulletLockInRangeInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_Range = init.range;
    m_TargetPos = init.mTargetPos;
    return true;
}

bool ObjComBulletLockInRange::InnerUpdate(uint32_t nDeltaTime) {
    m_nPassTime += nDeltaTime;
    Obj* creator = Creator();
    // This is tested before each stage, so the flight uses up the duration too: of 3000, a flight
    // of 800 leaves about 2200 for the rest. It also keeps the stages below from using a caster
    // who is gone.
    if (m_nPassTime >= m_Param->nDuration || !creator || creator->mComProp->IsDead()) return false;
    switch (m_MoveType) {
        case EMoveType::Forward:
            if (FlyTo(m_TargetPos, m_Param->nFlySpeed, nDeltaTime)) m_MoveType = EMoveType::Delay;
            mOwner->mComBase->UpdatePosition();
            break;
        // The catch takes place in the update after the arrival. If it finds nobody, the stage
        // still changes to Drag, and the next update ends the bullet on the empty list.
        case EMoveType::Delay:
            Catch(*creator);
            m_MoveType = EMoveType::Drag;
            break;
        case EMoveType::Drag:
            // The bullet moves first, so that the captives are pulled toward its new place. When
            // DragObj lets the last one go, the bullet lasts until the next update finds the list
            // empty.
            Trail(*creator, nDeltaTime);
            if (m_DragObjList.empty()) return false;
            DragObj(nDeltaTime);
            break;
    }
    return true;
}

void ObjComBulletLockInRange::Catch(Obj& creator) {
    SBulletLockInRangeContext caught{.bAdd = true};
    for (Obj* enemy : EnemiesAround(m_Range->nCircle2Range, m_Range->nCount)) {
        caught.nTargetIDs.push_back(enemy->mID);
        Captive& captive = m_DragObjList.emplace_back();
        captive.nID = enemy->mID;
        captive.held.Flag(*enemy, ObjFlagID::MoveForbidden);
        captive.held.Flag(*enemy, ObjFlagID::SkillForbidden);
        enemy->mComAI->mActionManager.ClearAction(AIActionID::Skill);
        // This is inside the loop, so the reduction adds up: with 1000 and three captives, the
        // caster gets 3000 off.
        creator.mComSkill->ReduceCD(SkillType::ActorSkill, m_Param->nSubSkillCD);
        GiveBuffs(*enemy, m_Param->nBuffIDs, m_nCreatorID);
    }
    // The event is fired even if the catch is empty.
    mOwner->FireView(VoEventType::BulletLockInRange, std::move(caught));
}

void ObjComBulletLockInRange::Trail(const Obj& creator, uint32_t nDeltaTime) {
    const KyVector2 creatorPos = creator.mComBase->mPosition;
    // The bullet stands still while the caster is within range, and heads for him only once he is
    // farther away. It therefore keeps its distance instead of sitting on him.
    if (G::Distance(creatorPos, mOwner->mComBase->mPosition) <= m_Range->nNormalRange) return;
    FlyTo(creatorPos, m_Param->nDragSpeed, nDeltaTime);
    mOwner->mComBase->UpdatePosition();
}

void ObjComBulletLockInRange::DragObj(uint32_t nDeltaTime) {
    SBulletLockInRangeContext released{.bAdd = false};
    // The walk goes backward because entries are erased on the way. If the second of three is
    // erased, the third moves into its place, but that one has already been handled, and the walk
    // goes on with the first.
    for (size_t index = m_DragObjList.size(); index-- > 0;) {
        Captive& captive = m_DragObjList[index];
        Obj* hero = Objects().Get(captive.nID);
        if (hero && hero->mComProp->IsAlive()) {
            PullBack(*hero, nDeltaTime);
            continue;
        }
        released.nTargetIDs.push_back(captive.nID);
        // The flags are given back while the entry still exists, since the erase below makes the
        // reference useless.
        captive.held.GiveBack();
        m_DragObjList.erase(m_DragObjList.begin() + static_cast<ptrdiff_t>(index));
    }
    if (!released.nTargetIDs.empty()) mOwner->FireView(VoEventType::BulletLockInRange, std::move(released));
}

void ObjComBulletLockInRange::PullBack(Obj& captive, uint32_t nDeltaTime) const {
    constexpr int32_t ringRadius = 2 * G::UNIT;
    const KyVector2 middle = mOwner->mComBase->mPosition;
    const KyVector2 pos = captive.mComBase->mPosition;
    if (G::Distance(pos, middle) <= ringRadius) return;
    if (captive.mComMove) captive.mComMove->BeConveyorBelt(G::GetDir(pos, middle), nDeltaTime, m_Param->nDragSpeed);
    // Damage depends only on the distance, so a captive without a movement component is hurt
    // although he is not moved. It is dealt per update and not scaled by nDeltaTime: with 10, five
    // updates outside the ring pass 10 to Hit five times.
    if (m_Param->nDragDamage <= 0) return;
    BuffSkillDamage::Hit(
        captive, {.nCreatorID = m_nCreatorID, .nDamageType = SkillDamageType::Skill, .nDamage = m_Param->nDragDamage});
}

void ObjComBulletLockInRange::OnDelete() {
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    // Captives are still held here when the time runs out or the caster dies.
    for (Captive& captive : m_DragObjList)
        captive.held.GiveBack();
}

void ObjComBulletLockInRange::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_TargetPos, m_nPassTime, m_MoveType, m_DragObjList);
}

}  // namespace VoWorld
