/*
 * Reads the setting of a mount point marker and hangs instances on a parent in a neutral pose.
 */
#include "view/effect/mount_point.h"

#include "engine/assets/settings.h"

namespace VoView {

void KyMountPoint::Declare(Settings& settings) {
    settings.Add("mMountPoint", mMountPoint);
    settings.Expect(mMountPoint != MountPoint::Max, "mMountPoint", "a place on the model");
}

void ShowAt(SceneObject& instance, SceneObject& parent) {
    instance.SetParent(&parent, Keep::Local);
    // Keep::Local leaves the local pose from the previous parent in place, so all three parts of
    // it are overwritten.
    instance.SetLocalPosition({});
    instance.SetLocalRotation({});
    instance.SetLocalScale({1, 1, 1});
    instance.SetActive(true);
}

}  // namespace VoView
