/*
 * Builds the passive skills that one level row gives a hero, and passes ticks, resets and removal
 * on to them in the row's order.
 */
#include "world/passive/passive_holder.h"

#include <utility>

#include "scheme/play/passive_skills.h"
#include "world/object/property.h"

namespace VoWorld {

bool ObjComPassiveSkill::Create(const SObjComPassiveSkillInit& init) {
    const SScpPassiveSkillLevel* scp = Match().Scp<SchemePassiveSkillLevel>().Get(init.nPassiveSkillID);
    if (!scp) return true;
    for (const uint32_t nID : scp->nSkillID) {
        auto skill = std::make_unique<PassiveSkill>();
        // A faulty skill is left out and the others stay. Moving the pointer keeps the skill's
        // address, which Init may have subscribed to events.
        if (skill->Init(nID, *mOwner)) m_PassiveSkillList.push_back(std::move(skill));
    }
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

}  // namespace VoWorld
