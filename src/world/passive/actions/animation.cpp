/*
 * Switches a named animator parameter through the hero's scene view; a skill without the key
 * "anim" is still accepted and simply switches nothing.
 */
#include "world/passive/actions/animation.h"

#include "world/scene_view.h"

namespace VoWorld {

void SetAnimParameter(const Obj& hero, const std::string& szAnim, bool bValue) {
    ISceneView* view = hero.mOwnerSceneView();
    if (view && !szAnim.empty()) view->SetAnimParameter(hero.mID, szAnim, bValue);
}

bool PassiveSkillParam_SetAnim::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "anim", szAnim);
    return true;
}

}  // namespace VoWorld
