#pragma once

#include <cstdint>
#include <memory>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "base/game/players.h"
#include "base/game/statistics_types.h"
#include "base/math/state_digest.h"

// The records of events about a match as a whole.

namespace VoBase {

struct SBallShotContext : EventRecord<SBallShotContext> {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, mGoalTeam, nShoterID, nBallID, nScore); }

    TeamType mGoalTeam = TeamType::Home;  // whose goal it went into
    uint32_t nShoterID = 0;
    uint32_t nBallID = 0;
    int32_t nScore = 0;
};

struct SCombatReadyContext : EventRecord<SCombatReadyContext> {
    bool bReplay = false;
};

struct SCombatPauseContext : EventRecord<SCombatPauseContext> {
    bool bPause = false;
};

struct SCombatWinContext : EventRecord<SCombatWinContext> {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, mWinTeam, nWinScore, nLoseScore); }

    TeamType mWinTeam = TeamType::Home;
    int32_t nWinScore = 0;
    int32_t nLoseScore = 0;
};

struct SCombatCloseContext : EventRecord<SCombatCloseContext> {
    uint16_t nColoseType = 0;  // why the server closed the match
};

struct SStatisticsEventArgsContext : EventRecord<SStatisticsEventArgsContext> {
    EStatisticsType mType = EStatisticsType::KillNum;
    std::shared_ptr<const SMatchHero> mFrom{};
    std::shared_ptr<const SMatchHero> mTo{};
    int32_t mValue = 0;
    bool mIsLocalClient = false;
    bool mIsEnemy = false;
    bool mIsTeam = false;  // a whole side was knocked out, and mValue is its camp
};

struct SMatchStartChooseHeroContext : EventRecord<SMatchStartChooseHeroContext> {
    uint32_t nTimeLength = 0;
    uint32_t nStartTime = 0;
};

struct SBroadcastContext : EventRecord<SBroadcastContext> {
    uint32_t nUserID = 0;
    uint32_t nData1 = 0;  // the emoji or instruction
};

}  // namespace VoBase
