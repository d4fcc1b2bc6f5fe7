/*
 * Builds a maze of square blocks, keeps heroes out of the blocks and closes the cells they cover
 * in the path grids. CreateBullet draws a map and moves the maze inside the border; Create fills
 * the shape's public fields, calls its Init and hands it to Put. From then on OnObjCheck corrects
 * moves that end in a block, and Release undoes what Init did to the grids and to the buff area.
 * The list of squares is the shared state behind both the grids and the moves.
 */
#include "world/bullet/wall/maze.h"

#include <algorithm>

#include "base/log.h"
#include "scheme/play/scenes.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Which side of the line from c through a the point b lies on. It wraps: the result is the same on every machine.
int64_t Side(KyVector2 a, KyVector2 b, KyVector2 c) {
    return Low32(int64_t{a.x - c.x} * (b.z - c.z) - int64_t{b.x - c.x} * (a.z - c.z));
}

// Whether the segments aa-bb and cc-dd meet or touch.
bool Intersect(KyVector2 aa, KyVector2 bb, KyVector2 cc, KyVector2 dd) {
    // The boxes must be compared first. The segments from (0,0) to (10,0) and from (20,0) to
    // (30,0) lie on one line, so all the sides below are 0 and would pass, but here 10 < 20
    // rejects them.
    if (std::max(aa.x, bb.x) < std::min(cc.x, dd.x) || std::max(cc.x, dd.x) < std::min(aa.x, bb.x)) return false;
    if (std::max(aa.z, bb.z) < std::min(cc.z, dd.z) || std::max(cc.z, dd.z) < std::min(aa.z, bb.z)) return false;
    return Side(aa, cc, bb) * Side(aa, dd, bb) <= 0 && Side(cc, aa, dd) * Side(cc, bb, dd) <= 0;
}

// The place nearest to pos at which the whole maze is well inside the border.
KyVector2 PlaceOfMaze(const SScpMazeMap& maze, const SScpScene& scene, KyVector2 pos) {
    const int64_t margin = int64_t{maze.nCount} * maze.nSide / 2 + int64_t{2} * G::UNIT;
    const auto keepIn = [margin](int64_t value, int64_t low, int64_t high) {
        // Where the pitch is too narrow, the maze goes to the middle, because std::clamp must not
        // get a lower bound above the upper one. With a margin of 700, a range from 0 to 1000
        // gives 500, while in a range from 0 to 2000 the value 100 becomes 700.
        return Low32(high - low < 2 * margin ? (low + high) / 2 : std::clamp(value, low + margin, high - margin));
    };
    return {keepIn(pos.x, scene.nLeftX, scene.nRightX), keepIn(pos.z, scene.nDownZ, scene.nUpZ)};
}

}  // namespace

// Half the side is rounded down, and the edges count as inside. With an even side of 4, blocks
// centred at 0 and 4 span -2 to 2 and 2 to 6, so neighbours share an edge and one position can lie
// in both.
CollisionSquare::CollisionSquare(int32_t side, KyVector2 center)
    : nLeft(center.x - side / 2), nRight(center.x + side / 2), nUp(center.z + side / 2), nDown(center.z - side / 2) {}

bool CollisionSquare::IsInSquare(KyVector2 pos) const {
    return pos.x >= nLeft && pos.x <= nRight && pos.z >= nDown && pos.z <= nUp;
}

// Lists the places just outside the edges that the move crossed, each keeping the other
// coordinate, so a hero slides along the wall. In a square from 0 to 100, a move from (-20,50) to
// (10,60) gives (-10,60). The list is empty if no edge was crossed, as when the move began and
// ended inside.
void CollisionSquare::GetAmendPos(KyVector2 position, KyVector2 prePos, std::vector<KyVector2>& list) const {
    constexpr int32_t gap = 10;
    constexpr int32_t beyond = 10000;  // the edges are taken for longer than they are
    const auto crosses = [&](KyVector2 from, KyVector2 to) { return Intersect(position, prePos, from, to); };
    // The longer edges give a slanting move two ways out. In the same square, a move from
    // (-20,-10) to (10,20) crosses the line z = 0 at x = -10, beyond the real edge, and so offers
    // (10,-10) besides (-10,20).
    const bool isLeft = crosses({nLeft, nDown - beyond}, {nLeft, nUp + beyond});
    const bool isRight = crosses({nRight, nDown - beyond}, {nRight, nUp + beyond});
    const bool isUp = crosses({nLeft - beyond, nUp}, {nRight + beyond, nUp});
    const bool isDown = crosses({nLeft - beyond, nDown}, {nRight + beyond, nDown});
    const KyVector2 atLeft{nLeft - gap, position.z};
    const KyVector2 atRight{nRight + gap, position.z};
    const KyVector2 above{position.x, nUp + gap};
    const KyVector2 below{position.x, nDown - gap};

    list.clear();
    // The order counts, because OnObjCheck takes the first free place. A move that crosses the
    // left, lower and upper lines fills in both pairs.
    if (isLeft && isDown) list.insert(list.end(), {atLeft, below});
    if (isLeft && isUp) list.insert(list.end(), {atLeft, above});
    if (!list.empty()) return;
    if (isRight && isDown)
        list = {below, atRight};
    else if (isRight && isUp)
        list = {above, atRight};
    else if (isLeft)
        list = {atLeft};
    else if (isRight)
        list = {atRight};
    else if (isUp)
        list = {above};
    else if (isDown)
        list = {below};
}

