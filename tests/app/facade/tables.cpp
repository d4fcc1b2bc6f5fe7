/*
 * Looks up rows of the game's tables through ScpUtil and checks what scripts get for known,
 * unknown and changed rows. GameTables loads the tables, with the given lines laid over their
 * rows, and a lookup before that raises an error. Scripts get the loaded rows themselves, so a
 * write is seen by the next lookup, and a held row keeps its whole set of tables alive.
 */
#include <optional>
#include <set>

#include "app/facade/facade_bench.h"
#include "app/facade/scp_util.h"
#include "scheme/manager.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"

namespace VoApp {
namespace {

TEST(ScpUtil, LooksRowsUpForScripts) {
    GameTables tables({"TipsAudio nID=1001 nResID=77", "TipsAudio nID=2 nResID=78", "HeadIcon nID=2 sIconName=Crown",
                       "Role nID=2 nHP=1234 bInvalid=True",
                       "Championship nID=2 nRewardCount=2 pFreeItems=;;1001;5 pBuyItems=;;;"});
    // bInvalid takes role 2 out of the list asked for with false, so role 3 moves up to place 2.
    // An unknown audio ID falls back on row 1001, here 77. The empty first pair of pFreeItems
    // stays as nil, so the item with count 5 keeps place 2.
    FacadeBench().Expect({
        {"ScpUtil.GetRoleData(2).nHP", "1234"},
        {"ScpUtil.GetRoleData(999)", "nil"},
        {"ScpUtil.GetAllRoleData(true)[2] == ScpUtil.GetRoleData(2)", "true"},
        {"ScpUtil.GetAllRoleData(false)[2].nID", "3"},
        {"ScpUtil.GetSkillScp(ScpUtil.GetRoleData(1).nAttackID).nID", "1000"},
        {"ScpUtil.GetScpGlobal().MatchNodes[1].mGamePlay[1].nSceneNodes[1].nSceneID > 0", "true"},
        {"ScpUtil.GetHeroLevelScpAll[3].nID", "2"},
        {"ScpUtil.GetScpHeroLevelPrize(3, 1).nID", "1"},
        {"ScpUtil.GetScpHeroLevelPrize(3, 1).nSecondID", "3"},
        {"ScpUtil.GetNextScpHeroLevelPrize(1, 2).nID", "2"},
        {"ScpUtil.GetHeadIcon(2)", "Crown"},
        {"ScpUtil.GetHeadIcon(999)", "Icon_001"},
        {"ScpUtil.GetTipsAudio(2)", "78"},
        {"ScpUtil.GetTipsAudio(999)", "77"},
        {"ScpUtil.GetItemIDsWithTypeAndHeroID(2, ItemType.Skin)", "3002 3102"},
        {"Each(ScpUtil.GetHeroEmojiItemWithType(2, 3), 'nID')", "8023"},
        {"ScpUtil.GetEmptyEmojiItemWithType(3).nID", "8003"},
        {"ScpUtil.GetItemData('3102').nSkinID", "201"},
        {"#ScpUtil.GetItemsWithType(30)", "0"},
        {"ScpUtil.GetSignItems(2)[3].nID", "18005"},
        {"ScpUtil.GetScpChampionship(2).pFreeItems[1]", "nil"},
        {"ScpUtil.GetScpChampionship(2).pFreeItems[2].nCount", "5"},
        {"ScpUtil.GetPraiseTitleTextID(5)", "9005"},
        {"ScpUtil.GetPraiseDetailsTextID(5)", "9105"},
        {"ScpUtil.GetCptvePrizeMaxCount(true) == #ScpUtil.GetAllCptvePrize()", "true"},
        {"ScpUtil.GetCptvePrizeMaxCount(false) < #ScpUtil.GetAllCptvePrize()", "true"},
    });
}

TEST(ScpUtil, SomeListsAreNilWhereTheyWouldBeEmpty) {
    GameTables tables;
    LogCapture log;
    // An unknown ID gives nil from some functions and an empty list from others, so a script must
    // know which before it takes the length.
    FacadeBench().Expect({
        {"ScpUtil.GetHeroSkinItemIDs(2)", "3002 3102"},
        {"ScpUtil.GetHeroSkinItemIDs(999)", "nil"},
        {"ScpUtil.GetHeroMVPItemIDs(999)", "nil"},
        {"ScpUtil.GetHeroSkillItemsWithSkillType(999, 0)", "nil"},
        {"ScpUtil.GetItemListWithShopID(999)", "nil"},
        {"ScpUtil.GetHeroChipInfos(999)", "nil"},
        {"ScpUtil.GetChipPropsWithKey(999)", "nil"},
        {"ScpUtil.GetRankTypeData(99)", "nil"},
        {"ScpUtil.GetAllShopData(ItemType.Max)", "nil"},
        {"ScpUtil.GetLibWeight(11001, 1)", "nil"},
        {"ScpUtil.GetItemData(999)", "nil"},
        {"#ScpUtil.GetChipPropsWithChipID(999)", "0"},
        {"#ScpUtil.GetAllShopData(ItemType.None)", "0"},
        {"#ScpUtil.GetHeroEmojiItemIDs(999)", "0"},
    });
    EXPECT_THAT(log.Text(), testing::HasSubstr("No find item ID:999"));
}

TEST(ScpUtil, FailsWithoutTheRowOrTableThatItReads) {
    // Made before the tables, so the first lookup finds none loaded.
    FacadeBench scripts;
    scripts.ExpectErrors({{"ScpUtil.GetRoleData(1)", "there is no table Role yet"}});
    GameTables tables;
    scripts.ExpectErrors({
        {"ScpUtil.GetSignItems(13)", "there is no sign-in row"},
        {"ScpUtil.GetEmptyEmojiItemWithType(99)", "there is no emoji"},
        {"ScpUtil.GetPraiseTitleTextID(EStatisticsType.Win)", "there is no praise"},
        {"ScpUtil.GetCombatTipsScp(nil)", "expected SStatisticsEventArgsContext"},
        {"ScpUtil.IsNameLenOK(nil)", "expected a text"},
        {"ScpUtil.GetRoleData(1).nSpeed = 1e9", "nSpeed"},
    });
}

TEST(ScpUtil, RowsThatAScriptHoldsOutliveAReload) {
    FacadeBench scripts;
    // An optional, so that emplace can load the tables anew while the script state lives on.
    std::optional<GameTables> tables(std::in_place, std::vector<std::string>{"Role nID=1 nHP=111"});
    const std::weak_ptr<const SchemeList> old = SchemeManager::Instance().Tables();
    scripts.Run("role, shake = ScpUtil.GetAllRoleData(true)[1], ScpUtil.GetScpClient().shakeContext");
    scripts.Run("ScpUtil.GetItemData(1001).bOpen = true");
    scripts.Expect({{"ScpUtil.GetItemData(1001).bOpen", "true"}});

    tables.emplace(std::vector<std::string>{"Role nID=1 nHP=222"});
    scripts.Expect({{"role.nHP", "111"}, {"ScpUtil.GetRoleData(1).nHP", "222"}});
    scripts.Run("role = nil");
    scripts.state.CollectGarbage();
    // shake is a part nested in a row, and yet it alone still holds the old tables.
    EXPECT_FALSE(old.expired());
    scripts.Run("shake = nil");
    scripts.state.CollectGarbage();
    EXPECT_TRUE(old.expired());
}

TEST(ScpUtil, TheEntranceRoleIsAnotherOneIfThereIsAny) {
    GameTables tables;
    const auto drawn = [](std::vector<uint32_t> listed) {
        // Writes into the loaded table itself, so each call of drawn replaces the list of the one
        // before.
        const_cast<SScpClient&>(*ScpUtil::GetScpClient()).nMainUIRoleID = std::move(listed);
        std::set<uint32_t> ids;
        for (int draw = 0; draw < 200; ++draw)
            ids.insert(ScpUtil::GetEntranceRoleSkinID(1));
        return ids;
    };
    // Role 1 is passed in as the one to avoid, and comes back only if the list holds no other. The
    // 200 draws are there so that 2 and 3 both turn up.
    EXPECT_THAT(drawn({1, 2, 1, 3}), testing::ElementsAre(2, 3));
    EXPECT_THAT(drawn({1}), testing::ElementsAre(1));
    EXPECT_THAT(drawn({1, 1}), testing::ElementsAre(1));
    EXPECT_THROW(drawn({}), std::runtime_error);
}

TEST(ScpUtil, NamesHaveALengthAndAllowedCharacters) {
    // Letters and digits count 1 and Chinese characters up to 龥 count 2, with a limit of 12: five
    // and two make 5 * 2 + 2 = 12. Other characters add nothing, so seven times 龦 is short but not
    // allowed. 260 would shrink to 4 in a byte, and U+14E00 would pass for 一 if cut to 16 bits.
    const struct {
        std::string name;
        bool isShort;
        bool isAllowed;
    } cases[] = {
        {"", true, false},
        {"abcdefXYZ789", true, true},
        {"abcdefXYZ7890", false, true},
        {"一二三四五龥", true, true},
        {"一二三四五六七", false, true},
        {"一二三四五12", true, true},
        {std::string(260, 'a'), false, true},
        {std::string(20, '_'), true, true},
        {"a b", true, false},
        {"abc\n", true, false},
        {"龦龦龦龦龦龦龦", true, false},
        {"abcdefXYZ789\U00014E00", true, false},
        {"a\xff", true, false},
    };
    for (const auto& [name, isShort, isAllowed] : cases) {
        EXPECT_EQ(ScpUtil::IsNameLenOK(name), isShort) << name;
        EXPECT_EQ(ScpUtil::CheckString(name), isAllowed) << name;
    }
}

}  // namespace
}  // namespace VoApp
