/*
 * Turns the rows of the hero and skill tables into records and finds them again by hero, slot or
 * level. A columns list pairs the number of a column with the field it fills, and names a parser
 * where the cell needs more than a plain read. Once a row is read, AddRow keeps pointers to it in
 * lists or groups that the getters use, so the rows must stay at their addresses. Hero names are
 * looked up in SchemeLanguage during the load, so that table has to be ready before the roles are
 * read.
 */
#include "scheme/play/roles.h"

#include <algorithm>

#include "base/log.h"
#include "scheme/display/language.h"
#include "scheme/manager.h"
#include "scheme/play/limits.h"

namespace VoScheme {
namespace {

// An empty cell leaves the field as it was, without a lookup. The text found is stored in the row,
// so a later change of language shows only once the roles are loaded again.
void Localised(const Cell& cell, std::string& field) {
    if (!cell.text.empty()) field = Scp<SchemeLanguage>().Get(cell.text);
}

// "x;y;z:x;y;z": where the hero stands on the main screen, and how it is turned.
void MainScreen(const Cell& cell, SScpRole& row) {
    const size_t colon = cell.text.find(':');
    // Without this check a missing colon would go unnoticed: npos + 1 wraps round to 0, so both
    // halves would be the whole text and the rotation would equal the position.
    if (colon == cell.text.npos) cell.Refuse("a place and a rotation x;y;z:x;y;z");
    // Each half is wrapped in a Cell with the place and column of the whole one, so an error in
    // either half still points at the right cell of the file.
    ReadCell({cell.text.substr(0, colon), cell.place, cell.column}, row.v3HeroMainPosition);
    ReadCell({cell.text.substr(colon + 1), cell.place, cell.column}, row.v3HeroMainRotation);
}

// "type;model;level|type;model;level"
template <auto field>
void SkillModels(const Cell& cell, SScpSkillUnLock& row) {
    // An empty cell is allowed and means no entries. Otherwise the text would reach the check for
    // three numbers below.
    if (cell.text.empty()) return;
    for (const std::string_view group : Split(cell.text, '|')) {
        std::vector<int32_t> numbers;
        // A group must have exactly three numbers: "1;2;3|1;3;1" adds two entries, while "1;2" is
        // refused. The push below reads numbers[2], so it relies on Refuse not returning. The
        // first number is cast to SkillType without a check that such a type exists.
        if (!StrConvert::ToIntArray(group, numbers, ';') || numbers.size() != 3) {
            TRACE::LogError("SchemeSkillUnLock::OnCSVLoad 配置出错，配置ID为:{0}", row.nID);
            cell.Refuse("skill type;model;level, with | between two of them");
        }
        (row.*field).push_back({static_cast<SkillType>(numbers[0]), numbers[1], numbers[2]});
    }
}

}  // namespace

// Columns absent from the list, such as 2 and 12, aren't read into the row. The separator belongs
// to the column: nAIID is split at '-' and nUnSideType at ';'. Column 76 has no field of its own
// because MainScreen fills two, so its parser gets the whole row.
const Columns<SScpRole> SScpRole::columns = {
    {0, &SScpRole::nID},
    {1, &SScpRole::szName, Localised},
    {3, &SScpRole::nDefaultSkinItemID},
    {4, &SScpRole::fHeight},
    {5, &SScpRole::nRadius, Bounded(Limits::bodyRadius)},
    {6, &SScpRole::nAnimSpeed},
    {7, &SScpRole::nSpeed, Bounded(Limits::speed)},
    {8, &SScpRole::nHP},
    {9, &SScpRole::nDamage},
    {10, &SScpRole::nAIID, Numbers<'-'>{}},
    {11, &SScpRole::nMaxEnergy},
    {13, &SScpRole::nAttackID},
    {14, &SScpRole::nActorSkillID},
    {15, &SScpRole::nUltimateID},
    {16, &SScpRole::nShootID},
    {17, &SScpRole::nShootSpeed, Bounded(Limits::speed)},
    {18, &SScpRole::nShootA, Bounded(Limits::speed)},
    {21, &SScpRole::nType},
    {22, &SScpRole::szIcon},
    {23, &SScpRole::nDefaultMVPItemID},
    {24, &SScpRole::bInvalid},
    {26, &SScpRole::nBornBuffID},
    {27, &SScpRole::nFollowRange},
    {28, &SScpRole::nDamagePower},
    {29, &SScpRole::nPhysicalPower},
    {30, &SScpRole::nShooterPower},
    {31, &SScpRole::nMovePower},
    {32, &SScpRole::nDifficulty},
    {33, &SScpRole::nShootDoorID},
    {34, &SScpRole::nKeepBallBuffID},
    {35, &SScpRole::nPickUpOffset},
    {36, &SScpRole::nRescueRange},
    {37, &SScpRole::nRescuePercent},
    {38, &SScpRole::nRingSize},
    {39, &SScpRole::nDefaultStartShow},
    {40, &SScpRole::nDefaultShootFX},
    {41, &SScpRole::nShootDoorRange},
    {42, &SScpRole::v3RostrumOffset},
    {47, &SScpRole::v3RostrumDefeatedOffset},
    {48, &SScpRole::nHeroGender},
    {49, &SScpRole::nPassiveSkillID},
    {50, &SScpRole::nHPRecover},
    {51, &SScpRole::v3BuyCameraStance},
    {52, &SScpRole::nRobRange},
    {53, &SScpRole::nRobInterval},
    {54, &SScpRole::nInterceptRange},
    {55, &SScpRole::nInterceptInterval},
    {56, &SScpRole::nPickupRange},
    {57, &SScpRole::nPickupInterval},
    {58, &SScpRole::nHoldSpeedSub, Bounded(Limits::percentChange)},
    {59, &SScpRole::nHoldSpeedSubInterval},
    {60, &SScpRole::nHoldSpeedSubMax, Bounded(Limits::percentChange)},
    {61, &SScpRole::nHoldInvincible},
    {62, &SScpRole::nPassInvincible},
    {63, &SScpRole::nShootInvincibleEnemy},
    {64, &SScpRole::nShootInvincibleTeam},
    {65, &SScpRole::nPickupAbsoluteRangeEnemy},
    {66, &SScpRole::nPickupAbsoluteRangeTeam},
    {67, &SScpRole::nShotDoorAttr},
    {68, &SScpRole::nResistanceAttr},
    {69, &SScpRole::nPassBallAttr},
    {70, &SScpRole::nDribblingAttr},
    {71, &SScpRole::nStolenAttr},
    {72, &SScpRole::szTag},
    {73, &SScpRole::szDescribe},
    {74, &SScpRole::nSideType},
    {75, &SScpRole::nUnSideType, Numbers<';'>{}},
    {76, MainScreen},
    {77, &SScpRole::nFollowID},
    {78, &SScpRole::nFollowComType},
    {79, &SScpRole::nKillForceHMin},
    {80, &SScpRole::nKillForceHMax},
    {81, &SScpRole::nKillForceVMin},
    {82, &SScpRole::nKillForceVMax},
    {83, &SScpRole::nPickupAngle},
    {84, &SScpRole::nPickupSmallR},
    {85, &SScpRole::nQuality},
};

// The base class goes first, so if it throws, neither list gets the row. Both lists point at the
// same record, and a withheld hero can still be found by id.
void SchemeRole::AddRow(SScpRole& row) {
    TableByKey::AddRow(row);
    m_AllData.push_back(&row);
    if (!row.bInvalid) m_UnInvalidData.push_back(&row);
}

const Columns<SScpHeroSkillLevel> SScpHeroSkillLevel::columns = {
    {0, &SScpHeroSkillLevel::nID},           {1, &SScpHeroSkillLevel::nAttackLevel},
    {2, &SScpHeroSkillLevel::nSkillLevel},   {3, &SScpHeroSkillLevel::nUltimateLevel},
    {4, &SScpHeroSkillLevel::nPassiveLevel},
};

// The highest level is kept as a running maximum, so the rows may come in any order: 3, 1, 2 gives
// 3. With no rows it stays 0.
void SchemeHeroSkillLevel::AddRow(SScpHeroSkillLevel& row) {
    TableByKey::AddRow(row);
    nMaxHeroLevel = std::max(nMaxHeroLevel, static_cast<int32_t>(row.nID));
}

// The hero's level must match a row exactly. A level above the highest row isn't brought down to
// it, but is logged and gives 1.
uint32_t SchemeHeroSkillLevel::GetSkillLevel(SkillType nSkillType, uint32_t nHeroLevel) const {
    const SScpHeroSkillLevel* row = Get(nHeroLevel);
    if (!row) {
        TRACE::LogError("SMatchHero::GetSkillLevel 没有找到对应的等级配置，当前英雄等级为{0}", nHeroLevel);
        return 1;
    }
    switch (nSkillType) {
        case SkillType::Attack:
            return row->nAttackLevel;
        case SkillType::ActorSkill:
            return row->nSkillLevel;
        case SkillType::Ultimate:
            return row->nUltimateLevel;
        case SkillType::Passive:
            return row->nPassiveLevel;
        // A type without a column of its own gets level 1 too, but without a log entry, as this
        // isn't treated as an error in the table.
        default:
            return 1;
    }
}

const Columns<SScpSkillLevel> SScpSkillLevel::columns = {
    {0, &SScpSkillLevel::nID},
    {2, &SScpSkillLevel::nHeroID},
    {3, &SScpSkillLevel::nSkillType},
    {4, &SScpSkillLevel::nModelIndex},
    {5, &SScpSkillLevel::nSkillID},
    {6, &SScpSkillLevel::nSkillLevel},
    {7, &SScpSkillLevel::szCostItem},
    {8, &SScpSkillLevel::nUnLockProb},
    {9, &SScpSkillLevel::szNameKey},
    {10, &SScpSkillLevel::szDescKey},
    {11, &SScpSkillLevel::szSuccessedKey},
    {12, &SScpSkillLevel::szFailedKey},
    {13, &SScpSkillLevel::szSkillLevelUPDescs},
};

// The key made of hero and skill type narrows the search to one group, and the model and level are
// then compared row by row. AddRow must build the key from the same two values in the same order,
// or nothing would be found. A miss isn't logged, so callers have to handle null.
const SScpSkillLevel* SchemeSkillLevel::Get(uint32_t nHeroID, uint32_t nSkillType, uint32_t nModelType,
                                            uint32_t nSkillLevel) const {
    for (const SScpSkillLevel* row : m_HeroSkills.Get(G::MAKE_LONG_KEY(nHeroID, nSkillType)))
        if (row->nModelIndex == nModelType && row->nSkillLevel == nSkillLevel) return row;
    return nullptr;
}

// Columns 3 and 4 share one parser. The member pointer in its template argument decides at compile
// time which of the two lists it fills.
const Columns<SScpSkillUnLock> SScpSkillUnLock::columns = {
    {0, &SScpSkillUnLock::nID},
    {2, &SScpSkillUnLock::nTreeID},
    {3, SkillModels<&SScpSkillUnLock::UnLockSkill>},
    {4, SkillModels<&SScpSkillUnLock::UnLockCondition>},
    {5, &SScpSkillUnLock::nFlag},
    {6, &SScpSkillUnLock::nCheckFlag},
    {7, &SScpSkillUnLock::szIcon},
    {8, &SScpSkillUnLock::szConditionIDs},
    {9, &SScpSkillUnLock::szNameKey},
    {10, &SScpSkillUnLock::szDesKey},
};

const Columns<SScpSkillCloseUp> SScpSkillCloseUp::columns = {
    {0, &SScpSkillCloseUp::nID},
    {1, &SScpSkillCloseUp::fFocusDis},
    {2, &SScpSkillCloseUp::nRunTime},
    {3, &SScpSkillCloseUp::fKeepTime},
};

}  // namespace VoScheme
