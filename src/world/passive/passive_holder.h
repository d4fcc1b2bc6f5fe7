#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/math/state_digest.h"
#include "world/object/obj.h"
#include "world/passive/passive_skill.h"

namespace VoWorld {

struct SObjComPassiveSkillInit {
    uint32_t nPassiveSkillID = 0;
};

// The passive skills of a hero: those that the row nPassiveSkillID of the table PassiveSkillLevel lists.
class ObjComPassiveSkill : public ObjComOf<ObjComType::PassiveSkill, SObjComPassiveSkillInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComPassiveSkillInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_PassiveSkillList); }

private:
    std::vector<std::unique_ptr<PassiveSkill>> m_PassiveSkillList;
};

}  // namespace VoWorld
