#pragma once

#include <cstdint>
#include <memory>

#include "match/lock_step/lock_step.h"

namespace VoWorld {

class CombatStateManager;

enum class DungeonStatusID : int32_t {
    None = 0,
    LoginBattle = 1,
    LoadScene = 2,
    ChooseHero = 3,
    Combat = 4,
    Combat_LS = 5,
    Combat_Replay = 6,
    Combat_Local = 7,
    Combat_Guide = 8,
    CombatEnd = 9,
    Max,
};

// A section of a match's life: loading, combat or end. To go to another one, set the match's mNextStatusID.
class DungeonStatus {
public:
    explicit DungeonStatus(Dungeon& owner) : m_Owner(owner) {}
    virtual ~DungeonStatus() = default;
    DungeonStatus(const DungeonStatus&) = delete;
    DungeonStatus& operator=(const DungeonStatus&) = delete;

    virtual DungeonStatusID mID() const { return DungeonStatusID::None; }
    virtual bool CanEnter() { return true; }  // asked before the current status is left
    virtual void Enter() {}
    virtual void Exit() {}
    virtual void Update() {}  // once per rendered frame
    virtual void OnPause(bool /*bPause*/) {}
    virtual bool IsLoading() const { return false; }  // each frame loads a little more

    Dungeon& m_Owner;
};

// The status in which ticks are played. Each kind of match derives its own, which says where the inputs come from.
class DungeonStatusCombat : public DungeonStatus, public ILockStepUpdate {
public:
    explicit DungeonStatusCombat(Dungeon& owner);
    ~DungeonStatusCombat() override;

    DungeonStatusID mID() const override { return DungeonStatusID::Combat; }
    bool CanEnter() override;
    void Enter() override;  // starts the phases of play with the preview
    void Exit() override;

    bool LSUpdate(uint32_t nDeltaTime) override;
    Dungeon& GetDungeon() override { return m_Owner; }

    std::unique_ptr<CombatStateManager> mCombatStateManager;
};

}  // namespace VoWorld
