#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <vector>

#include "world/bullet/bullet.h"
#include "world/object/obj.h"
#include "world/pitch/shapes.h"
#include "world/pitch/walls.h"

namespace VoWorld {

// A goal: the body that blocks heroes, the sides that balls bounce off, and the zone in which they score. Only a ball
// of the other camp gets through the mouth, so there are no own goals.
class CollisionGoal : public Collision {
public:
    // open has one number per side (front, back, left, right): 0 for the mouth.
    void Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, uint32_t camp, std::vector<int32_t> open,
              GroundManager* ground);
    bool OnObjCheck(MoveStep& step) override;

    // Whether the ball is where the border of the pitch has to let it through.
    bool CheckBallInGoalOrSide(const MoveStep& step) const;
    // Whether a shot along dir, by a hero who faces roleDir, gets in.
    bool GoalRecast(int32_t nMaxDis, KyVector2 dir, KyVector2 roleDir, KyVector2 pos, int32_t nRadius,
                    bool bParabolaShoot) const;
    void AddTo(StateDigest& state) const override;

    std::vector<int32_t> m_open;
    KyVector2 mPosition;  // just inside the mouth
    KyVector2 mDir;
    uint32_t nCamp = 0;        // whose goal it is: the others score here
    KyVector2 mDoorLeftPoint;  // the posts
    KyVector2 mDoorRightPoint;
    KyVector2 mShootLeftPoint;  // shots are aimed between these two points
    KyVector2 mShootRightPoint;

private:
    void ShowGoal(const ObjComBall& ball) const;
    void CreateCube(size_t index, KyVector2 pos, KyVector2 dir, int32_t width);  // makes one side wall

    std::array<std::optional<CollisionWallBlock>, 4> m_SideCollider;
    std::array<std::optional<ColliderCheck_Rect>, 4> m_Side;
    std::optional<ColliderCheck_Rect> m_Center;
    CollisionWallBlock m_CenterCollider;
};

struct SObjComSceneGoalInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    std::vector<int32_t> bOpen;
};

// A goal as an object of the pitch.
class ObjComGoal : public ObjComOf<ObjComType::Goal, SObjComSceneGoalInit> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComSceneGoalInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_Collision.get()); }

private:
    std::shared_ptr<CollisionGoal> m_Collision;
};

}  // namespace VoWorld
