#pragma once

#include <vector>

#include "engine/animation/controller.h"
#include "engine/scene/object.h"

namespace VoEngine {

// The objects that a controller's joints name below one animator, with their rest poses. It writes only the channels
// that the controller has tracks for. A state without a track for one of those shows its rest value.
class Skeleton {
public:
    // Takes the present pose for the rest pose, unless it is bound already.
    void Bind(const Controller& controller, SceneObject& root);
    void Unbind(const Controller& controller);  // puts the joints back to rest

    void BeginFade();  // from the pose that was shown last
    // Shows the state at that time, or rest for null. `fade` is the share of a fade that is done.
    void Show(const Controller& controller, const Controller::State* state, float time, float fade);

    // A copy of a figure in mid-stride takes over the rest pose.
    void Declare(Settings& settings);

private:
    struct Pose {
        void Apply(Channel channel, const Vector3& value, const Pose& origin);
        void BlendFrom(const Pose& before, float share);

        Vector3 position;
        Quaternion rotation;
        Vector3 scale{1, 1, 1};
        float fieldOfView = 0;
        bool isActive = true;
    };
    struct Bone {
        void Declare(Settings& settings);
        void Place(const Controller::Joint& joint) const;

        Handle<SceneObject> object;
        Pose rest;
        Pose beforeFade;
        Pose shown;
    };

    std::vector<Bone> m_bones;  // one for each joint
};

}  // namespace VoEngine
