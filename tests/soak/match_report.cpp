#include "soak/match_report.h"

#include <algorithm>
#include <array>
#include <deque>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "base/events/object_records.h"
#include "base/log.h"
#include "base/text/format.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "soak/lasting_watch.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/hero/statistics.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Extra time has no limit, so the soak sets one. Only in the main game must a side have won by then: dealt
// kits, or two heroes alone, may well keep each other from ever scoring.
constexpr uint32_t longestMainGame = 20 * 60000;
constexpr uint32_t longestOtherMatch = 6 * 60000;

// Notices a hero who turns to and fro, as a person never would. A cast makes him glance at its target, which is no
// turn.
class TwitchWatch {
public:
    // Call it after every tick. True when he has just made the sixth sharp turn within a second; the count then begins
    // anew.
    bool Twitches(const Obj& hero, uint32_t nTime) {
        if (hero.mComAI->mActionManager.HasAction(AIActionID::Skill)) return false;
        const KyVector2 facing = hero.mComBase->mDirection;
        if (G::Angle(std::exchange(m_facing, facing), facing) < sharpTurn) return false;
        m_turnTimes.push_back(nTime);
        while (m_turnTimes.front() + 1000 < nTime)
            m_turnTimes.pop_front();
        if (m_turnTimes.size() < 6) return false;
        m_turnTimes.clear();
        return true;
    }

private:
    static constexpr int32_t sharpTurn = 60;  // degrees

    KyVector2 m_facing;
    std::deque<uint32_t> m_turnTimes;
};

// Keeps a report up to date while its match runs.
class Reporter {
public:
    explicit Reporter(MatchReport& report) : m_report(report) {}

    void AfterTick(const Dungeon& match) {
        m_report.nPlayedTime = match.nCurTime;
        m_report.score = match.Statistics().mScore;
        m_report.hadExtraTime = match.Statistics().mDeathTime;
        if (!m_report.hadExtraTime && match.Statistics().nInScoreIndex > 0) m_report.hadGoalInTime = true;
        if (m_heroes.empty()) m_heroes = match.Heroes();
        for (size_t seat = 0; seat < m_heroes.size(); ++seat) {
            MatchReport::Hero& hero = m_report.heroes.at(seat);
            hero.nTeam = m_heroes[seat]->mComCamp->mTeam;
            hero.statistics =
                static_cast<const ObjComStatistics*>(m_heroes[seat]->GetCom(ObjComType::Statistics))->m_StatisticsList;
            if (m_twitchWatches.at(seat).Twitches(*m_heroes[seat], match.nCurTime)) ++m_report.nTwitches;
        }
        NoteBalls(match);
    }

    void OnEvent(const Dungeon& match, const FireInfo& event) {
        const auto* cast = As<SObjDoSkillContext>(event.context.get());
        if (!cast || !cast->bStart) return;
        const uint32_t nSkillID = match.mObjManager->Get(event.key.nSrcID)->mComSkill->mCast.mScp->nID;
        size_t place = 0;
        while (m_report.casts.at(place).nSkillID != nSkillID && m_report.casts[place].nSkillID != 0)
            ++place;
        m_report.casts[place].nSkillID = nSkillID;
        ++m_report.casts[place].nCount;
    }

private:
    void NoteBalls(const Dungeon& match) {
        const std::vector<Obj*>& balls = match.mObjManager->mBallList;
        m_claimTimes.resize(balls.size());
        for (size_t index = 0; index < balls.size(); ++index) {
            const Obj& ball = *balls[index];
            if (ball.mComBall->mHolder || ball.mComBall->mController || ball.mComProp->HasFlag(ObjFlagID::OnGoal))
                m_claimTimes[index] = match.nCurTime;
            m_report.nLongestUnclaimed = std::max(m_report.nLongestUnclaimed, match.nCurTime - m_claimTimes[index]);
        }
    }

    MatchReport& m_report;
    std::vector<Obj*> m_heroes;
    std::array<TwitchWatch, 6> m_twitchWatches;  // by seat
    std::vector<uint32_t> m_claimTimes;          // by ball: when it was last held, steered or in a goal
};

// Opens the log, and finds the first error in it.
class ErrorWatch {
public:
    void AfterTick(uint32_t nTick) {
        if (!m_firstTick && TRACE::ErrorCount() > m_errorsBefore) m_firstTick = nTick;
    }

    // Closes the log, which has its errors in red, each after its time. Empty when there was no fault.
    std::string FindFault() {
        const std::string log = m_log.Text();
        const std::string red = "color:#FF0000";
        const std::string timeEnd = "</span>";
        size_t at = log.find(red);
        if (at == log.npos) return {};
        at = log.find(timeEnd, at) + timeEnd.size();
        return Format("{0} logs the error: {1}", m_firstTick ? Format("tick {0}", *m_firstTick) : "the end",
                      log.substr(at, log.find("</div>", at) - at));
    }

private:
    LogCapture m_log;
    size_t m_errorsBefore = TRACE::ErrorCount();
    std::optional<uint32_t> m_firstTick;  // in which there was an error
};

}  // namespace

void PlayAndReport(const ComputerMatch& plan, MatchReport& report,
                   const std::function<void(const Dungeon& match)>& afterTick) {
    report = {.nSeed = plan.nSeed, .nSceneID = plan.match.nSceneID, .isMirrored = plan.isMirrored};
    for (size_t seat = 0; seat < plan.match.heros.size(); ++seat)
        report.heroes.at(seat).nHeroID = plan.match.heros[seat].nHeroID;

    ErrorWatch errors;
    LastingWatch watch;
    std::string fault;  // the first; it can't be thrown from inside a tick
    Reporter reporter(report);
    const MatchServices services(plan.rows);
    const bool isMainGame = ComputerMatch::IsMainGame(plan.nSeed);
    report.hasEnded = PlayComputerMatch(plan, isMainGame ? longestMainGame : longestOtherMatch, [&](Dungeon& match) {
        match.mEventEngine->mWatcher = [&](const FireInfo& event) { reporter.OnEvent(match, event); };
        match.mTickWatcher = [&] {
            errors.AfterTick(match.mTickCount);
            if (const std::string found = watch.FindFault(match); fault.empty() && !found.empty())
                fault = Format("tick {0}: {1}", match.mTickCount, found);
            reporter.AfterTick(match);
            if (afterTick) afterTick(match);
        };
    });
    if (fault.empty()) fault = errors.FindFault();
    if (!fault.empty()) throw std::runtime_error(fault);
    if (!report.hasEnded && isMainGame)
        throw std::runtime_error(Format("nobody has won after {0} minutes", longestMainGame / 60000));
}

}  // namespace VoWorld
