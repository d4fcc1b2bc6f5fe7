/*
 * Keeps lines and ropes stretched between points in the scene. FxLineMono is given its points by
 * its caller. The two components built on ILineConnectMono instead take ids from mConnectID, and
 * in OnAfterFrame look up the views and read their mount points anew, so they hold no pointer to a
 * view from one frame to the next.
 */
#include "view/effect/line_effects.h"

#include <array>
#include <utility>

#include "engine/assets/settings.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

void FxLineMono::Declare(Settings& settings) {
    settings.Add("mGoldenMat", mGoldenMat);
    settings.Add("mBlueMat", mBlueMat);
    settings.Add("mLineRenderer", mLineRenderer);
}

void FxLineMono::SetColor(bool bGolden) {
    if (Line* line = GetLine()) line->SetMaterial(bGolden ? mGoldenMat : mBlueMat);
}

void FxLineMono::SetPosition(const Vector3& start, const Vector3& end) {
    SetPositions(std::array{start, end});
}

void FxLineMono::SetPositions(std::span<const Vector3> points) {
    Line* line = GetLine();
    if (!line) return;
    line->SetPointCount(static_cast<int>(points.size()));
    for (int index = 0; index < line->PointCount(); ++index)
        line->SetPoint(index, points[static_cast<size_t>(index)]);
}

void FxLineMono::SetVisible(bool isVisible) {
    Line* line = GetLine();
    // m_bShow starts as false to match the hidden template, and a repeated value ends here.
    // Without a line the exchange is not reached, so such a call is not remembered.
    if (!line || std::exchange(m_bShow, isVisible) == isVisible) return;
    line->Object().SetActive(isVisible);
    line->SetEnabled(isVisible);
}

// ---- LineConnectMono

void LineConnectMono::Declare(Settings& settings) {
    settings.Add("mLine", mLine);
    settings.Require("mLine");
}

void LineConnectMono::OnAfterFrame() {
    int index = 0;
    for (const uint32_t nID : mConnectID) {
        const ObjViewComBase* base = VoSceneView::Instance().GetBase(nID);
        // The index moves on only for a view that is found: if the second of three is gone, the
        // third takes point 1. Ids beyond the line's points are ignored.
        if (base && mLine && index < mLine->PointCount())
            mLine->SetPoint(index++, base->MountPosition(MountPoint::Body));
    }
}

// ---- HookLineViewMono

void HookLineViewMono::Declare(Settings& settings) {
    settings.Add("normalLength", normalLength, Within{0.001, 1000});
    settings.Add("mountPoint", mountPoint);
    settings.Add("hookMountPoint", hookMountPoint);
    settings.Add("NomalScaleTS", NomalScaleTS);
}

void HookLineViewMono::OnWake() {
    m_LineRenderer = Object().GetBelow<Line>();
    if (!m_LineRenderer) return;
    // The mount positions are in world space, so the line must read its points that way too.
    m_LineRenderer->mIsInWorld = true;
    m_LineRenderer->SetPointCount(2);
}

// The ends are looked up in each frame, because either model may go back to its pool before the rope does.
void HookLineViewMono::OnAfterFrame() {
    if (mConnectID.size() < 2) return;
    const ObjViewComBase* hero = VoSceneView::Instance().GetBase(mConnectID[0]);
    const ObjViewComBase* hook = VoSceneView::Instance().GetBase(mConnectID[1]);
    // While either end is missing, the rope keeps the pose of the last frame.
    if (!hero || !hook || !hook->mInnerObject()) return;
    const Vector3 from = hero->MountPosition(mountPoint);
    const Vector3 to = hook->MountPosition(hookMountPoint);
    if (!m_LineRenderer) return Stretch(from, to);
    m_LineRenderer->SetPoint(0, to);
    m_LineRenderer->SetPoint(1, from);
}

void HookLineViewMono::Stretch(const Vector3& from, const Vector3& to) {
    const float length = NomalScaleTS ? NomalScaleTS->LocalScale().z * 2 : normalLength;
    Object().SetPosition(from);
    Object().SetRotation(LookRotation(to - from));
    // At the default length of 3.25424 a distance of 6.50848 gives a z scale of 2. Declare keeps
    // normalLength above zero, but NomalScaleTS may have a z scale of 0, which would divide by
    // zero.
    if (length != 0) Object().SetLocalScale({1, 1, Distance(from, to) / length});
}

}  // namespace VoView