bool CollisionMazeMap::Init(KyVector2 pos, uint32_t nMapID, GroundManager* ground, uint32_t camp, bool bFindEnemy,
                            TeamType nTeamType) {
    mOwner = ground;
    m_nCamp = camp;
    m_bFindEnemy = bFindEnemy;
    m_nTeamType = nTeamType;
    const SScpMazeMap* maze = Match().Scp<SchemeMazeMap>().Get(nMapID);
    if (!maze) {
        TRACE::LogError("CollisionMazeMap::Init Not find MazeInfo with scheme id = {0}", nMapID);
        return false;
    }
    const int32_t count = maze->nCount;
    const int32_t side = maze->nSide;
    // The map must be a full square, since the loop below indexes it by count. The product is
    // taken in 64 bits so that it can't overflow.
    if (maze->nMapInfo.size() != static_cast<size_t>(int64_t{count} * count)) {
        TRACE::LogError("CollisionMazeMap::Init scheme is error with scheme id = {0}", nMapID);
        return false;
    }
    m_center = pos;
    m_CurBigSquare = {count * side, pos};
    SetReach(pos, count * side);
    const KyVector2 corner = pos - KyVector2{count * side / 2, count * side / 2};
    // The outer index runs along x and the inner along z, and '0' leaves a cell open. With count
    // 3, side 100 and pos (0,0), the corner is (-150,-150), and entry 2 (i 0, j 2) is the block
    // centred at (-100,100).
    for (int32_t i = 0; i < count; ++i)
        for (int32_t j = 0; j < count; ++j)
            if (maze->nMapInfo[i * count + j] != '0')
                m_SquareList.emplace_back(side, corner + KyVector2{side * i + side / 2, side * j + side / 2});
    // The grids can be marked only now, because CheckNodeWalkable reads the finished list of
    // squares.
    MakeGrid(true);
    if (!nEnemyBuffIDs.empty()) CreateCollisionInAndOut(count * side);
    return true;
}

// Closes the covered cells with true and opens them again with false. Both calls find the cells by
// the same test, so the squares must not change in between.
void CollisionMazeMap::MakeGrid(bool bSet) {
    LSEventEngine& events = Events();
    for (const TeamType team : {TeamType::Home, TeamType::Away}) {
        if (m_nTeamType == team) continue;  // it is no obstacle to its own side
        for (int32_t x = 0; x < mOwner->mGridWidth; ++x) {
            for (int32_t y = 0; y < mOwner->mGridHeight; ++y) {
                if (CheckNodeWalkable(mOwner->GridPos2Vector({x, y}))) continue;
                mOwner->GetGrid(team).SetWalkableAt({x, y}, !bSet);
                if (bSet) m_EffectMapGrid[team] = true;
            }
        }
        // Announced once per side, after all its cells are set, so that listeners don't meet a
        // half-changed grid.
        events.FireExecute(VoEventID::Obj, VoEventType::AIPathGridChange, team);
    }
}

// A cell is walkable only if no wall touches it, even at an edge.
bool CollisionMazeMap::CheckNodeWalkable(KyVector2 cell) const {
    const int32_t half = Match().mSettings.HalfAIGridUnit();
    const auto overlaps = [&](const CollisionSquare& square) {
        // With a wall that ends at x 100 and a half cell of 25, a cell centred at 125 still
        // touches it, and one at 126 doesn't.
        return cell.x - half <= square.nRight && cell.x + half >= square.nLeft && cell.z - half <= square.nUp &&
               cell.z + half >= square.nDown;
    };
    return !overlaps(m_CurBigSquare) || std::ranges::none_of(m_SquareList, overlaps);
}

bool CollisionMazeMap::IsPosFree(KyVector2 pos) const {
    return std::ranges::none_of(m_SquareList, [pos](const CollisionSquare& wall) { return wall.IsInSquare(pos); });
}

