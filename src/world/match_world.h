#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "base/game/players.h"
#include "base/math/random.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "base/settings.h"
#include "scheme/manager.h"
#include "world/types.h"

namespace VoWorld {

// What only this client knows of the match. It may go into records for views and scripts, but no rule may depend on it.
struct LocalPlayer {
    bool IsSameCampWithLocal(uint32_t camp) const { return (mLocalCamp & camp) != 0; }

    uint32_t mLocalID = 0;
    Obj* mControlObj = nullptr;            // the player's hero
    Obj* mControlTmpObj = nullptr;         // his dog, while he steers it
    const Obj* mPickupRangeObj = nullptr;  // the one of these two whose pick-up range is on the screen
    uint32_t mLocalCamp = 0;
    TeamType mLocalTeam = TeamType::None;
    bool IsGuide = false;         // the scripted tutorial
    bool IsGuideDungeon = false;  // the practice match with tips
    bool IsReplay = false;        // he only watches a recorded match
    uint32_t m_nScore = 0;        // the score with which his side earns him a reward
    uint32_t m_nItemID = 0;       // the item of that reward; 0: none
};

struct PickUpBallInfo {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, nID, nLastHolderID, nCamp, isStatic, isShootDoor); }

    uint32_t nID = 0;
    uint32_t nLastHolderID = 0;
    uint32_t nCamp = 0;
    bool isStatic = false;
    bool isShootDoor = false;
};

// The match's scoring, as the rules of play see it.
class IScoring : public StateHolder {
public:
    virtual ~IScoring() = default;
    virtual int32_t NextGoalScore() const = 0;  // past the end of the points list the last entry repeats
    virtual void DoPickUpLogic(const PickUpBallInfo& info) = 0;
    virtual void ClearHolderInfo() = 0;
    virtual void ObjDeath(Obj& obj, bool bDeath) = 0;
    void AddInheritedTo(StateDigest& state) const override { ADD_FIELDS(state, mScore); }

    std::array<uint16_t, TeamType::Max> mScore{};
};

// The match, as the rules of play see it. Dungeon, in src/match, derives from it.
class MatchWorld : public StateHolder {
    // It stands first so that it goes last: everything else in a match may point at its rows.
    std::shared_ptr<const SchemeList> m_tables;

public:
    MatchWorld();
    virtual ~MatchWorld();
    MatchWorld(const MatchWorld&) = delete;
    MatchWorld& operator=(const MatchWorld&) = delete;

    // Draws the next serial number, for objects, buffs and shapes: 100001 up to 499999, then from 100000 on.
    // It skips the ids of objects and of players, since a hero has his player's user id and may be made later.
    uint32_t DrawSerialNumber();

    // Each makes an object and asks for its view; null when it can't be made.
    // CreateBullet also makes walls and scene objects: CreateBullet<ObjComWallBlock>(pos, dir, init).
    template <class Com>
    Obj* CreateBullet(KyVector2 pos, KyVector2 dir, const typename Com::Init& init, bool bDontDestroy = false) {
        const auto addCom = [&init](auto& bullet) { bullet.template AddCom<Com>(init); };
        return CreateBullet(Com::Type, Com::form, addCom, pos, dir, init, bDontDestroy);
    }
    Obj* CreateBall(KyVector2 pos, KyVector2 dir, ObjComType nType, uint32_t nResID);
    // Makes a decoy with its explosive charge.
    Obj* CreateJokerBall(KyVector2 pos, KyVector2 dir, ObjComType nType, uint32_t nResID,
                         const SObjComBulletJokerBallInit& init);
    Obj* CreateFollow(uint32_t nRoleID, Obj& parent, ObjComType comType, uint32_t nSkinItemID, uint32_t nShootFXItemID,
                      std::span<const uint32_t> skillID, std::span<const uint32_t> chipAry,
                      std::span<const uint32_t> skinChip, uint32_t hp);
    virtual void CreateGoalie();  // one for each goal

    virtual void StartBulletTime(uint32_t nWaitTime, uint32_t nStartSpeed, uint32_t nMinTimeScale,
                                 uint32_t nDuration) = 0;

    // Shows an emote of that hero to the players. Only a match with a server has anybody to tell.
    virtual void BroadcastFace(uint32_t /*nUserID*/, uint32_t /*nFaceID*/) {}

    Vector3 OnFloor(KyVector2 place) const;  // the place in world units, at the height of the floor

    // The sum over the whole state of play. Two runs that should agree are compared by it, tick by tick.
    uint64_t StateSum() const;
    StateFields ListState() const;  // every field that goes into StateSum, to find out where two runs differ

    // A table as it was when the match began, whatever has been loaded since: Scp<SchemeSkill>().Get(id). The rules
    // read no others. One that wasn't loaded is empty.
    template <class T>
    const T& Scp() const {
        const IScheme* table = m_tables ? (*m_tables)[static_cast<size_t>(T::ID)].get() : nullptr;
        return static_cast<const T&>(table ? *table : EmptyTable(T::ID));
    }
    const std::shared_ptr<const SchemeList>& Tables() const { return m_tables; }
    void AddInheritedTo(StateDigest& state) const override;

    const SScpClient* mClientScheme = nullptr;
    const SScpScene* mSceneScheme = nullptr;
    const SScpDungeon* mDungeonScheme = nullptr;
    PlayModel mPlayModel{};
    RuleSettings mSettings;
    uint32_t nCurTime = 0;  // milliseconds played so far; the playing state counts them
    uint32_t m_SerialNumber = 0;
    MT19937 mMT;
    LocalPlayer mLocal;
    SMatchPlayers mMatchPlayers;
    ISceneView* mSceneView = nullptr;  // null where nobody watches
    IScoring* mStatisticsCenter = nullptr;

    std::unique_ptr<LSEventEngine> mEventEngine;
    std::unique_ptr<GroundManager> mGroundManager;
    std::unique_ptr<ObjManager> mObjManager;
    std::unique_ptr<SceneSkillManager> mSceneSkillManager;

protected:
    void TakeTables();  // keeps the tables that are loaded now for this match

private:
    Obj* CreateBullet(ObjComType comType, const BulletForm& form, const AddComTo& addCom, KyVector2 pos, KyVector2 dir,
                      const SObjComBulletInit& init, bool bDontDestroy);
};

}  // namespace VoWorld
