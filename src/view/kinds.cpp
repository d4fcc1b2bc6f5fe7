/*
 * Lists the view's components for the engine, each as a name with the function that makes it. The
 * entries come from many parts of the view, such as balls, cameras, effects, the lobby and the
 * pitch, which is why so many headers are included here. The table holds no state and is handed
 * out as a whole.
 */
#include "view/kinds.h"

#include "view/ball/ball_model.h"
#include "view/camera/bloom.h"
#include "view/camera/camera_copy.h"
#include "view/camera/shake.h"
#include "view/decoration/scene_switches.h"
#include "view/decoration/shadows.h"
#include "view/decoration/show_light.h"
#include "view/decoration/side_colours.h"
#include "view/effect/bullet_models.h"
#include "view/effect/line_effects.h"
#include "view/effect/mount_point.h"
#include "view/effect/timed_effect.h"
#include "view/lobby/box_reveal.h"
#include "view/lobby/pedestals.h"
#include "view/object/animation_events.h"
#include "view/object/model_look.h"
#include "view/object/music_box.h"
#include "view/pitch/growth_settings.h"

namespace VoView {

// The table is static, so the span stays valid after the return. GrowthSettings is written out by
// hand because its entry bears another name than the class, "CombatPropGrow"; renaming the class
// must leave that string as it is.
std::span<const ComponentKind> ViewComponents() {
    // clang-format off
    static constexpr ComponentKind kinds[] = {
        COMPONENT_KIND(AnimationEventController),
        COMPONENT_KIND(BallViewMono),
        COMPONENT_KIND(BoxFxController),
        COMPONENT_KIND(BulletViewRangeMono),
        COMPONENT_KIND(CameraLEDEMono),
        {"CombatPropGrow", Component::Make<GrowthSettings>},
        COMPONENT_KIND(FxLineMono),
        COMPONENT_KIND(FXLookAtCamera),
        COMPONENT_KIND(HookBulletView),
        COMPONENT_KIND(HookLineViewMono),
        COMPONENT_KIND(ImageEffect_MoblieBloom),
        COMPONENT_KIND(JokerTrapMono),
        COMPONENT_KIND(KyCameraShake),
        COMPONENT_KIND(KyLightIdentificationMono),
        COMPONENT_KIND(KyLightingMono),
        COMPONENT_KIND(KyMountPoint),
        COMPONENT_KIND(KyParticleMono),
        COMPONENT_KIND(KySceneConfig),
        COMPONENT_KIND(LineConnectMono),
        COMPONENT_KIND(ObjDJMusicBoxMono),
        COMPONENT_KIND(MainSceneController),
        COMPONENT_KIND(ObjIdentification),
        COMPONENT_KIND(SakeTeslaMono),
        COMPONENT_KIND(SceneIdentification),
        COMPONENT_KIND(ShadowProjector),
        COMPONENT_KIND(VoShadow),
    };
    // clang-format on
    return kinds;
}

}  // namespace VoView
