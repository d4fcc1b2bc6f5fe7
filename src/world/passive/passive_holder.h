#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/math/state_digest.h"
#include "world/object/obj.h"

namespace VoWorld {

class IPassiveSkill : public StateHolder {
public:
    virtual ~IPassiveSkill() = default;
    virtual void Update(uint32_t nDeltaTime) = 0;
    virtual void Reset() = 0;
    virtual void OnDelete() = 0;
};

struct SObjComPassiveSkillInit {
    uint32_t nPassiveSkillID = 0;
};

// The passive skills of a hero.
class ObjComPassiveSkill : public ObjComOf<ObjComType::PassiveSkill, SObjComPassiveSkillInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComPassiveSkillInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;

    // Makes the passive skill of that id, or null. Set once at start-up.
    static inline std::unique_ptr<IPassiveSkill> (*NewPassiveSkill)(uint32_t nID, ObjComPassiveSkill& owner) = nullptr;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_PassiveSkillList); }

private:
    std::vector<std::unique_ptr<IPassiveSkill>> m_PassiveSkillList;
};

}  // namespace VoWorld
