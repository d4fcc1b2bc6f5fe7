// The cameras that the scripts drive.

#include "app/lua/bindings/bindings.h"
#include "view/camera/best_player.h"
#include "view/camera/celebrate.h"
#include "view/camera/close_up.h"
#include "view/camera/follow.h"
#include "view/camera/lobby_show.h"
#include "view/camera/preview.h"
#include "view/camera/shake.h"
#include "view/hero/role_box.h"

namespace VoApp {

void BindCameras(Lua::Binder& binder) {
    using namespace VoView;
    // Component is named as the base but isn't bound here, so it must be bound by an earlier entry
    // of BindActions. There is no Constructor either, unlike for the cameras below: through this
    // binding a script can use a shake but not create one.
    binder.Class<KyCameraShake, Component>("KyCameraShake")
        .Add("OnShake", &KyCameraShake::OnShake)
        .Add("ShakeOffset", &KyCameraShake::ShakeOffset);
    binder.Class<CameraFollow>("CameraFollow")
        .Constructor<>()
        .Add("Init", &CameraFollow::Init)
        .Add("OnStart", &CameraFollow::OnStart)
        .Add("Update", &CameraFollow::Update)
        .Add("OnEnd", &CameraFollow::OnEnd);
    // Has no OnStart, and its last call is End rather than OnEnd, so a script can't drive it with
    // the same names as CameraFollow.
    binder.Class<CameraCloseUp>("CameraCloseUp")
        .Constructor<>()
        .Add("Init", &CameraCloseUp::Init)
        .Add("Update", &CameraCloseUp::Update)
        .Add("End", &CameraCloseUp::End);
    binder.Class<CameraCelebrate>("CameraCelebrate")
        .Constructor<>()
        .Add("Init", &CameraCelebrate::Init)
        .Add("OnStart", &CameraCelebrate::OnStart)
        .Add("Update", &CameraCelebrate::Update);
    binder.Class<CameraPreview>("CameraPreview")
        .Constructor<>()
        .Add("Init", &CameraPreview::Init)
        .Add("OnStart", &CameraPreview::OnStart)
        .Add("Update", &CameraPreview::Update)
        .Add("OnEnd", &CameraPreview::OnEnd);
    binder.Class<CameraMVP>("CameraMVP")
        .Constructor<>()
        .Add("Init", &CameraMVP::Init)
        .Add("OnStart", &CameraMVP::OnStart)
        .Add("OnEnd", &CameraMVP::OnEnd);
    binder.Class<CameraPreviewMVP>("CameraPreviewMVP")
        .Constructor<>()
        .Add("Init",
             [](CameraPreviewMVP& show, Camera& camera, RoleBox* roleBox, uint32_t mvpInfoID, const Vector3& basePos) {
                 // Turns the plain pointer from the script into a shared one that joins the
                 // existing ownership. The test comes first because shared_from_this can't be
                 // called on null, so nil arrives in Init as an empty pointer. A role box that no
                 // shared_ptr owns would throw here.
                 return show.Init(camera, roleBox ? roleBox->shared_from_this() : nullptr, mvpInfoID, basePos);
             })
        .Add("OnStart", &CameraPreviewMVP::OnStart)
        .Add("OnEnd", &CameraPreviewMVP::OnEnd);
}

}  // namespace VoApp
