#include "view/kinds.h"

#include "view/object/model_look.h"

namespace VoView {

std::span<const ComponentKind> ViewComponents() {
    static constexpr ComponentKind kinds[] = {
        COMPONENT_KIND(ObjIdentification),
    };
    return kinds;
}

}  // namespace VoView
