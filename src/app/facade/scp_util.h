#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "scheme/display/appearance.h"
#include "scheme/display/combat_tips.h"
#include "scheme/lobby/activities.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/lobby/profile.h"
#include "scheme/lobby/ranked.h"
#include "scheme/lobby/shops.h"
#include "scheme/play/chips.h"
#include "scheme/play/guide.h"
#include "scheme/play/match_results.h"
#include "scheme/play/passive_skills.h"
#include "scheme/play/roles.h"
#include "scheme/play/scenes.h"
#include "scheme/play/skills.h"
#include "scheme/settings/client.h"
#include "scheme/settings/client_url.h"
#include "scheme/settings/global.h"

namespace VoApp {

using namespace VoScheme;

// A row that keeps its tables alive, so that a script may hold it across a reload.
template <class Row>
using Held = std::shared_ptr<const Row>;
template <class Row>
using Rows = std::vector<Held<Row>>;

// The tables, as the scripts read them. Each member is one look-up, which the table's own class explains. An id without
// a row gives null, and an optional list is missing where it would be empty. A member throws if its table isn't loaded,
// or if it has to read a row that doesn't exist.
class ScpUtil {
public:
    using IDs = std::vector<uint32_t>;

    // ---- Settings and texts

    static Held<SScpClientURL> mClientURL();
    static uint32_t mClientVersion();
    static std::string mClientVersionStr();
    static Held<SScpClient> GetScpClient();
    static uint32_t GetUpdateChatDataInterval();
    // A random one of the main screen's roles other than nRoleID; that one itself if the list has no other.
    static uint32_t GetEntranceRoleSkinID(uint32_t nRoleID);
    static Held<SScpGlobal> GetScpGlobal();
    static Held<SScpMatchNode> GetSScpMatchNodeWithID(int32_t matchID);
    static std::vector<SScpGameSceneNode> GetLocalDungeonSceneNodes();
    static std::string GetLanguage(const std::string& id);

    // ---- Heroes, skills and levels

    static Held<SScpRole> GetRoleData(uint32_t nHeroID);
    static Rows<SScpRole> GetAllRoleData(bool includeInvalid);
    static Held<SScpRole> GetRoleScpWithUserID(uint32_t userID);
    static Held<SScpHeroResInfo> GetHeroResInfo(uint32_t nHeroID);
    static Held<SScpHeroSkin> GetHeroSkin(uint32_t nSkinID);
    static Rows<SScpHeroSkin> GetPostersList();
    static Held<SScpHeroMVPInfo> GetHeroMVPInfo(uint32_t nMVPID);
    static Held<SScpSkill> GetSkillScp(uint32_t scpID);
    static Held<SScpSkillLevel> GetSScpSkillLevel(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType,
                                                  uint32_t nSkillLevel);
    static Held<SScpSkillUnLock> GetSScpSkillUnLock(uint32_t nID);
    static uint32_t GetSkillLevel(SkillType nSkillType, uint32_t nHeroLevel);
    static Held<SScpHeroSkillLevel> GetHeroSkillLevel(uint32_t nHeroLevel);
    static int32_t GetMaxHeroLevel();
    static Held<SScpPassiveSkill> GetScpPassiveSkill(uint32_t nID);
    static Held<SScpPassiveSkillLevel> GetPassiveSkillLevel(uint32_t nID);
    static Held<SScpHeroModelUITreePoint> GetSScpHeroModelUITree(uint32_t nID);
    static int32_t GeteHeroModelUITreeCount();
    static std::optional<Rows<SScpHeroChipInfo>> GetHeroChipInfos(uint32_t nHeroID);
    static int32_t HoldBollSkillState(SkillType nType);
    static Held<SScpLevel> GetLevelScp(uint32_t lv);
    static Rows<SScpLevel> GetHeroLevelScpAll();  // the levels of a player, from level 0
    static uint16_t mHeroMaxLevel();              // also of a player
    // In these two, nSecondID is the hero.
    static Held<SScpHeroLevelPrize> GetScpHeroLevelPrize(uint32_t nLv, uint32_t nSecondID);
    static Held<SScpHeroLevelPrize> GetNextScpHeroLevelPrize(uint32_t nLv, uint32_t nSecondID);

    // ---- Items, emojis and head icons

    static Held<SScpItem> GetItemData(uint32_t nItemID);  // logs an id without a row
    static IDs GetHeroItemsIDs();
    static std::optional<IDs> GetHeroSkinItemIDs(uint32_t nHeroID);
    static std::optional<IDs> GetHeroMVPItemIDs(uint32_t nHeroID);
    static std::optional<Rows<SScpItem>> GetHeroSkillItemsWithSkillType(uint32_t nHeroID, uint32_t nSkillType);
    static Held<SScpItem> GerHeroSkillItemWithModelType(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType);
    static Held<SScpItem> GetHeroDrinkItemScp(uint32_t nHeroID);
    static IDs GetShootFXItemIDs();
    static Rows<SScpItem> GetItemsWithType(ItemType type);
    static Rows<SScpItem> GetItemsWithTypeAndHeroID(uint32_t heroID, ItemType type);
    static IDs GetItemIDsWithTypeAndHeroID(uint32_t heroID, ItemType type);
    static std::optional<Rows<SScpItem>> GetItemListWithShopID(uint32_t nID);  // its coupons
    static IDs GetHeroEmojiItemIDs(uint32_t heroID);
    static Rows<SScpItem> GetHeroEmojiItemWithType(uint32_t heroID, uint32_t emojiType);
    static Held<SScpItem> GetEmptyEmojiItemWithType(uint32_t emojiType);  // the one that belongs to no hero
    static Held<SScpEmojiIcon> GetEmojiIconScp(uint32_t id);
    static Held<SScpItemClip> GetScpItemClip(uint32_t nID);
    static Rows<SScpHeadIcon> GetAllHeadIconScp();
    static std::string GetHeadIcon(uint32_t scpID);  // a default icon for an id without a row
    static std::string GetDummyName();
    // Only the servers know what comes out of a box, so these two never find anything.
    static std::optional<Rows<SScpBoxLibWeight>> GetLibWeight(uint32_t nBoxItemID, uint32_t nIndex);
    static std::optional<Rows<SScpBoxItemWeight>> GetItemWeight(uint32_t nLibID);

