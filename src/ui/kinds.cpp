/*
 * Lists the component classes of the UI in one table, so that code outside can make them by name
 * without including their headers. The table is fixed when the program is compiled, and
 * UIComponents hands out a view of it. Its groups bear the names of the directories that the
 * headers come from. A new component needs its header among the includes and an entry in its
 * group; nothing else here has to change.
 */
#include "ui/kinds.h"

#include "ui/controls/drop_downs.h"
#include "ui/controls/switch.h"
#include "ui/controls/tab_buttons.h"
#include "ui/devtools/camera_path_editor.h"
#include "ui/devtools/code_generator.h"
#include "ui/devtools/debug_overlays.h"
#include "ui/devtools/test_scenes.h"
#include "ui/hud/attack_button.h"
#include "ui/hud/hp_bar.h"
#include "ui/hud/move_stick.h"
#include "ui/hud/range_shapes.h"
#include "ui/hud/screen_touches.h"
#include "ui/hud/skill_stick.h"
#include "ui/lists/arc_list.h"
#include "ui/lists/chat_list.h"
#include "ui/lists/grid_list.h"
#include "ui/lists/label_layouts.h"
#include "ui/lists/measured_list.h"
#include "ui/models/model_relays.h"
#include "ui/pictures/effects_on_screens.h"
#include "ui/pictures/picture_queue.h"
#include "ui/pictures/polygon_image.h"
#include "ui/text/gradient.h"
#include "ui/text/localize.h"
#include "ui/text/rolling_number.h"
#include "ui/text/size_cap.h"
#include "ui/widgets/animations.h"
#include "ui/widgets/atlas_icons.h"
#include "ui/widgets/atlas_image.h"
#include "ui/widgets/content_fitting.h"
#include "ui/widgets/effect_blends.h"
#include "ui/widgets/event_relays.h"
#include "ui/widgets/markers.h"
#include "ui/widgets/motions.h"
#include "ui/widgets/screen_covers.h"
#include "ui/widgets/screen_fitting.h"
#include "ui/widgets/tinting.h"

namespace VoUI {

// Makes no component and changes no state, so it may be called at any time and as often as needed,
// even while other static objects are still being set up. The result is the same on each call.
std::span<const ComponentKind> UIComponents() {
    // An entry pairs a name with a function that makes the component. The entry for TouchArea is
    // written out because its name, \"KyEmptyGraphicMono\", differs from that of its class;
    // renaming the class must leave that string alone, or whatever asks for the old name no longer
    // finds it. Bases such as AreaWarningMono have no entry, only the marks derived from them.
    // `static` matters too: the array must outlive the call, since the caller gets a view of it
    // and no copy.
    static constexpr ComponentKind kinds[] = {
        // controls
        COMPONENT_KIND(KyDropDown),
        COMPONENT_KIND(KyDropDownControl),
        {"KyEmptyGraphicMono", Component::Make<TouchArea>},
        COMPONENT_KIND(KyOnOffBtn),
        COMPONENT_KIND(KyTabButton),
        COMPONENT_KIND(KyTabButtonColor),
        COMPONENT_KIND(KyTabButtonGrapicActive),
        COMPONENT_KIND(KyTabButtonImage),
        COMPONENT_KIND(KyTabButtonScale),
        COMPONENT_KIND(KyTabButtonText),
        COMPONENT_KIND(KyTabMenu),

        // devtools
        COMPONENT_KIND(CameraPathEditorMono),
        COMPONENT_KIND(CameraPathInspector),
        COMPONENT_KIND(KyControlInEditorMono),
        COMPONENT_KIND(KyShowRaycastRect),
        COMPONENT_KIND(MyAnimTest),
        COMPONENT_KIND(RectTest),
        COMPONENT_KIND(TestShootBall),
        COMPONENT_KIND(TestUnload),
        COMPONENT_KIND(TmpTestMono),
        COMPONENT_KIND(UICodeNode),

        // hud
        COMPONENT_KIND(AlertCircle),
        COMPONENT_KIND(AlertLine),
        COMPONENT_KIND(AlertRect),
        COMPONENT_KIND(AlertRing),
        COMPONENT_KIND(AlertSector),
        COMPONENT_KIND(AlertShoot),
        COMPONENT_KIND(HPBar),
        COMPONENT_KIND(KyAttackScrollCircle),
        COMPONENT_KIND(KyDragScreenMono),
        COMPONENT_KIND(KyMoveScrollCircle),
        COMPONENT_KIND(KySkillScrollCircle),
        COMPONENT_KIND(SceneTouchEvent),

        // lists
        COMPONENT_KIND(KyChatScrollView),
        COMPONENT_KIND(KyChatViewItem),
        COMPONENT_KIND(KyScrollDynamic),
        COMPONENT_KIND(KyScrollRound),
        COMPONENT_KIND(KyScrollView),
        COMPONENT_KIND(KyScrollViewLabelLayoutMono),
        COMPONENT_KIND(KyScrollViewLabelRotateLayoutMono),

        // models
        COMPONENT_KIND(KyModelEventDrag),
        COMPONENT_KIND(KyModelOnclick),

        // pictures
        COMPONENT_KIND(EffectClip),
        COMPONENT_KIND(KyImageBGFitter),
        COMPONENT_KIND(KyRawImageLoadMono),
        COMPONENT_KIND(KyUIDepthMono),
        COMPONENT_KIND(KyUIParticleDepthMono),
        COMPONENT_KIND(MeshImage),
        COMPONENT_KIND(MeshMask),
        COMPONENT_KIND(MeshRawImage),
        COMPONENT_KIND(MyMask),
        COMPONENT_KIND(ParticleMask),

        // text
        COMPONENT_KIND(KyJumpingNumberTextMono),
        COMPONENT_KIND(KyTextGradient),
        COMPONENT_KIND(UIChatTextSizeAstrict),
        COMPONENT_KIND(UILocalize),

        // widgets
        COMPONENT_KIND(CanvasColor),
        COMPONENT_KIND(FxGoldFly),
        COMPONENT_KIND(KyBlackBorderMono),
        COMPONENT_KIND(KyContentSizeFitter),
        COMPONENT_KIND(KyContentSizeFitterHelp),
        COMPONENT_KIND(KyFadeTransitionMono),
        COMPONENT_KIND(KyFXFadeMono),
        COMPONENT_KIND(KyFXScaleMono),
        COMPONENT_KIND(KyGrapicGray),
        COMPONENT_KIND(KyImage),
        COMPONENT_KIND(KyUIShake),
        COMPONENT_KIND(KyItemIconMono),
        COMPONENT_KIND(KySpriteAnimation),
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
    // The span takes its length from the array, so there is no count to keep in step with the
    // entries. It is read-only, and callers may keep it for as long as the program runs.
    return kinds;
}

}  // namespace VoUI
