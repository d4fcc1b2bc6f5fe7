/*
 * Turns a seed into a match between computer heroes and plays it in the local mode. One generator,
 * seeded with nSeed, picks the heroes and their level, so the same tables and seed give the same
 * plan. Playing writes the plan as a record, makes the match from that, and runs frames until the
 * fight is over or the time is up. Planning loads its own tables and drops them again, while
 * playing relies on the caller's MatchServices.
 */
#include "support/computer_match.h"

#include <memory>
#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "match/manager.h"
#include "match/modes/local_match.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "support/dealt_match.h"
#include "support/game_tables.h"
#include "support/match_services.h"
#include "support/recorded_match.h"

namespace VoWorld {

namespace {

constexpr uint32_t seedsOnOnePitch = 6;  // three team sizes with two sorts of kits
constexpr uint32_t computerFrameTime = 64;

// Takes the element out of the list, so that no later draw can return it. The list must not be
// empty, because there would be nothing to erase.
template <class List>
auto DrawFrom(List& list, MT19937& chance) {
    const auto place = list.begin() + chance.Range(0, static_cast<int32_t>(list.size()) - 1);
    auto drawn = std::move(*place);
    list.erase(place);
    return drawn;
}

// A deal seats its players on the two sides in turn, so the first of them make two equal teams.
void TakeDealtHeroes(ComputerMatch& plan, MT19937& chance) {
    // DealAllKinds loads tables for itself, so this has to run before PlanComputerMatch loads its
    // own.
    std::vector<Deal> deals = DealAllKinds(plan.nSeed);
    Deal deal = DrawFrom(deals, chance);
    plan.rows = std::move(deal.rows);
    plan.match = std::move(deal.match);
    // For teams of two, the first four users stay: 1 and 3 against 2 and 4.
    plan.match.heros.resize(size_t{2} * ComputerMatch::TeamSize(plan.nSeed));
}

// All heroes have the same level, which decides the levels of their skills.
void TakeOwnHeroes(ComputerMatch& plan, MT19937& chance) {
    const uint32_t nTeamSize = ComputerMatch::TeamSize(plan.nSeed);
    plan.match = {
        .nPlayModel = PlayModel::Quick, .nGamePlayID = nTeamSize, .nFrameLength = computerFrameTime, .nTickLength = 16};
    const int32_t nLevel = chance.Range(1, Scp<SchemeHeroSkillLevel>().GetMaxHeroLevel());
    std::vector<const SScpRole*> roles = Scp<SchemeRole>().GetAll(false);
    for (uint32_t nUserID = 1; nUserID <= 2 * nTeamSize; ++nUserID) {
        const bool isHome = nUserID % 2 == 1;
        const bool isTwin = plan.isMirrored && !isHome;
        // Home players have odd numbers and come first, so a twin copies the hero just added: user
        // 2 that of user 1, user 4 that of user 3. Drawn roles leave the list, so otherwise no
        // role is used twice.
        const uint32_t nHeroID = isTwin ? plan.match.heros.back().nHeroID : DrawFrom(roles, chance)->nID;
        plan.match.heros.push_back(RecordedPlayer(nUserID, "CPU", nHeroID, isHome ? ObjCamp::Camp1 : ObjCamp::Camp2));
        plan.match.heros.back().HeroInfo[HeroPubProp::Level] = static_cast<uint32_t>(nLevel);
    }
}

Dungeon& CreateComputerMatch(const ComputerMatch& plan) {
    std::string record;
    plan.match.GetString(record);
    SDungeonInit init = GetDungeonReplayInit(record + "0\n").value();  // a record without frames is refused
    init.nSeed = plan.nSeed;
    auto match = std::make_unique<DungeonLocal>();
    if (!match->Create(init)) throw std::invalid_argument("the plan makes no match");
    // The manager owns the match from here on, and the reference holds until the manager releases
    // it.
    return *(DungeonManager::Instance().mCurDungeon = std::move(match));
}

}  // namespace

std::string ComputerMatch::ToString() const {
    std::string heroes[TeamType::Max];
    for (const SCRHero& hero : match.heros)
        heroes[hero.nCamp == ObjCamp::Camp1 ? TeamType::Home : TeamType::Away] += Format(" {0}", hero.nHeroID);
    return Format("seed {0}: heroes{1} against{2} on pitch {3}, with {4} kits", nSeed, heroes[TeamType::Home],
                  heroes[TeamType::Away], match.nSceneID, IsDealt(nSeed) ? "dealt" : "their own");
}

ComputerMatch PlanComputerMatch(uint32_t nSeed) {
    ComputerMatch plan{.nSeed = nSeed};
    MT19937 chance;
    chance.Seed(nSeed);
    if (ComputerMatch::IsDealt(nSeed)) TakeDealtHeroes(plan, chance);

    const GameTables tables;
    const auto& pitches = Scp<SchemeScene>().GetAll();
    // With four pitches, seed 31 has turn 5: that is the pitch at index 5 % 4 = 1, and 5 / 4 % 2 =
    // 1 mirrors the teams. Mirroring thus changes after each full round of pitches.
    const size_t turn = nSeed / seedsOnOnePitch;
    if (!ComputerMatch::IsDealt(nSeed)) {
        plan.isMirrored = turn / pitches.size() % 2 == 1;
        TakeOwnHeroes(plan, chance);
    }
    // Both ways of taking heroes replace plan.match as a whole, so the pitch and the team size
    // must be set after them.
    plan.match.nSceneID = pitches[turn % pitches.size()].nID;
    plan.match.nVersusType = static_cast<VersusType>(ComputerMatch::TeamSize(nSeed));
    for (SCRHero& hero : plan.match.heros)
        hero.bAI = true;
    return plan;
}

bool PlayComputerMatch(const ComputerMatch& plan, uint32_t nLongest,
                       const std::function<void(Dungeon& match)>& onCreated) {
    Dungeon& match = CreateComputerMatch(plan);
    if (onCreated) onCreated(match);
    MatchServices::StartLoad();
    if (!MatchServices::Reaches(DungeonStatusID::Combat_Local)) throw std::runtime_error("the match doesn't load");

    const auto isPlayed = [&match] { return match.mCurStatus->mID() == DungeonStatusID::Combat_Local; };
    // The time is checked between frames, so the last one may run past nLongest.
    while (isPlayed() && match.nCurTime < nLongest)
        MatchServices::Frame(computerFrameTime / 1000.0);
    // This must be read before the release below, which ends the life of the match.
    const bool hasEnded = !isPlayed();
    EventEngine::Instance().mWatcher = nullptr;
    DungeonManager::Instance().Release();
    MatchServices::Frame(0);
    return hasEnded;
}

}  // namespace VoWorld
