/*
 * Turns a row of the table into a rule that runs for one hero. Init has Build make the row's parts
 * and then subscribes to the event, if there is one. From then on either Update or OnEventExecute
 * leads to OnExecute, which checks the conditions and calls the actions in the row's order. The
 * actions belong to this skill, while the event and conditions are borrowed from the table.
 */
#include "world/passive/passive_skill.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "world/passive/kinds.h"

namespace VoWorld {

bool PassiveSkill::Init(uint32_t nPassiveSkillID, Obj& hero) {
    // Set before Build, which hands the hero to each action.
    m_hero = &hero;
    m_scp = hero.Match().Scp<SchemePassiveSkill>().Get(nPassiveSkillID);
    if (const char* fault = Build()) {
        TRACE::LogError("ObjComPassiveSkill::Create {0}，被动技能ID为:{1}", fault, nPassiveSkillID);
        return false;
    }
    if (!m_Event) return true;
    const EventKey key = m_Event->Key(hero);
    m_subscriptions.Add(hero.Events(), this, key.nEventID, key.nSrcType, key.nSrcID);
    return true;
}

// Makes the actions, the event and the conditions of the row. Returns what is wrong with it, or null.
const char* PassiveSkill::Build() {
    if (!m_scp) return "加载被动技能配置失败";
    if (m_scp->mAction.empty()) return "被动技能配置有误，必须配置一个行为";
    for (const auto& param : m_scp->mAction) {
        std::unique_ptr<PassiveSkillAction> action = NewPassiveSkillAction(*param);
        if (!action) return "创建被动行为失败";
        // The owner must be known before Init, since an action may already change his properties
        // there, as Water does.
        action->mOwner = m_hero;
        action->Init();
        m_ActionList.push_back(std::move(action));
    }
    if (!m_scp->mEvent.empty()) {
        // Only the first event of the row is used.
        m_Event = dynamic_cast<const PassiveSkillEvent*>(m_scp->mEvent.front().get());
        if (!m_Event) return "创建触发事件失败";
    }
    for (const auto& param : m_scp->mCondition) {
        const auto* condition = dynamic_cast<const PassiveSkillCondition*>(param.get());
        if (!condition) return "创建触发条件失败";
        m_ConditionList.push_back(condition);
    }
    return nullptr;
}

void PassiveSkill::Update(uint32_t nDeltaTime) {
    if (!m_Event) OnExecute(nDeltaTime);
}

bool PassiveSkill::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    // No time passes for an event, so actions that add up nDeltaTime don't advance here.
    if (m_Event->Concerns(*m_hero, context)) OnExecute(0);
    return true;
}

void PassiveSkill::OnExecute(uint32_t nDeltaTime) {
    // Found once before the first action, so an action that changes the hero can't alter bStop for
    // the next. Without conditions all_of is true and bStop is false.
    const bool bStop = !CheckCondition();
    for (const auto& action : m_ActionList)
        action->OnExecute(nDeltaTime, bStop);
}

bool PassiveSkill::CheckCondition() const {
    return std::ranges::all_of(m_ConditionList, [this](const auto* condition) { return condition->Check(*m_hero); });
}

void PassiveSkill::Reset() {
    for (const auto& action : m_ActionList)
        action->Reset();
}

void PassiveSkill::OnDelete() {
    // Ends the subscriptions first, so that no event can run actions that have already been taken
    // down.
    m_subscriptions.Clear();
    for (const auto& action : m_ActionList)
        action->OnDelete();
}

}  // namespace VoWorld
