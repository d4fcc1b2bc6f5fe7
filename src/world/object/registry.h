#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "scheme/play/skill_ranges.h"
#include "world/bullet/lists.h"
#include "world/types.h"

namespace VoWorld {

// Which objects a tick updates.
enum class ObjUpdateType : int32_t {
    None = 0,
    All = 1,
    Ball = 2,  // the real balls only; nothing joins or leaves
};

// A follower, as the scripts list them.
struct SFollowObjInfo {
    uint32_t nID = 0;
    uint32_t nCamp = 0;
    uint32_t nHeroID = 0;
    std::string szName;
};

// All objects of a match: makes them, steps them and finds them.
//
// Each object has a slot, and every loop goes in the order of the slots, so that all clients meet the objects in the
// same order. A new object takes the slot that was freed last. No object leaves in the middle of a tick: one that ends
// sets mInvalid and is removed later. Bullets and decoys made during a tick join at its end.
class ObjManager {
public:
    ObjManager();
    ~ObjManager();
    ObjManager(const ObjManager&) = delete;
    ObjManager& operator=(const ObjManager&) = delete;

    bool Create(MatchWorld* owner);
    void Release();
    void Reset();          // when play restarts: resets the objects with mDontDestroy and removes the others
    void RemoveWaiting();  // removes the objects that wait to join, which Reset doesn't; those with mDontDestroy stay
    void Update(uint32_t nDeltaTime);
    // True during Reset, RemoveWaiting and Release, so that an OnDelete can tell that its object didn't end in play.
    bool IsClearing() const { return m_isClearing; }

    // Null for an object that waits to join.
    Obj* Get(uint32_t nID) const;
    bool IsUsed(uint32_t nID) const;  // whether an object has that id, even one that waits to join
    void DeleteObj(uint32_t nID);     // removes the object at once, without calling its OnDelete

    struct Slot {
        void AddTo(StateDigest& state) const { state.AddValue(nID); }

        Obj* obj = nullptr;  // null: the slot is free
        uint32_t nID = 0;
        ObjType nType = ObjType::None;  // a copy, so that a search needn't load every object
    };
    // for (Obj* obj : *mObjManager)
    class Walk {
    public:
        Walk(const std::vector<Slot>& slots, size_t slot) : m_slots(slots), m_slot(slot) { SkipFree(); }
        Obj* operator*() const { return m_slots[m_slot].obj; }
        Walk& operator++() {
            ++m_slot;
            SkipFree();
            return *this;
        }
        bool operator!=(const Walk&) const { return m_slot < m_slots.size(); }

    private:
        void SkipFree() {
            while (m_slot < m_slots.size() && !m_slots[m_slot].obj)
                ++m_slot;
        }
        const std::vector<Slot>& m_slots;
        size_t m_slot;
    };
    Walk begin() const { return {m_ObjList, 0}; }
    Walk end() const { return {m_ObjList, m_ObjList.size()}; }

    Obj* CreateBall(uint32_t nRadius, KyVector2 pos, KyVector2 dir, ObjComType nComType);
    Obj* CreateGoalie(KyVector2 startPoint, KyVector2 endPoint, uint32_t camp);
    // Null when the id is 0 or taken, the camp is neither 1 nor 2, or heroProp (by HeroPubProp) or skillID (by
    // SkillType) is too short.
    Obj* CreateRole(uint32_t nID, uint32_t camp, const SScpRole& scp, bool isAI, const SScpHeroSkin& skinScp,
                    std::span<const uint32_t> heroProp, std::span<const uint32_t> skillID, uint32_t nAIID,
                    std::span<const uint32_t> chipAry, std::span<const uint32_t> skinChips, uint32_t hp);
    Obj* CreateFollow(const SScpRole& scp, Obj& parent, ObjComType comType, uint32_t nAIID, const SScpHeroSkin& skinScp,
                      uint32_t nShootFXItemID, std::span<const uint32_t> skillID, std::span<const uint32_t> chipAry,
                      std::span<const uint32_t> skinChips, uint32_t hp);
    Obj* CreateCommonBullet(KyVector2 pos, KyVector2 dir, const SObjComBulletInit& sti, const AddComTo& addCom,
                            ObjType type, bool bDontDestroy);

