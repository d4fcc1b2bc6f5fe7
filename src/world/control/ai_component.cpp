#include "world/control/ai_component.h"

#include "scheme/play/guide.h"
#include "scheme/play/passive_skills.h"
#include "scheme/settings/client.h"
#include "world/creation_records.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

bool ObjComAI::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComAIInit*>(ci);
    if (!init || init->nAIType < 0 || init->nAIType >= ObjAIType::Max) return false;
    m_nAIID = init->nAIID;
    m_nAIType = init->nAIType;
    bAI = init->bAI;
    mActionManager.mOwner = mOwner;
    m_nAITrustTime = Scp<SchemeClient>().mScpClient.nAITrustTime;
    auto executor = NewExecutor(m_nAIType);
    if (!executor->Create(*mOwner, *init)) return false;
    m_ExecutorList[m_nAIType] = std::move(executor);
    if (bAI) SetTree(m_nAIID);
    return true;
}

void ObjComAI::SetTree(uint32_t nAIID) {
    SObjComAIInit init;
    init.nAIType = ObjAIType::BT;
    init.nAIID = nAIID;
    init.bAI = true;
    auto tree = NewExecutor(ObjAIType::BT);
    tree->Create(*mOwner, init);
    DropTree();
    m_ExecutorList[ObjAIType::BT] = std::move(tree);
}

void ObjComAI::DropTree() {
    if (auto& tree = m_ExecutorList[ObjAIType::BT]) m_dropped.push_back(std::move(tree));
}

void ObjComAI::Update(uint32_t nDeltaTime) {
    m_dropped.clear();
    if (mOwner->mType == ObjType::Role && mOwner->mComProp) UpdateWindows(nDeltaTime);
    if (mUseAI) {
        for (const auto& executor : m_ExecutorList)
            if (executor) executor->Update(*this, nDeltaTime);
        UpdateAITrust(nDeltaTime);
    }
    mActionManager.Update(nDeltaTime);
}

void ObjComAI::UpdateWindows(uint32_t nDeltaTime) {
    const auto isOpen = [&](uint32_t& time, ObjPropID intervalID) {
        const int32_t interval = mOwner->mComProp->Get(intervalID);
        time += nDeltaTime;
        if (interval >= 0 && int64_t{time} < interval) return false;
        time = 0;
        return true;
    };
    m_bCanRob = isOpen(m_nRobTime, ObjPropID::RobInterval);
    m_bCanIntercept = isOpen(m_nInterceptTime, ObjPropID::InterceptInterval);
    m_bCanPickup = isOpen(m_nPickupTime, ObjPropID::PickupInterval);
}

void ObjComAI::UpdateAITrust(uint32_t nDeltaTime) {
    const LocalPlayer& local = mOwner->mOwnerDungeon->mLocal;
    if (m_bAITrust || bAI || mOwner->mType != ObjType::Role || local.IsGuide || local.IsGuideDungeon) return;
    if (mOwner->mComProp->IsDead()) return;
    m_nIdleTime += nDeltaTime;
    if (m_nIdleTime >= m_nAITrustTime) OnUseAI(true);
}

void ObjComAI::OnUseAI(bool bUse) {
    if (m_nAIID == 0) return;
    m_bAITrust = bUse;
    if (bUse) {
        SetTree(m_nAIID);
        return;
    }
    m_nIdleTime = 0;
    // Who is driven by a tree anyway keeps it.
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

void ObjComAI::Move(bool bStop, const Vector3& dir) {
    OnUseAI(false);
    m_ExecutorList[m_nAIType]->Move(*this, bStop, dir);
}

void ObjComAI::UseSkill(SkillType type, const Vector4& data, bool start) {
    OnUseAI(false);
    if (mOwner->mOwnerDungeon->mObjManager->mUpdateType != ObjUpdateType::All) return;
    m_ExecutorList[m_nAIType]->UseSkill(*this, type, data, start);
}

// Passive skills

bool ObjComPassiveSkill::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComPassiveSkillInit*>(ci);
    if (!init) return false;
    const SScpPassiveSkillLevel* scp = Scp<SchemePassiveSkillLevel>().Get(init->nPassiveSkillID);
    if (!scp || !NewPassiveSkill) return true;
    for (const uint32_t nID : scp->nSkillID)
        if (auto skill = NewPassiveSkill(nID, *this)) m_PassiveSkillList.push_back(std::move(skill));
    return true;
}

void ObjComPassiveSkill::Update(uint32_t nDeltaTime) {
    if (mOwner->mComProp->IsDead()) return;
    for (const auto& skill : m_PassiveSkillList)
        skill->Update(nDeltaTime);
}

void ObjComPassiveSkill::Reset() {
    for (const auto& skill : m_PassiveSkillList)
        skill->Reset();
}

void ObjComPassiveSkill::OnDelete() {
    for (const auto& skill : m_PassiveSkillList)
        skill->OnDelete();
}

// Tips

bool ObjComGuideDungeonTip::Create(const SObjComInit* /*ci*/) {
    if (!NewTip) return true;
    for (const SScpGuideDungeonTip& row : Scp<SchemeGuideDungeonTip>().Get())
        if (auto tip = NewTip(row, *mOwner)) m_GuideDungeonTipList.push_back(std::move(tip));
    return true;
}

void ObjComGuideDungeonTip::Update(uint32_t nDeltaTime) {
    for (const auto& tip : m_GuideDungeonTipList)
        tip->Update(nDeltaTime);
}

}  // namespace VoWorld
