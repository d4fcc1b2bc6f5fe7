/*
 * Turns a state and a time into changes to the objects that the joints name. Bind looks these up
 * once and notes their rest poses. Show starts from rest, applies the tracks, blends in the fade
 * and writes the result, and Unbind writes rest again. Bones, joints and a track's joint number go
 * by the same index.
 */
#include "engine/animation/skeleton.h"

#include "engine/assets/settings.h"
#include "engine/render/camera.h"

namespace VoEngine {

void Skeleton::Bind(const Controller& controller, SceneObject& root) {
    if (!m_bones.empty()) return;
    for (const Controller::Joint& joint : controller.Joints()) {
        Bone& bone = m_bones.emplace_back();
        bone.object = root.FindByPathOrName(joint.name);
        // The empty bone stays, so that those after it keep the index of their joints.
        if (!bone.object) continue;
        const SceneObject& object = *bone.object;
        const Camera* camera = object.Get<Camera>();
        bone.rest = {object.LocalPosition(), object.LocalRotation(), object.LocalScale(),
                     camera ? camera->mLens.fieldOfView : 0, object.IsActive()};
        bone.beforeFade = bone.shown = bone.rest;
    }
}

void Skeleton::Unbind(const Controller& controller) {
    // Empties m_bones first, since placing a bone may run hooks that come back to this skeleton.
    std::vector<Bone> bones = std::exchange(m_bones, {});
    for (size_t index = 0; index < bones.size(); ++index) {
        bones[index].shown = bones[index].rest;
        bones[index].Place(controller.Joints()[index]);
    }
}

void Skeleton::BeginFade() {
    // During a fade the pose shown last is itself a blend, so a new fade goes on from there
    // without a jump.
    for (Bone& bone : m_bones)
        bone.beforeFade = bone.shown;
}

void Skeleton::Show(const Controller& controller, const Controller::State* state, float time, float fade) {
    for (Bone& bone : m_bones)
        bone.shown = bone.rest;
    for (const Track& track : state ? std::span(state->tracks) : std::span<const Track>()) {
        Bone& bone = m_bones[track.mJoint];
        bone.shown.Apply(track.mChannel, track.ValueAt(time), controller.IsAbsolute() ? Pose{} : bone.rest);
    }
    // A joint that is switched runs hooks, and one of those may unbind the skeleton.
    for (size_t index = 0; index < m_bones.size(); ++index) {
        Bone& bone = m_bones[index];
        // A quarter of the fade's time gives a share of 0.25 * 0.25 * 2.5, about 0.16.
        if (fade < 1) bone.shown.BlendFrom(bone.beforeFade, Eased(Ease::InOut, fade));
        bone.Place(controller.Joints()[index]);
    }
}

void Skeleton::Declare(Settings& settings) {
    settings.AddDerived(m_bones);
}

void Skeleton::Pose::Apply(Channel channel, const Vector3& value, const Pose& origin) {
    switch (channel) {
        case Channel::Move:
            position = origin.position + value;
            break;
        case Channel::Turn:
            rotation = FromEuler(value) * origin.rotation;
            break;
        case Channel::Scale:
            scale = Scaled(origin.scale, value);
            break;
        case Channel::Switch:
            isActive = value.x != 0;
            break;
        case Channel::Zoom:
            // Stays clear of 0 and 180 degrees, where a perspective view breaks down.
            fieldOfView = Clamp(value.x, 1.f, 179.f);
            break;
    }
}

void Skeleton::Pose::BlendFrom(const Pose& before, float share) {
    // isActive isn't blended, so a switch takes effect as soon as the fade begins.
    position = Lerp(before.position, position, share);
    rotation = Slerp(before.rotation, rotation, share);
    scale = Lerp(before.scale, scale, share);
    fieldOfView = Lerp(before.fieldOfView, fieldOfView, share);
}

void Skeleton::Bone::Declare(Settings& settings) {
    settings.AddDerived(object);
}

void Skeleton::Bone::Place(const Controller::Joint& joint) const {
    SceneObject* target = object.Get();
    if (!target) return;
    const Pose pose = shown;  // a copy, because hooks may end this bone
    if (joint.Has(Channel::Move)) target->SetLocalPosition(pose.position);
    if (joint.Has(Channel::Turn)) target->SetLocalRotation(pose.rotation);
    if (joint.Has(Channel::Scale)) target->SetLocalScale(pose.scale);
    if (Camera* camera = joint.Has(Channel::Zoom) ? target->Get<Camera>() : nullptr)
        camera->mLens.fieldOfView = pose.fieldOfView;
    // Comes last, because its hooks may remove the object that target points to.
    if (joint.Has(Channel::Switch)) target->SetActive(pose.isActive);
}

}  // namespace VoEngine
