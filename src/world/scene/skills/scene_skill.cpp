/*
 * Runs the scene skills of a pitch. The manager makes one skill for each id of the scene's row and
 * passes it every update and reset. A skill adds up the time, and once it is due and its
 * conditions hold, it runs its steps in the order of szComList. The steps share the skill's target
 * list, so one that finds targets must come before those that use them.
 */
#include "world/scene/skills/scene_skill.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "scheme/play/scenes.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/scene/skills/kinds.h"

namespace VoWorld {

bool SceneSkill::Init(uint32_t skillID, MatchWorld& dungeon) {
    // Must be set before the steps are made, as the constructor of SceneSkillComObjCreator already
    // calls Match().
    m_match = &dungeon;
    mScp = dungeon.Scp<SchemeSceneSkill>().Get(skillID);
    if (!mScp) {
        TRACE::LogError("SceneSkill::Init not find scenenskill with id = {0}", skillID);
        return false;
    }
    if (mScp->szComList.empty()) {
        TRACE::LogError("SceneSkill::Init 组件序列不能为空 sceneskill id = {0}", skillID);
        return false;
    }
    for (const uint32_t type : mScp->szComList) {
        std::unique_ptr<SceneSkillCom> com = NewSceneSkillCom(static_cast<SkillComType>(type), *this);
        if (!com) return false;
        mComList.push_back(std::move(com));
    }
    return true;
}

void SceneSkill::Update(uint32_t deltaTime) {
    m_nPassTime += deltaTime;
    m_nPlayingTimePass += deltaTime;
    if (IsDue() && MayRun()) OnExecute();
}

bool SceneSkill::IsDue() const {
    // The cast is what makes a negative interval mean never: -1 becomes 4294967295 ms, more than
    // 49 days.
    if (m_nPassTime >= static_cast<uint32_t>(mScp->nExeInterval)) return true;
    // With nExcuteStart 5000 and an interval of 20000, a new skill falls due at 5 s and, having
    // run, again at 25 s.
    return !m_bExecuteStart && mScp->nExcuteStart >= 0 && int64_t{m_nPlayingTimePass} >= mScp->nExcuteStart;
}

bool SceneSkill::MayRun() const {
    if (m_match->nCurTime < mScp->nCombatTime || m_nPlayingTimePass < mScp->nPlayingTime) return false;
    if (mScp->nMaxTimes != 0 && m_nCurExecuteTimes >= mScp->nMaxTimes) return false;
    return !mScp->bLastScore || IsEndNear();
}

bool SceneSkill::IsEndNear() const {
    const SScpDungeon& rules = *m_match->mDungeonScheme;
    // With nWinScore 3, a score of 2 is enough: 2 + 1 >= 3.
    return std::ranges::max(m_match->mStatisticsCenter->mScore) + 1 >= rules.nWinScore ||
           int64_t{m_match->nCurTime} >= rules.nDungeonTime;
}

// If a step fails, the counters stay as they are, so the skill is still due. The next try repeats
// the steps that had succeeded.
void SceneSkill::OnExecute() {
    for (const auto& com : mComList)
        if (!com->OnExecute()) return;
    m_nPassTime = 0;
    ++m_nCurExecuteTimes;
    m_bExecuteStart = true;
}

// The number of runs isn't cleared, because nMaxTimes holds for the whole match.
void SceneSkill::OnReset() {
    m_nPlayingTimePass = 0;
    m_bExecuteStart = false;
    if (!mScp->bReset) return;
    m_nPassTime = 0;
    for (const auto& com : mComList)
        com->OnReset();
}

void SceneSkill::GetResID(std::vector<uint32_t>& resIDs) const {
    for (const auto& com : mComList)
        com->GetResID(resIDs);
}

void SceneSkill::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mScp, mTargetList, mComList, m_nPassTime, m_nPlayingTimePass, m_nCurExecuteTimes,
               m_bExecuteStart);
}

void SceneSkillManager::Init(MatchWorld& owner) {
    for (const uint32_t skillID : owner.mSceneScheme->nSkill) {
        // The steps keep a reference to their skill, so it must not move when the list grows.
        auto skill = std::make_unique<SceneSkill>();
        if (skill->Init(skillID, owner)) m_SkillList.push_back(std::move(skill));
    }
}

void SceneSkillManager::Update(uint32_t deltaTime) {
    for (const auto& skill : m_SkillList)
        skill->Update(deltaTime);
}

void SceneSkillManager::Reset() {
    for (const auto& skill : m_SkillList)
        skill->OnReset();
}

std::vector<uint32_t> SceneSkillManager::GetResIDs() const {
    std::vector<uint32_t> resIDs;
    for (const auto& skill : m_SkillList)
        skill->GetResID(resIDs);
    return resIDs;
}

}  // namespace VoWorld
