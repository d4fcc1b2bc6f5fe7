/*
 * Lets Lua scripts set up the atmosphere and load scenes through two shared C++ objects.
 */
#include "app/lua/bindings/bindings.h"
#include "media/resource/scene_loader.h"
#include "view/decoration/atmosphere.h"

namespace VoApp {

void BindScenery(Lua::Binder& binder) {
    using VoMedia::VoSceneLoader;
    using VoView::VoAtmosphere;

    // The four settings are write-only, so a script that needs a value later must remember what it
    // assigned.
    binder.Class<VoAtmosphere>("VoAtmosphere")
        .Service<&VoAtmosphere::Instance>("Instance")
        .Add("Init", &VoAtmosphere::Init)
        .WriteOnly("mShadowOpen", &VoAtmosphere::SetShadowOpen)
        .WriteOnly("mMainPosition", &VoAtmosphere::SetMainPosition)
        .WriteOnly("mPosition", &VoAtmosphere::SetPosition)
        .WriteOnly("mRealLightOpen", &VoAtmosphere::SetRealLightOpen);

    // No constructor is offered, so scripts use the shared loader.
    binder.Class<VoSceneLoader>("VoWorld.VoSceneLoader")
        .Service<&VoSceneLoader::Instance>("Instance")
        .Add("LoadScene", &VoSceneLoader::LoadScene);
}

}  // namespace VoApp
