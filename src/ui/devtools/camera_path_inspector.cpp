/*
 * Draws the panel that edits a camera path beside CameraPathEditorMono. The controls are built
 * anew in each OnOverlay call, and a change goes straight into the editor's fields or the balls in
 * the scene. Points are added to and deleted from both paths at the same index, since m_point
 * selects in both. When the selected point or its view changes, ViewPoint moves the camera there.
 */
#include "base/text/format.h"
#include "engine/ui/overlay/overlay.h"
#include "media/resource/manager.h"
#include "scheme/manager.h"
#include "scheme/play/scenes.h"
#include "ui/devtools/camera_path_editor.h"

namespace VoUI {

namespace {

// Lays controls out one below the other.
struct InspectorRows {
    static constexpr float width = 300, labelWidth = 130, height = 26;

    Rect Next(const std::string& label) {
        overlay.Label({{8, top}, {labelWidth, height}}, label);
        // The exchange returns the old top, which puts the control beside its label, and moves on
        // by 28: the first row is at 114, the second at 142.
        return {{labelWidth + 8, std::exchange(top, top + height + 2)}, {width - labelWidth, height}};
    }
    // The index of the one that is clicked, or -1.
    int Buttons(const std::string& label, std::initializer_list<std::string_view> captions) {
        return overlay.Choice(Next(label), -1, captions, static_cast<int>(captions.size()));
    }
    // These two tell whether the value has changed.
    template <class Number>
    bool Slider(const char* name, Number& value, float least, float most) {
        // Only the label is rounded: 1.234 is shown as 1.23 but keeps its value.
        const float now = overlay.Slider(Next(Format("{0} {1}", name, std::round(value * 100.0) / 100)),
                                         static_cast<float>(value), least, most);
        // Both sides are compared as Number, so an integer of 60 with the slider at 60.4 counts as
        // unchanged.
        return std::exchange(value, static_cast<Number>(now)) != static_cast<Number>(now);
    }
    bool Place(const std::string& name, SceneObject& ball) {
        Vector3 place = ball.Position();
        Slider((name + " x").c_str(), place.x, -30, 80);
        Slider((name + " y").c_str(), place.y, -5, 50);
        Slider((name + " z").c_str(), place.z, -30, 60);
        // This has to be compared before the ball is moved, or the two would agree.
        const bool hasMoved = place != ball.Position();
        ball.SetPosition(place);
        return hasMoved;
    }

    Overlay& overlay;
    float top = 114;
};

void OpenPitch(uint32_t nSceneID) {
    if (!VoScheme::SchemeManager::Instance().mIsWhole) return;
    if (const auto* pitch = VoScheme::Scp<VoScheme::SchemeScene>().Get(nSceneID))
        VoMedia::VoResManager::Instance().LoadScene(pitch->nResID);
}

}  // namespace

void CameraPathInspector::OnOverlay(Overlay& overlay) {
    auto* editor = Object().Get<CameraPathEditorMono>();
    // While this holds both paths exist, which the next line relies on.
    if (!editor || !editor->IsEditing()) return;
    CameraPathData &way = *editor->movePath, &lookAt = *editor->lookAtPath;
    InspectorRows rows{overlay};
    overlay.Panel({{2, 110}, {InspectorRows::width + 12, 400}});

    if (const int pitch = rows.Buttons("pitch", {"1", "2", "3"}); pitch >= 0) OpenPitch(pitch + 1);
    if (const int step = rows.Buttons(Format("path {0}", editor->PathID), {"-10", "-1", "+1", "+10"}); step >= 0)
        editor->PathID += std::array{-10, -1, 1, 10}[step];
    rows.Slider("takes", editor->MoveTime, 0, 10'000);
    rows.Slider("then waits", editor->WaitTime, 0, 5'000);

    // Loading may have left fewer points than before. A path being edited has at least two, so the
    // subtraction can't wrap below zero.
    m_point = std::min(m_point, way.points.size() - 1);
    const int order =
        rows.Buttons(Format("point {0} of {1}", m_point + 1, way.points.size()), {"next", "copy", "delete"});
    if (order == 0) m_point = (m_point + 1) % way.points.size();
    if (order == 1) {
        // The copies go in before the selected point, so m_point now selects the new ones.
        way.AddPointAt(m_point);
        lookAt.AddPointAt(m_point);
    }
    // If DelPointAt refuses, the other path must keep its point too, or their numbers would
    // differ.
    if (order == 2 && way.DelPointAt(m_point)) lookAt.DelPointAt(m_point);
    m_point = std::min(m_point, way.points.size() - 1);

    // Taken only now, because adding or deleting may move the points in memory.
    CameraPathData::Point& point = way.points[m_point];
    bool hasChanged = rows.Place("camera", *point.ball);
    // With |= each row is drawn even after an earlier one has changed; || would skip it.
    hasChanged |= rows.Place("looks at", *lookAt.points[m_point].ball);
    hasChanged |= rows.Slider("field of view", point.fieldOfView, 10, 120);
    // The result isn't used, as speed doesn't alter what the camera sees from this point.
    rows.Slider("speed", point.speed, 0.1f, 4);
    if (hasChanged || order >= 0) editor->ViewPoint(m_point);
}

}  // namespace VoUI
