/*
 * Gives the camera tests a stage with the main camera, its shake, the client's settings and a log
 * of events. A test puts views in place, sends camera events with Cue and moves a camera on with
 * Step. It then reads the result from the camera's position or from the commands in the log. The
 * log listens from construction on, so tests clear it when they care about later events alone.
 */
#pragma once

#include <gmock/gmock.h>

#include <optional>
#include <string>
#include <vector>

#include "base/events/camera_records.h"
#include "base/events/scene_records.h"
#include "base/events/view_commands.h"
#include "engine/render/camera.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/engine/near.h"
#include "support/match_bench.h"
#include "support/view/view_stage.h"
#include "view/camera/figures.h"
#include "view/camera/shake.h"

namespace VoView {

// A ViewStage for stepping a camera by hand. The match stands still unless frames are run, so views stay where a test
// puts them.
class CameraStage : public ViewStage {
public:
    explicit CameraStage(const std::vector<std::string>& rows = {}) : ViewStage(rows) {
        events.Listen(EventEngine::Instance());
    }

    // Updates the event engine right after firing, so the effect can be checked without running a
    // frame of the match.
    template <class Record>
    static void Cue(VoEventType type, Record record) {
        EventEngine::Instance().FireExecute(VoEventID::Camera, type, 0, std::move(record));
        EventEngine::Instance().Update();
    }
    // Returns whatever the camera's Update returns, which may be nothing. The frame time stays set
    // afterwards.
    template <class SomeCamera>
    static auto Step(SomeCamera& stepped, float seconds = 0.02f) {
        FrameTime::deltaTime = seconds;
        return stepped.Update();
    }

    static void Put(const ObjView& view, const Vector3& position) { view.mViewComBase->SetPosition(position); }
    Vector3 Position() const { return camera.Object().Position(); }
    // Compares directions within a tenth of a degree; the distance to the point doesn't matter.
    bool LooksAt(const Vector3& point) const { return Angle(camera.Object().Forward(), point - Position()) < 0.1f; }

    // The last such command to that view; null if there was none.
    template <class Record>
    const Record* Told(const ObjView& view, VoEventType type) const {
        return events.Last<Record>(VoEventID::ObjView, type, view.LogicObj());
    }
    // Empty if the light hasn't been switched since the log was last cleared, which differs from
    // being switched off.
    std::optional<bool> Lighting() const {
        const auto* last = events.Last<SSceneLightingContext>(VoEventID::SceneView, VoEventType::SceneLighting);
        return last ? std::optional(last->bEnable) : std::nullopt;
    }

    Camera& camera = *Camera::Main();
    // Reads camera, so it must be declared after it.
    KyCameraShake& shake = *camera.Object().Get<KyCameraShake>();
    // Refers to the loaded settings themselves, not to a copy, so a test's changes reach the code
    // that reads them.
    SScpClient& client = const_cast<SScpClient&>(Scp<SchemeClient>().mScpClient);
    EventLog events;
};

}  // namespace VoView
