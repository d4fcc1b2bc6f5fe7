#include "view/scene/recipes.h"
#include "world/bullet/bullet.h"
#include "world/scene/keeper.h"

namespace VoView {

namespace {

struct RecipeKind {
    ObjComType type;
    ViewRecipe recipe;
};

// Objects with the logic component Com get their view from `recipe`, which takes Com's record.
template <class Com, auto recipe>
constexpr RecipeKind Recipe() {
    return {Com::Type, [](const ViewMaker& make, const SObjComBulletInit& init) {
                recipe(make, static_cast<const typename Com::Init&>(init));
            }};
}

void CreateSceneKeeper(const ViewMaker& make, const SObjComSceneKeeperInit& init) {
    if (!make.CheckIsEmpty(init.nResID)) make.View(make.Standing(init.nResID, true));
}

// Every kind whose BulletForm says OfItsKind.
constexpr RecipeKind kinds[] = {
    Recipe<ObjComSceneKeeper, CreateSceneKeeper>(),
};

}  // namespace

ViewRecipe FindViewRecipe(ObjComType comType) {
    for (const RecipeKind& kind : kinds)
        if (kind.type == comType) return kind.recipe;
    return nullptr;
}

}  // namespace VoView
