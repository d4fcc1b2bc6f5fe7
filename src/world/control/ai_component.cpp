/*
 * Passes the decisions of a player or a behaviour tree on to the actions of one object. Input goes
 * to the executor in slot m_nAIType, and a tree sits in slot BT beside it or is that executor
 * itself. Update runs the executors before the action manager, so an action that they add is
 * entered in the same tick. Create has to succeed first, because Move and UseSkill use their slot
 * without a check.
 */
#include "world/control/ai_component.h"

#include "scheme/play/ai.h"
#include "scheme/settings/client.h"
#include "world/ai/store.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

bool ObjComAI::Create(const SObjComAIInit& init) {
    m_nAIID = init.nAIID;
    m_nAIType = init.nAIType;
    bAI = init.bAI;
    mActionManager.mOwner = mOwner;
    m_nAITrustTime = Match().mClientScheme->nAITrustTime;
    auto executor = NewExecutor(m_nAIType);
    if (!executor || !executor->Create(*mOwner, init)) return false;
    m_ExecutorList[m_nAIType] = std::move(executor);
    if (bAI && m_nAIID != 0) SetTree(m_nAIID);
    return true;
}

void ObjComAI::SetTree(uint32_t nAIID) {
    SObjComAIInit init;
    init.nAIType = ObjAIType::BT;
    init.nAIID = nAIID;
    init.bAI = true;
    DropTree();
    // A tree leaves the store with the first object that ran it, though others may need it later.
    const BTTree* stored = BTCenter::Instance().GetBT(nAIID);
    if (!stored || !stored->isWhole) Match().Scp<SchemeAI>().LoadAI(nAIID, /*atOnce=*/true);
    auto tree = NewExecutor(ObjAIType::BT);
    // DropTree has emptied the slot, so if Create fails the object goes on without a tree.
    if (tree->Create(*mOwner, init)) m_ExecutorList[ObjAIType::BT] = std::move(tree);
}

void ObjComAI::DropTree() {
    if (auto& tree = m_ExecutorList[ObjAIType::BT]) m_dropped.push_back(std::move(tree));
}

void ObjComAI::Update(uint32_t nDeltaTime) {
    // No executor is running at this point, so the replaced ones can be freed.
    m_dropped.clear();
    if (mOwner->mType == ObjType::Role && mOwner->mComProp) UpdateWindows(nDeltaTime);
    // Without mUseAI the executors and the idle time stand still, but actions already added go on.
    if (mUseAI) {
        for (const auto& executor : m_ExecutorList)
            if (executor) executor->Update(*this, nDeltaTime);
        UpdateAITrust(nDeltaTime);
    }
    mActionManager.Update(nDeltaTime);
}

void ObjComAI::UpdateAITrust(uint32_t nDeltaTime) {
    const LocalPlayer& local = Match().mLocal;
    if (m_bAITrust || bAI || mOwner->mType != ObjType::Role || local.IsGuide || local.IsGuideDungeon) return;
    // Death pauses the idle time without resetting it.
    if (mOwner->mComProp->IsDead()) return;
    m_nIdleTime += nDeltaTime;
    // With a limit of 1000 and ticks of 50, the twentieth idle tick hands the hero over.
    if (m_nIdleTime >= m_nAITrustTime) OnUseAI(true);
}

void ObjComAI::OnUseAI(bool bUse) {
    // Without a tree there is nothing to hand over to, so even the idle time stays as it is.
    if (m_nAIID == 0) return;
    m_bAITrust = bUse;
    if (bUse) {
        SetTree(m_nAIID);
        return;
    }
    m_nIdleTime = 0;
    // An object that its behaviour tree drives for the whole match keeps the tree.
    if (!bAI && m_nAIType != ObjAIType::BT) DropTree();
}

void ObjComAI::GuideResetAI(uint32_t aiID) {
    SetTree(aiID);
}

void ObjComAI::Reset() {
    mActionManager.Reset();
    for (const auto& executor : m_ExecutorList)
        if (executor) executor->Reset();
    mUseAI = true;
}

void ObjComAI::OnDelete() {
    for (const auto& executor : m_ExecutorList)
        if (executor) executor->OnDelete();
}

void ObjComAI::Move(bool bStop, KyVector2 dir) {
    OnUseAI(false);
    m_ExecutorList[m_nAIType]->Move(*this, bStop, dir);
}

void ObjComAI::UseSkill(SkillType type, const SkillAim& aim, bool start) {
    OnUseAI(false);
    // The skill is dropped in this case, but the input has already taken the hero back from the
    // computer.
    if (Objects().mUpdateType != ObjUpdateType::All) return;
    m_ExecutorList[m_nAIType]->UseSkill(*this, type, aim, start);
}

void ObjComAI::AddTo(StateDigest& state) const {
    // m_dropped is left out, as it only keeps replaced executors until the next Update.
    ADD_FIELDS(state, mActionManager, m_ExecutorList, mUseAI, bAI, m_nAIType, m_nAIID, m_bCanRob, m_bCanIntercept,
               m_bCanPickup, m_bAITrust, m_nIdleTime, m_nAITrustTime, m_nRobTime, m_nInterceptTime, m_nPickupTime);
}

}  // namespace VoWorld
