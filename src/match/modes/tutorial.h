#pragma once

#include <cstdint>
#include <memory>
#include <string_view>
#include <vector>

#include "match/modes/local_match.h"

namespace VoWorld {

// The tutorial: a local match without goalies and without a time limit, which is played in steps. The table
// GuideDungeon says how each step begins, and phases/tutorial_states.h sets that up. The scripts decide when a step is
// done, by the events of the group Guide, and choose the next one. After a goal the same step begins again.
class DungeonGuide final : public DungeonLocal {
public:
    DungeonGuide();

    static std::vector<std::shared_ptr<SMatchHero>> MakeGuideMatchHero();

    void SetDungeonGuideInfo(int32_t nIndex);  // begins that step; before combat, chooses the first one
    void ResetDungeonGuideInfo();              // begins the current step again
    // szParam is "target;buff;buff;...". The target is an object's id, or 0 for the player's hero.
    void AddGuideBuff(std::string_view szParam);
    void CreateGoalie() override;

    int32_t nDungeonGuideIndex = 0;  // the current step, counted from 0

private:
    bool IsInCombat() const { return mCurStatus->mID() == DungeonStatusID::Combat_Guide; }
};

// Its id makes CombatStateManager take the tutorial's phases.
class DungeonStatusCombat_Guide final : public DungeonStatusCombat_Local {
public:
    using DungeonStatusCombat_Local::DungeonStatusCombat_Local;

    DungeonStatusID mID() const override { return DungeonStatusID::Combat_Guide; }
};

}  // namespace VoWorld
