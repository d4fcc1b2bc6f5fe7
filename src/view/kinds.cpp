#include "view/kinds.h"

#include "view/decoration/scene_switches.h"
#include "view/decoration/shadows.h"
#include "view/object/model_look.h"

namespace VoView {

std::span<const ComponentKind> ViewComponents() {
    static constexpr ComponentKind kinds[] = {
        COMPONENT_KIND(KyLightingMono),  COMPONENT_KIND(KySceneConfig), COMPONENT_KIND(ObjIdentification),
        COMPONENT_KIND(ShadowProjector), COMPONENT_KIND(VoShadow),
    };
    return kinds;
}

}  // namespace VoView
