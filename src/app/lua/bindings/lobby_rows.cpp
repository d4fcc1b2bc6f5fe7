// The rows of the lobby's tables. They are read-only, like those in play_rows.cpp.

#include "app/lua/bindings/bindings.h"
#include "scheme/lobby/activities.h"
#include "scheme/lobby/item_info.h"
#include "scheme/lobby/items.h"
#include "scheme/lobby/levels.h"
#include "scheme/lobby/profile.h"
#include "scheme/lobby/ranked.h"
#include "scheme/lobby/shops.h"
#include "scheme/play/chips.h"

namespace VoApp {

using namespace VoScheme;

namespace {

// Table rows are registered with the VoScheme prefix. SItemInfo here and HeroRecommendChipInfo
// further down go without it, so their script names are the bare ones.
void BindItemRows(Lua::Binder& binder) {
    binder.Class<SScpItemInfo>("VoScheme.SScpItemInfo")
        .ReadOnly("nID", &SScpItemInfo::nID)
        .ReadOnly("nCount", &SScpItemInfo::nCount);
    // The only type of this file that a script can construct and fill in. Its keys are nItemID and
    // nItemCount, while SScpItemInfo uses nID and nCount, so code written for one pair doesn't
    // work on the other.
    binder.Class<SItemInfo>("SItemInfo")
        .Constructor<>()
        .Add("nItemID", &SItemInfo::nItemID)
        .Add("nItemCount", &SItemInfo::nItemCount);
    // The entries from nHeroID to nHeadScpID are properties with a single accessor and no setter.
    // bOpen is the exception to read-only rows: it has a setter, which takes a const row and still
    // assigns, so the field must stay changeable in a const object, or this stops compiling. The
    // write lands in the row itself and not in a copy, so whoever reads that row afterwards sees
    // the new value.
    binder.Class<SScpItem>("VoScheme.SScpItem")
        .ReadOnly("nID", &SScpItem::nID)
        .ReadOnly("szName", &SScpItem::szName)
        .ReadOnly("szIcon", &SScpItem::szIcon)
        .ReadOnly("nQuality", &SScpItem::nQuality)
        .ReadOnly("nType", &SScpItem::nType)
        .ReadOnly("nSubType", &SScpItem::nSubType)
        .ReadOnly("nValue1", &SScpItem::nValue1)
        .ReadOnly("nValue2", &SScpItem::nValue2)
        .ReadOnly("nValue3", &SScpItem::nValue3)
        .ReadOnly("nTimeLength", &SScpItem::nTimeLength)
        .ReadOnly("szDesc", &SScpItem::szDesc)
        .ReadOnly("nDustConversion", &SScpItem::nDustConversion)
        .ReadOnly("szNameKey", &SScpItem::szNameKey)
        .ReadOnly("szDescKey", &SScpItem::szDescKey)
        .ReadOnly("nUseLevel", &SScpItem::nUseLevel)
        .ReadOnly("nCostGold", &SScpItem::nCostGold)
        .ReadOnly("nCostGem", &SScpItem::nCostGem)
        .ReadOnly("nCostDust", &SScpItem::nCostDust)
        .ReadOnly("bUnlock", &SScpItem::bUnlock)
        .ReadOnly("nOverlap", &SScpItem::nOverlap)
        .ReadOnly("bWishList", &SScpItem::bWishList)
        .ReadOnly("szOpenList", &SScpItem::szOpenList)
        .ReadOnly("bLimit", &SScpItem::bLimit)
        .ReadOnly("szLimitDesc", &SScpItem::szLimitDesc)
        .ReadOnly("nCostChip", &SScpItem::nCostChip)
        .ReadOnly("nItemClipID", &SScpItem::nItemClipID)
        .ReadOnly("szMustGetItem", &SScpItem::szMustGetItem)
        .ReadOnly("szMabyGetItem", &SScpItem::szMabyGetItem)
        .ReadOnly("nAtlasID", &SScpItem::nAtlasID)
        .ReadOnly("nSortID", &SScpItem::nSortID)
        .ReadOnly("szSellPrice", &SScpItem::szSellPrice)
        .ReadOnly("szSpecialDescKey", &SScpItem::szSpecialDescKey)
        .Property("nHeroID", &SScpItem::nHeroID)
        .Property("nSkinID", &SScpItem::nSkinID)
        .Property("nSkillModel", &SScpItem::nSkillModel)
        .Property("nSkillType", &SScpItem::nSkillType)
        .Property("nMVPID", &SScpItem::nMVPID)
        .Property("nEmojiOwnerRoleID", &SScpItem::nEmojiOwnerRoleID)
        .Property("nEmojiScpID", &SScpItem::nEmojiScpID)
        .Property("nEmojiType", &SScpItem::nEmojiType)
        .Property("nHeadScpID", &SScpItem::nHeadScpID)
        .Property(
            "bOpen", [](const SScpItem& item) { return item.bOpen; },
            [](const SScpItem& item, bool bOpen) { item.bOpen = bOpen; });
    // Two counts are bound, nNeedCount and nTargetCount, and they have to be kept apart. The
    // binding only hands them over and converts nothing.
    binder.Class<SScpItemClip>("VoScheme.SScpItemClip")
        .ReadOnly("nID", &SScpItemClip::nID)
        .ReadOnly("nNeedCount", &SScpItemClip::nNeedCount)
        .ReadOnly("nTargetID", &SScpItemClip::nTargetID)
        .ReadOnly("nTargetCount", &SScpItemClip::nTargetCount);
    // The key is sIconName, not the szIcon that the other rows with an icon use.
    binder.Class<SScpHeadIcon>("VoScheme.SScpHeadIcon")
        .ReadOnly("nID", &SScpHeadIcon::nID)
        .ReadOnly("sIconName", &SScpHeadIcon::sIconName);
    // The picture is described by an atlas number, a name and a count, and no path is put together
    // here. fLife is handed over as stored, without a unit.
    binder.Class<SScpEmojiIcon>("VoScheme.SScpEmojiIcon")
        .ReadOnly("nID", &SScpEmojiIcon::nID)
        .ReadOnly("fLife", &SScpEmojiIcon::fLife)
        .ReadOnly("szName", &SScpEmojiIcon::szName)
        .ReadOnly("nCount", &SScpEmojiIcon::nCount)
        .ReadOnly("nAtlasID", &SScpEmojiIcon::nAtlasID);
}

void BindShopRows(Lua::Binder& binder) {
    // Normal and discount prices are all bound side by side, and nothing here picks between them.
    // A script has to check bDiscount and the start and end times itself, and bRookieDiscount for
    // nRookieDiamond. szItems is a list that may be nil, so it has to be tested before a loop or a
    // length: both raise an error in Lua on nil.
    binder.Class<SScpShop>("VoScheme.SScpShop")
        .ReadOnly("nID", &SScpShop::nID)
        .ReadOnly("nItemID", &SScpShop::nItemID)
        .ReadOnly("nType", &SScpShop::nType)
        .ReadOnly("nPriceGold", &SScpShop::nPriceGold)
        .ReadOnly("nPriceDiamond", &SScpShop::nPriceDiamond)
        .ReadOnly("nPriceDust", &SScpShop::nPriceDust)
        .ReadOnly("nCount", &SScpShop::nCount)
        .ReadOnly("bDiscount", &SScpShop::bDiscount)
        .ReadOnly("nStartTime", &SScpShop::nStartTime)
        .ReadOnly("nEndTime", &SScpShop::nEndTime)
        .ReadOnly("nDiscountGold", &SScpShop::nDiscountGold)
        .ReadOnly("nDiscountDiamond", &SScpShop::nDiscountDiamond)
        .ReadOnly("nDiscountDust", &SScpShop::nDiscountDust)
        .ReadOnly("bShowInStore", &SScpShop::bShowInStore)
        .ReadOnly("bRookieDiscount", &SScpShop::bRookieDiscount)
        .ReadOnly("nRookieDiamond", &SScpShop::nRookieDiamond)
        .ReadOnly("nSortID", &SScpShop::nSortID)
        .ReadOnly("bLoadRawImage", &SScpShop::bLoadRawImage)
        .ReadOnly("nResID", &SScpShop::nResID)
        .ReadOnly("szIcon", &SScpShop::szIcon)
        .ReadOnly("bOtherAward", &SScpShop::bOtherAward)
        .ListOrNil("szItems", &SScpShop::szItems)
        .ReadOnly("bShowBigTemplate", &SScpShop::bShowBigTemplate)
        .ReadOnly("nNumDiscount", &SScpShop::nNumDiscount);
    // The three Check entries may be nil and need a test before they are walked, while Items is
    // bound as an ordinary read-only field. Prices are called nCostGem and nCostGold here, but
    // nPriceDiamond and nPriceGold in SScpShop, so code that shows prices can't treat the two rows
    // alike.
    binder.Class<SScpStore>("VoScheme.SScpStore")
        .ReadOnly("nID", &SScpStore::nID)
        .ReadOnly("nPosIndex", &SScpStore::nPosIndex)
        .ReadOnly("nGroupID", &SScpStore::nGroupID)
        .ReadOnly("Items", &SScpStore::Items)
        .ReadOnly("nCostGem", &SScpStore::nCostGem)
        .ReadOnly("nCostGold", &SScpStore::nCostGold)
        .ListOrNil("nHeroCheck", &SScpStore::nHeroCheck)
        .ListOrNil("nItemCheck", &SScpStore::nItemCheck)
        .ListOrNil("nHeroSkillCheck", &SScpStore::nHeroSkillCheck)
        .ReadOnly("nPriority", &SScpStore::nPriority)
        .ReadOnly("nLogicID", &SScpStore::nLogicID)
        .ReadOnly("nMaxBuyCount", &SScpStore::nMaxBuyCount)
        .ReadOnly("szDiscount", &SScpStore::szDiscount)
        .ReadOnly("bLoadRawImage", &SScpStore::bLoadRawImage)
        .ReadOnly("nResID", &SScpStore::nResID)
        .ReadOnly("szIcon", &SScpStore::szIcon)
        .ReadOnly("nItemID", &SScpStore::nItemID)
        .ReadOnly("szDescKey", &SScpStore::szDescKey)
        .ReadOnly("szNameKey", &SScpStore::szNameKey);
    // bFree and bHalf are separate flags of the row. No price is bound beside them, so a script
    // has to fetch the amount from another source.
    binder.Class<SScpBox>("VoScheme.SScpBox")
        .ReadOnly("nID", &SScpBox::nID)
        .ReadOnly("nSubType", &SScpBox::nSubType)
        .ReadOnly("szName", &SScpBox::szName)
        .ReadOnly("szNameKey", &SScpBox::szNameKey)
        .ReadOnly("bFree", &SScpBox::bFree)
        .ReadOnly("bHalf", &SScpBox::bHalf)
        .ReadOnly("szDrops", &SScpBox::szDrops)
        .ReadOnly("szDesc", &SScpBox::szDesc)
        .ReadOnly("szDescKey", &SScpBox::szDescKey)
        .ReadOnly("bAdded", &SScpBox::bAdded)
        .ReadOnly("szSpecialItems", &SScpBox::szSpecialItems)
        .ReadOnly("szIcon", &SScpBox::szIcon)
        .ReadOnly("nType", &SScpBox::nType)
        .ReadOnly("szLimitKey", &SScpBox::szLimitKey);
    // Has no nID. A script has to find its way by nBoxItemID, nIndex and nLibID.
    binder.Class<SScpBoxLibWeight>("VoScheme.SScpBoxLibWeight")
        .ReadOnly("nBoxItemID", &SScpBoxLibWeight::nBoxItemID)
        .ReadOnly("nIndex", &SScpBoxLibWeight::nIndex)
        .ReadOnly("nLibID", &SScpBoxLibWeight::nLibID)
        .ReadOnly("nWeights", &SScpBoxLibWeight::nWeights);
    // nLibID is the one key that this row shares with SScpBoxLibWeight, and so the one to compare
    // when the two are read together. A weight is a share and not a percentage: weights of 1 and 3
    // in one draw stand for a quarter and three quarters. No draw is made here.
    binder.Class<SScpBoxItemWeight>("VoScheme.SScpBoxItemWeight")
        .ReadOnly("nLibID", &SScpBoxItemWeight::nLibID)
        .ReadOnly("nItemID", &SScpBoxItemWeight::nItemID)
        .ReadOnly("nItemWeight", &SScpBoxItemWeight::nItemWeight)
        .ReadOnly("nItemCount", &SScpBoxItemWeight::nItemCount)
        .ReadOnly("nRepeatType", &SScpBoxItemWeight::nRepeatType);
}

void BindChipRows(Lua::Binder& binder) {
    // Level and cost are both bound, and neither is compared with the player's state here. A
    // script that shows a slot as open has to do that itself.
    binder.Class<SScpChipSlot>("VoScheme.SScpChipSlot")
        .ReadOnly("nID", &SScpChipSlot::nID)
        .ReadOnly("nChipType", &SScpChipSlot::nChipType)
        .ReadOnly("nOpenLevel", &SScpChipSlot::nOpenLevel)
        .ReadOnly("nOpenCost", &SScpChipSlot::nOpenCost);
    // bPercent belongs with nChipValue: a script that prints the number has to read the flag too,
    // or it can't tell how to show it. nID and nChipID are different keys. The texts are szPropDes
    // and szPropDesKey, without the c of the szDesc entries in other rows.
    binder.Class<SScpChipProp>("VoScheme.SScpChipProp")
        .ReadOnly("nID", &SScpChipProp::nID)
        .ReadOnly("nChipID", &SScpChipProp::nChipID)
        .ReadOnly("nObjPropID", &SScpChipProp::nObjPropID)
        .ReadOnly("bPercent", &SScpChipProp::bPercent)
        .ReadOnly("nChipValue", &SScpChipProp::nChipValue)
        .ReadOnly("szPropDes", &SScpChipProp::szPropDes)
        .ReadOnly("nType", &SScpChipProp::nType)
        .ReadOnly("szPropDesKey", &SScpChipProp::szPropDesKey);
    // An entry of an ID and a count rather than a table row with its own nID. Its first key is
    // nChipID, so code that looks for nID finds none.
    binder.Class<HeroRecommendChipInfo>("HeroRecommendChipInfo")
        .ReadOnly("nChipID", &HeroRecommendChipInfo::nChipID)
        .ReadOnly("nCount", &HeroRecommendChipInfo::nCount);
    // mChipInfoAry is bound with ReadOnly and not with ListOrNil, so this row doesn't follow the
    // nil convention of the other lists.
    binder.Class<SScpHeroChipInfo>("VoScheme.SScpHeroChipInfo")
        .ReadOnly("nID", &SScpHeroChipInfo::nID)
        .ReadOnly("nHeroID", &SScpHeroChipInfo::nHeroID)
        .ReadOnly("szIcon", &SScpHeroChipInfo::szIcon)
        .ReadOnly("szNameKey", &SScpHeroChipInfo::szNameKey)
        .ReadOnly("mChipInfoAry", &SScpHeroChipInfo::mChipInfoAry);
}

void BindProgressRows(Lua::Binder& binder) {
    // The prize is one ID with one count, not a list as in the ranked rows, so a script reads the
    // pair directly and needs no loop.
    binder.Class<SScpLevel>("VoScheme.SScpLevel")
        .ReadOnly("nID", &SScpLevel::nID)
        .ReadOnly("nActorExp", &SScpLevel::nActorExp)
        .ReadOnly("nActorPrizeID", &SScpLevel::nActorPrizeID)
        .ReadOnly("nActorPrizeCount", &SScpLevel::nActorPrizeCount);
    // nID and nSecondID are both part of the row, and a lookup by hand has to consider both. The
    // health key is nMaxHP here, while SObjHPChangeContext spells it nMaxHp.
    binder.Class<SScpHeroLevelPrize>("VoScheme.SScpHeroLevelPrize")
        .ReadOnly("nID", &SScpHeroLevelPrize::nID)
        .ReadOnly("nSecondID", &SScpHeroLevelPrize::nSecondID)
        .ReadOnly("nPrizeID", &SScpHeroLevelPrize::nPrizeID)
        .ReadOnly("nPrizeCount", &SScpHeroLevelPrize::nPrizeCount)
        .ReadOnly("nExp", &SScpHeroLevelPrize::nExp)
        .ReadOnly("nCostGold", &SScpHeroLevelPrize::nCostGold)
        .ReadOnly("nMaxHP", &SScpHeroLevelPrize::nMaxHP);
    // nTargetValue and nWeekDay are lists that may be nil, despite names that read like single
    // numbers. A script has to test them before it loops, and must not compare them with a number.
    // mItems is bound as an ordinary field. bGotoUI and szGotoUIName are separate, so the flag
    // should be tested before the name is used.
    binder.Class<SScpTask>("VoScheme.SScpTask")
        .ReadOnly("nID", &SScpTask::nID)
        .ReadOnly("nGroupID", &SScpTask::nGroupID)
        .ReadOnly("nType", &SScpTask::nType)
        .ReadOnly("nLogicID", &SScpTask::nLogicID)
        .ReadOnly("nTargetType", &SScpTask::nTargetType)
        .ListOrNil("nTargetValue", &SScpTask::nTargetValue)
        .ReadOnly("nActive", &SScpTask::nActive)
        .ReadOnly("mItems", &SScpTask::mItems)
        .ReadOnly("nUnlockLevel", &SScpTask::nUnlockLevel)
        .ReadOnly("nWeight", &SScpTask::nWeight)
        .ListOrNil("nWeekDay", &SScpTask::nWeekDay)
        .ReadOnly("szTitleKey", &SScpTask::szTitleKey)
        .ReadOnly("szDescKey", &SScpTask::szDescKey)
        .ReadOnly("szIcon", &SScpTask::szIcon)
        .ReadOnly("nPlayModel", &SScpTask::nPlayModel)
        .ReadOnly("nVersusType", &SScpTask::nVersusType)
        .ReadOnly("szGotoUIName", &SScpTask::szGotoUIName)
        .ReadOnly("bGotoUI", &SScpTask::bGotoUI);
    // Start, delay, duration and loops come as raw parts, and no open or closed state is worked
    // out here. Two keys name seconds, but nLoopInterval names no unit. szLuaCallback is read like
    // the other fields; the binding itself doesn't call anything with it.
    binder.Class<SScpActivity>("VoScheme.SScpActivity")
        .ReadOnly("nActivityID", &SScpActivity::nActivityID)
        .ReadOnly("nStartTimeStamp", &SScpActivity::nStartTimeStamp)
        .ReadOnly("bOpenServerTime", &SScpActivity::bOpenServerTime)
        .ReadOnly("nDelaySec", &SScpActivity::nDelaySec)
        .ReadOnly("nDurationSec", &SScpActivity::nDurationSec)
        .ReadOnly("nLoopTimes", &SScpActivity::nLoopTimes)
        .ReadOnly("nLoopInterval", &SScpActivity::nLoopInterval)
        .ReadOnly("szLuaCallback", &SScpActivity::szLuaCallback);
}

// These rows and keys use the short form Cptve throughout, and scripts have to write it in the
// same way. Lists of prizes, rules and scores go through ListOrNil.
void BindRankedRows(Lua::Binder& binder) {
    // nMainLevel and nMiniLevel are two separate numbers, and nID is a third. Nothing here turns
    // one into another, so a script that orders levels has to choose its key with care.
    binder.Class<SScpCptveLevel>("VoScheme.SScpCptveLevel")
        .ReadOnly("nID", &SScpCptveLevel::nID)
        .ReadOnly("nMainLevel", &SScpCptveLevel::nMainLevel)
        .ReadOnly("nMiniLevel", &SScpCptveLevel::nMiniLevel)
        .ReadOnly("nStars", &SScpCptveLevel::nStars)
        .ReadOnly("szName", &SScpCptveLevel::szName)
        .ReadOnly("szTextBG", &SScpCptveLevel::szTextBG)
        .ReadOnly("szBG", &SScpCptveLevel::szBG)
        .ReadOnly("szIcon", &SScpCptveLevel::szIcon)
        .ReadOnly("szValueIcon", &SScpCptveLevel::szValueIcon)
        .ReadOnly("szValueBG", &SScpCptveLevel::szValueBG)
        .ReadOnly("szFXMaPath", &SScpCptveLevel::szFXMaPath)
        .ReadOnly("nLevelCount", &SScpCptveLevel::nLevelCount)
        .ReadOnly("szCptveSeasonNameKey", &SScpCptveLevel::szCptveSeasonNameKey);
    binder.Class<SScpHeroCptveLevel>("VoScheme.SScpHeroCptveLevel")
        .ReadOnly("nID", &SScpHeroCptveLevel::nID)
        .ReadOnly("nScore", &SScpHeroCptveLevel::nScore)
        .ReadOnly("szIcon", &SScpHeroCptveLevel::szIcon);
    // Both prize lists may be nil, each on its own, so a test of one says nothing about the other.
    // The key CptvelevelPrizeItems has a small l in level, while bCptveLevelAward has a capital
    // one. The flags bPrizeIcon and bUnLockScene stand beside szPrizeIcon and nSceneID, and they
    // should be read first.
    binder.Class<SScpCptvePrize>("VoScheme.SScpCptvePrize")
        .ReadOnly("nID", &SScpCptvePrize::nID)
        .ReadOnly("bMain", &SScpCptvePrize::bMain)
        .ReadOnly("nScore", &SScpCptvePrize::nScore)
        .ListOrNil("PrizeItems", &SScpCptvePrize::PrizeItems)
        .ReadOnly("bCptveLevelAward", &SScpCptvePrize::bCptveLevelAward)
        .ListOrNil("CptvelevelPrizeItems", &SScpCptvePrize::CptvelevelPrizeItems)
        .ReadOnly("vIconScale", &SScpCptvePrize::vIconScale)
        .ReadOnly("bPrizeIcon", &SScpCptvePrize::bPrizeIcon)
        .ReadOnly("szPrizeIcon", &SScpCptvePrize::szPrizeIcon)
        .ReadOnly("bUnLockScene", &SScpCptvePrize::bUnLockScene)
        .ReadOnly("nSceneID", &SScpCptvePrize::nSceneID)
        .ReadOnly("szDescKey", &SScpCptvePrize::szDescKey);
    // The start is split into year, month, day, hour and minute, with no combined timestamp, no
    // seconds and no time zone. A script that compares it with a clock has to assemble the parts
    // itself. No end of the season is bound either.
    binder.Class<SScpCptveSeason>("VoScheme.SScpCptveSeason")
        .ReadOnly("nID", &SScpCptveSeason::nID)
        .ReadOnly("nStartYear", &SScpCptveSeason::nStartYear)
        .ReadOnly("nStartMonth", &SScpCptveSeason::nStartMonth)
        .ReadOnly("nStartDay", &SScpCptveSeason::nStartDay)
        .ReadOnly("nMinCptveLevel", &SScpCptveSeason::nMinCptveLevel)
        .ReadOnly("nMinCptveWins", &SScpCptveSeason::nMinCptveWins)
        .ReadOnly("szSpecialAward", &SScpCptveSeason::szSpecialAward)
        .ReadOnly("szAwards", &SScpCptveSeason::szAwards)
        .ReadOnly("szMinCptveLevelKey", &SScpCptveSeason::szMinCptveLevelKey)
        .ReadOnly("szNameKey", &SScpCptveSeason::szNameKey)
        .ReadOnly("nStartHour", &SScpCptveSeason::nStartHour)
        .ReadOnly("nStartMin", &SScpCptveSeason::nStartMin);
    // nRuleID and nRankScore are lists that may be nil, although their names read like single
    // values. pFreeItems and pBuyItems are ordinary read-only fields. nCostGem and nBuyCostGem are
    // different prices, so a script must not use one in place of the other.
    binder.Class<SScpChampionship>("VoScheme.SScpChampionship")
        .ReadOnly("nID", &SScpChampionship::nID)
        .ReadOnly("nCostGold", &SScpChampionship::nCostGold)
        .ReadOnly("nCostGem", &SScpChampionship::nCostGem)
        .ReadOnly("nLoseCount", &SScpChampionship::nLoseCount)
        .ReadOnly("nRewardCount", &SScpChampionship::nRewardCount)
        .ReadOnly("pFreeItems", &SScpChampionship::pFreeItems)
        .ReadOnly("pBuyItems", &SScpChampionship::pBuyItems)
        .ReadOnly("nBuyCostGem", &SScpChampionship::nBuyCostGem)
        .ListOrNil("nRuleID", &SScpChampionship::nRuleID)
        .ListOrNil("nRankScore", &SScpChampionship::nRankScore);
    // PrizeItems follows the rule of SScpCptvePrize: it may be nil and needs a test first. nType
    // and nRank are both needed to place a row, since the same rank could stand under several
    // types.
    binder.Class<SScpRank>("VoScheme.SScpRank")
        .ReadOnly("nID", &SScpRank::nID)
        .ReadOnly("nType", &SScpRank::nType)
        .ReadOnly("nRank", &SScpRank::nRank)
        .ListOrNil("PrizeItems", &SScpRank::PrizeItems);
}

}  // namespace

// The only function of this source that others can call. A helper for a new group of rows has to
// be added to this list, or its types stay unknown to scripts.
void BindLobbyRows(Lua::Binder& binder) {
    BindItemRows(binder);
    BindShopRows(binder);
    BindChipRows(binder);
    BindProgressRows(binder);
    BindRankedRows(binder);
}

}  // namespace VoApp
