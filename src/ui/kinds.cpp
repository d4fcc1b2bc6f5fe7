#include "ui/kinds.h"

#include "ui/hud/move_stick.h"
#include "ui/lists/grid_list.h"
#include "ui/text/localize.h"
#include "ui/text/size_cap.h"
#include "ui/widgets/animations.h"
#include "ui/widgets/atlas_image.h"
#include "ui/widgets/effect_blends.h"
#include "ui/widgets/event_relays.h"
#include "ui/widgets/markers.h"
#include "ui/widgets/screen_covers.h"
#include "ui/widgets/screen_fitting.h"
#include "ui/widgets/tinting.h"

namespace VoUI {

std::span<const ComponentKind> UIComponents() {
    static constexpr ComponentKind kinds[] = {
        // hud
        COMPONENT_KIND(KyMoveScrollCircle),

        // lists
        COMPONENT_KIND(KyScrollView),

        // text
        COMPONENT_KIND(UIChatTextSizeAstrict),
        COMPONENT_KIND(UILocalize),

        // widgets
        COMPONENT_KIND(CanvasColor),
        COMPONENT_KIND(KyBlackBorderMono),
        COMPONENT_KIND(KyFadeTransitionMono),
        COMPONENT_KIND(KyFXFadeMono),
        COMPONENT_KIND(KyFXScaleMono),
        COMPONENT_KIND(KyGrapicGray),
        COMPONENT_KIND(KyImage),
        COMPONENT_KIND(SetCanvasBounds),
        COMPONENT_KIND(UIButtonAnimation),
        COMPONENT_KIND(UICameraFitter),
        COMPONENT_KIND(UIEventClick),
        COMPONENT_KIND(UIEventDrag),
        COMPONENT_KIND(UIEventLongPress),
        COMPONENT_KIND(UIExportBlindScreen),
        COMPONENT_KIND(UIPanelAnimation),
        COMPONENT_KIND(UIRef),
        COMPONENT_KIND(UIRestrictScreen),
        COMPONENT_KIND(UIRostrum),
        COMPONENT_KIND(UIWideScreenFit),
    };
    return kinds;
}

}  // namespace VoUI
