/*
 * Turns the placement and lens of an object into matrices, rays and screen points, and keeps
 * cameras, projectors and lights on the rosters of Graphics while they are enabled. Lens holds the
 * projection that Camera and Projector share. A camera's View goes into Projector::AddDraws, which
 * draws the receivers in its beam a second time with the projector's material, limited to the
 * pixels where the two can meet.
 */
#include "engine/render/camera.h"

#include <glm/ext/matrix_clip_space.hpp>
#include <glm/matrix.hpp>

#include "engine/assets/settings.h"
#include "engine/render/graphics.h"

namespace VoEngine {

namespace {

// Scripts and tables set the numbers of a lens, so these make sure that it still has a volume.
float HalfHeightAtOne(const Lens& lens) {
    // At 180 degrees the tangent of the half angle would have no finite value, so the angle stays
    // below that.
    return std::tan(Radians(Clamp(lens.fieldOfView, 0.1f, 179.f)) / 2);
}
float HalfHeight(const Lens& lens) {
    return Clamp(lens.size, 1e-4f, 1e6f);
}
float NearPlane(const Lens& lens) {
    // An orthographic volume may begin behind its object, but a perspective one narrows to a point
    // at the eye and must begin in front of it.
    return Clamp(lens.nearPlane, lens.isOrthographic ? -1e6f : 1e-3f, 1e6f);
}
float AspectOf(const Lens& lens, float ownAspect) {
    return Clamp(lens.aspect > 0 ? lens.aspect : ownAspect, 1e-4f, 1e4f);
}

std::array<Vector3, 8> CornersOf(const Box& box) {
    std::array<Vector3, 8> corners;
    for (size_t index = 0; index < corners.size(); ++index) {
        // The three low bits of the index choose the sides of x, y and z: index 5 is binary 101,
        // which gives +x, -y, +z.
        const Vector3 side{index & 1 ? 1.f : -1.f, index & 2 ? 1.f : -1.f, index & 4 ? 1.f : -1.f};
        corners[index] = box.center + Scaled(box.halfSize, side);
    }
    return corners;
}

// The box around the corners of another after a projection. Nothing if one of them lies behind the eye.
std::optional<Box> ProjectedBox(const Matrix& projection, const Box& box) {
    std::optional<Box> projected;
    for (const Vector3& corner : CornersOf(box)) {
        const glm::vec4 clip = projection * glm::vec4(corner.x, corner.y, corner.z, 1);
        // Written as a negated comparison so that a NaN is turned away too.
        if (!(clip.w > 1e-9f)) return std::nullopt;
        const Vector3 point = Vector3{clip.x, clip.y, clip.z} / clip.w;
        // Starts from the first corner, because a box that started at zero would always take in
        // the origin.
        if (!projected) projected = Box{point, {}};
        projected->Include(point);
    }
    return projected;
}

// The pixels in which a beam can meet a receiver. Drawing only there saves most of a large ground.
std::optional<Rect> PixelsOfMeeting(const View& view, const Matrix& worldToBeam, const Box& receiver) {
    const Box wholeBeam{{}, {1, 1, 1}};
    // In its own clip space the beam is the cube from -1 to 1. A receiver that reaches behind the
    // projector has no projected box, so the whole beam stands in for it.
    const Box reached = Overlap(ProjectedBox(worldToBeam, receiver).value_or(wholeBeam), wholeBeam);
    const std::optional<Box> inWorld = ProjectedBox(glm::inverse(worldToBeam), reached);
    // Going back to the world loosens the box, so it is cut down to the receiver again before it
    // goes to the screen.
    const std::optional<Box> onScreen = ProjectedBox(view.worldToClip, Overlap(inWorld.value_or(receiver), receiver));
    if (!onScreen) return std::nullopt;
    const Vector2 margin{1, 1};
    // On a view 800 wide, a box from -0.5 to 0 covers pixels 200 to 400; with the margin it starts
    // at 199 and is 202 wide.
    return Rect{Scaled(XY(onScreen->Min()) + Vector2{1, 1}, view.size / 2) - margin,
                Scaled(XY(onScreen->halfSize), view.size) + margin * 2};
}

}  // namespace

void Lens::Declare(Settings& settings) {
    settings.Add("orthographic", isOrthographic);
    settings.Add("size", size, Within{0.001, 1e6});
    settings.Add("fieldOfView", fieldOfView, Within{1, 179});
    settings.Add("aspect", aspect, Within{0, 1000});
    settings.Add("near", nearPlane);
    settings.Add("far", farPlane);
    settings.Expect(farPlane > nearPlane, "far", "a far plane beyond the near one");
}

float Lens::HalfHeightAt(float distance) const {
    return isOrthographic ? HalfHeight(*this) : HalfHeightAtOne(*this) * distance;
}

Matrix Lens::WorldToClip(const SceneObject& object, float ownAspect) const {
    const float from = NearPlane(*this);
    // The gap between the planes grows with the near plane's size, since a float far from zero
    // can't resolve a small one. A near plane of 0.3 puts the far one at 0.31 or beyond; one of
    // -1000 leaves at least 10 between them.
    const float to = Clamp(farPlane, from + std::max(0.01f, std::abs(from) / 100), 1e7f);
    // The perspective projection takes its extents at the near plane, hence the half height at
    // that distance.
    const float y = HalfHeightAt(from);
    const float x = y * AspectOf(*this, ownAspect);
    const Matrix projection =
        isOrthographic ? glm::orthoLH_NO(-x, x, -y, y, from, to) : glm::frustumLH_NO(-x, x, -y, y, from, to);
    // The scale is fixed at 1, so a scaled object doesn't stretch what its lens sees.
    return projection * InverseOfPlacement(MatrixOf(object.Position(), object.Rotation(), {1, 1, 1}));
}

// ---- Camera

Camera* Camera::Main() {
    Camera* main = nullptr;
    TheGraphics().Cameras().ForEach([&](Camera& camera) {
        // The first match in the roster wins. IsRunning is asked because DrawOnce can put a camera
        // there that isn't running.
        if (!main && camera.mIsMain && camera.IsRunning() && !camera.IsGone()) main = &camera;
    });
    return main;
}

Vector2 Camera::PixelSize() const {
    return mTarget ? mTarget->Size() : TheGraphics().ScreenSize();
}

float Camera::Aspect() const {
    return AspectOf(mLens, PixelSize().x / PixelSize().y);
}

View Camera::GetView() const {
    const SceneObject& object = Object();
    return {this,           mLayers,     PixelSize(),     mLens.WorldToClip(object, Aspect()), object.Position(),
            object.Right(), object.Up(), object.Forward()};
}

Vector3 Camera::WorldToScreen(const Vector3& point) const {
    const Vector3 seen = Inverse(Object().Rotation()) * (point - Object().Position());
    // On an 800 by 400 screen with a 90 degree field, a point 10 to the right and 10 ahead has a
    // half height of 10 and a share of 0.5, so it lands at x = 600. Behind a perspective camera
    // the half height is negative and the point is mirrored; the negative z tells this.
    const float halfHeight = mLens.HalfHeightAt(seen.z);
    if (halfHeight == 0) return XYZ(PixelSize() / 2);
    const Vector2 share{seen.x / (halfHeight * Aspect()), seen.y / halfHeight};
    return XYZ(Scaled(share + Vector2{1, 1}, PixelSize() / 2), seen.z);
}

Ray Camera::RayThrough(const Vector2& screenPoint) const {
    const Vector2 size = PixelSize();
    const Vector2 share{(screenPoint.x / size.x * 2 - 1) * Aspect(), screenPoint.y / size.y * 2 - 1};
    // The perspective direction keeps a depth of 1 until the start is computed, so that
    // multiplying it by the near distance lands exactly on the near plane. Normalizing it earlier
    // would pull the start closer for points off the centre.
    const Vector3 direction = mLens.isOrthographic ? Axis3::forward : XYZ(share * HalfHeightAtOne(mLens), 1);
    const Vector3 start =
        direction * NearPlane(mLens) + (mLens.isOrthographic ? XYZ(share * HalfHeight(mLens)) : Vector3{});
    const Quaternion rotation = Object().Rotation();
    return {Object().Position() + rotation * start, rotation * Normalized(direction)};
}

// Graphics takes a camera that doesn't run off the roster when it has drawn.
void Camera::DrawOnce() {
    if (!m_place.IsTaken()) m_place.Join(TheGraphics().Cameras(), *this);
}

// Leaves mIsMain and the object's placement as they are, so a copy doesn't become the main camera
// by this call.
void Camera::CopySettings(const Camera& other) {
    mLens = other.mLens;
    mOrder = other.mOrder;
    mLayers = other.mLayers;
    mClear = other.mClear;
    mBackground = other.mBackground;
    mTarget = other.mTarget;
    mAllowsHdr = other.mAllowsHdr;
    mAntiAliasing = other.mAntiAliasing;
    mReplacement = other.mReplacement;
}

void Camera::Declare(Settings& settings) {
    mLens.Declare(settings);
    settings.Add("main", mIsMain);
    settings.Add("order", mOrder);
    mLayers.Declare(settings, "layers");
    settings.Add("clear", mClear);
    settings.Add("background", mBackground);
    settings.Add("target", mTarget);
    settings.Expect(!mTarget || mTarget->IsTarget(), "target", "a texture that is a target");
    settings.Add("hdr", mAllowsHdr);
    settings.Add("antiAliasing", mAntiAliasing);
    settings.Add("replacement", mReplacement);
}

void Camera::OnEnable() {
    m_place.Join(TheGraphics().Cameras(), *this);
}

void Camera::OnDisable() {
    m_place.Leave();
}

// ---- Projector

void Projector::AddDraws(const View& view, size_t receiverCount, DrawList& draws) {
    // Two sets of layers count: the view must show the projector's own layer, while mLayers
    // chooses which receivers the beam falls on.
    if (!mMaterial || !view.layers.Has(Object().Layer())) return;
    m_worldToClip = mLens.WorldToClip(Object(), 1);
    const View beam{.worldToClip = m_worldToClip};
    // Draws are appended to the list being read, so the count given by the caller bounds the loop
    // and keeps the new ones from serving as receivers.
    for (size_t index = 0; index < receiverCount; ++index) {
        const Box* bounds = draws[index].receiverBounds;
        if (!bounds || !mLayers.Has(draws[index].layer) || !beam.Sees(*bounds)) continue;
        Draw draw = draws[index];
        draw.material = mMaterial.get();
        draw.queue = -1;
        // The draw holds only a pointer to the matrix, which is why it lives in a member: it must
        // outlast this call, until the list has been drawn.
        draw.worldToProjector = &m_worldToClip;
        draw.clip = PixelsOfMeeting(view, m_worldToClip, *bounds);
        draws.push_back(draw);
    }
}

void Projector::Declare(Settings& settings) {
    mLens.Declare(settings);
    settings.Add("material", mMaterial);
    mLayers.Declare(settings, "layers");
}

void Projector::OnSettingsFilled() {
    // Replaces the material from the settings with a copy, so that this projector has its own.
    if (mMaterial) mMaterial = mMaterial->Copy();
}

void Projector::OnEnable() {
    m_place.Join(TheGraphics().Projectors(), *this);
}

void Projector::OnDisable() {
    m_place.Leave();
}

// ---- Light

void Light::Declare(Settings& settings) {
    settings.Add("color", mColor);
    settings.Add("intensity", mIntensity, Within{0, 100});
    settings.Add("sky", mSky);
    settings.Add("ground", mGround);
    mLayers.Declare(settings, "layers");
}

void Light::OnEnable() {
    m_place.Join(TheGraphics().Lights(), *this);
}

void Light::OnDisable() {
    m_place.Leave();
}

}  // namespace VoEngine
