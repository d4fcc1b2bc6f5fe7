#include "soak/match_report.h"

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "base/events/object_records.h"
#include "base/log.h"
#include "base/text/format.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/hero/statistics.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Extra time has no limit, so the soak sets one. Dealt kits may well keep both sides from ever scoring.
constexpr uint32_t longestOwnMatch = 20 * 60000;
constexpr uint32_t longestDealtMatch = 5 * 60000;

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
        }
        NoteBalls(match);
    }

    void OnEvent(const Dungeon& match, const FireInfo& event) {
        const auto* cast = As<SObjDoSkillContext>(event.context.get());
        if (!cast || !cast->bStart) return;
        const uint32_t nSkillID = match.mObjManager->Get(event.key.nSrcID)->mComSkill->mCurSkillScheme->nID;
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
    std::vector<uint32_t> m_claimTimes;  // by ball: when it was last held, steered or in a goal
};

// The log writes errors in red, each after its time.
std::string FirstError(const std::string& log) {
    const std::string timeEnd = "</span>";
    const size_t start = log.find(timeEnd, log.find("color:#FF0000")) + timeEnd.size();
    return log.substr(start, log.find("</div>", start) - start);
}

}  // namespace

void PlayAndReport(const ComputerMatch& plan, MatchReport& report,
                   const std::function<void(const Dungeon& match)>& afterTick) {
    report = {.nSeed = plan.nSeed, .nSceneID = plan.match.nSceneID, .isMirrored = plan.isMirrored};
    for (size_t seat = 0; seat < plan.match.heros.size(); ++seat)
        report.heroes.at(seat).nHeroID = plan.match.heros[seat].nHeroID;

    LogCapture log;
    const size_t errorsBefore = TRACE::ErrorCount();
    const auto hasErrors = [errorsBefore] { return TRACE::ErrorCount() > errorsBefore; };
    uint32_t nSoundTicks = 0;
    Reporter reporter(report);
    const MatchServices services(plan.rows);
    const bool isDealt = ComputerMatch::IsDealt(plan.nSeed);
    report.hasEnded = PlayComputerMatch(plan, isDealt ? longestDealtMatch : longestOwnMatch, [&](Dungeon& match) {
        match.mEventEngine->mWatcher = [&](const FireInfo& event) { reporter.OnEvent(match, event); };
        match.mTickWatcher = [&] {
            if (!hasErrors()) nSoundTicks = match.mTickCount;
            reporter.AfterTick(match);
            if (afterTick) afterTick(match);
        };
    });
    if (hasErrors())
        throw std::runtime_error(Format("tick {0} logs the error: {1}", nSoundTicks + 1, FirstError(log.Text())));
    if (!report.hasEnded && !isDealt)
        throw std::runtime_error(Format("nobody has won after {0} minutes", longestOwnMatch / 60000));
}

}  // namespace VoWorld
