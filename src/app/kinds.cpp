/*
 * Lists the app's own components by name and registers them with the engine, together with those
 * of media, view and UI.
 */
#include "app/kinds.h"

#include "app/sdk/receiver.h"
#include "app/startup/main_component.h"
#include "app/startup/performance_test.h"
#include "app/startup/resume_probe.h"
#include "app/startup/tool_host.h"
#include "app/version/version.h"
#include "engine/engine.h"
#include "media/kinds.h"
#include "ui/kinds.h"
#include "view/kinds.h"

namespace VoApp {

std::span<const VoEngine::ComponentKind> AppComponents() {
    // Static, because the returned span only points at the array. GlobalConfig is spelled out
    // since its name differs from its class, GlobalConfigSettings.
    static constexpr VoEngine::ComponentKind kinds[] = {
        {"GlobalConfig", VoEngine::Component::Make<GlobalConfigSettings>},
        COMPONENT_KIND(KyReconnect),
        COMPONENT_KIND(Main),
        COMPONENT_KIND(PerformanceTestMono),
        COMPONENT_KIND(ToolHost),
        COMPONENT_KIND(Vantrix_BindCallBack),
        COMPONENT_KIND(Version),
    };
    return kinds;
}

// A component missing from these four lists isn't registered by this call.
void AddAllComponentKinds() {
    for (const auto kinds :
         {VoMedia::MediaComponents(), VoView::ViewComponents(), VoUI::UIComponents(), AppComponents()})
        VoEngine::Engine::Instance().AddComponentKinds(kinds);
}

}  // namespace VoApp
