/*
 * Answers the scripts' questions about the game's tables. A typical member gets its table through
 * Loaded, which throws while the table is absent, asks that table's class for a row or a list, and
 * wraps the answer with Hold or HoldAll so that it shares ownership of the whole set of tables.
 * Where an empty list should count as missing, UnlessEmpty comes last. A few members ask the
 * version centre, the match or the player control instead. The class has no state of its own, so a
 * call after a reload reads the new tables, while rows held earlier keep the old ones alive.
 */
#include "app/facade/scp_util.h"

#include <algorithm>
#include <stdexcept>

#include "app/facade/required.h"
#include "app/facade/util.h"
#include "app/version/center.h"
#include "base/log.h"
#include "base/math/random.h"
#include "engine/ui/text/characters.h"
#include "match/player_control.h"
#include "scheme/display/audio.h"
#include "scheme/display/language.h"
#include "scheme/manager.h"

namespace VoApp {

using VoEngine::IsLetterOrDigit;

namespace {

// Wraps a row for a script without copying it. The row must lie inside the set of tables that is
// current during the call, because that set is what the result keeps alive. A pointer to a local
// copy or to a row of an earlier set would get the wrong owner and could dangle.
template <class Row>
Held<Row> Hold(const Row* row) {
    // This is the aliasing constructor of shared_ptr: it shares the count of the tables but points
    // to the row. The test for null makes a missing row a plain null that owns nothing, where the
    // constructor would otherwise keep the tables alive for no row.
    return row ? Held<Row>(SchemeManager::Instance().Tables(), row) : nullptr;
}

// For look-ups that return pointers to rows. This overload is more specialised than the one below,
// so a vector of const pointers comes here. Order is kept, and a null pointer in the list would
// stay a null entry.
template <class Row>
Rows<Row> HoldAll(const std::vector<const Row*>& rows) {
    // The result gets its full size first, since transform writes through held.begin() and doesn't
    // grow the vector.
    Rows<Row> held(rows.size());
    std::ranges::transform(rows, held.begin(), Hold<Row>);
    return held;
}

// For lists that contain the rows themselves. The results point at the elements of the list passed
// in, so it must be part of the loaded tables; with a temporary list they would dangle as soon as
// the caller's expression ended.
template <class List>
Rows<typename List::value_type> HoldAll(const List& rows) {
    Rows<typename List::value_type> held(rows.size());
    // The row is taken by reference, since the address of a copy would be that of a local
    // variable.
    std::ranges::transform(rows, held.begin(), [](const auto& row) { return Hold(&row); });
    return held;
}

// Turns an empty list into a missing one, which a script can tell apart from a list. The list is
// taken by value and moved into the result, so a temporary isn't copied.
template <class List>
std::optional<List> UnlessEmpty(List list) {
    if (list.empty()) return std::nullopt;
    return list;
}

// Both praise texts come through here. It throws for an absent table and, unlike the look-ups that
// return null, also for an absent row, because its callers read a field at once.
const SScpPraise& PraiseFor(EStatisticsType type) {
    return Required(Loaded<SchemePraise>().Get(type), "praise for that statistic");
}

// Decodes a text into whole characters, so that the rules for names below count characters and not
// the bytes that encode them.
std::u32string CharactersOf(std::string_view text) {
    std::u32string characters;
    VoEngine::DecodeText(text, characters);
    return characters;
}

// Both ends of the range count as ideographs. Those outside it, such as U+3400, don't, and so get
// no length of 2 in IsNameLenOK.
bool IsIdeograph(char32_t character) {
    return character >= U'\u4E00' && character <= U'\u9FA5';
}

}  // namespace

// ---- Settings and texts

Held<SScpClientURL> ScpUtil::mClientURL() {
    // The settings are a member of the table and not a row that may be absent, so the result is
    // never null. The same holds for GetScpClient and GetScpGlobal.
    return Hold(&Loaded<SchemeClientURL>().mClientURL);
}

// The version comes from the version centre and not from a table, so this and mClientVersionStr
// don't depend on what is loaded.
uint32_t ScpUtil::mClientVersion() {
    return VersionCenter::Instance().mVersion;
}

std::string ScpUtil::mClientVersionStr() {
    return VersionCenter::Instance().mVersionStr;
}

Held<SScpClient> ScpUtil::GetScpClient() {
    return Hold(&Loaded<SchemeClient>().mScpClient);
}

uint32_t ScpUtil::GetUpdateChatDataInterval() {
    // Needs no test for null, since GetScpClient either throws or returns a row.
    return GetScpClient()->nUpdateChatDataInterval;
}

uint32_t ScpUtil::GetEntranceRoleSkinID(uint32_t nRoleID) {
    const std::vector<uint32_t>& listed = Loaded<SchemeClient>().mScpClient.nMainUIRoleID;
    // Without this check an empty list would lead to the fallback below and return nRoleID as if
    // the table had offered it.
    if (listed.empty()) throw std::runtime_error("the client table lists no role for the main screen");
    // Works on a copy, because the list itself belongs to the shared table.
    std::vector<uint32_t> others = listed;
    // Removes every occurrence of the role. Other duplicates stay and make their role more likely:
    // from {3, 5, 5, 9} without 3, {5, 5, 9} remains, and 5 comes up about two times in three.
    std::erase(others, nRoleID);
    // The test for empty also keeps the remainder from dividing by zero. With {5, 5, 9} left, a
    // random 7 gives 7 % 3 = 1 and so role 5.
    return others.empty() ? nRoleID : others[ClientChance().UInt64() % others.size()];
}

Held<SScpGlobal> ScpUtil::GetScpGlobal() {
    return Hold(&Loaded<SchemeGlobal>().mScpGlobal);
}

Held<SScpMatchNode> ScpUtil::GetSScpMatchNodeWithID(int32_t matchID) {
    return Hold(Loaded<SchemeGlobal>().GetSScpMatchNodeWithID(matchID));
}

std::vector<SScpGameSceneNode> ScpUtil::GetLocalDungeonSceneNodes() {
    // These nodes are handed out by value and not held, so they don't keep the tables alive.
    return Loaded<SchemeGlobal>().GetLocalDungeonSceneNodes();
}

std::string ScpUtil::GetLanguage(const std::string& id) {
    return Loaded<SchemeLanguage>().Get(id);
}

// ---- Heroes, skills and levels

Held<SScpRole> ScpUtil::GetRoleData(uint32_t nHeroID) {
    return Hold(Loaded<SchemeRole>().Get(nHeroID));
}

Rows<SScpRole> ScpUtil::GetAllRoleData(bool includeInvalid) {
    return HoldAll(Loaded<SchemeRole>().GetAll(includeInvalid));
}

Held<SScpRole> ScpUtil::GetRoleScpWithUserID(uint32_t userID) {
    // Goes from the user to his player in the current match, and from there to the role of that
    // player's hero. A user who isn't in the match causes an error, while a hero without a row
    // gives null.
    return GetRoleData(Required(Util::GetMatchPlayer(userID), "player of that id in the match").nHeroID());
}

Held<SScpHeroResInfo> ScpUtil::GetHeroResInfo(uint32_t nHeroID) {
    return Hold(Loaded<SchemeHeroResInfo>().Get(nHeroID));
}

Held<SScpHeroSkin> ScpUtil::GetHeroSkin(uint32_t nSkinID) {
    return Hold(Loaded<SchemeHeroSkin>().Get(nSkinID));
}

Rows<SScpHeroSkin> ScpUtil::GetPostersList() {
    return HoldAll(Loaded<SchemeHeroSkin>().GetPostersList());
}

Held<SScpHeroMVPInfo> ScpUtil::GetHeroMVPInfo(uint32_t nMVPID) {
    return Hold(Loaded<SchemeHeroMVPInfo>().Get(nMVPID));
}

Held<SScpSkill> ScpUtil::GetSkillScp(uint32_t scpID) {
    return Hold(Loaded<SchemeSkill>().Get(scpID));
}

Held<SScpSkillLevel> ScpUtil::GetSScpSkillLevel(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType,
                                                uint32_t nSkillLevel) {
    return Hold(Loaded<SchemeSkillLevel>().Get(nHeroID, nSkillType, nModelType, nSkillLevel));
}

Held<SScpSkillUnLock> ScpUtil::GetSScpSkillUnLock(uint32_t nID) {
    return Hold(Loaded<SchemeSkillUnLock>().Get(nID));
}

uint32_t ScpUtil::GetSkillLevel(SkillType nSkillType, uint32_t nHeroLevel) {
    return Loaded<SchemeHeroSkillLevel>().GetSkillLevel(nSkillType, nHeroLevel);
}

Held<SScpHeroSkillLevel> ScpUtil::GetHeroSkillLevel(uint32_t nHeroLevel) {
    return Hold(Loaded<SchemeHeroSkillLevel>().Get(nHeroLevel));
}

// This maximum comes from the table of hero skill levels. The one in mHeroMaxLevel comes from the
// level table of players, so the two can't stand in for each other.
int32_t ScpUtil::GetMaxHeroLevel() {
    return Loaded<SchemeHeroSkillLevel>().GetMaxHeroLevel();
}

Held<SScpPassiveSkill> ScpUtil::GetScpPassiveSkill(uint32_t nID) {
    return Hold(Loaded<SchemePassiveSkill>().Get(nID));
}

Held<SScpPassiveSkillLevel> ScpUtil::GetPassiveSkillLevel(uint32_t nID) {
    return Hold(Loaded<SchemePassiveSkillLevel>().Get(nID));
}

Held<SScpHeroModelUITreePoint> ScpUtil::GetSScpHeroModelUITree(uint32_t nID) {
    return Hold(Loaded<SchemeHeroModelUITreePoint>().Get(nID));
}

int32_t ScpUtil::GeteHeroModelUITreeCount() {
    return Loaded<SchemeHeroModelUITreePoint>().GeteHeroModelUITreeCount();
}

std::optional<Rows<SScpHeroChipInfo>> ScpUtil::GetHeroChipInfos(uint32_t nHeroID) {
    return UnlessEmpty(HoldAll(Loaded<SchemeHeroChipInfo>().GetHeroChipInfos(nHeroID)));
}

int32_t ScpUtil::HoldBollSkillState(SkillType nType) {
    // Asks the player control about the running match and reads no table, so the result can change
    // from call to call.
    return VoWorld::PlayerControl::Instance().HoldBollSkillState(nType);
}

Held<SScpLevel> ScpUtil::GetLevelScp(uint32_t lv) {
    return Hold(Loaded<SchemeLevel>().Get(lv));
}

Rows<SScpLevel> ScpUtil::GetHeroLevelScpAll() {
    return HoldAll(Loaded<SchemeLevel>().m_DataList);
}

uint16_t ScpUtil::mHeroMaxLevel() {
    return Loaded<SchemeLevel>().mMaxLevel();
}

Held<SScpHeroLevelPrize> ScpUtil::GetScpHeroLevelPrize(uint32_t nLv, uint32_t nSecondID) {
    // Get takes the hero first and then the level, the reverse of GetNextPrize below. Both are
    // plain numbers, so the compiler wouldn't notice a swap. The casts keep the low 16 bits: 65537
    // would look up 1.
    return Hold(Loaded<SchemeHeroLevelPrize>().Get(static_cast<uint16_t>(nSecondID), static_cast<uint16_t>(nLv)));
}

Held<SScpHeroLevelPrize> ScpUtil::GetNextScpHeroLevelPrize(uint32_t nLv, uint32_t nSecondID) {
    return Hold(
        Loaded<SchemeHeroLevelPrize>().GetNextPrize(static_cast<uint16_t>(nLv), static_cast<uint16_t>(nSecondID)));
}

// ---- Items, emojis and head icons

Held<SScpItem> ScpUtil::GetItemData(uint32_t nItemID) {
    const SScpItem* item = Loaded<SchemeItem>().Get(nItemID);
    // Only logs. The null then passes through Hold to the script, which has to check for it.
    if (!item) TRACE::LogError("No find item ID:{0}", nItemID);
    return Hold(item);
}

ScpUtil::IDs ScpUtil::GetHeroItemsIDs() {
    return Loaded<SchemeItem>().GetHeroItemIDs();
}

std::optional<ScpUtil::IDs> ScpUtil::GetHeroSkinItemIDs(uint32_t nHeroID) {
    // A hero without such items gives a missing list here, whereas GetHeroItemsIDs, which covers
    // all heroes, returns its list even when it is empty.
    return UnlessEmpty(Loaded<SchemeItem>().GetHeroSkinItemIDs(nHeroID));
}

std::optional<ScpUtil::IDs> ScpUtil::GetHeroMVPItemIDs(uint32_t nHeroID) {
    return UnlessEmpty(Loaded<SchemeItem>().GetHeroMVPItemIDs(nHeroID));
}

std::optional<Rows<SScpItem>> ScpUtil::GetHeroSkillItemsWithSkillType(uint32_t nHeroID, uint32_t nSkillType) {
    return UnlessEmpty(HoldAll(Loaded<SchemeItem>().GetHeroSkillItemsWithSkillType(nHeroID, nSkillType)));
}

Held<SScpItem> ScpUtil::GerHeroSkillItemWithModelType(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType) {
    return Hold(Loaded<SchemeItem>().GerHeroSkillItemWithModelType(nHeroID, nSkillType, nModelType));
}

Held<SScpItem> ScpUtil::GetHeroDrinkItemScp(uint32_t nHeroID) {
    return Hold(Loaded<SchemeItem>().GetHeroDrinkItemScp(nHeroID));
}

ScpUtil::IDs ScpUtil::GetShootFXItemIDs() {
    return Loaded<SchemeItem>().GetShootItemIDs();
}

Rows<SScpItem> ScpUtil::GetItemsWithType(ItemType type) {
    return HoldAll(Loaded<SchemeItem>().GetItemsWithType(type));
}

Rows<SScpItem> ScpUtil::GetItemsWithTypeAndHeroID(uint32_t heroID, ItemType type) {
    return HoldAll(Loaded<SchemeItem>().GetItemWithTypeAndValue1(heroID, type));
}

// Reduces the result of GetItemsWithTypeAndHeroID to ids in the same order. It reads each entry
// without a test, so that list must not contain null.
ScpUtil::IDs ScpUtil::GetItemIDsWithTypeAndHeroID(uint32_t heroID, ItemType type) {
    IDs ids;
    for (const auto& item : GetItemsWithTypeAndHeroID(heroID, type))
        ids.push_back(item->nID);
    return ids;
}

std::optional<Rows<SScpItem>> ScpUtil::GetItemListWithShopID(uint32_t nID) {
    return UnlessEmpty(HoldAll(Loaded<SchemeItem>().GetCouponItemsWithShopID(nID)));
}

ScpUtil::IDs ScpUtil::GetHeroEmojiItemIDs(uint32_t heroID) {
    return Loaded<SchemeItem>().GetHeroEmojiItemIDs(heroID);
}

Rows<SScpItem> ScpUtil::GetHeroEmojiItemWithType(uint32_t heroID, uint32_t emojiType) {
    Rows<SScpItem> emojis = HoldAll(Loaded<SchemeItem>().GetHeroEmojiItems(heroID));
    // The table selects by hero only, so the type is filtered here. This removes entries from the
    // new list and not from the table, and if none match, the result is an empty list, not a
    // missing one.
    std::erase_if(emojis, [emojiType](const auto& emoji) { return emoji->nEmojiType() != emojiType; });
    return emojis;
}

Held<SScpItem> ScpUtil::GetEmptyEmojiItemWithType(uint32_t emojiType) {
    // Hero 0 stands for no hero in this look-up. If several emojis have the type, the first in the
    // table's order is returned.
    const Rows<SScpItem> emojis = GetHeroEmojiItemWithType(0, emojiType);
    // front() on an empty vector is undefined, so a missing emoji has to become an error here. A
    // script therefore never gets null from this member.
    if (emojis.empty()) ThrowMissing("emoji of that type without a hero");
    return emojis.front();
}

Held<SScpEmojiIcon> ScpUtil::GetEmojiIconScp(uint32_t id) {
    return Hold(Loaded<SchemeEmojiIcon>().Get(id));
}

Held<SScpItemClip> ScpUtil::GetScpItemClip(uint32_t nID) {
    return Hold(Loaded<SchemeItemClip>().Get(nID));
}

Rows<SScpHeadIcon> ScpUtil::GetAllHeadIconScp() {
    return HoldAll(Loaded<SchemeHeadIcon>().GetAll());
}

std::string ScpUtil::GetHeadIcon(uint32_t scpID) {
    const SScpHeadIcon* icon = Loaded<SchemeHeadIcon>().Get(scpID);
    return icon ? icon->sIconName : "Icon_001";
}

std::string ScpUtil::GetDummyName() {
    return Loaded<SchemeDummyName>().Get();
}

// This and GetItemWeight ignore their arguments and touch no table, so they don't throw even
// before the tables are loaded.
std::optional<Rows<SScpBoxLibWeight>> ScpUtil::GetLibWeight(uint32_t, uint32_t) {
    return std::nullopt;
}

std::optional<Rows<SScpBoxItemWeight>> ScpUtil::GetItemWeight(uint32_t) {
    return std::nullopt;
}

// ---- Shop, store, boxes and sign-in

std::optional<Rows<SScpShop>> ScpUtil::GetAllShopData(ItemType shopItemType) {
    // Comes before the check of the type, so an absent table throws even when the type is out of
    // range.
    const SchemeShop& shop = Loaded<SchemeShop>();
    // Max is the bound and not itself a type. A valid type without goods gives an empty list, so a
    // missing list always means a wrong number.
    if (shopItemType < ItemType::Max) return HoldAll(shop.GetAllShopData(shopItemType));
    TRACE::LogError("ScpUtil::GetAllShopData there is no item type {0}", shopItemType);
    return std::nullopt;
}

Held<SScpShop> ScpUtil::GetShopDataByItemID(uint32_t ItemID) {
    return Hold(Loaded<SchemeShop>().GetByItemID(ItemID));
}

Held<SScpShop> ScpUtil::GetShopScp(uint32_t nID) {
    return Hold(Loaded<SchemeShop>().Get(nID));
}

// A second name for GetShopScp, with the same result.
Held<SScpShop> ScpUtil::GetScpShop(uint32_t nID) {
    return GetShopScp(nID);
}

Rows<SScpShop> ScpUtil::GetAllRookieShopData() {
    return HoldAll(Loaded<SchemeShop>().GetAllRookieShopData());
}

Held<SScpStore> ScpUtil::GetSchemeStore(uint32_t nID) {
    return Hold(Loaded<SchemeStore>().Get(nID));
}

Rows<SScpStore> ScpUtil::GetStoreAllBoxList() {
    return HoldAll(Loaded<SchemeStore>().GetAllBoxList());
}

Rows<SScpBox> ScpUtil::GetAllBoxData() {
    return HoldAll(Loaded<SchemeBox>().GetAllBox());
}

Held<SScpBox> ScpUtil::GetScpBoxData(uint32_t nID) {
    return Hold(Loaded<SchemeBox>().Get(nID));
}

Rows<SScpItemInfo> ScpUtil::GetSignItems(uint32_t nMonth) {
    // A month without a row throws, because its items have to be read out of that row. The items
    // are part of the table, so holding them keeps the whole set alive.
    return HoldAll(Required(Loaded<SchemeSignIn>().Get(nMonth), "sign-in row for that month").Items);
}

// ---- Chips

Held<SScpChipSlot> ScpUtil::GetChipSlot(uint32_t nID) {
    return Hold(Loaded<SchemeChipSlot>().Get(nID));
}

Rows<SScpChipProp> ScpUtil::GetChipPropsWithChipID(uint32_t chipID) {
    return HoldAll(Loaded<SchemeChipProp>().GetChipPropsWithChipID(chipID));
}

std::optional<Rows<SScpChipProp>> ScpUtil::GetChipPropsWithKey(uint32_t chipID) {
    // Without a match this gives a missing list, whereas GetChipPropsWithChipID gives an empty
    // one, so scripts must test the two differently.
    return UnlessEmpty(HoldAll(Loaded<SchemeChipProp>().GetChipPropsWithKey(chipID)));
}

// ---- Ranked play, seasons, tasks and activities

Held<SScpCptveLevel> ScpUtil::GetScpCptveLevel(uint32_t nID) {
    return Hold(Loaded<SchemeCptveLevel>().Get(nID));
}

int32_t ScpUtil::GetCplevelCount() {
    return Loaded<SchemeCptveLevel>().GetCplevelCount();
}

uint32_t ScpUtil::GetPlayerCptveLevelWithScore(uint32_t nScore) {
    return Loaded<SchemeCptveLevel>().GetCptveLevelWithScore(nScore);
}

Held<SScpCptveLevel> ScpUtil::GetCplevelWitchMaxLevel(uint32_t nMainLevel) {
    return Hold(Loaded<SchemeCptveLevel>().GetCplevelWitchMaxLevel(nMainLevel));
}

uint32_t ScpUtil::GetPlayerMaxCptveLevel() {
    return Loaded<SchemeCptveLevel>().GetPlayerMaxCptveLevel();
}

Rows<SScpCptveLevel> ScpUtil::GetMainCptveList() {
    return HoldAll(Loaded<SchemeCptveLevel>().GetMainCptveList());
}

// This and the next three members read the heroes' table of ranked levels.
// GetPlayerCptveLevelWithScore and its neighbours above read the players' table, so the same score
// may mean another level there.
uint32_t ScpUtil::GetCptveLevelWithScore(uint32_t nScore) {
    return Loaded<SchemeHeroCptveLevel>().GetCptveLevelWithScore(nScore);
}

uint32_t ScpUtil::GetcCptveRealLevelWithScore(uint32_t nScore) {
    return Loaded<SchemeHeroCptveLevel>().GetcCptveRealLevelWithScore(nScore);
}

Held<SScpHeroCptveLevel> ScpUtil::GetHeroCptveLevel(uint32_t nID) {
    return Hold(Loaded<SchemeHeroCptveLevel>().Get(nID));
}

uint32_t ScpUtil::GetHeroMaxCptveLevel() {
    return Loaded<SchemeHeroCptveLevel>().GetHeroMaxCptveLevel();
}

Rows<SScpCptvePrize> ScpUtil::GetAllCptvePrize() {
    return HoldAll(Loaded<SchemeCptvePrize>().GetAllCptvePrize());
}

uint32_t ScpUtil::GetCptvePrizeWithScore(uint32_t nScore, bool atAll) {
    return Loaded<SchemeCptvePrize>().GetCptvePrizeWithScore(nScore, atAll);
}

uint32_t ScpUtil::GetCptvePrizeMaxCount(bool atAll) {
    const SchemeCptvePrize& prizes = Loaded<SchemeCptvePrize>();
    // The table keeps two separate counts, and atAll chooses between them. Use the same flag as
    // for GetCptvePrizeWithScore when comparing the results.
    return atAll ? prizes.nMaxAllCptvePrizeCount() : prizes.nMaxCptvePrizeCount();
}

Held<SScpCptvePrize> ScpUtil::GetCptvePrize(uint32_t nID) {
    return Hold(Loaded<SchemeCptvePrize>().Get(nID));
}

Held<SScpCptvePrize> ScpUtil::GetLockScpWithScore(uint32_t nScore) {
    return Hold(Loaded<SchemeCptvePrize>().GetLockScpWithScore(nScore));
}

Rows<SScpCptveSeason> ScpUtil::GetAllCptveSeason() {
    return HoldAll(Loaded<SchemeCptveSeason>().GetAllCptveSeason());
}

Held<SScpCptveSeason> ScpUtil::GetCptveSeason(uint32_t nID) {
    return Hold(Loaded<SchemeCptveSeason>().Get(nID));
}

std::optional<Rows<SScpRank>> ScpUtil::GetRankTypeData(RankType type) {
    return UnlessEmpty(HoldAll(Loaded<SchemeRank>().GetTypeData(type)));
}

Held<SScpTask> ScpUtil::GetScpTask(uint32_t nID) {
    return Hold(Loaded<SchemeTask>().Get(nID));
}

ScpUtil::IDs ScpUtil::GetTaskGroupIDs() {
    return Loaded<SchemeTask>().GetGroupIDs();
}

Held<SScpActivity> ScpUtil::GetScpActivity(uint32_t nID) {
    return Hold(Loaded<SchemeActivity>().Get(nID));
}

Held<SScpIndividualMatch> ScpUtil::GetScpIndividualMatch(uint32_t nID) {
    return Hold(Loaded<SchemeIndividualMatch>().Get(nID));
}

Held<SScpChampionship> ScpUtil::GetScpChampionship(uint32_t nID) {
    return Hold(Loaded<SchemeChampionship>().Get(nID));
}

Rows<SScpCustomModel> ScpUtil::GetCustomModelList() {
    return HoldAll(Loaded<SchemeCustomModel>().GetModelList());
}

Held<SScpCustomModel> ScpUtil::GetCustomModel(uint32_t nID) {
    return Hold(Loaded<SchemeCustomModel>().Get(nID));
}

// ---- Matches, pitches, the tutorial and tips

Held<SScpDungeon> ScpUtil::GetDungeonInfo(uint32_t nGamePlayID) {
    return Hold(Loaded<SchemeDungeon>().Get(nGamePlayID));
}

Held<SScpScene> ScpUtil::GetSceneScp(uint32_t nID) {
    return Hold(Loaded<SchemeScene>().Get(nID));
}

Rows<SScpScene> ScpUtil::GetAllSceneScp() {
    return HoldAll(Loaded<SchemeScene>().GetAll());
}

Rows<SScpGuide> ScpUtil::GetGuideDatas() {
    return HoldAll(Loaded<SchemeGuide>().GetAll());
}

Held<SScpGuideSteps> ScpUtil::GetGuideStepData(uint32_t nID) {
    return Hold(Loaded<SchemeGuideSteps>().Get(nID));
}

int32_t ScpUtil::GetGuideGold(bool bGuide) {
    return Loaded<SchemeGuideDungeon>().GetGold(bGuide);
}

int32_t ScpUtil::GetGuideHeroExp(bool bGuide) {
    return Loaded<SchemeGuideDungeon>().GetHeroExp(bGuide);
}

int32_t ScpUtil::GetGuideActorExp(bool bGuide) {
    return Loaded<SchemeGuideDungeon>().GetActorExp(bGuide);
}

std::optional<std::vector<TipsScpInfos>> ScpUtil::GetCombatTipsScp(const SStatisticsEventArgsContext& context) {
    // The table builds this answer from the context. It comes as values and not as held rows, so
    // it stays valid without the tables.
    return Loaded<SchemeCombatTips>().Get(context);
}

Held<SScpCombatCalculate> ScpUtil::GetCalculateData(uint32_t nType, uint32_t nValue) {
    return Hold(Loaded<SchemeCombatCalculate>().GetCalculateData(nType, nValue));
}

uint32_t ScpUtil::GetTipsAudio(uint32_t nID) {
    constexpr uint32_t defaultTip = 1001;
    const SchemeTipsAudio& tips = Loaded<SchemeTipsAudio>();
    const SScpTipsAudio* tip = tips.Get(nID);
    // Tries the tip's own row, then row 1001, and throws only if both are absent. For example, an
    // id 7 without a row returns the nResID of row 1001.
    return Required(tip ? tip : tips.Get(defaultTip), "sound for that tip, nor a default one").nResID;
}

uint32_t ScpUtil::GetPraiseTitleTextID(EStatisticsType type) {
    return PraiseFor(type).nTitleID;
}

uint32_t ScpUtil::GetPraiseDetailsTextID(EStatisticsType type) {
    return PraiseFor(type).nDetailsID;
}

// ---- The names of players

bool ScpUtil::IsNameLenOK(const std::string& szName) {
    size_t length = 0;
    // Six ideographs make 12 and pass; one more digit makes 13 and fails. An empty name has length
    // 0 and passes too, so refusing it is left to CheckString.
    for (const char32_t character : CharactersOf(szName))
        length += IsIdeograph(character) ? 2 : size_t{IsLetterOrDigit(character)};
    return length <= 12;
}

bool ScpUtil::CheckString(const std::string& str) {
    // The test for an empty text is needed because all_of is true for an empty range. The length
    // isn't checked here, so a name has to pass IsNameLenOK as well.
    return !str.empty() && std::ranges::all_of(CharactersOf(str), [](char32_t character) {
        return IsLetterOrDigit(character) || IsIdeograph(character) || character == U'_';
    });
}

}  // namespace VoApp
