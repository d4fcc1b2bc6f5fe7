#include "scheme/settings/global.h"

#include <string_view>

namespace VoScheme {
namespace {

using G = SScpGlobal;

// Written in whole seconds.
void Seconds(const Cell& cell, float& field) {
    uint32_t seconds = 0;
    ReadAttribute()(cell, seconds);
    field = static_cast<float>(seconds);
}

void MillisecondsToSeconds(const Cell& cell, uint32_t& field) {
    ReadAttribute()(cell, field);
    field /= 1000;
}

void BoxTypes(const Cell& cell, std::vector<uint32_t>& field) {
    field.clear();
    for (const std::string_view part : Split(cell.text, ';'))
        field.push_back(ExpectNumber<uint16_t>(part));
}

void Model(const Cell& cell, PlayModel& field) {
    uint32_t number = 0;
    ReadAttribute()(cell, number);
    field = static_cast<PlayModel>(number);
}

}  // namespace

const Attributes<SScpGameSceneNode> SScpGameSceneNode::attributes = {
    {"", "id", &SScpGameSceneNode::nSceneID},
    {"", "needCaptLevel", &SScpGameSceneNode::nNeedCaptLevel},
};

const Attributes<SScpMatchNode> SScpMatchNode::attributes = {
    {"", "id", &SScpMatchNode::nID},
    {"", "model", &SScpMatchNode::nModel, Model},
    {"", "team", &SScpMatchNode::bCanTeam},
    {"", "heroDuplicate", &SScpMatchNode::bHeroDuplicate},
    {"", "chooseHero", &SScpMatchNode::bChooseHero},
    {"", "chooseHeroTime", &SScpMatchNode::nChooseTime, MillisecondsToSeconds},
    {"", "icon", &SScpMatchNode::nIconRes},
    {"", "hero", &SScpMatchNode::nLockHero},
    {"", "time", &SScpMatchNode::nDurationTime},
    {"", "name", &SScpMatchNode::szName},
    {"", "desc", &SScpMatchNode::szDesc},
    {"", "posterIcon", &SScpMatchNode::nPosterIcon},
    {"", "combatCutIcon", &SScpMatchNode::nCombatCutIcon},
};

const Attributes<SScpChipDiscountsNode> SScpChipDiscountsNode::attributes = {
    {"", "than", &SScpChipDiscountsNode::than},
    {"", "discount", &SScpChipDiscountsNode::discount},
};

const Attributes<SScpStorePosNode> SScpStorePosNode::attributes = {
    {"", "PosIndex", &SScpStorePosNode::nPosIndex},
    {"", "ShopIDLogicID", &SScpStorePosNode::nShopIDLogicID},
    {"", "RefreshTimeLogicID", &SScpStorePosNode::nRefreshTimeLogicID},
    {"", "ResetTimeLogicID", &SScpStorePosNode::nResetTimeLogicID},
    {"", "BuyLogicID", &SScpStorePosNode::nBuyLogicID},
};

const Attributes<SScpGlobal> SScpGlobal::attributes = {
    {"Chat/World", "interval", &G::WorldChatInterval, Seconds},
    {"Chat/Recruit", "interval", &G::RecruitInterval, Seconds},
    {"CombatRewards", "TeamGoldExtra", &G::nTeamGoldExtra},
    {"CombatRewards", "TeamExpExtra", &G::nTeamExpExtra},
    {"CombatRewards", "MaxGoldInWeek", &G::nMaxGoldInWeek},
    {"CombatRewards", "MaxHeroEXPInWeek", &G::nMaxHeroEXPInWeek},
    {"CombatRewards", "BallMainMax", &G::nBallMainMax},
    {"CombatRewards", "BallMainTotal", &G::nBallMainTotal},
    {"CombatRewards", "BallMainRecoverInterval", &G::nBallMainRecoverInterval},
    {"CombatRewards", "MinBallChip", &G::nMinBallChip},
    {"CombatRewards", "MaxBallFXChipCount", &G::nMaxBallFXChipCount},
    {"CombatRewards", "MiddBallFXChipCount", &G::nMiddBallFXChipCount},
    {"CombatRewards", "MinBallFXChipCount", &G::nMinBallFXChipCount},
    {"CombatRewards", "RareBoxItemID", &G::nRareBoxItemID},
    {"CombatRewards/PlayerModel_3/Item", "num", &G::nChampionshipTicket},
    {"RankingList", "max", &G::nRankMaxCount},
    {"RankingList", "page", &G::nRankPageCount},
    {"Battle", "DataVerifyFrameInterval", &G::nDataVerifyFrameInterval},
    {"WeChat/Binding", "offHead", &G::nWCBindingOffHead},
    {"WeChat/Binding", "qaHead", &G::nWCBindingQaHead},
    {"WeChat/Binding", "itemId1", Inside(&G::nWCBindingItemId, 0)},
    {"WeChat/Binding", "num1", Inside(&G::nWCBindingItemNum, 0)},
    {"WeChat/Binding", "itemId2", Inside(&G::nWCBindingItemId, 1)},
    {"WeChat/Binding", "num2", Inside(&G::nWCBindingItemNum, 1)},
    {"WeChat/Binding", "itemId3", Inside(&G::nWCBindingItemId, 2)},
    {"WeChat/Binding", "num3", Inside(&G::nWCBindingItemNum, 2)},
    {"WeChat/SendTime", "offHead", &G::nWCSendTimeOffHead},
    {"WeChat/SendTime", "qaHead", &G::nWCSendTimeQaHead},
    {"WeChat/Active", "title", &G::nWCActiveTitle},
    {"WeChat/Active", "startTime", &G::nWCActiveStartTime},
    {"WeChat/Active", "endTime", &G::nWCActiveEndTime},
    {"WeChat/Active", "itemId1", Inside(&G::nWCActiveItemId, 0)},
    {"WeChat/Active", "num1", Inside(&G::nWCActiveItemNum, 0)},
    {"WeChat/Active", "itemId2", Inside(&G::nWCActiveItemId, 1)},
    {"WeChat/Active", "num2", Inside(&G::nWCActiveItemNum, 1)},
    {"WeChat/Active", "itemId3", Inside(&G::nWCActiveItemId, 2)},
    {"WeChat/Active", "num3", Inside(&G::nWCActiveItemNum, 2)},
    {"Chip/Pages", "maxslots", &G::nChipMaxslots},
    {"Chip/Pages", "maxpages", &G::nChipMaxpages},
    {"Chip/Pages", "price", &G::nUnLockChipPageBuyValue},
    {"Chip/Pages", "nLimitChipBuyLevel", &G::nLimitChipBuyLevel},
    {"Chip/GoldBox", "price", &G::nGoldBoxPrice},
    {"Chip/GoldBox", "types", &G::nGoldBoxTypes, BoxTypes},
    {"Chip/DiamondBox", "price", &G::nDiamondBoxPrice},
    {"Chip/DiamondBox", "types", &G::nDiamondBoxTypes, BoxTypes},
    {"Chip/DiamondBox", "stimes", &G::nDiamondBoxStimes},
    {"Chip/FreeBox", "cooldown", &G::nFreeBoxCooldown},
    {"CptveSeasons", "levelrequire", &G::nRankLevelrequire},
    {"CptveSeasons", "herosrequire", &G::nRankHerosrequire},
    {"CptveSeasons", "iconResID", &G::nRankIconResID},
    {"ChampionshipSeasons", "levelrequire", &G::nChampionshipNeedLevel},
    {"ChampionshipSeasons", "herosrequire", &G::nChampionshipNeedHeroCount},
    {"ChampionshipSeasons", "heroMaxLevel", &G::nChampionshipHeroMaxLevel},
    {"HeroSkill", "levelrequire", &G::nHeroSkillLevelrequire},
};

bool SchemeGlobal::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    const pugi::xml_node root = reader.mRootNode;
    mScpGlobal = {};
    ReadAttributes(reader, root, mScpGlobal);
    ReadChildren(reader, Element(reader, root, "Chip/Discounts"), mScpGlobal.mChipDiscounts);
    ReadChildren(reader, Element(reader, root, "Store"), mScpGlobal.mStorePosNodeAry);
    for (pugi::xml_node element : Element(reader, root, "Match").children()) {
        SScpMatchNode& match = mScpGlobal.MatchNodes.emplace_back();
        ReadAttributes(reader, element, match);
        for (pugi::xml_node gamePlay : element.children("GamePlay")) {
            SScpGamePlay& play = match.mGamePlay.emplace_back();
            play.nGamePlayID = reader.GetUInt(gamePlay, "id");
            ReadChildren(reader, gamePlay, play.nSceneNodes);
            for (SScpGameSceneNode& scene : play.nSceneNodes)
                scene.nGamePlayID = play.nGamePlayID;
        }
    }
    return true;
}

const SScpMatchNode* SchemeGlobal::GetSScpMatchNodeWithID(int32_t matchID) const {
    for (const SScpMatchNode& match : mScpGlobal.MatchNodes)
        if (int64_t{match.nID} == matchID) return &match;
    return nullptr;
}

std::vector<SScpGameSceneNode> SchemeGlobal::GetLocalDungeonSceneNodes() const {
    std::vector<SScpGameSceneNode> scenes;
    for (const SScpMatchNode& match : mScpGlobal.MatchNodes) {
        if (match.nModel != PlayModel::Local) continue;
        for (const SScpGamePlay& play : match.mGamePlay)
            scenes.insert(scenes.end(), play.nSceneNodes.begin(), play.nSceneNodes.end());
    }
    return scenes;
}

}  // namespace VoScheme
