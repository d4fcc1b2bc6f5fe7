#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <set>
#include <vector>

#include "base/update_center.h"
#include "match/phases/statuses.h"
#include "scheme/settings/global.h"
#include "world/match_world.h"

namespace VoWorld {

class GuardedSceneView;
class StatisticsCenter;

enum class VersusType : uint32_t { None = 0, _1VS1 = 1, _2VS2 = 2, _3VS3 = 3, Max };
enum class DungeonCombatType : int32_t { Normal = 0, Guide = 1, Replay = 2, Local = 3 };
enum class BTStatus : int32_t { None = 0, Wait = 1, Start = 2, Stay = 3 };

struct SDungeonInit {
    PlayModel nPlayModel = PlayModel::None;
    VersusType nVersusType = VersusType::None;
    uint32_t nGamePlayID = 0;
    uint32_t nSceneID = 0;
    uint64_t nSeed = 0;
};

// One match, from its creation to its end. Its kinds differ in where the inputs come from. Each adds its statuses when
// it is made: the loading, a DungeonStatusCombat of its own that plays the inputs, and the end.
//
//     AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_Replay);
//     AddStatus<DungeonStatusCombat_Replay>();
//     AddStatus<DungeonStatusCombatEnd>();
//
// It waits until the scripts fire (Clients, StartLoad), loads, asks for its combat status by itself, and goes on to
// CombatEnd with (Combat, CombatReleaseFromServer). DungeonLS has more statuses, and waits for the battle server.
class Dungeon : public MatchWorld, public IKyUpdate, public IEventSink {
public:
    explicit Dungeon(DungeonCombatType nDungeonCombatType);
    ~Dungeon() override;

    virtual bool Create(const SDungeonInit& init);
    // Ends the match for everyone outside it. One of its ticks may still be running, so what it owns stays until the
    // manager frees it. It may also be called after Create has failed.
    virtual void Release();
    bool IsReleased() const { return m_isReleased; }
    void Reset();       // puts objects, views and scene skills back for the next kick-off
    void ResetRules();  // the same without the views

    bool Update() override;  // once per rendered frame
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void OnPause(bool bPause);
    virtual bool OnCombatEnter() { return true; }
    virtual void OnCombatExit() {}

    // Slows down the logic for a while, and the picture with it.
    void StartBulletTime(uint32_t nWaitTime, uint32_t nStartSpeed, uint32_t nMinTimeScale, uint32_t nDuration) override;
    uint32_t BulletTimeUpdate(uint32_t nDeltaTime);  // returns how many of those milliseconds the rules play

    // Makes the heroes of ClientMatch's players, and their followers.
    void CreateRoles(PlayModel nPlayModel);

    size_t CreateGoal();                      // makes every goal; returns how many it could make
    Obj* CreateStaticObjects(size_t nIndex);  // null when it can't be made

    Obj* FindHero(uint32_t nUserID) const;  // null when that id belongs to no object, or to one that is no hero
    std::vector<Obj*> Heroes() const;       // in the order of ClientMatch's players
    bool HasWorkingView() const;            // false where nobody watches, and once a call of the view has thrown
    StatisticsCenter& Statistics() const { return *m_scoring; }
    void OnSendDataVerify(uint32_t nIndex) const;  // sends that report of the desync check

    const DungeonCombatType mDungeonCombatType;
    VersusType mVersusType = VersusType::None;
    uint32_t mGamePlayID = 0;
    bool bMultiBall = false;

    std::array<std::unique_ptr<DungeonStatus>, static_cast<size_t>(DungeonStatusID::Max)> m_StatusList;
    DungeonStatus* mCurStatus;
    DungeonStatusID mNextStatusID = DungeonStatusID::None;

    uint32_t mBulletTimeCD = 0;  // milliseconds since the last bullet time began
    BTStatus m_nBTStatus = BTStatus::None;
    uint32_t m_nWaitTimePass = 0;
    uint32_t m_nWaitTime = 0;
    uint32_t m_nBTTimePass = 0;
    uint32_t m_nBTDuration = 0;
    uint32_t m_nBTTimeScale = 0;  // percent
    uint32_t m_nMinTimeScale = 0;
    uint32_t m_nStartSpeed = 0;  // percent points per second

    uint32_t mTickCount = 0;             // ticks played so far
    std::function<void()> mTickWatcher;  // called after every tick, for tests and tools
    std::set<uint32_t> mReportedUsers;   // the log tells of an input of theirs that can't be executed
    void AddTo(StateDigest& state) const override;

protected:
    // Makes a status and stores it in m_StatusList under its mID.
    template <class Status, class... Args>
    void AddStatus(Args... args) {
        auto status = std::make_unique<Status>(*this, args...);
        m_StatusList[static_cast<size_t>(status->mID())] = std::move(status);
    }

    Subscriptions m_subscriptions;  // they end with Release

private:
    void ChangeStatus();
    bool CreateRole(SMatchHero& hero);

    std::unique_ptr<StatisticsCenter> m_scoring;
    std::unique_ptr<GuardedSceneView> m_guardedView;  // what mSceneView points to
    bool m_isReleased = false;
};

}  // namespace VoWorld
