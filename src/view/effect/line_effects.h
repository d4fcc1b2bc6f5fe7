#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/effects/lines.h"
#include "view/effect/mount_point.h"

namespace VoView {

// The line from a hero to a teammate, in one of two materials. Its template begins with the line hidden.
//
// Settings: mLineRenderer (a Line, by default the one on its object), mGoldenMat, mBlueMat.
class FxLineMono final : public Component {
public:
    void SetColor(bool bGolden);
    void SetPosition(const Vector3& start, const Vector3& end);
    void SetPositions(std::span<const Vector3> points);
    void SetVisible(bool isVisible);

    void Declare(Settings& settings) override;

private:
    Line* GetLine() const { return mLineRenderer ? mLineRenderer.Get() : Object().Get<Line>(); }

    std::shared_ptr<Material> mGoldenMat;
    std::shared_ptr<Material> mBlueMat;
    Handle<Line> mLineRenderer;
    bool m_bShow = false;
};

// On the root of an effect that joins views. Whoever shows the effect gives it their ids. It takes its place after all
// views have moved in the frame.
class ILineConnectMono : public Component {
public:
    std::vector<uint32_t> mConnectID;
};

// Draws a line through the Body mount points of the views. A view that is gone is left out. Setting: mLine, a Line with
// a point for each view.
class LineConnectMono final : public ILineConnectMono {
public:
    void Declare(Settings& settings) override;

private:
    void OnAfterFrame() override;

    Handle<Line> mLine;
};

// The rope from a hero, the first of mConnectID, to his hook, the second. If there is a Line on or below its object,
// that runs from the hook to the hero. Otherwise the object itself is the rope, and is stretched along its +z.
//
// Settings: mountPoint (on the hero), hookMountPoint (on the hook), normalLength (of the rope at the scale 1), or
// NomalScaleTS (an object whose z scale is half that length).
class HookLineViewMono final : public ILineConnectMono {
public:
    void Declare(Settings& settings) override;

private:
    void OnWake() override;
    void OnAfterFrame() override;

    void Stretch(const Vector3& from, const Vector3& to);

    float normalLength = 3.25424f;
    MountPoint mountPoint = MountPoint::Foot;
    MountPoint hookMountPoint = MountPoint::Foot;
    Handle<SceneObject> NomalScaleTS;
    Handle<Line> m_LineRenderer;
};

}  // namespace VoView
