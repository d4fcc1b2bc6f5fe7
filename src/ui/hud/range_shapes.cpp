/*
 * Turns the public fields of the ground marks into lens sizes and material values, anew in each
 * frame. The projected marks first call Project, which sizes the lens, sets the tint and returns
 * the material; they then give that material the numbers of their own shape, or stop if it is
 * null. AlertShoot uses no projector here: it finds a path on the plane and copies its points to a
 * line.
 */
#include "ui/hud/range_shapes.h"

#include "engine/assets/settings.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "world/ball/shot_curve.h"

namespace VoUI {

namespace {

// A lens can't have the size 0, and takes the aspect 0 for a square.
constexpr float leastBeam = 0.001f;

// The material takes the inner radius as a share of the outer one: 3 and 4 give 0.75. An outer
// radius of 0, as in a mark not yet sized, gives 0 instead of a division by zero.
void SetRingRadius(Material& material, float inner, float outer) {
    static const ShaderName ringRadius("_RingRadius");
    material.SetFloat(ringRadius, outer > 0 ? inner / outer : 0);
}

}  // namespace

void AreaWarningMono::Declare(Settings& settings) {
    settings.Add("type", type);
    settings.Expect(type < EAlertType::Max, "type", "a kind of mark");
    settings.Add("alpha", alpha, Within{0, 1});
    settings.Add("projector", projector);
}

Material* AreaWarningMono::Project(Projector* target, float size) const {
    static const ShaderName tint("_Tint");
    if (!target || !target->mMaterial) return nullptr;
    target->mLens.size = std::max(size, leastBeam);
    target->mMaterial->SetColor(tint, mColor.WithAlpha(mColor.a * alpha));
    return target->mMaterial.get();
}

void AlertRect::Declare(Settings& settings) {
    AreaWarningMono::Declare(settings);
    settings.Add("w", w);
    settings.Add("v", v);
    settings.Add("stdLength", stdLength);
    settings.Add("minY", minY);
    settings.Add("maxY", maxY);
    settings.Add("width", mWidth);
    settings.Add("length", mLength);
}

void AlertRect::UpdateParam() {
    static const ShaderName nameV("_V"), nameW("_W"), realV("_RealV"), progressMinV("_ProgressMinV");
    constexpr float leastLength = 1.5f;
    constexpr float height = 5;
    // Writes the raised length back to the public field, and keeps the divisions below away from
    // zero.
    mLength = std::max(mLength, leastLength);
    Material* material = Project(projector.Get(), mLength / 2);
    if (!material) return;
    material->SetFloat(nameV, v);
    material->SetFloat(nameW, w);
    // With stdLength 3, v 0.25 and mLength 6 this is 0.125, which is 0.75 units of the strip; at
    // length 12 it is 0.0625, the same 0.75 units.
    material->SetFloat(realV, stdLength * v / mLength);
    material->SetFloat(progressMinV, minY * stdLength / mLength);
    projector->mLens.aspect = std::max(mWidth, leastBeam) / mLength;
    // A projector is centered on its strip, so half the length forward puts the near end at the
    // object.
    projector->Object().SetLocalPosition({0, height, bRotate ? mLength / 2 : 0});
}

void AlertRing::Declare(Settings& settings) {
    AreaWarningMono::Declare(settings);
    settings.Add("RingProjector", RingProjector);
}

void AlertRing::UpdateParam() {
    Material* material = Project(projector.Get(), mBigR);
    if (!material) return;
    SetRingRadius(*material, mSmallR, mBigR);
    // The edge is a ring of its own, as large as the hole: with mSmallR 5 its inner radius is 4.9.
    if (Material* edge = Project(RingProjector.Get(), mSmallR)) SetRingRadius(*edge, 0.98f, 1);
}

void AlertSector::UpdateParam() {
    static const ShaderName direction31("_Direction31"), direction32("_Direction32"), sideWidth("_SideWidth"),
        leastDist("_LeastDist"), radian("_Radian");
    // At 0 degrees the tangent below would have no finite value; at 180 it is 0.
    mAngle = Clamp(mAngle, 1.f, 180.f);
    Material* material = Project(projector.Get(), mRadius);
    if (!material) return;
    // One side of the fan, and the normal of that side that points into the fan. For 90 degrees
    // they lie at 45 and -45 degrees from +z.
    const Vector3 alongSide = AroundAxis(Axis3::up, mAngle / 2) * Axis3::forward;
    const Vector3 inward = AroundAxis(Axis3::up, -90) * alongSide;
    SetRingRadius(*material, smallR, mRadius);
    material->SetVector(direction31, {alongSide.x, alongSide.y, alongSide.z, 0});
    material->SetVector(direction32, {inward.x, inward.y, inward.z, 0});
    material->SetFloat(sideWidth, 0.08f);
    material->SetFloat(leastDist, 0.1f);
    material->SetFloat(radian, std::tan(Radians(90 - mAngle / 2)));
}

void AlertShoot::UpdateParam() {
    const SceneObject* parent = Object().Parent();
    if (!m_mLineRenderer || !parent) return;
    FindPath();
    m_mLineRenderer->SetPointCount(static_cast<int>(m_PosList.size()));
    for (int index = 0; index < m_mLineRenderer->PointCount(); ++index)
        m_mLineRenderer->SetPoint(index, parent->Position() + G::JV2V(m_PosList[index]));
}

void AlertShoot::FindPath() {
    constexpr int32_t degree = 1000;
    const VoScheme::SScpClient& client = VoScheme::Scp<VoScheme::SchemeClient>().mScpClient;
    const KyVector2 end = mDir * mLength;
    // Multiplies in 64 bits, since the product may not fit in 32. The setting counts thousandths:
    // 300 of a length of 10000 gives 3000.
    const auto controlLength = static_cast<int32_t>(int64_t{mLength} * client.nShootBallDisPercent / 1000);
    const std::optional<KyCircle> curve = VoWorld::ShotCurve(client, {}, end, mRoleDir, controlLength);
    m_PosList.clear();
    // Angles are in thousandths of a degree, with one point per degree: a total of 2500 gives
    // points at 0, 1000 and 2000. angleSigned carries the sense of the turn.
    for (int32_t angle = 0; curve && angle < curve->totalAngle; angle += degree)
        m_PosList.push_back(curve->GetPoint(curve->fromAngle + angle * curve->angleSigned));
    // Without a curve, or with one that has no angle, the way is a straight line.
    if (m_PosList.empty()) m_PosList = {KyVector2{}, end};
}

}  // namespace VoUI
