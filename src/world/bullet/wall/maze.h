#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "world/bullet/creator.h"
#include "world/pitch/areas.h"
#include "world/pitch/shapes.h"
#include "world/scene/timed_shape.h"

namespace VoWorld {

// One wall of a maze, along the axes of the pitch. Its edges belong to it.
struct CollisionSquare {
    CollisionSquare() = default;
    CollisionSquare(int32_t side, KyVector2 center);

    bool IsInSquare(KyVector2 pos) const;
    // Fills list with the places just outside the square to which a hero who came in from prePos can be put back, the
    // best first.
    void GetAmendPos(KyVector2 position, KyVector2 prePos, std::vector<KyVector2>& list) const;
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, nLeft, nRight, nUp, nDown); }

    int32_t nLeft = 0;
    int32_t nRight = 0;
    int32_t nUp = 0;
    int32_t nDown = 0;
};

// A square maze that blocks heroes only. Set its public fields, then call Init.
class CollisionMazeMap : public Collision {
public:
    // Returns false and logs an error if the table has no valid maze nMapID. With bFindEnemy it stops only the enemies
    // of camp, and without it all others. With CampNone it stops everybody.
    bool Init(KyVector2 pos, uint32_t nMapID, GroundManager* ground, uint32_t camp, bool bFindEnemy,
              TeamType nTeamType);
    bool OnObjCheck(MoveStep& step) override;
    void Release() override;
    bool EffectMapGrid(TeamType type) const override { return m_EffectMapGrid[static_cast<size_t>(type)]; }
    void AddTo(StateDigest& state) const override;

    uint32_t nCreatorID = 0;
    std::vector<uint32_t> nEnemyBuffIDs;  // for the enemies of camp, while they are in the maze

private:
    void MakeGrid(bool bSet);
    bool CheckNodeWalkable(KyVector2 cell) const;
    bool IsPosFree(KyVector2 pos) const;  // whether it is in no wall
    void CreateCollisionInAndOut(int32_t side);

    uint32_t m_nCamp = 0;
    TeamType m_nTeamType = TeamType::None;
    bool m_bFindEnemy = false;
    KyVector2 m_center;
    CollisionSquare m_CurBigSquare;  // the whole maze
    std::vector<CollisionSquare> m_SquareList;
    std::vector<KyVector2> m_AmendPosList;
    std::array<bool, TeamType::Max> m_EffectMapGrid{};
    std::shared_ptr<BulletBuffCollisionInAndOut_Rect> m_CollisionInAndOut;
};

// Raises a maze around the aimed point, drawn by chance from the rows of the table of mazes that "maps" lists; that key
// must be there. The maze is moved until it is two metres inside the border, or to the middle of a pitch that is too
// small for that. It stops only the caster's enemies, who have "enemyBuffIDs" while they are in it. It stands for
// "time" milliseconds or, if that is 0 or less, until play restarts.
struct SkillComParam_MazeMap : SkillParamOf<SkillComType::MazeMap> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nTime = 0;
    std::vector<uint32_t> nMaps;
    std::vector<uint32_t> nEnemyBuffIDs;
};

struct SObjComBulletMazeMapInit : SObjComBulletInit {
    int32_t nTime = 0;
    uint32_t nMapID = 0;
    TeamType nTeamType = TeamType::Home;
    std::vector<uint32_t> nEnemyBuffIDs;
};

class ObjComMazeMap : public ObjComOf<ObjComType::BulletMazeMap, SObjComBulletMazeMapInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_MazeMap& param, const BulletCreator& creator);
    bool Create(const SObjComBulletMazeMapInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