    // ---- Shop, store, boxes and sign-in

    static std::optional<Rows<SScpShop>> GetAllShopData(ItemType shopItemType);  // nothing for a number that is no type
    static Held<SScpShop> GetShopDataByItemID(uint32_t ItemID);
    static Held<SScpShop> GetShopScp(uint32_t nID);
    static Held<SScpShop> GetScpShop(uint32_t nID);
    static Rows<SScpShop> GetAllRookieShopData();
    static Held<SScpStore> GetSchemeStore(uint32_t nID);
    static Rows<SScpStore> GetStoreAllBoxList();
    static Rows<SScpBox> GetAllBoxData();
    static Held<SScpBox> GetScpBoxData(uint32_t nID);
    static Rows<SScpItemInfo> GetSignItems(uint32_t nMonth);

    // ---- Chips

    static Held<SScpChipSlot> GetChipSlot(uint32_t nID);
    static Rows<SScpChipProp> GetChipPropsWithChipID(uint32_t chipID);
    static std::optional<Rows<SScpChipProp>> GetChipPropsWithKey(uint32_t chipID);

    // ---- Ranked play, seasons, tasks and activities

    static Held<SScpCptveLevel> GetScpCptveLevel(uint32_t nID);
    static int32_t GetCplevelCount();
    static uint32_t GetPlayerCptveLevelWithScore(uint32_t nScore);
    static Held<SScpCptveLevel> GetCplevelWitchMaxLevel(uint32_t nMainLevel);
    static uint32_t GetPlayerMaxCptveLevel();
    static Rows<SScpCptveLevel> GetMainCptveList();
    static uint32_t GetCptveLevelWithScore(uint32_t nScore);       // a hero's next level
    static uint32_t GetcCptveRealLevelWithScore(uint32_t nScore);  // the level that he has reached
    static Held<SScpHeroCptveLevel> GetHeroCptveLevel(uint32_t nID);
    static uint32_t GetHeroMaxCptveLevel();
    static Rows<SScpCptvePrize> GetAllCptvePrize();
    static uint32_t GetCptvePrizeWithScore(uint32_t nScore, bool atAll);
    static uint32_t GetCptvePrizeMaxCount(bool atAll);
    static Held<SScpCptvePrize> GetCptvePrize(uint32_t nID);
    static Held<SScpCptvePrize> GetLockScpWithScore(uint32_t nScore);
    static Rows<SScpCptveSeason> GetAllCptveSeason();
    static Held<SScpCptveSeason> GetCptveSeason(uint32_t nID);
    static std::optional<Rows<SScpRank>> GetRankTypeData(RankType type);
    static Held<SScpTask> GetScpTask(uint32_t nID);
    static IDs GetTaskGroupIDs();
    static Held<SScpActivity> GetScpActivity(uint32_t nID);
    static Held<SScpIndividualMatch> GetScpIndividualMatch(uint32_t nID);
    static Held<SScpChampionship> GetScpChampionship(uint32_t nID);
    static Rows<SScpCustomModel> GetCustomModelList();
    static Held<SScpCustomModel> GetCustomModel(uint32_t nID);

    // ---- Matches, pitches, the tutorial and tips

    static Held<SScpDungeon> GetDungeonInfo(uint32_t nGamePlayID);
    static Held<SScpScene> GetSceneScp(uint32_t nID);
    static Rows<SScpScene> GetAllSceneScp();
    static Rows<SScpGuide> GetGuideDatas();
    static Held<SScpGuideSteps> GetGuideStepData(uint32_t nID);
    static int32_t GetGuideGold(bool bGuide);
    static int32_t GetGuideHeroExp(bool bGuide);
    static int32_t GetGuideActorExp(bool bGuide);
    static std::optional<std::vector<TipsScpInfos>> GetCombatTipsScp(const SStatisticsEventArgsContext& context);
    static Held<SScpCombatCalculate> GetCalculateData(uint32_t nType, uint32_t nValue);
    static uint32_t GetTipsAudio(uint32_t nID);  // a default sound for an id without a row
    static uint32_t GetPraiseTitleTextID(EStatisticsType type);
    static uint32_t GetPraiseDetailsTextID(EStatisticsType type);

    // ---- The names of players

    // True up to a length of 12. A letter or digit counts 1, an ideograph 2, and any other character nothing.
    static bool IsNameLenOK(const std::string& szName);
    // True for one or more letters, digits, ideographs and underscores, and nothing else.
    static bool CheckString(const std::string& str);
};

}  // namespace VoApp
