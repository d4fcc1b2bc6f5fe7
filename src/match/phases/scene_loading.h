#pragma once

#include <cstddef>
#include <cstdint>
#include <deque>
#include <vector>

#include "base/events/event.h"
#include "match/phases/statuses.h"

namespace VoWorld {

// The stages of loading, as the battle server is told of them.
enum class DungeonLoadProgress : uint8_t {
    None = 0,
    Scene = 1,
    BGMusic = 2,
    RoleRes = 3,  // what heroes and followers look like
    AI = 4,
    AI1 = 5,  // the first behaviour tree, and so on up to AI6
    AI6 = 10,
    AIDone = 11,
    Role = 12,
    Ball = 13,
    Goal = 14,
    Goalie = 15,
    StaticObjs = 16,
    SceneSkillRes = 17,
    PreResLoad = 18,  // effects
    Max,              // all is loaded
};

// How much of the loading is done after that stage.
inline uint8_t LoadPercent(DungeonLoadProgress progress) {
    return static_cast<uint8_t>(static_cast<int>(progress) * 100 / static_cast<int>(DungeonLoadProgress::PreResLoad));
}

// Loads what the match needs and puts everything on the pitch, one thing after the other. The match goes on without
// whatever fails to load. Where there are neither resources nor a view, loading takes one frame.
//
// A network match uses this class as it is, and afterwards waits for the other players.
class DungeonStatusLoadScene : public DungeonStatus, public IEventSink {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::LoadScene; }
    void Enter() override;
    void Exit() override;
    void Update() override;
    bool IsLoading() const override { return m_nCurProgress != DungeonLoadProgress::Max; }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

protected:
    // Reports that a stage is done and took fCost seconds.
    virtual void SetProgress(DungeonLoadProgress progress, double fCost);

private:
    void Start(DungeonLoadProgress stage);
    void Report();
    void Finish();
    bool IsLeft() const;  // true once the status was left: any script call may end the match

    void LoadScene();
    void Load(const std::vector<uint32_t>& resIDs);
    void LoadNext();
    void LoadNextTree();
    void AwaitViews(size_t count, uint32_t nSrcID = 0);  // nSrcID 0: of any object
    void CheckViews();
    void CreateNextStaticObject();

    void GetPreLoadResIDs();
    void GetPreLoadResIDWithHero(uint32_t nHeroID, uint32_t nSkinID, uint32_t nFollowID);
    std::vector<uint32_t> GetSceneSkillResIDs() const;
    size_t RoleViews() const;

    DungeonLoadProgress m_nCurProgress = DungeonLoadProgress::None;  // the current stage
    double m_fTimeStart = 0;
    std::vector<uint32_t> m_ObjResLoadIDs;
    std::vector<uint32_t> m_FXLoadResIDs;
    std::deque<uint32_t> m_AIID;
    bool m_bLoadingAI = false;       // true in the pause between two behaviour trees
    std::deque<uint32_t> m_loadIDs;  // still to load in this stage
    size_t m_awaitedViews = 0;       // how many ObjResLoadDone this stage still waits for
    size_t m_staticObjects = 0;      // how many have been made
    Subscriptions m_subscriptions;   // cleared after each stage
};

// The loading of a local match or a replay. It reports progress to the scripts only, and starts the combat by itself.
class DungeonStatusLoadScene_Local : public DungeonStatusLoadScene {
public:
    DungeonStatusLoadScene_Local(Dungeon& owner, DungeonStatusID nCombatStatusID)
        : DungeonStatusLoadScene(owner), m_combatStatusID(nCombatStatusID) {}

protected:
    void SetProgress(DungeonLoadProgress progress, double fCost) override;
    virtual void OnLoaded() { StartCombat(); }
    void StartCombat();

private:
    const DungeonStatusID m_combatStatusID;
};

// The loading of the tutorial, whose loading screen stays a little longer.
class DungeonStatusLoadScene_Guide : public DungeonStatusLoadScene_Local {
public:
    explicit DungeonStatusLoadScene_Guide(Dungeon& owner)
        : DungeonStatusLoadScene_Local(owner, DungeonStatusID::Combat_Guide) {}

    void Update() override;

protected:
    void OnLoaded() override { bWait = true; }

private:
    bool bWait = false;
    double nTime = 0;  // seconds
};

}  // namespace VoWorld
