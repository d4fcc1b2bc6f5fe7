/*
 * Keeps the client's data about the current match, passes the player list to the scripts and picks
 * the skill ids of a hero. SetHeroList and UpdateProgress both end in ShowPlayers, so the scripts
 * hear of each change made through them.
 */
#include "match/match_client.h"

#include <algorithm>
#include <utility>

#include "base/script_bridge.h"
#include "scheme/manager.h"
#include "scheme/play/roles.h"
#include "world/match_world.h"

namespace VoWorld {

ClientMatch& ClientMatch::Instance() {
    static ClientMatch client;
    return client;
}

// Assigns a fresh object, so a new field is reset by its default initializer. The battle link is
// only forgotten here, not closed.
void ClientMatch::Release() {
    *this = {};
}

void ClientMatch::SetLS(uint32_t nServerFPS, uint32_t nClientFPS, bool bTcp) {
    // The frame length is fixed first, because it is the upper bound of the clamp and must not be
    // below 1. Lengths of 64 and 100 give 64 and 64; 0 and 0 give 1 and 1.
    mServerFPS = std::max(nServerFPS, 1u);
    mClientFPS = std::clamp(nClientFPS, 1u, mServerFPS);
    mNetTcp = bTcp;
}

void ClientMatch::SetHeroList(std::vector<std::shared_ptr<SMatchHero>> heroList) {
    mMatchPlayers.heros = std::move(heroList);
    ShowPlayers();
}

void ClientMatch::UpdateProgress(uint32_t nUserID, uint8_t nProgress) {
    for (const auto& hero : mMatchPlayers.heros)
        if (hero->nUserID == nUserID) hero->nProgress = nProgress;
    ShowPlayers();
}

void ClientMatch::ShowPlayers() const {
    // The list is new for each call, but its pointers share the heroes, so a script that keeps an
    // older list still sees later progress.
    auto players = std::make_shared<SMatchPlayersContext>();
    players->heros.assign(mMatchPlayers.heros.begin(), mMatchPlayers.heros.end());
    VoHelper::FreshUI({"MatchPlayers", std::move(players)});
}

std::array<uint32_t, SkillType::Max> SetSkillID(const MatchWorld& match, const SMatchHero& hero,
                                                const SScpRole& roleScp) {
    const auto skill = [&](SkillType type, uint32_t nModel, uint32_t nDefaultID) {
        const uint32_t level = match.Scp<SchemeHeroSkillLevel>().GetSkillLevel(type, hero.HeroInfo[HeroPubProp::Level]);
        const SScpSkillLevel* found = match.Scp<SchemeSkillLevel>().Get(roleScp.nID, type, nModel, level);
        return found ? found->nSkillID : nDefaultID;
    };
    // The order must follow SkillType, by which the result is indexed. Where the scheme has no row
    // for the level and model, the role's default id is used; the shot has no lookup at all.
    return {skill(SkillType::Attack, hero.HeroInfo[HeroPubProp::HeroSkillCom_0], roleScp.nAttackID),
            skill(SkillType::ActorSkill, hero.HeroInfo[HeroPubProp::HeroSkillCom_1], roleScp.nActorSkillID),
            skill(SkillType::Ultimate, hero.HeroInfo[HeroPubProp::HeroSkillCom_2], roleScp.nUltimateID),
            roleScp.nShootID, skill(SkillType::Passive, 0, roleScp.nPassiveSkillID)};
}

}  // namespace VoWorld
