#pragma once

#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "base/game/skill_types.h"

namespace VoBase {

// The indices into SMatchHero::HeroInfo.
struct HeroPubProps {
    enum Value : int32_t {
        ID = 0,
        Exp = 1,
        Level = 2,
        Skin = 3,
        HeroSkillCom_0 = 4,
        HeroSkillCom_1 = 5,
        HeroSkillCom_2 = 6,
        MVPShow = 7,
        StartShow = 8,
        ShootFX = 9,
        Emoji_0 = 10,
        Emoji_1 = 11,
        Emoji_2 = 12,
        Emoji_3 = 13,
        CptveLevel = 14,
        CptveScore = 15,
        CptveCount = 16,
        CptveWinCount = 17,
        Max,
    };
};
using HeroPubProp = HeroPubProps::Value;

// One player of a match.
struct SMatchHero {
    uint32_t nUserID = 0;  // also the id of the hero's object
    std::array<uint32_t, HeroPubProp::Max> HeroInfo{};
    std::string szName;
    uint32_t nHeadID = 0;
    uint32_t nHeadDec = 0;
    uint32_t nCamp = 0;
    uint8_t nProgress = 0;  // of loading, in percent
    bool bIsReady = false;
    bool bAI = false;
    uint32_t nAIID = 0;
    uint8_t nBoxRandom = 0;
    uint32_t nMedalLevel = 0;
    std::vector<uint32_t> ChipAry;
    std::array<uint32_t, SkillType::Max> nSkillID{};
    int32_t nRoleLevel = 0;  // in this match

    uint32_t nHeroID() const { return HeroInfo[HeroPubProp::ID]; }
    uint32_t nSkinID() const { return HeroInfo[HeroPubProp::Skin]; }
    void SetHeroInfo(std::span<const uint32_t, HeroPubProp::Max> infos) { std::ranges::copy(infos, HeroInfo.begin()); }

    // Which variant of that skill the player has chosen. Only the first three skills have variants.
    uint32_t GetSkillModel(SkillType skillType) const {
        if (skillType == SkillType::Attack) return HeroInfo[HeroPubProp::HeroSkillCom_0];
        if (skillType == SkillType::ActorSkill) return HeroInfo[HeroPubProp::HeroSkillCom_1];
        return skillType == SkillType::Ultimate ? HeroInfo[HeroPubProp::HeroSkillCom_2] : 0;
    }
};

// The players of a match. They are shared pointers because an event that names a player may arrive after the match has
// ended.
struct SMatchPlayers {
    // Returns null if that user is not in the match.
    std::shared_ptr<SMatchHero> Get(uint32_t nUserID) const {
        for (const auto& hero : heros)
            if (hero->nUserID == nUserID) return hero;
        return nullptr;
    }

    std::vector<std::shared_ptr<SMatchHero>> heros;
};

}  // namespace VoBase
