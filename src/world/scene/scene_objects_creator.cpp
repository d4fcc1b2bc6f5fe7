/*
 * Turns a row of the scene object table into an object in the match. Create looks up the row,
 * KindOf finds its type in sceneObjectKinds, and the Maker method named there fills an init record
 * and passes it to Put, which creates it as a bullet. A row that can't be used gives null instead
 * of an object. GetResID reads the same tables to tell which resource a row uses, without making
 * anything, so its rules have to agree with Maker's.
 */
#include "world/scene/scene_objects_creator.h"

#include "base/log.h"
#include "base/text/convert.h"
#include "scheme/play/scenes.h"
#include "world/bullet/wall/circle.h"
#include "world/bullet/wall/maze.h"
#include "world/bullet/wall/moving_block.h"
#include "world/kind_list.h"
#include "world/match_world.h"
#include "world/pitch/goal.h"
#include "world/scene/buff_zones.h"
#include "world/scene/keeper.h"
#include "world/scene/portals.h"
#include "world/scene/props.h"
#include "world/scene/waypoint.h"

namespace VoWorld {

namespace {

// Makes one scene object from its row.
struct Maker {
    // A duration below 1 means no limit and becomes INT32_MAX: 0 turns into 2147483647, while 5000
    // stays 5000. Row and match are held by reference and must outlive the Maker.
    Maker(const SScpSceneObjects& row, MatchWorld& match, bool bDontDestroy)
        : m_row(row),
          m_match(match),
          m_bDontDestroy(bDontDestroy),
          m_nDuration(row.nDuration >= 1 ? row.nDuration : INT32_MAX) {}

    template <class Com>
    Obj* Put(const typename Com::Init& init, KyVector2 dir) const {
        return m_match.CreateBullet<Com>(m_row.mPos, dir, init, m_bDontDestroy);
    }

    // The part that most kinds share. The row has no radius of its own, so nLength serves as one.
    template <class Init>
    Init Record() const {
        Init init;
        init.nResID = m_row.nResID;
        init.nRadius = m_row.nLength;
        return init;
    }
    template <class Init>
    Init BuffRecord() const {
        auto init = Record<Init>();
        init.nHomeBuff = m_row.nHomeBuff;
        init.nAwayBuff = m_row.nAwayBuff;
        init.nBallSpeed = m_row.nBallSpeed;
        init.nTimeLength = m_nDuration;
        return init;
    }
    // The names shift by one here: a row with nLength 4000 and nWidth 500 gives a width of 4000
    // and a height of 500.
    template <class Init>
    Init WithSize(Init init) const {
        init.nWidth = m_row.nLength;
        init.nHeight = m_row.nWidth;
        return init;
    }

    Obj* WallCircle() const {
        auto init = Record<SObjComWallCircleInit>();
        init.nTimeLength = m_nDuration;
        return Put<ObjComWallCircle>(init, KyVector2::zero);
    }

    Obj* WallBlock() const {
        auto init = WithSize(Record<SObjComMoveWallBlockInit>());
        init.nTimeLength = m_nDuration;
        const Dictionary& params = m_row.paramDic;
        const bool hasSpeed = ReadKey(params, "moveSpeed", init.nMoveSpeed);
        const bool hasLength = ReadKey(params, "moveLength", init.nMoveLength);
        ReadKey(params, "moveDirX", init.moveDir.x);
        ReadKey(params, "moveDirZ", init.moveDir.z);
        // The wall moves only if both speed and length are given. A row with just one of them, or
        // with a direction alone, makes a standing wall from the same record.
        if (hasSpeed && hasLength) return Put<ObjComBulletMoveWallBlock>(init, m_row.mDir);
        return Put<ObjComWallBlock>(init, m_row.mDir);
    }

    Obj* BuffCircle() const {
        return Put<ObjComSceneBuffCircle>(BuffRecord<SObjComSceneBuffCircleInit>(), KyVector2::zero);
    }
    Obj* BuffRect() const {
        return Put<ObjComSceneBuffRect>(WithSize(BuffRecord<SObjComSceneBuffRectInit>()), m_row.mDir);
    }

    Obj* PortalCircle() const { return Portal<ObjComScenePortalCircle>(Record<SObjComScenePortalCircleInit>()); }
    Obj* PortalRect() const { return Portal<ObjComScenePortalRect>(WithSize(Record<SObjComScenePortalRectInit>())); }
    // Both mouths must be given, or the row is refused. The ball and role switches may be left out
    // and then stay false, so such a portal is made but has neither switched on.
    template <class Com>
    Obj* Portal(typename Com::Init init) const {
        const Dictionary& params = m_row.paramDic;
        std::string pos1;
        std::string pos2;
        if (!ReadKey(params, "pos1", pos1) || !ReadKey(params, "pos2", pos2)) return Refuse();
        StrConvert::ToKyVector2(pos1, init.pos1, '-');
        StrConvert::ToKyVector2(pos2, init.pos2, '-');
        ReadKey(params, "ball", init.bPortalBall);
        ReadKey(params, "role", init.bPortalRole);
        init.nDelay = m_row.nDelay;
        // Takes the adjusted duration, so a round portal whose row says 0 doesn't close on its
        // first Update.
        init.nDuration = m_nDuration;
        return Put<Com>(init, m_row.mDir);
    }

    Obj* Goal() const {
        auto init = WithSize(Record<SObjComSceneGoalInit>());
        // Record put nLength here, but for a goal that number is the width.
        init.nRadius = 0;
        std::string open;
        if (!ReadKey(m_row.paramDic, "camp", init.nCamp) || !ReadKey(m_row.paramDic, "open", open)) return Refuse();
        StrConvert::ToIntArray(open, init.bOpen, '-');
        return Put<ObjComGoal>(init, m_row.mDir);
    }

