#pragma once

#include <cstdint>

#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// The places on a model where effects hang and bullets leave. Skills name them by number.
enum class MountPoint : int32_t {
    Foot = 0,
    Head = 1,
    Body = 2,
    Weapon_1 = 3,
    Weapon_2 = 4,
    Weapon_3 = 5,
    Mounth_1 = 6,
    Mounth_2 = 7,
    Mounth_3 = 8,
    GetHit = 9,  // no model needs one: the view keeps it between the body and the camera
    Death = 10,
    Ball = 11,
    Max = 12,  // for an effect: not on the model, but in the scene where the model stands
};

// Marks its object as one of a model's mount points. A model without any shows no effects. Setting: mMountPoint.
//
//     <Object name="Chest" position="0 1 0"><KyMountPoint mMountPoint="Body"/></Object>
class KyMountPoint final : public Component {
public:
    void Declare(Settings& settings) override;

    MountPoint mMountPoint = MountPoint::Foot;
};

// Puts an instance from a pool at the origin of `parent`, unturned and unscaled, and then activates it. Its trails
// therefore begin there.
void ShowAt(SceneObject& instance, SceneObject& parent);

}  // namespace VoView
