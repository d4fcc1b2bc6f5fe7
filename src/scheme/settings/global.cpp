/*
 * Fills the global settings from one XML document and answers lookups on its matches. Attribute
 * tables pair an element path and attribute name with a field, some through a converter from the
 * top of the file. OnXMLLoad applies them to the root first, then walks the nested lists that a
 * flat table cannot express. The lookups read what the latest load left behind.
 */
#include "scheme/settings/global.h"

#include <string_view>

namespace VoScheme {
namespace {

using Global = SScpGlobal;

// The attribute holds whole seconds, although the field is a float.
void Seconds(const Cell& cell, float& field) {
    // The text is parsed as an unsigned integer and only then converted, so "30" ends as 30.0.
    uint32_t seconds = 0;
    ReadCell(cell, seconds);
    field = static_cast<float>(seconds);
}

void MillisecondsToSeconds(const Cell& cell, uint32_t& field) {
    ReadCell(cell, field);
    // Integer division drops the rest: 15000 becomes 15, 2500 becomes 2, and anything below 1000
    // becomes 0.
    field /= 1000;
}

// Turns "1;2;5" into the list 1, 2, 5. Each part is read as a 16-bit number, although the list
// stores 32 bits.
void BoxTypes(const Cell& cell, std::vector<uint32_t>& field) {
    field.clear();
    // Empty text means an empty list, so it must not reach the split, whose parts all have to be
    // numbers.
    if (cell.text.empty()) return;
    for (const std::string_view part : Split(cell.text, ';'))
        field.push_back(ExpectNumber<uint16_t>(part));
}

// The number is cast as it stands. One without an enumerator, such as 7, is kept and simply equals
// none of the named models; the fixed underlying type of PlayModel makes that well defined.
void Model(const Cell& cell, PlayModel& field) {
    uint32_t number = 0;
    ReadCell(cell, number);
    field = static_cast<PlayModel>(number);
}

}  // namespace

// nGamePlayID has no entry because the scene's element does not supply it: OnXMLLoad copies it
// from the enclosing GamePlay.
const Attributes<SScpGameSceneNode> SScpGameSceneNode::attributes = {
    {"", "id", &SScpGameSceneNode::nSceneID},
    {"", "needCaptLevel", &SScpGameSceneNode::nNeedCaptLevel},
};

// mGamePlay is absent here since it comes from nested elements, which OnXMLLoad reads. The model
// and the choosing time need converters because their fields differ from the text in type or unit.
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

// The path is relative to the root, with a slash between levels, and it is what tells equal
// attribute names apart: "levelrequire" goes to three different fields. Inside picks one slot of
// an array field, so itemId1 and num1 fill slot 0 and itemId3 and num3 fill slot 2. An id and its
// number must keep the same slot. Lists of elements are not entered here but read in OnXMLLoad.
const Attributes<SScpGlobal> SScpGlobal::attributes = {
    {"Chat/World", "interval", &Global::WorldChatInterval, Seconds},
    {"Chat/Recruit", "interval", &Global::RecruitInterval, Seconds},
    {"CombatRewards", "TeamGoldExtra", &Global::nTeamGoldExtra},
    {"CombatRewards", "TeamExpExtra", &Global::nTeamExpExtra},
    {"CombatRewards", "MaxGoldInWeek", &Global::nMaxGoldInWeek},
    {"CombatRewards", "MaxHeroEXPInWeek", &Global::nMaxHeroEXPInWeek},
    {"CombatRewards", "BallMainMax", &Global::nBallMainMax},
    {"CombatRewards", "BallMainTotal", &Global::nBallMainTotal},
    {"CombatRewards", "BallMainRecoverInterval", &Global::nBallMainRecoverInterval},
    {"CombatRewards", "MinBallChip", &Global::nMinBallChip},
    {"CombatRewards", "MaxBallFXChipCount", &Global::nMaxBallFXChipCount},
    {"CombatRewards", "MiddBallFXChipCount", &Global::nMiddBallFXChipCount},
    {"CombatRewards", "MinBallFXChipCount", &Global::nMinBallFXChipCount},
    {"CombatRewards", "RareBoxItemID", &Global::nRareBoxItemID},
    {"CombatRewards/PlayerModel_3/Item", "num", &Global::nChampionshipTicket},
    {"RankingList", "max", &Global::nRankMaxCount},
    {"RankingList", "page", &Global::nRankPageCount},
    {"Battle", "DataVerifyFrameInterval", &Global::nDataVerifyFrameInterval},
    {"WeChat/Binding", "offHead", &Global::nWCBindingOffHead},
    {"WeChat/Binding", "qaHead", &Global::nWCBindingQaHead},
    {"WeChat/Binding", "itemId1", Inside(&Global::nWCBindingItemId, 0)},
    {"WeChat/Binding", "num1", Inside(&Global::nWCBindingItemNum, 0)},
    {"WeChat/Binding", "itemId2", Inside(&Global::nWCBindingItemId, 1)},
    {"WeChat/Binding", "num2", Inside(&Global::nWCBindingItemNum, 1)},
    {"WeChat/Binding", "itemId3", Inside(&Global::nWCBindingItemId, 2)},
    {"WeChat/Binding", "num3", Inside(&Global::nWCBindingItemNum, 2)},
    {"WeChat/SendTime", "offHead", &Global::nWCSendTimeOffHead},
    {"WeChat/SendTime", "qaHead", &Global::nWCSendTimeQaHead},
    {"WeChat/Active", "title", &Global::nWCActiveTitle},
    {"WeChat/Active", "startTime", &Global::nWCActiveStartTime},
    {"WeChat/Active", "endTime", &Global::nWCActiveEndTime},
    {"WeChat/Active", "itemId1", Inside(&Global::nWCActiveItemId, 0)},
    {"WeChat/Active", "num1", Inside(&Global::nWCActiveItemNum, 0)},
    {"WeChat/Active", "itemId2", Inside(&Global::nWCActiveItemId, 1)},
    {"WeChat/Active", "num2", Inside(&Global::nWCActiveItemNum, 1)},
    {"WeChat/Active", "itemId3", Inside(&Global::nWCActiveItemId, 2)},
    {"WeChat/Active", "num3", Inside(&Global::nWCActiveItemNum, 2)},
    {"Chip/Pages", "maxslots", &Global::nChipMaxslots},
    {"Chip/Pages", "maxpages", &Global::nChipMaxpages},
    {"Chip/Pages", "price", &Global::nUnLockChipPageBuyValue},
    {"Chip/Pages", "nLimitChipBuyLevel", &Global::nLimitChipBuyLevel},
    {"Chip/GoldBox", "price", &Global::nGoldBoxPrice},
    {"Chip/GoldBox", "types", &Global::nGoldBoxTypes, BoxTypes},
    {"Chip/DiamondBox", "price", &Global::nDiamondBoxPrice},
    {"Chip/DiamondBox", "types", &Global::nDiamondBoxTypes, BoxTypes},
    {"Chip/DiamondBox", "stimes", &Global::nDiamondBoxStimes},
    {"Chip/FreeBox", "cooldown", &Global::nFreeBoxCooldown},
    {"CptveSeasons", "levelrequire", &Global::nRankLevelrequire},
    {"CptveSeasons", "herosrequire", &Global::nRankHerosrequire},
    {"CptveSeasons", "iconResID", &Global::nRankIconResID},
    {"ChampionshipSeasons", "levelrequire", &Global::nChampionshipNeedLevel},
    {"ChampionshipSeasons", "herosrequire", &Global::nChampionshipNeedHeroCount},
    {"ChampionshipSeasons", "heroMaxLevel", &Global::nChampionshipHeroMaxLevel},
    {"HeroSkill", "levelrequire", &Global::nHeroSkillLevelrequire},
};

bool SchemeGlobal::OnXMLLoad(const VoXMLReader& reader, int32_t) {
    const pugi::xml_node root = reader.mRootNode;
    // Start from the defaults: matches are appended below, so a second load would otherwise add
    // them to those of the first.
    mScpGlobal = {};
    ReadAttributes(reader, root, mScpGlobal);
    ReadChildren(reader, Element(reader, root, "Chip/Discounts"), mScpGlobal.mChipDiscounts);
    ReadChildren(reader, Element(reader, root, "Store"), mScpGlobal.mStorePosNodeAry);
    // Each child of Match becomes a match whatever its element is called, while inside a match
    // only the children named GamePlay are followed.
    for (pugi::xml_node element : Element(reader, root, "Match").children()) {
        // The reference holds for this round only, as the next emplace_back may move the vector's
        // contents. The same goes for play below.
        SScpMatchNode& match = mScpGlobal.MatchNodes.emplace_back();
        ReadAttributes(reader, element, match);
        for (pugi::xml_node gamePlay : element.children("GamePlay")) {
            SScpGamePlay& play = match.mGamePlay.emplace_back();
            play.nGamePlayID = reader.GetUInt(gamePlay, "id");
            ReadChildren(reader, gamePlay, play.nSceneNodes);
            // The scenes must have been read by now. Each one gets the id of its play, because
            // GetLocalDungeonSceneNodes hands scenes out without the play around them: scenes 10
            // and 11 under play 3 both carry 3.
            for (SScpGameSceneNode& scene : play.nSceneNodes)
                scene.nGamePlayID = play.nGamePlayID;
        }
    }
    return true;
}

// Searches in document order, so the first of two matches with the same id is found.
const SScpMatchNode* SchemeGlobal::GetSScpMatchNodeWithID(int32_t matchID) const {
    // Both ids are compared as 64-bit values. Compared as 32-bit ones, a matchID of -1 would equal
    // the unsigned id 4294967295.
    for (const SScpMatchNode& match : mScpGlobal.MatchNodes)
        if (int64_t{match.nID} == matchID) return &match;
    return nullptr;
}

// Collects copies, which stay valid after a reload. A scene offered by two plays appears twice,
// told apart by nGamePlayID.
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