    Obj* Prop() const {
        auto init = BuffRecord<SObjComScenePropInit>();
        ReadKey(m_row.paramDic, "chipID", init.nChipID);
        init.nDelay = m_row.nDelay;
        init.nAudioID = m_row.nAudioID;
        return Put<ObjComSceneProp>(init, KyVector2::zero);
    }

    Obj* Waypoint() const { return Put<ObjComSceneWaypoint>(Record<SObjComSceneWaypointInit>(), KyVector2::zero); }

    // Doesn't use WithSize, since the sizes go the other way round: nLength becomes the height. A
    // keeper with a width of 0 is a circle whose radius is its height, so a row with nLength 800
    // and nWidth 0 gives a radius of 800.
    Obj* Keeper() const {
        auto init = Record<SObjComSceneKeeperInit>();
        init.nHeight = m_row.nLength;
        init.nWidth = m_row.nWidth;
        ReadKey(m_row.paramDic, "hitFX", init.nHitResID);
        ReadKey(m_row.paramDic, "camp", init.nCamp);
        return Put<ObjComSceneKeeper>(init, m_row.mDir);
    }

    // Starts from an empty record instead of Record, because the resource comes from the maze's
    // row and not from the scene object's. The maze must therefore be found before anything is
    // created.
    Obj* MazeMap() const {
        SObjComBulletMazeMapInit init;
        ReadKey(m_row.paramDic, "map", init.nMapID);
        const SScpMazeMap* maze = m_match.Scp<SchemeMazeMap>().Get(init.nMapID);
        if (!maze) {
            TRACE::LogError("创建场景迷宫失败，没有找到对应的场景迷宫，迷宫ID为{0}", init.nMapID);
            return nullptr;
        }
        init.nResID = maze->nEFxID;
        init.nCamp = ObjCamp::CampNone;
        init.nTeamType = TeamType::None;
        return Put<ObjComMazeMap>(init, KyVector2::zero);
    }

    Obj* Refuse() const {
        TRACE::LogError("StaticObjectsCreator::SceneObjectsCreator scheme error with id = {0}", m_row.nID);
        return nullptr;
    }

    const SScpSceneObjects& m_row;
    MatchWorld& m_match;
    bool m_bDontDestroy;
    int32_t m_nDuration;
};

// Ties a row type to the method that makes it. A new type needs a Maker method with this signature
// and a line in the table below; until then Create returns null for it and GetResID 0.
struct SceneObjectKind {
    SScpSceneObjects::Type type;
    Obj* (Maker::*make)() const;
};

// Every type that a row may have.
constexpr SceneObjectKind sceneObjectKinds[] = {
    {SScpSceneObjects::WallCircle, &Maker::WallCircle},
    {SScpSceneObjects::WallBlock, &Maker::WallBlock},
    {SScpSceneObjects::BuffCircle, &Maker::BuffCircle},
    {SScpSceneObjects::BuffRect, &Maker::BuffRect},
    {SScpSceneObjects::PortalCircle, &Maker::PortalCircle},
    {SScpSceneObjects::PortalRect, &Maker::PortalRect},
    {SScpSceneObjects::Goal, &Maker::Goal},
    {SScpSceneObjects::Prop, &Maker::Prop},
    {SScpSceneObjects::Waypoint, &Maker::Waypoint},
    {SScpSceneObjects::Keeper, &Maker::Keeper},
    {SScpSceneObjects::MazeMap, &Maker::MazeMap},
};

const SceneObjectKind* KindOf(const SScpSceneObjects& row) {
    return FindKind<sceneObjectKinds>(static_cast<SScpSceneObjects::Type>(row.nType));
}

}  // namespace

Obj* SceneObjectsCreator::Create(uint32_t nID, MatchWorld& dungeon, bool bDontDestroy) {
    const SScpSceneObjects* row = dungeon.Scp<SchemeSceneObjects>().Get(nID);
    if (!row) {
        TRACE::LogError("SceneObjectsCreator::Create error not find schene with id = {0}", nID);
        return nullptr;
    }
    // Reading a badly written cell may throw from deep inside a Maker method. Caught here, it
    // costs this one object and a log line, and the caller sees the same null as for an unknown
    // id.
    try {
        const SceneObjectKind* kind = KindOf(*row);
        // The Maker is a temporary that lives until the call through the pointer has returned. A
        // type that isn't in the table gives null without a log line.
        return kind ? (Maker(*row, dungeon, bDontDestroy).*kind->make)() : nullptr;
    } catch (const CellError& error) {
        TRACE::LogError("SceneObjectsCreator::Create id = {0}: {1}", nID, error.what());
        return nullptr;
    }
}

uint32_t SceneObjectsCreator::GetResID(uint32_t nID, const MatchWorld& dungeon) {
    const SScpSceneObjects* row = dungeon.Scp<SchemeSceneObjects>().Get(nID);
    if (!row || !KindOf(*row)) return 0;
    // A maze shows the resource of its own table, just as MazeMap sets it, so the row's nResID
    // doesn't count.
    if (row->nType != SScpSceneObjects::MazeMap) return row->nResID;
    const auto map = row->paramDic.find("map");
    // A map value that isn't a number is looked up as 0 and doesn't throw. If no maze is found,
    // the result is 0.
    const SScpMazeMap* maze = map == row->paramDic.end()
                                  ? nullptr
                                  : dungeon.Scp<SchemeMazeMap>().Get(ToNumber<uint32_t>(map->second).value_or(0));
    return maze ? maze->nEFxID : 0;
}

}  // namespace VoWorld
