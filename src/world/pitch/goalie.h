#pragma once

#include <cstdint>
#include <memory>

#include "world/object/obj.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// A box that moves and pushes heroes and balls aside: a goalie, or a wall that wanders.
class CollisionGoalie : public Collision {
public:
    void Init(uint32_t camp, int32_t width, int32_t height, KyVector2 dir, GroundManager* ground,
              CallbackVoid callback);
    void SetPosition(KyVector2 pos) {
        m_Position = pos;
        SetReach(pos, m_box.Reach());
    }
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, nCamp, m_Position, m_box); }

    CallbackVoid HitBallCallback;  // called when a ball faster than nStopGoalieSpeed hits it
    uint32_t nCamp = 0;

private:
    void Punch(Obj& hero, KyVector2 dir) const;

    KyVector2 m_Position;
    TurnedBox m_box;
};

struct SObjComGoalieInit {
    uint32_t camp = 0;
    KyVector2 sp;
    KyVector2 ep;
};

// Patrols in front of a goal, and is stunned for a while when a fast ball hits it.
class ObjComGoalie : public ObjComOf<ObjComType::Goalie, SObjComGoalieInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComGoalieInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;

    void StopMove();  // starts the stun
    void AddTo(StateDigest& state) const override;

    uint32_t mSpeed = 0;  // of the view's animation
    KyVector2 m_PatrolDir;

private:
    std::shared_ptr<CollisionGoalie> m_Collision;
    bool m_bFireEvent = false;  // the view knows that the patrol has started
    bool m_bStopMove = false;
    uint32_t m_nStopTime = 0;
    KyVector2 m_nPatrolCenter;
    KyVector2 m_PatrolOffset;
    uint32_t m_nPatrolLength = 0;
    uint32_t m_nPatrolSpeed = 0;
    uint32_t m_nGoalieDizzTime = 0;
};

}  // namespace VoWorld
