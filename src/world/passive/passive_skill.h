#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/events/event.h"
#include "base/math/state_digest.h"
#include "scheme/play/passive_skills.h"
#include "world/object/obj.h"

namespace VoWorld {

// What makes a passive skill run (events.h). It has no state, so the record that the table reads serves every hero.
class PassiveSkillEvent : public PassiveSkillParam {
public:
    virtual EventKey Key(const Obj& hero) const = 0;  // the event of the match to subscribe to
    virtual bool Concerns(const Obj& /*hero*/, const IEventContext* /*context*/) const { return true; }
};

// A question about the hero (conditions.h). Like an event, it is the table's own record.
class PassiveSkillCondition : public PassiveSkillParam {
public:
    virtual bool Check(const Obj& hero) const = 0;
};

// What a passive skill does (actions/). Each hero has his own, and mOwner is that hero.
class PassiveSkillAction : public PartOfObj, public StateHolder {
public:
    virtual ~PassiveSkillAction() = default;

    virtual void Init() {}
    // Called whenever the skill runs, even if its conditions don't hold: then bStop is true, and each kind says what
    // that means. nDeltaTime is the length of the tick, or 0 when an event runs the skill.
    virtual void OnExecute(uint32_t /*nDeltaTime*/, bool /*bStop*/) {}
    // Called when the hero dies and when play restarts. His properties, buffs and skills have been reset by then, so
    // the action forgets what it did to them.
    virtual void Reset() {}
    virtual void OnDelete() {}
};

// An action that reads its settings from a Record.
template <class Record>
class PassiveSkillActionWith : public PassiveSkillAction {
public:
    using ParamRecord = Record;

    explicit PassiveSkillActionWith(const Record& param) : m_param(param) {}

protected:
    const Record& Param() const { return m_param; }

private:
    const Record& m_param;
};

// A rule that a hero carries for the whole match. Its row has at most one event, any number of conditions, and one or
// more actions. Without an event it runs in every tick in which the hero is alive. With one it runs only when that
// event is handed out, whether he is alive or not. To run is to check the conditions and call every action.
class PassiveSkill final : public IEventSink {
public:
    bool Init(uint32_t nPassiveSkillID, Obj& hero);  // logs an error and returns false for a row that makes no skill
    void Update(uint32_t nDeltaTime);
    void Reset();
    void OnDelete();
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, m_scp, m_ActionList); }

private:
    const char* Build();
    void OnExecute(uint32_t nDeltaTime);
    bool CheckCondition() const;

    Obj* m_hero = nullptr;
    const SScpPassiveSkill* m_scp = nullptr;
    const PassiveSkillEvent* m_Event = nullptr;
    std::vector<std::unique_ptr<PassiveSkillAction>> m_ActionList;
    std::vector<const PassiveSkillCondition*> m_ConditionList;
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
