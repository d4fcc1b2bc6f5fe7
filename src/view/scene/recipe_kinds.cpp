#include "view/bullet/border_wall.h"
#include "view/bullet/trap.h"
#include "view/pitch/scene_objects.h"
#include "view/scene/recipes.h"
#include "world/bullet/area/joker_trap.h"
#include "world/bullet/bullet.h"
#include "world/bullet/wall/electric_border.h"
#include "world/scene/keeper.h"
#include "world/scene/portals.h"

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
    if (make.CheckIsEmpty(init.nResID)) return;
    make.View(make.Standing(init.nResID, true)).AddCom<ObjViewComSceneKeeper>(init.nHitResID);
}

void CreateScenePortalCircle(const ViewMaker& make, const SObjComScenePortalCircleInit& init) {
    if (make.CheckIsEmpty(init.nResID)) return;
    const float radius = G::Int2Float(init.nRadius);
    ObjView& view = make.View({.nResID = init.nResID,
                               .pos = make.Ground(init.pos1),
                               .dir = ViewMaker::Flat(make.dir),
                               .fRadius = radius,
                               .fHeight = radius,
                               .bSetViewEnd = true});
    view.AddCom<ObjViewComScenePortalCircle>(init.nResID, make.Ground(init.pos2));
}

void CreateWall(const ViewMaker& make, const SObjComWallInit& init) {
    make.View(make.Standing(init.nResID, false)).AddCom<ObjViewComWall>(SObjViewComBulletInit::Of(init));
}

void CreateJokerTrap(const ViewMaker& make, const SObjComBulletJokerTrapInit& init) {
    if (!make.RequireCreator(init.nCreatorID, "CreateJokerTrap")) return;
    ObjView& view = make.View({.nResID = init.nResID, .pos = make.Ground(make.pos), .dir = ViewMaker::Flat(make.dir)});
    view.AddCom<ObjViewComJokerTrap>(
        SObjViewComBulletJokerTrapInit{SObjViewComBulletInit::Of(init), init.nChangeFXWatiTime, init.nChangeFXID});
}

// Every kind whose BulletForm says OfItsKind.
constexpr RecipeKind kinds[] = {
    Recipe<ObjComSceneKeeper, CreateSceneKeeper>(),
    Recipe<ObjComScenePortalCircle, CreateScenePortalCircle>(),
    Recipe<ObjComWall, CreateWall>(),
    Recipe<ObjComBulletJokerTrap, CreateJokerTrap>(),
};

}  // namespace

ViewRecipe FindViewRecipe(ObjComType comType) {
    for (const RecipeKind& kind : kinds)
        if (kind.type == comType) return kind.recipe;
    return nullptr;
}

}  // namespace VoView
