#include "ui/kinds.h"

#include "ui/hud/move_stick.h"
#include "ui/lists/grid_list.h"

namespace VoUI {

std::span<const ComponentKind> UIComponents() {
    static constexpr ComponentKind kinds[] = {
        COMPONENT_KIND(KyMoveScrollCircle),
        COMPONENT_KIND(KyScrollView),
    };
    return kinds;
}

}  // namespace VoUI
