/*
 * Looks up the views of the heroes and of what follows them, so that a camera can treat them as
 * one group, and asks the scene by event to switch its light.
 */
#include "view/camera/figures.h"

#include "base/events/scene_records.h"
#include "match/online/match_client.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/hero/followers.h"

namespace VoView {

std::vector<ObjView*> HeroViews() {
    std::vector<ObjView*> views;
    // Heroes without a view are left out, so an index into this list need not fit the list of
    // players.
    for (const auto& hero : ClientMatch::Instance().mMatchPlayers.heros)
        if (const ObjViewComBase* base = VoSceneView::Instance().GetBase(hero->nUserID)) views.push_back(&base->mOwner);
    return views;
}

std::vector<ObjView*> WithFollowers(ObjView& hero) {
    std::vector<ObjView*> views{&hero};
    const Obj* obj = hero.LogicObj();
    // Followers are known to the logic object and not to the view, so a hero without one is
    // returned alone.
    if (!obj) return views;
    for (const Obj* follower : Followers(*obj))
        if (const ObjViewComBase* base = hero.mOwnerSceneView.GetBase(follower->mID)) views.push_back(&base->mOwner);
    return views;
}

void ChangeFiguresShader(RoleShaderType type) {
    for (ObjView* hero : HeroViews())
        for (const ObjView* figure : WithFollowers(*hero))
            if (ObjIdentification* idf = figure->mIdf()) idf->ChangeShader(type);
}

void SwitchSceneLighting(bool bEnable) {
    EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::SceneLighting, 0,
                                        SSceneLightingContext{.bEnable = bEnable});
}

}  // namespace VoView
