/*
 * Turns a list of match reports into text tables on standard output. PrintFigures first groups all
 * reports by kits, team size and pitch, then narrows them to the main game and passes that smaller
 * list to the tables of heroes, casts and aims. The casts are counted once, and both their table
 * and their aim read that count. PrintPersonFigures stands apart and sorts a person's matches by
 * team size, pitch and grade. Both rest on the same small helpers, which filter a list and average
 * one value over it.
 */
#include "soak/figures.h"

#include <fmt/core.h>

#include <algorithm>
#include <map>
#include <set>
#include <string>
#include <tuple>
#include <utility>

#include "scheme/play/roles.h"
#include "scheme/play/skills.h"
#include "soak/person.h"
#include "support/game_tables.h"

namespace VoWorld {

namespace {

using Reports = std::vector<MatchReport>;

// Takes the place of a pitch's id in the groups of PrintPersonFigures. As the largest value it
// sorts last, so the row "all" follows the single pitches of its team size.
constexpr uint32_t allPitches = UINT32_MAX;

// The value may be a member pointer or a function, since std::invoke takes both. A bool counts as
// 0 or 1, which is what Percent builds on. An empty list gives 0 instead of a division by zero.
template <class List, class Value>
double Mean(const List& list, Value value) {
    double sum = 0;
    for (const auto& each : list)
        sum += static_cast<double>(std::invoke(value, each));
    return list.empty() ? 0 : sum / static_cast<double>(list.size());
}

// If the test holds for 3 of 4 entries, the mean is 0.75 and the result 75. An empty list gives 0,
// just like a list in which nothing passes.
template <class List, class Test>
double Percent(const List& list, Test test) {
    return 100 * Mean(list, test);
}

// Takes the reports by value, so that erasing works on a copy and the caller's list stays whole.
// The order is kept.
template <class Test>
Reports Only(Reports reports, Test test) {
    std::erase_if(reports, [&test](const MatchReport& report) { return !std::invoke(test, report); });
    return reports;
}

// Matches that were cut off count for neither side: of 10 matches with 8 ended and 4 won at home,
// the result is 50, not 40.
double HomeWins(const Reports& reports) {
    return Percent(Only(reports, &MatchReport::hasEnded),
                   [](const MatchReport& report) { return report.HasWon(TeamType::Home); });
}

// The list must not be empty, because the end iterator would be dereferenced. The result refers
// into the list, so it's valid only as long as the list is.
const MatchReport& LongestUnclaimed(const Reports& reports) {
    return *std::ranges::max_element(reports, {}, &MatchReport::nLongestUnclaimed);
}

void PrintMatches(const Reports& reports) {
    // The key's order is the order of the rows: own kits before dealt ones, as false sorts before
    // true, then by team size, then by pitch.
    std::map<std::tuple<bool, uint32_t, uint32_t>, Reports> groups;
    for (const MatchReport& each : reports)
        groups[{ComputerMatch::IsDealt(each.nSeed), ComputerMatch::TeamSize(each.nSeed), each.nSceneID}].push_back(
            each);
    fmt::print(
        "kits  a side pitch matches  ended seconds goals in time extra time home wins    slowest  ball unclaimed\n");
    for (const auto& [key, group] : groups) {
        const auto& [isDealt, nTeamSize, nSceneID] = key;
        const double goals = Mean(group, [](const MatchReport& each) { return each.score[0] + each.score[1]; });
        // A group comes into being with its first report, so there is a largest element here. Its
        // seed is printed so that the match can be played again.
        const MatchReport& slowest = *std::ranges::max_element(group, {}, &MatchReport::nPlayedTime);
        const MatchReport& idlest = LongestUnclaimed(group);
        fmt::print(
            "{:5} {:6} {:5} {:7} {:4.0f} % {:7.0f} {:5.1f} {:5.0f} % {:8.0f} % {:7.0f} % {:>10} {:5.1f} s, seed {}\n",
            isDealt ? "dealt" : "own", nTeamSize, nSceneID, group.size(), Percent(group, &MatchReport::hasEnded),
            Mean(group, &MatchReport::nPlayedTime) / 1000, goals, Percent(group, &MatchReport::hadGoalInTime),
            Percent(group, &MatchReport::hadExtraTime), HomeWins(group), fmt::format("seed {}", slowest.nSeed),
            idlest.nLongestUnclaimed / 1000.0, idlest.nSeed);
    }
}

// A mirrored match says nothing about who is stronger, so it doesn't count for the wins.
void PrintHeroes(const Reports& reports) {
    // Both the heading and the rows run through this list, so a new pair here is enough for a new
    // column.
    constexpr std::pair<const char*, EStatisticsType> columns[] = {
        {"goals", EStatisticsType::Score},         {"shots", EStatisticsType::ShootDoor},
        {"passes", EStatisticsType::PassSuccess},  {"lost", EStatisticsType::PassFail},
        {"robs", EStatisticsType::GrabBall},       {"saves", EStatisticsType::HoldDoor},
        {"holds s", EStatisticsType::KeepBallSec}, {"kills", EStatisticsType::KillNum},
        {"deaths", EStatisticsType::Dead},         {"damage", EStatisticsType::OutputDmg}};
    // Has one entry for each time a hero played. If he stands on both sides of a match, it adds
    // two.
    std::map<uint32_t, std::vector<MatchReport::Hero>> played;
    std::map<uint32_t, std::vector<bool>> won;
    for (const MatchReport& report : reports) {
        for (const MatchReport::Hero& hero : report.heroes) {
            played[hero.nHeroID].push_back(hero);
            if (!report.isMirrored) won[hero.nHeroID].push_back(report.HasWon(hero.nTeam));
        }
    }
    fmt::print("\nhero  wins");
    for (const auto& column : columns)
        fmt::print("{:>8}", column.first);
    for (const auto& [nHeroID, matches] : played) {
        // A hero who played only mirrored matches has no entry in won yet. The index operator then
        // adds an empty list, which prints as 0 %.
        fmt::print("\n{:4} {:3.0f} %", nHeroID, Percent(won[nHeroID], std::identity()));
        for (const auto& column : columns)
            fmt::print("{:8.1f}",
                       Mean(matches, [&column](const auto& hero) { return hero.statistics[column.second]; }));
    }
    fmt::print("\n");
}

// How often each skill of the game was cast.
std::map<uint32_t, uint32_t> CountCasts(const Reports& reports) {
    std::map<uint32_t, uint32_t> counts;
    // Skills start at 0 so that those never cast are in the map too; PrintAimOfCasts finds them by
    // that 0.
    for (const SScpSkill& skill : Scp<SchemeSkill>().m_DataList)
        counts[skill.nID] = 0;
    // A skill id of 0 marks a free place in the report's list of casts.
    for (const MatchReport& report : reports)
        for (const MatchReport::Casts& casts : report.casts)
            if (casts.nSkillID != 0) counts[casts.nSkillID] += casts.nCount;
    return counts;
}

// The ids of one hero's skills share their thousands, and so a line.
void PrintCasts(const std::map<uint32_t, uint32_t>& counts) {
    fmt::print("\nskill: casts in all");
    uint32_t nLastID = 0;
    for (const auto& [nSkillID, count] : counts) {
        // This relies on the map's ascending order. After 1201, 1203 stays on the line, since both
        // give 1, while 2001 gives 2 and begins a new one.
        if (std::exchange(nLastID, nSkillID) / 1000 != nSkillID / 1000) fmt::print("\n");
        fmt::print("{:6}: {:<7}", nSkillID, count);
    }
    fmt::print("\n");
}

// By how many knock-outs the home side leads.
int32_t KnockOutLead(const MatchReport& report) {
    int32_t lead = 0;
    // Home knock-outs add and away ones subtract: 5 against 3 gives 2, and 3 against 5 gives -2.
    for (const MatchReport::Hero& hero : report.heroes)
        lead += hero.statistics[EStatisticsType::KillNum] * (hero.nTeam == TeamType::Home ? 1 : -1);
    return lead;
}

// With fewer matches than it needs, an aim stays open, because chance alone could decide it.
void PrintAim(size_t matches, size_t needed, bool isMet, const char* szAim, const std::string& finding) {
    // The needed number itself is enough: with 50 needed, 49 matches leave the aim open whatever
    // isMet says, and 50 are judged.
    if (matches < needed)
        fmt::print("open   {}: {} (judged from {} matches on)\n", szAim, finding, needed);
    else
        fmt::print("{:7}{}: {}\n", isMet ? "met" : "MISSED", szAim, finding);
}

// A player's pass button goes to the follower that he steers, but a tree's pass always goes to the hero himself.
std::set<uint32_t> PassesOfFollowers() {
    std::set<uint32_t> ids;
    for (const SScpRole* hero : Scp<SchemeRole>().GetAll(true))
        if (const SScpRole* follower = Scp<SchemeRole>().Get(hero->nFollowID)) ids.insert(follower->nShootID);
    return ids;
}

void PrintAimOfCasts(size_t matches, const std::map<uint32_t, uint32_t>& casts) {
    const std::set<uint32_t> passes = PassesOfFollowers();
    std::string missed;
    std::string forPlayers;
    // Uncast passes of followers are only mentioned, while any other uncast skill misses the aim.
    // Each id brings its own leading space, so 1005 makes "all but 1005".
    for (const auto& [nSkillID, count] : casts)
        if (count == 0) (passes.contains(nSkillID) ? forPlayers : missed) += fmt::format(" {}", nSkillID);
    std::string finding = missed.empty() ? "all" : "all but" + missed;
    if (!forPlayers.empty()) finding += "; only a player can cast a follower's pass:" + forPlayers;
    PrintAim(matches, 50, missed.empty(), "every skill that a tree can cast is cast", finding);
}

// Needs at least one report, since the longest unclaimed ball and the worst twitcher are looked up
// without a check for an empty list.
void PrintAims(const Reports& reports, const std::map<uint32_t, uint32_t>& casts) {
    fmt::print("\n");
    const double ended = Percent(reports, &MatchReport::hasEnded);
    PrintAim(reports.size(), 1, ended == 100, "every match ends", fmt::format("{:.1f} %", ended));
    const double inTime = Percent(reports, &MatchReport::hadGoalInTime);
    PrintAim(reports.size(), 50, inTime >= 95, "95 % have a goal before time is over", fmt::format("{:.1f} %", inTime));
    const Reports mirrored = Only(reports, &MatchReport::isMirrored);
    const double home = HomeWins(mirrored);
    // Between equal sides, chance alone has a standard deviation of 5 points over 100 matches, so
    // 40 to 60 % spans two of them each way.
    PrintAim(mirrored.size(), 100, home >= 40 && home <= 60, "each side wins 40 to 60 % of mirrored line-ups",
             fmt::format("the home side wins {:.1f} % of {}", home, mirrored.size()));
    // Matches with equal knock-outs have no leader and are dropped, so the test below may read any
    // lead that isn't positive as the away side's.
    const Reports withLead = Only(mirrored, [](const MatchReport& each) { return KnockOutLead(each) != 0; });
    const double leadersWin = Percent(withLead, [](const auto& each) {
        return each.HasWon(KnockOutLead(each) > 0 ? TeamType::Home : TeamType::Away);
    });
    // Over 700 matches the standard deviation of an even chance is about 1.9 points, so 55 % lies
    // more than two of them above one half.
    PrintAim(withLead.size(), 700, leadersWin >= 55, "the side with more knock-outs wins at least 55 %",
             fmt::format("{:.1f} % of {}", leadersWin, withLead.size()));
    PrintAimOfCasts(reports.size(), casts);
    const MatchReport& idlest = LongestUnclaimed(reports);
    PrintAim(reports.size(), 1, idlest.nLongestUnclaimed < 15000, "the ball never lies unclaimed for 15 s",
             fmt::format("{:.1f} s with seed {}", idlest.nLongestUnclaimed / 1000.0, idlest.nSeed));
    const MatchReport& worst = *std::ranges::max_element(reports, {}, &MatchReport::nTwitches);
    // The mean is judged, not the worst match: over 50 matches, 9 twitches give 0.18 and meet the
    // aim, 10 give 0.2 and miss it.
    const double twitches = Mean(reports, &MatchReport::nTwitches);
    PrintAim(reports.size(), 50, twitches < 0.2, "heroes hardly ever turn six times within a second",
             fmt::format("{:.2f} times a match, most often with seed {}", twitches, worst.nSeed));
}

}  // namespace

void PrintFigures(const Reports& reports) {
    PrintMatches(reports);
    const Reports full =
        Only(reports, [](const MatchReport& report) { return ComputerMatch::IsMainGame(report.nSeed); });
    // The aims look up largest elements, which an empty list doesn't have.
    if (full.empty()) return;
    fmt::print("\nIn the {} three-a-side matches with the game's own kits, for each match:\n", full.size());
    PrintHeroes(full);
    // Has to exist before CountCasts and until PrintAims is done, because both read the skill or
    // role tables through Scp.
    const GameTables tables;
    const std::map<uint32_t, uint32_t> casts = CountCasts(full);
    PrintCasts(casts);
    PrintAims(full, casts);
}

void PrintPersonFigures(const Reports& reports) {
    fmt::print("In {} matches the person wins, and a match lasts:\n\na side pitch", reports.size());
    for (const PersonGrade& grade : personGrades)
        fmt::print("{:>17}", grade.szName);
    std::map<std::pair<uint32_t, uint32_t>, Reports> groups;
    for (const MatchReport& each : reports) {
        const uint32_t nTeamSize = ComputerMatch::TeamSize(each.nSeed);
        groups[{nTeamSize, each.nSceneID}].push_back(each);
        // Each match is filed twice, under its own pitch and under all pitches of its team size.
        groups[{nTeamSize, allPitches}].push_back(each);
    }
    for (const auto& [key, group] : groups) {
        fmt::print("\n{:6} {:>5}", key.first, key.second == allPitches ? "all" : fmt::format("{}", key.second));
        for (const PersonGrade& grade : personGrades) {
            // Grades are told apart by address, so the loop must go through personGrades by
            // reference; a copy would match no report.
            const Reports his =
                Only(group, [&grade](const MatchReport& each) { return &Person::GradeOf(each.nSeed) == &grade; });
            // The two numbers with their units take 17 characters, the width of a grade's heading.
            // A grade without matches shows 0 % and 0 s.
            fmt::print("{:7.0f} % {:5.0f} s",
                       Percent(his, [](const MatchReport& each) { return each.HasWon(TeamType::Home); }),
                       Mean(his, &MatchReport::nPlayedTime) / 1000);
        }
    }
    fmt::print("\n");
}

}  // namespace VoWorld
