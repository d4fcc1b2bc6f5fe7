#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "base/math/state_digest.h"
#include "world/types.h"

namespace VoWorld {

class SceneSkill;

// One step of a scene skill (steps.h). It takes its settings from the same blocks as the steps of a hero's skill.
class SceneSkillCom : public StateHolder {
public:
    explicit SceneSkillCom(SceneSkill& owner) : mOwner(owner) {}
    virtual ~SceneSkillCom() = default;

    virtual bool OnExecute() = 0;  // false stops the skill, which tries again from its first step in the next tick
    virtual void OnReset() {}
    virtual void GetResID(std::vector<uint32_t>& /*resIDs*/) const {}  // appends the resources to load beforehand

protected:
    SceneSkill& mOwner;
};

// Something that a pitch does by itself: it runs the steps of its row, szComList, all in one tick. Times are in
// milliseconds, and pass in every phase of the match, not only while the ball is in play.
//
// It falls due nExeInterval after it last ran, or never if that is negative. Unless nExcuteStart is negative, it also
// falls due that long after each restart of play, if it hasn't run since. A skill that is due waits until
//
// - the ball has been in play for nCombatTime, over the whole match,
// - nPlayingTime has passed since the restart, and
// - with bLastScore, a side is one point from winning or the playing time is up.
//
// It runs at most nMaxTimes in a match, unless that is 0. With bReset a restart also begins the interval anew, and
// removes what the skill has put on the pitch. It acts for the side nCamp; with 0 every hero is its enemy.
class SceneSkill {
public:
    bool Init(uint32_t skillID, MatchWorld& dungeon);  // logs an error and returns false for a row that makes no skill
    void Update(uint32_t deltaTime);
    void ResetPassTime() { m_nPassTime = 0; }
    void OnReset();
    void GetResID(std::vector<uint32_t>& resIDs) const;
    void AddTo(StateDigest& state) const;

    MatchWorld& Match() const { return *m_match; }

    const SScpSceneSkill* mScp = nullptr;
    std::vector<Obj*> mTargetList;  // what the step Range found last

private:
    bool IsDue() const;
    bool MayRun() const;
    bool IsEndNear() const;
    void OnExecute();

    MatchWorld* m_match = nullptr;
    std::vector<std::unique_ptr<SceneSkillCom>> mComList;
    uint32_t m_nPassTime = 0;         // since it last ran
    uint32_t m_nPlayingTimePass = 0;  // since play restarted
    uint32_t m_nCurExecuteTimes = 0;
    bool m_bExecuteStart = false;  // it has run since play restarted
};

// The scene skills of a match: those that its pitch lists in nSkill. They end, with their subscriptions, when it is
// destroyed.
class SceneSkillManager {
public:
    void Init(MatchWorld& owner);
    void Update(uint32_t deltaTime);
    void Reset();                             // when play restarts, after the objects were reset
    std::vector<uint32_t> GetResIDs() const;  // the resources to load beforehand; one may be listed twice
    void AddTo(StateDigest& state) const { state.AddValue(m_SkillList); }

private:
    std::vector<std::unique_ptr<SceneSkill>> m_SkillList;
};

}  // namespace VoWorld
