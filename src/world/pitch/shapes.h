#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "base/game/camps.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

using CallbackVoid = std::function<void()>;
using CallbackWithBool = std::function<void(bool)>;
using CallbackWithUInt = std::function<void(uint32_t)>;

// One short step of a moving object. A shape that it runs into may correct position and turn dir. The object itself is
// moved only afterwards, by the caller.
struct MoveStep {
    static MoveStep Of(Obj& obj, KyVector2 dir);  // starts where obj stands

    Obj& obj;
    int32_t nRadius;
    KyVector2 prePos;
    KyVector2 position;
    KyVector2 dir;
    Vector3 normal;         // the border's normal, if the step bounced off the border
    bool isPortal = false;  // a portal carried it
};

// A shape on the pitch that moving objects meet: an obstacle, a trigger or an area. The pitch and the shape's maker
// share it, and the maker ends it by setting mInvalid.
class Collision : public StateHolder {
public:
    virtual ~Collision() = default;

    virtual bool Create(GroundManager* mgr, uint32_t serialNumber);
    virtual bool OnObjCheck(MoveStep& /*step*/) { return false; }     // true when the object ran into it
    virtual bool OnPortalCheck(MoveStep& /*step*/) { return false; }  // the same for portals
    void OnObjHit(Obj& obj);   // call it after moving the shape: pushes obj out of it
    virtual void Release() {}  // called when the pitch drops it
    // A wall may stand across the border, so the pitch sees to it that it pushes nothing over the border.
    virtual bool IsWall() const { return false; }
    // Whether it stands in the way of that team's path finding.
    virtual bool EffectMapGrid(TeamType /*type*/) const { return false; }
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mID, mInvalid, m_place, m_reach); }

    uint32_t mID = 0;
    bool mInvalid = false;  // ends it: the pitch passes it over from now on and drops it with its next update
    GroundManager* mOwner = nullptr;

protected:
    friend GroundManager;

    MatchWorld& Match() const;
    LSEventEngine& Events() const;

    // Objects whose edge is further than this from the place never touch the shape, so that the pitch needn't ask it.
    void SetReach(KyVector2 place, int32_t reach) {
        m_place = place;
        m_reach = reach;
    }

private:
    KyVector2 m_place;
    int32_t m_reach = INT32_MAX / 2;
};

// Decides what happens when an object touches a trigger.
class ICollisionHit {
public:
    virtual bool OnObjHit(MoveStep& step) = 0;  // returns true to stop the object

protected:
    ~ICollisionHit() = default;
};

// A rectangle around a centre, turned along a facing. It is grown by 1000 units on every side, which stands in for the
// radius of the objects that are tested against it as points. Points are relative to the centre.
class TurnedBox {
public:
    TurnedBox() = default;
    TurnedBox(int32_t width, int32_t height, KyVector2 facing);  // width goes across the facing, height along it

    // A point whose distance from the centre exceeds half the longer side plus reach counts as outside, which may cut
    // off the corners.
    bool Contains(KyVector2 point, int64_t reach = G::UNIT) const;
    int32_t Reach() const { return G::UNIT + m_halfLongest; }
    // Moves a point from inside the box to just outside the nearest edge, and returns the normal of that edge.
    KyVector2 PushOut(KyVector2& point) const;
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, m_corners, m_normals, m_width, m_height, m_halfLongest); }

private:
    std::array<KyVector2, 4> m_corners;  // back left, front left, front right, back right
    std::array<KyVector2, 4> m_normals;  // left, front, right, back
    int32_t m_width = 0;
    int32_t m_height = 0;
    int32_t m_halfLongest = 0;
};

// Whether an object is in an area. The centre may move.
class ColliderCheck : public StateHolder {
public:
    virtual ~ColliderCheck() = default;
    virtual bool Check(uint32_t radius, KyVector2 pos) const = 0;
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mPosition); }

    KyVector2 mPosition;
};

class ColliderCheck_Circle : public ColliderCheck {
public:
    explicit ColliderCheck_Circle(int32_t radius) : m_nRadius(radius) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nRadius); }

private:
    int64_t m_nRadius;
};

// Tests only the object's centre against a TurnedBox. The object's radius just widens the rough test by distance.
class ColliderCheck_Rect : public ColliderCheck {
public:
    ColliderCheck_Rect(int32_t width, int32_t height, KyVector2 dir) : m_box(width, height, dir) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_box); }

private:
    TurnedBox m_box;
};

// A rectangle along the axes of the pitch. It is not grown, and tests only the object's centre.
class ColliderCheck_Grid : public ColliderCheck {
public:
    ColliderCheck_Grid(int32_t width, int32_t height) : m_nWidth(width), m_nHeight(height) {}
    bool Check(uint32_t radius, KyVector2 pos) const override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nWidth, m_nHeight); }

private:
    int32_t m_nWidth;
    int32_t m_nHeight;
};

// A round trigger. It calls mOnHitCallback for each step that a living hero takes while touching it.
class CollisionCircle : public Collision {
public:
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mPos, mRadius, mCamp, mFindEnemy); }

    ICollisionHit* mOnHitCallback = nullptr;
    KyVector2 mPos;
    int32_t mRadius = 0;
    uint32_t mCamp = 0;
    bool mFindEnemy = false;  // enemies of mCamp only; otherwise all but them
};

}  // namespace VoWorld
