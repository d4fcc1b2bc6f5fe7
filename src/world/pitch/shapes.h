#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "base/game/camps.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

using CallbackVoid = std::function<void()>;
using CallbackWithBool = std::function<void(bool)>;
using CallbackWithUInt = std::function<void(uint32_t)>;

// One step of an object's way over the pitch. What it runs into may correct the position and turn the direction; the
// object itself is moved when all have been asked.
struct MoveStep {
    static MoveStep Of(Obj& obj, KyVector2 dir);  // from where it stands

    Obj& obj;
    int32_t nRadius;
    KyVector2 prePos;
    KyVector2 position;
    KyVector2 dir;
    Vector3 normal;         // of the border, where it ran into that
    bool isPortal = false;  // a portal carried it
};

// Something on the pitch that moving objects meet: an obstacle, a trigger or an area. The pitch holds it, and so does
// who made it, who ends it by mInvalid.
class Collision {
public:
    virtual ~Collision() = default;

    virtual bool Create(GroundManager* mgr, uint32_t serialNumber);
    virtual bool OnObjCheck(MoveStep& /*step*/) { return false; }     // true when the object ran into it
    virtual bool OnPortalCheck(MoveStep& /*step*/) { return false; }  // the same for portals
    void OnObjHit(Obj& obj);   // after the shape moved: puts out who is in its way
    virtual void Release() {}  // the pitch drops it
    // Whether it stands in the way of that team's path finding.
    virtual bool EffectMapGrid(TeamType /*type*/) const { return false; }

    uint32_t mID = 0;
    bool mInvalid = false;  // ends it: the pitch passes it over from now on and drops it with its next update
    GroundManager* mOwner = nullptr;

protected:
    friend GroundManager;

    MatchWorld& Match() const;

    // Objects whose edge is further than this from the place never touch the shape, so that the pitch needn't ask it.
    void SetReach(KyVector2 place, int32_t reach) {
        m_place = place;
        m_reach = reach;
    }

private:
    KyVector2 m_place;
    int32_t m_reach = INT32_MAX / 2;
};

// Who decides what happens when an object comes into a trigger.
class ICollisionHit {
public:
    virtual bool OnObjHit(MoveStep& step) = 0;  // true when he is stopped

protected:
    ~ICollisionHit() = default;
};

// A rectangle around a centre, turned along a facing and grown by 1000 units on every side: what meets it counts as a
// point. Points are given from the centre.
class TurnedBox {
public:
    TurnedBox() = default;
    TurnedBox(int32_t width, int32_t height, KyVector2 facing);  // width goes across the facing, height along it

    // Points further from the centre than half of the longer side and the reach count as outside, which may cut the
    // corners.
    bool Contains(KyVector2 point, int64_t reach = G::UNIT) const;
    int32_t Reach() const { return G::UNIT + m_halfLongest; }
    // Puts a point of the box just outside the nearest edge, and answers the normal of that edge.
    KyVector2 PushOut(KyVector2& point) const;

private:
    std::array<KyVector2, 4> m_corners;  // back left, front left, front right, back right
    std::array<KyVector2, 4> m_normals;  // left, front, right, back
    int32_t m_width = 0;
    int32_t m_height = 0;
    int32_t m_halfLongest = 0;
};

// Whether an object is in an area. The centre may move.
class ColliderCheck {
public:
    virtual ~ColliderCheck() = default;
    virtual bool Check(uint32_t radius, KyVector2 pos) const = 0;

    KyVector2 mPosition;
};

class ColliderCheck_Circle : public ColliderCheck {
public:
    explicit ColliderCheck_Circle(int32_t radius) : m_nRadius(radius) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;

private:
    int64_t m_nRadius;
};

// For points: the radius only widens the first, rough test.
class ColliderCheck_Rect : public ColliderCheck {
public:
    ColliderCheck_Rect(int32_t width, int32_t height, KyVector2 dir) : m_box(width, height, dir) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;

private:
    TurnedBox m_box;
};

// Along the axes of the pitch, not grown, and for points as well.
class ColliderCheck_Grid : public ColliderCheck {
public:
    ColliderCheck_Grid(int32_t width, int32_t height) : m_nWidth(width), m_nHeight(height) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;

private:
    int32_t m_nWidth;
    int32_t m_nHeight;
};

// Tells its owner when a living hero comes in.
class CollisionCircle : public Collision {
public:
    bool OnObjCheck(MoveStep& step) override;

    ICollisionHit* mOnHitCallback = nullptr;
    KyVector2 mPos;
    int32_t mRadius = 0;
    uint32_t mCamp = 0;
    bool mFindEnemy = false;  // enemies of mCamp only; otherwise all but them
};

}  // namespace VoWorld
