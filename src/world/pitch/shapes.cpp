/*
 * Supplies the geometry with which shapes notice objects and push them out. A MoveStep carries an
 * object's position and direction into a shape's OnObjCheck, which changes them in place.
 * TurnedBox does the sums for boxes at any angle, in coordinates relative to the box's centre, so
 * callers subtract the centre first and add it again after PushOut.
 */
#include "world/pitch/shapes.h"

#include <algorithm>

#include "base/math/geometry.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

MoveStep MoveStep::Of(Obj& obj, KyVector2 dir) {
    const ObjComBase& base = *obj.mComBase;
    return {.obj = obj,
            .nRadius = static_cast<int32_t>(base.mRadius),
            .prePos = base.mPosition,
            .position = base.mPosition,
            .dir = dir,
            .normal = {}};
}

bool Collision::Create(GroundManager* mgr, uint32_t serialNumber) {
    mOwner = mgr;
    mInvalid = false;
    mID = serialNumber;
    return true;
}

// mOwner must be set before this, by Create or as CollisionGoalie::Init does it.
MatchWorld& Collision::Match() const {
    return *mOwner->mOwner;
}

LSEventEngine& Collision::Events() const {
    return *Match().mEventEngine;
}

// Checks an object where it stands, with no direction. Only the position is taken over; a changed
// direction in the step is dropped.
void Collision::OnObjHit(Obj& obj) {
    MoveStep step = MoveStep::Of(obj, KyVector2::zero);
    if (OnObjCheck(step)) obj.mComBase->SetPosition(step.position);
}

// Each side is moved out by G::UNIT. The corners run back left, front left, front right, back
// right, so that the edge from corner i to the next one has m_normals[i] as its normal; PushOut
// relies on that order.
TurnedBox::TurnedBox(int32_t width, int32_t height, KyVector2 facing)
    : m_normals{facing.left(), facing, facing.right(), facing.back()},
      m_width(width + 2 * G::UNIT),
      m_height(height + 2 * G::UNIT),
      m_halfLongest(std::max(width, height) / 2) {
    const KyVector2 back = facing.back() * (G::UNIT + height / 2);
    const KyVector2 backLeft = back + facing.left() * (G::UNIT + width / 2);
    const KyVector2 backRight = back + facing.right() * (G::UNIT + width / 2);
    m_corners = {backLeft, backLeft + facing * m_height, backRight + facing * m_height, backRight};
}

bool TurnedBox::Contains(KyVector2 point, int64_t reach) const {
    // Both tests must pass, and reach widens only the circle.
    return G::IsWithin(point, KyVector2::zero, reach + m_halfLongest) &&
           G::IsINRect(point, m_corners[0], m_corners[1], m_corners[2], m_corners[3]);
}

KyVector2 TurnedBox::PushOut(KyVector2& point) const {
    constexpr int32_t gap = 10;
    const int32_t toLeft = MathUtil::p2LineDis(m_corners[0], m_corners[1], point);
    const int32_t toFront = MathUtil::p2LineDis(m_corners[1], m_corners[2], point);
    // Left, front, right, back, as in m_normals. The last two follow from the first two only while
    // the point is inside. With a width of 320 and a height of 120, 300 from the left and 60 from
    // the front give 20 and 60, so the point goes 20 + 10 to the right.
    const std::array<int32_t, 4> toEdge{toLeft, toFront, m_width - toLeft, m_height - toFront};
    const auto nearest = std::min_element(toEdge.begin(), toEdge.end());
    const KyVector2 normal = m_normals[static_cast<size_t>(nearest - toEdge.begin())];
    point += normal * (*nearest + gap);
    return normal;
}

bool ColliderCheck_Circle::Check(uint32_t radius, KyVector2 pos) const {
    const int64_t reach = radius + m_nRadius;
    // Circles that just touch don't count: radii of 50 and 100 meet at a distance of 149, not at
    // 150.
    return G::SqrMagnitude(pos, mPosition) < reach * reach;
}

bool ColliderCheck_Rect::Check(uint32_t radius, KyVector2 pos) const {
    return m_box.Contains(pos - mPosition, radius);
}

// Ignores the radius: only the object's centre counts, and the edge belongs to the area.
bool ColliderCheck_Grid::Check(uint32_t, KyVector2 pos) const {
    const KyVector2 way = pos - mPosition;
    return std::abs(way.x) <= m_nWidth / 2 && std::abs(way.z) <= m_nHeight / 2;
}

bool CollisionCircle::OnObjCheck(MoveStep& step) {
    // The type is tested first, because the lines below use components that heroes have.
    if (step.obj.mType != ObjType::Role || !G::IsWithin(mPos, step.position, int64_t{step.nRadius} + mRadius))
        return false;
    if (step.obj.mComProp->IsDead() || step.obj.mComCamp->IsEnemy(mCamp) != mFindEnemy) return false;
    // The circle itself moves nothing; the callback gets the step and decides whether it counts as
    // a hit.
    return mOnHitCallback->OnObjHit(step);
}

}  // namespace VoWorld