    Obj* mBall(KyVector2 pos, bool bIncludeGoalBall) const;  // the real ball that is nearest to pos
    Obj* GetGoalie(TeamType nTeam, bool bEnemy) const;       // null where there is none
    // These two append what they find to the list, the nearest first.
    void GetNearestObj(const Obj& obj, int32_t range, SkillScanTargetType targetType, std::vector<Obj*>& result,
                       int32_t maxCount) const;
    void Scan(const SkillScan& scan, std::vector<Obj*>& targetList) const;
    Obj* GetNearestBulletWithFlag(std::span<const uint32_t> flags, const Obj& obj, bool findEnemy, int32_t range) const;
    void GetDeathTeam(const Obj& obj, int32_t range, std::vector<Obj*>& targetList) const;
    Obj* GetNearestSceneProp(const Obj& obj, int32_t range) const;
    // True unless a dead hero of that camp is nearer to sceneProp than obj is.
    bool CheckIsNearestSceneProp(const Obj& obj, const Obj& sceneProp, uint32_t nCamp) const;
    uint32_t GetAITargetObjID(TeamType nTeamType, int32_t nIndex, bool bFindEnemy, uint32_t nID) const;

    // Pushes a hero, who is about to stand at pos, out of the other heroes. True when it had to.
    bool OnRoleMove(const Obj& role, const ObjComBase& base, KyVector2& pos) const;
    // Lets a ball that is about to be at pos bounce off another one. True when it met one.
    bool OnBallMove(const Obj& ball, ObjComBall& comBall, const ObjComBase& base, KyVector2& dir, KyVector2& pos) const;
    void OnGoalieMove(CollisionGoalie& goalie);
    void OnWaterWallMove(CollisionWaterWall& waterWall);
    // Slows down everything but the creator and what it made.
    void OnEnterBulletTime(uint32_t nCreateID, int32_t nTimeScale);
    void OnExitBulletTime(uint32_t nCreateID);
    // Lets a hero rob, intercept or pick up a ball in his reach. It is defined in ball/pickup_rob_intercept.cpp.
    void BallPickupCheck(Obj& obj, const ObjComBase& base, const ObjComProp& prop, bool bCanRob, bool bCanIntercept,
                         bool bCanPickup);

    void AddSceneProp(Obj* obj, bool bAdd);
    const std::vector<Obj*>& GetFakeBallList() const { return m_FakeBallList; }
    const std::vector<SFollowObjInfo>& GetFollowObjList() const { return m_FollowInfoList; }
    void AddTo(StateDigest& state) const;

    MatchWorld* mOwner = nullptr;
    ObjUpdateType mUpdateType = ObjUpdateType::None;
    std::vector<Obj*> mBallList;                                     // the real balls
    std::array<std::vector<uint32_t>, TeamType::Max> mTeamPlayerID;  // the heroes of each team
    SBulletLists mBulletLists;

private:
    Obj* NewObj(SObjInit init);
    void Join(Obj* obj);
    void Leave(Obj* obj);

    std::vector<std::unique_ptr<Obj>> m_owned;  // includes those that have left the match
    std::vector<Slot> m_ObjList;
    std::vector<uint32_t> m_freeSlots;  // in the order of freeing
    std::vector<Obj*> m_DeleteList;
    std::vector<Obj*> m_AddList;
    std::array<std::vector<Obj*>, TeamType::Max> m_Goalie;
    std::vector<Obj*> m_ScenePropList;  // offered for pick-up
    std::vector<Obj*> m_FakeBallList;
    std::vector<SFollowObjInfo> m_FollowInfoList;
    bool m_isClearing = false;
};

}  // namespace VoWorld
