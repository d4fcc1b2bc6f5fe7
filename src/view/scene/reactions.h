#pragma once

#include <array>

#include "base/events/event.h"
#include "base/events/scene_records.h"
#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

class VoSceneView;

// What the whole scene does as a match goes on: its music, the colours of the sides, the effect of a goal, the crowd at
// a shot, and the sound and shake of a bounce. During play it also hides what would stand between the player's camera
// and the pitch: "Scene/Away" for the home team, and "Scene/Home" for the away team.
class SceneReactions final : private IEventSink {
public:
    explicit SceneReactions(VoSceneView& scene);
    void Update();
    void End();  // ends the match's sounds and shows the decorations, since the next match may use the same scene

private:
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void OnCombatEvent(VoEventType type);
    void OnBounce(const Vector3& position);
    void OnShot(bool hasFailed);
    void OnGoal(const SSceneViewBallShotFXContext& goal);
    void ShakeCamera(float strength) const;

    void ShowSides() const;
    void HideSceneDecorate(TeamType team);
    void ShowSceneDecorate();

    VoSceneView& m_scene;
    std::array<Handle<SceneObject>, TeamType::Max> m_SceneDecorate;  // by the team for which it is hidden
    Subscriptions m_subscriptions;
    bool m_hasShotFailed = false;  // the last shot at a goal
    float m_timeToSigh = 0;        // 0 unless the crowd is about to
};

}  // namespace VoView
