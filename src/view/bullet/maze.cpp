/*
 * Marks the wall cells of a maze with tiles, and takes them down when the view goes. The
 * constructor checks the maze's row, makes a root object at the maze's low corner and has
 * LayMazeTiles put the tiles under it. The destructor then has just that root to destroy, or
 * nothing if the row failed the check.
 */
#include "view/bullet/maze.h"

#include "base/log.h"
#include "engine/assets/assets.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "scheme/play/scenes.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr float mazeTileLift = 0.1f;
constexpr float mazeTileWidth = 10;

void LayMazeTiles(const SScpMazeMap& maze, SceneObject& root) {
    const auto original = TheAssets().LoadBuiltIn<Template>("ddab/spell_fx/O_UnWalkable");
    if (!original) return TRACE::LogError("ObjViewComBulletMazeMap::Create the tile is missing, map id={0}", maze.nID);
    // With nSide 1000, cell 2 has its middle at 2 * 1000 + 500 = 2500 logic units from the root.
    const auto middleOf = [&](int64_t cell) { return Low32(cell * maze.nSide + maze.nSide / 2); };
    for (int64_t index = 0; index < std::ssize(maze.nMapInfo); ++index) {
        if (maze.nMapInfo[static_cast<size_t>(index)] == '0') continue;
        SceneObject& tile = TheScene().Instantiate(*original, &root);
        // The text runs along the second axis first: with nCount 10, index 23 is cell 2 on the
        // first axis and cell 3 on the second.
        tile.SetLocalPosition(G::JV2V({middleOf(index / maze.nCount), middleOf(index % maze.nCount)}));
        tile.SetLocalScale(Vector3{1, 1, 1} * (G::Int2Float(maze.nSide) / mazeTileWidth));
        tile.SetActive(true);
    }
}

}  // namespace

ObjViewComBulletMazeMap::ObjViewComBulletMazeMap(ObjView& owner, const SObjViewComMazeMapInit& init)
    : ObjViewCom(owner) {
    Listen(VoEventType::ViewEnd);
    const SScpMazeMap* maze = SceneView().Match().Scp<SchemeMazeMap>().Get(init.nMapID);
    // The product is 64 bits wide, so a large nCount can't overflow. A count of 0 passes with an
    // empty text alone, and then the loop never divides by it.
    if (!maze || std::ssize(maze->nMapInfo) != int64_t{maze->nCount} * maze->nCount) {
        TRACE::LogError("ObjViewComBulletMazeMap::Create the maze is {0}, map id={1}", maze ? "not square" : "missing",
                        init.nMapID);
        return;
    }
    const int32_t half = Low32(int64_t{maze->nCount} * maze->nSide / 2);
    m_UnWalkable = TheScene().Create("UnWalkable");
    m_UnWalkable->SetLocalPosition(G::JV2V(init.mPos - KyVector2{half, half}) + Axis3::up * mazeTileLift);
    LayMazeTiles(*maze, *m_UnWalkable);
}

ObjViewComBulletMazeMap::~ObjViewComBulletMazeMap() {
    if (m_UnWalkable) m_UnWalkable->Destroy();
}

bool ObjViewComBulletMazeMap::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    mOwner.mInvalid = true;
    return false;
}

}  // namespace VoView
