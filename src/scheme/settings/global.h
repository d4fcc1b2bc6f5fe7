/*
 * Holds the settings of the Global table in memory. A match contains its plays and a play its
 * scenes, while the lobby values lie flat in SScpGlobal. The static attributes of a struct say how
 * its plain fields are read, and SchemeGlobal::OnXMLLoad builds the nesting around them. Before a
 * load the lookups find nothing, since they search only mScpGlobal.
 */
#pragma once

#include <array>

#include "scheme/reading/attributes.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// A pitch on which a way of playing is offered.
struct SScpGameSceneNode {
    // Copied from the enclosing play during the load, so that a scene can be used on its own.
    uint32_t nGamePlayID = 0;
    uint32_t nSceneID = 0;
    uint32_t nNeedCaptLevel = 0;  // ranked level from which it is open

    static const Attributes<SScpGameSceneNode> attributes;
};

// One way of playing within a match, with its scenes. It has no attribute table: OnXMLLoad reads
// the id and the children directly.
struct SScpGamePlay {
    uint32_t nGamePlayID = 0;
    std::vector<SScpGameSceneNode> nSceneNodes;
};

// These numbers stand in the "model" attribute of the XML and are cast without translation, so
// renumbering an enumerator changes the meaning of existing tables.
enum class PlayModel : uint32_t {
    None = 0,
    Quick = 1,
    Competitive = 2,
    Interesting = 3,
    Custom = 4,
    Local = 5,
    Max,
};

// A match mode that players choose from.
struct SScpMatchNode {
    uint32_t nID = 0;
    PlayModel nModel = PlayModel::None;
    bool bCanTeam = false;
    bool bHeroDuplicate = false;
    bool bChooseHero = false;
    uint32_t nChooseTime = 0;  // seconds
    uint32_t nLockHero = 0;
    uint32_t nIconRes = 0;
    int32_t nDurationTime = 0;
    std::string szName;
    std::string szDesc;
    uint32_t nPosterIcon = 0;
    uint32_t nCombatCutIcon = 0;
    // In document order; empty if the match has no GamePlay element.
    std::vector<SScpGamePlay> mGamePlay;

    static const Attributes<SScpMatchNode> attributes;
};

struct SScpChipDiscountsNode {
    uint32_t than = 0;
    uint32_t discount = 0;

    static const Attributes<SScpChipDiscountsNode> attributes;
};

struct SScpStorePosNode {
    int32_t nPosIndex = 0;
    int32_t nShopIDLogicID = 0;
    int32_t nRefreshTimeLogicID = 0;
    int32_t nResetTimeLogicID = 0;
    int32_t nBuyLogicID = 0;

    static const Attributes<SScpStorePosNode> attributes;
};

// Settings of the whole game: match modes, and much of the lobby, which the scripts run.
struct SScpGlobal {
    // GetSScpMatchNodeWithID returns pointers into this vector, so changing its size can
    // invalidate them.
    std::vector<SScpMatchNode> MatchNodes;
    std::array<uint32_t, 5> nExpParam{};
    std::array<uint32_t, 5> nGoldParam{};
    uint32_t nDataVerifyFrameInterval = 0;  // server frames between two checks for diverged matches
    // Seconds, like RecruitInterval. The loader accepts whole numbers only.
    float WorldChatInterval = 10;
    float RecruitInterval = 30;
    std::string nWCBindingOffHead;
    std::string nWCBindingQaHead;
    // Belongs slot by slot to nWCBindingItemNum: itemId2 and num2 both lie at index 1.
    // nWCActiveItemId and nWCActiveItemNum are paired in the same way.
    std::array<uint32_t, 3> nWCBindingItemId{};
    std::array<uint32_t, 3> nWCBindingItemNum{};
    std::string nWCSendTimeOffHead;
    std::string nWCSendTimeQaHead;
    std::string nWCActiveTitle;
    int32_t nWCActiveStartTime = 0;
    int32_t nWCActiveEndTime = 0;
    std::array<uint32_t, 3> nWCActiveItemId{};
    std::array<uint32_t, 3> nWCActiveItemNum{};
    uint32_t nChipMaxslots = 0;
    uint32_t nChipMaxpages = 0;
    uint32_t nUnLockChipPageBuyValue = 0;
    uint32_t nLimitChipBuyLevel = 0;
    uint32_t nGoldBoxPrice = 0;
    // Written in the XML as numbers joined by ";", as is nDiamondBoxTypes.
    std::vector<uint32_t> nGoldBoxTypes;
    uint32_t nDiamondBoxPrice = 0;
    std::vector<uint32_t> nDiamondBoxTypes;
    uint32_t nDiamondBoxStimes = 0;
    int32_t nFreeBoxCooldown = 0;
    int32_t nRankLevelrequire = 0;
    int32_t nRankHerosrequire = 0;
    int32_t nRankIconResID = 0;
    int32_t nChampionshipNeedLevel = 0;
    int32_t nChampionshipNeedHeroCount = 0;
    uint32_t nChampionshipHeroMaxLevel = 0;  // heroes above it play at this level
    int32_t nTeamGoldExtra = 0;
    int32_t nTeamExpExtra = 0;
    int32_t nMaxGoldInWeek = 0;
    int32_t nMaxHeroEXPInWeek = 0;
    int32_t nRankMaxCount = 0;
    int32_t nRankPageCount = 0;
    std::vector<SScpChipDiscountsNode> mChipDiscounts;
    int32_t nBallMainMax = 0;
    int32_t nBallMainTotal = 0;
    int32_t nMinBallChip = 0;
    int32_t nBallMainRecoverInterval = 0;
    int32_t nMaxBallFXChipCount = 0;
    int32_t nMiddBallFXChipCount = 0;
    int32_t nMinBallFXChipCount = 0;
    int32_t nRareBoxItemID = 0;
    int32_t nHeroSkillLevelrequire = 0;
    std::vector<SScpStorePosNode> mStorePosNodeAry;
    int32_t nChampionshipTicket = 0;

    static const Attributes<SScpGlobal> attributes;
};

class SchemeGlobal : public XMLTable {
public:
    static constexpr SchemeID ID = SchemeID::Global;

    bool OnXMLLoad(const VoXMLReader& reader, int32_t tag) override;

    // Null if no match has the id. The pointer leads into mScpGlobal and must not be kept across a
    // load.
    const SScpMatchNode* GetSScpMatchNodeWithID(int32_t matchID) const;
    // The pitches of all local modes.
    std::vector<SScpGameSceneNode> GetLocalDungeonSceneNodes() const;

    // Reset to the defaults at the start of a load and then filled, so nothing from the previous
    // table remains.
    SScpGlobal mScpGlobal;
};

}  // namespace VoScheme
