#pragma once

#include <cstdint>
#include <string_view>

#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

// What a recipe works with. A recipe is a function that builds the view of one kind of object from the record that the
// object was made from. It runs inside the tick, and only reads the logic:
//
//     void CreateSceneKeeper(const ViewMaker& make, const SObjComSceneKeeperInit& init) {
//         if (make.CheckIsEmpty(init.nResID)) return;
//         make.View(make.Standing(init.nResID, true)).AddCom<ObjViewComSceneKeeper>(init.nHitResID);
//     }
//
// One line in recipe_kinds.cpp says which objects get it.
struct ViewMaker {
    // Whether that resource stands for "nothing to see". If so it fires the ObjResLoadDone that the loading waits for,
    // and the recipe makes no view.
    bool CheckIsEmpty(uint32_t nResID) const;
    // The Base component of the creator's view. If there is none, a warning names szRecipe and the result is null.
    const ObjViewComBase* RequireCreator(uint32_t nCreatorID, std::string_view szRecipe) const;

    // Points for SObjViewComBaseInit, in logic units.
    Vector3 Ground(KyVector2 point) const;  // on the pitch's floor
    static Vector3 Flat(KyVector2 point);   // at the height 0; also for a direction
    // The record of a model that stands on the floor where the object does, and faces as it does.
    SObjViewComBaseInit Standing(uint32_t nResID, bool bSetViewEnd) const;
    // The record of a bullet's model at that point. It faces along dir, and is as wide and high as the bullet's radius.
    SObjViewComBaseInit Placed(const SObjComBulletInit& init, const Vector3& point, bool bSetViewEnd) const;

    // Each makes and registers the object's view: without components, or with its Base component.
    ObjView& View() const;
    ObjView& View(const SObjViewComBaseInit& base) const;

    VoSceneView& scene;
    const Obj& obj;
    // What the match asked for. For a record with a viewDir, dir is the one for the local player's team.
    KyVector2 pos{};
    KyVector2 dir{};
};

using ViewRecipe = void (*)(const ViewMaker& make, const SObjComBulletInit& init);
ViewRecipe FindViewRecipe(ObjComType comType);  // null for a kind that has none

}  // namespace VoView
