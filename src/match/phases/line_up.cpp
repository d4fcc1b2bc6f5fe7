/*
 * Places heroes for the preview or the kick-off and tells their views which pose to show.
 * PlaceHeroes walks the heroes once and hands each the first free place of his side, using up one
 * list per side. Put moves the logic object, while PlayAnim, ShowBorn and PutView touch only what
 * is seen.
 */
#include "match/phases/line_up.h"

#include <array>
#include <span>

#include "base/log.h"
#include "match/dungeon.h"
#include "scheme/play/scenes.h"
#include "world/hero/followers.h"
#include "world/object/camp.h"
#include "world/scene_view.h"

namespace VoWorld {

void PlayAnim(const Obj& obj, ObjAnimType type) {
    obj.FireView(VoEventType::PlayAnim, ObjCommandAnim{.mType = type});
}

void ShowBorn(const Obj& obj) {
    obj.FireView(VoEventType::ObjBorn, ObjCommandViewBorn{.bStart = true});
}

void Put(const Obj& obj, const Vector3& place, int32_t angle) {
    obj.mComBase->SetPosition({CeilToInt(place.x), CeilToInt(place.z)}, angle);
}

void PutView(const Dungeon& match, uint32_t nID, const Vector3& place) {
    if (!match.mSceneView) return;
    // The place's y is an angle, so the height comes from the scene's floor, and dividing by
    // G::UNIT turns logic units into those of the view.
    const auto height = static_cast<float>(match.mSceneScheme->nFloorY);
    match.mSceneView->SetPosition(nID, Vector3{place.x, height, place.z} / G::UNIT);
}

void PlaceHeroes(const Dungeon& match, bool isPreview, bool withFollowers) {
    const SScpScene& scene = *match.mSceneScheme;
    const ObjAnimType anim = isPreview ? ObjAnimType::ReadyPose : ObjAnimType::Idle;
    std::array<std::span<const Vector3>, TeamType::Max> free{isPreview ? scene.camp1PosList : scene.camp1ReadyPos,
                                                             isPreview ? scene.camp2PosList : scene.camp2ReadyPos};
    for (const Obj* hero : match.Heroes()) {
        PlayAnim(*hero, anim);
        std::span<const Vector3>& places = free[hero->mComCamp->IsHomeView() ? TeamType::Home : TeamType::Away];
        if (places.empty()) {
            TRACE::LogError("{0}::OnEnter 角色预览坐标配置有问题，Scene配置ID为：{1}",
                            isPreview ? "CombatStatePreview" : "CombatStateStartCD", scene.nID);
            // Running out of places on one side ends the whole loop, so the heroes after this one,
            // of either side, are neither moved nor posed.
            return;
        }
        Put(*hero, places.front(), CeilToInt(places.front().y));
        if (!isPreview) PutView(match, hero->mID, places.front());
        places = places.subspan(1);

        if (withFollowers) {
            for (const Obj* follower : Followers(*hero)) {
                follower->GetCom<ObjComFollow>()->ReSetPosition(isPreview);
                PlayAnim(*follower, anim);
                if (isPreview) ShowBorn(*follower);
            }
        }
        if (isPreview) ShowBorn(*hero);
    }
}

}  // namespace VoWorld
