#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "world/scene/skills/scene_skill.h"

// The steps of scene skills, except for the one that fires bullets (bullets.h). What they give has no creator.

namespace VoWorld {

// Finds the targets for the later steps: within "range" of the point (0, 0), which is a corner of the pitch and not its
// centre. "scan" 1 finds the heroes that "targetType" selects, and "scan" 3 finds balls, with "staticball" only those
// at rest. With a "count" above 0 it keeps that many, the nearest to the corner.
class SceneSkillComRange final : public SceneSkillCom {
    using SceneSkillCom::SceneSkillCom;
    bool OnExecute() override;
    void AddTo(StateDigest&) const override {}
};

// Hits each living target with "damage". "dtype" is passed on with the hit, but doesn't change the amount.
class SceneSkillComDamage final : public SceneSkillCom {
    using SceneSkillCom::SceneSkillCom;
    bool OnExecute() override;
    void AddTo(StateDigest&) const override {}
};

// Gives each living target the "buff" of every block of this type. The blocks' other keys don't count here.
class SceneSkillComBuff final : public SceneSkillCom {
    using SceneSkillCom::SceneSkillCom;
    bool OnExecute() override;
    void AddTo(StateDigest&) const override {}
};

// Puts one of the scene objects "ids" on the pitch, drawn by lot. While that object is there, the skill waits. When a
// pick-up that it placed is taken, the skill's interval begins anew.
class SceneSkillComObjCreator final : public SceneSkillCom, public IEventSink {
public:
    explicit SceneSkillComObjCreator(SceneSkill& owner);

private:
    bool OnExecute() override;
    void OnReset() override;
    void GetResID(std::vector<uint32_t>& resIDs) const override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override;

    Obj* m_CurObj = nullptr;  // the one that it placed last
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
