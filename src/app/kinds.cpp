#include "app/kinds.h"

#include "engine/engine.h"
#include "media/kinds.h"
#include "ui/kinds.h"
#include "view/kinds.h"

namespace VoApp {

std::span<const VoEngine::ComponentKind> AppComponents() {
    return {};
}

void AddAllComponentKinds() {
    for (const auto kinds :
         {VoMedia::MediaComponents(), VoView::ViewComponents(), VoUI::UIComponents(), AppComponents()})
        VoEngine::Engine::Instance().AddComponentKinds(kinds);
}

}  // namespace VoApp