bool CollisionMazeMap::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    KyVector2& position = step.position;
    if (obj.mType != ObjType::Role || !m_CurBigSquare.IsInSquare(position) || obj.mComProp->IsDead()) return false;
    // With a camp set, m_bFindEnemy chooses whom the maze stops: true, as ObjComMazeMap passes it,
    // means the enemies of that camp. With CampNone it stops heroes of both sides.
    if (m_nCamp != ObjCamp::CampNone && obj.mComCamp->IsEnemy(m_nCamp) != m_bFindEnemy) return false;

    bool isTouched = false;
    for (const CollisionSquare& wall : m_SquareList) {
        if (!wall.IsInSquare(position)) continue;
        isTouched = true;
        wall.GetAmendPos(position, step.prePos, m_AmendPosList);
        const auto free = std::ranges::find_if(m_AmendPosList, [this](KyVector2 pos) { return IsPosFree(pos); });
        // All the ways out of this block lead into other blocks, so the next block that contains
        // the position is tried.
        if (free == m_AmendPosList.end()) continue;
        position = *free;
        return true;
    }
    // As a last resort the hero goes back to where he came from. If that is inside a block too, he
    // stays where he is, and the touch is still reported.
    if (isTouched && IsPosFree(step.prePos)) position = step.prePos;
    return isTouched;
}

// Lays one buff area over the whole maze, passages included, as a separate collision on the
// ground. It takes nEnemyBuffIDs and nCreatorID, which must therefore be set before Init.
void CollisionMazeMap::CreateCollisionInAndOut(int32_t side) {
    m_CollisionInAndOut = std::make_shared<BulletBuffCollisionInAndOut_Rect>();
    m_CollisionInAndOut->nWidth = side;
    m_CollisionInAndOut->nHeight = side;
    m_CollisionInAndOut->mScanType = SkillScanTargetType::Enemy;
    m_CollisionInAndOut->mBuffEffectIDs = nEnemyBuffIDs;
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    m_CollisionInAndOut->Init(nCreatorID, m_nCamp, m_center, {G::UNIT, 0}, 0, false, mOwner, nSerialNumber);
    mOwner->AddCollision(m_CollisionInAndOut);
}

void CollisionMazeMap::Release() {
    // The buff area was added to the ground separately, so it has to be ended here as well.
    if (m_CollisionInAndOut) m_CollisionInAndOut->mInvalid = true;
    MakeGrid(false);
}

bool SkillComParam_MazeMap::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "time", nTime);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    // Only the result for "maps" is returned, so the other two keys don't decide whether the
    // settings are accepted.
    return ReadKey(DicParam, "maps", nMaps);
}

SkillComResult ObjComMazeMap::CreateBullet(const SkillComParam_MazeMap& param, const BulletCreator& creator) {
    if (param.nMaps.empty()) return SkillComResult::Error;
    const Obj& caster = *creator.com.mOwner;
    MatchWorld& match = caster.Match();
    // The empty list was turned away above, as it would ask for a number from 0 to -1. Three maps
    // give 0 to 2.
    const int32_t index = match.mMT.Range(0, static_cast<int32_t>(param.nMaps.size()) - 1);
    const SScpMazeMap* maze = match.Scp<SchemeMazeMap>().Get(param.nMaps[static_cast<size_t>(index)]);
    if (!maze) return SkillComResult::Error;

    SObjComBulletMazeMapInit init;
    init.nCreatorID = caster.mCreateID;  // 0 for a hero, and for a follower his hero
    init.nCamp = caster.mComCamp->mCamp;
    // Only the effect depends on the local side; the map and its walls are the same for both.
    init.nResID = match.mLocal.IsSameCampWithLocal(init.nCamp) ? maze->nFxID : maze->nEFxID;
    init.nTime = param.nTime;
    init.nMapID = maze->nID;
    init.nTeamType = caster.mComCamp->mTeam;
    init.nEnemyBuffIDs = param.nEnemyBuffIDs;
    const KyVector2 pos = PlaceOfMaze(*maze, *match.mSceneScheme, creator.input.pos);
    match.CreateBullet<ObjComMazeMap>(pos, KyVector2::zero, init);
    return SkillComResult::OK;
}

bool ObjComMazeMap::Create(const SObjComBulletMazeMapInit& init) {
    const auto maze = std::make_shared<CollisionMazeMap>();
    maze->nCreatorID = init.nCreatorID;
    maze->nEnemyBuffIDs = init.nEnemyBuffIDs;
    maze->Init(mOwner->mComBase->mPosition, init.nMapID, &Pitch(), init.nCamp, true, init.nTeamType);
    Put(maze, init.nTime > 0 ? init.nTime : endless);
    return true;
}

// The list of amended places is left out, as it is scratch space that GetAmendPos clears before
// each use.
void CollisionMazeMap::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, nCreatorID, nEnemyBuffIDs, m_nCamp, m_nTeamType, m_bFindEnemy, m_center, m_CurBigSquare,
               m_SquareList, m_EffectMapGrid, m_CollisionInAndOut.get());
}

}  // namespace VoWorld
