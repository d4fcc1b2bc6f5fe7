#pragma once

#include "world/buff/loop_buff.h"

namespace VoWorld {

struct SBuffBallControlInit : BuffParam {
    bool Init(const Dictionary& Params) override;

    int32_t nRange = 0;
    int32_t nSpeed = 0;
    int32_t nEnergy = 0;
    std::vector<uint32_t> nTeamPickupBuff;
    std::vector<uint32_t> nEnemyPickupBuff;
};

// Lets its owner steer the ball that he holds from a distance, for the row's nTimeLength. The ball starts at "speed"
// and gets slower on the way to "range", where it stops. Meanwhile he gains "energy" more energy a second (optional).
//
// It ends early when the ball scores or is picked up, or his skills are forbidden. A team-mate who picks it up gets the
// "teamPickupBuffIDs", and so does the owner; an enemy gets the "enemyPickupBuffIDs" (both optional, joined by -). The
// row's effect Keep is drawn as a line from the owner to the ball.
class BuffBallControl final : public LoopBuffWith<SBuffBallControlInit>, public IEventSink {
public:
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_Ball, m_nSteerTime, m_hasRewarded); }

private:
    bool Init() override { return true; }
    bool OnUpdate(uint32_t /*nDeltaTime*/) override { return true; }  // OnLoop starts and times it
    bool Start() override;
    void Undo() override;
    void End(bool bSelf) override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;
    void RewardPickUp(Obj* picker);
    void FollowWithCamera(bool bEnter) const;

    Obj* m_Ball = nullptr;
    int64_t m_nSteerTime = 0;
    bool m_hasRewarded = false;
};

}  // namespace VoWorld
