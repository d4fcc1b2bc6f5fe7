/*
 * Loads the tables that judge a match: events to announce, ratings, praise and reward boxes. It
 * also answers questions about them, such as whether an event matches a row from the local
 * player's point of view, or which rating row a value reaches. Some lookups depend on the order in
 * which rows are added.
 */
#include "scheme/play/match_results.h"

#include <algorithm>

#include "base/events/match_records.h"

namespace VoScheme {
namespace {

// Reads conditions such as "12;2-100". Each is a set of EStatisticsTrigger bits, followed for a comparison by "-" and
// the number to compare with.
void SetArgs(const Cell& cell, std::vector<StatisticsEventArgs>& argsAry) {
    if (cell.text.empty()) return;
    for (const std::string_view condition : Split(cell.text, ';')) {
        // "12;2-100" gives {12, 0} and {2, 100}. As the dash separates the parts, the number to
        // compare with can't be negative.
        const std::vector<std::string_view> parts = Split(condition, '-');
        argsAry.push_back({ExpectNumber<int32_t>(parts[0]), parts.size() > 1 ? ExpectNumber<int32_t>(parts[1]) : 0});
    }
}

// Returns FromSelf, FromTeammate or FromEnemy. For an event's target, the caller shifts the bit to the matching target
// bit.
int32_t Relation(const SMatchHero& hero, const SMatchHero& local) {
    // The user must be compared before the camp, since the local hero is also in his own camp and
    // would otherwise count as a team-mate.
    if (hero.nUserID == local.nUserID) return EStatisticsTrigger::FromSelf;
    return hero.nCamp == local.nCamp ? EStatisticsTrigger::FromTeammate : EStatisticsTrigger::FromEnemy;
}

// Greater and less both include the number itself: with 100, greater accepts 100 and 101. If
// several comparison bits are set, one that holds is enough.
bool Compare(const StatisticsEventArgs& args, int32_t value) {
    return (args.Check(EStatisticsTrigger::ValueEquals) && value == args.nValue) ||
           (args.Check(EStatisticsTrigger::ValueGreater) && value >= args.nValue) ||
           (args.Check(EStatisticsTrigger::ValueLess) && value <= args.nValue);
}

}  // namespace

const Columns<SScpStatisticsEvent> SScpStatisticsEvent::columns = {
    {0, &SScpStatisticsEvent::nID},
    {1, &SScpStatisticsEvent::nStatisticsType},
    {2, &SScpStatisticsEvent::targetArgs, SetArgs},
    {3, &SScpStatisticsEvent::valueArgs, SetArgs},
    {4, &SScpStatisticsEvent::nBuffID},
    {5, &SScpStatisticsEvent::nAudioID},
    {6, &SScpStatisticsEvent::nEffectType},
};

bool SScpStatisticsEvent::Check(const SStatisticsEventArgsContext& content, const SMatchHero& local) const {
    if (content.mType != nStatisticsType) return false;
    int32_t involved = 0;
    if (content.mFrom) involved |= Relation(*content.mFrom, local);
    // The product turns a From bit into the matching To bit, which relies on FromSelf being 1 and
    // on the To bits having the same order. A missing hero adds no bit.
    if (content.mTo) involved |= Relation(*content.mTo, local) * EStatisticsTrigger::ToSelf;
    const auto isInvolved = [involved](auto& args) { return args.Check(involved); };
    const auto hasValue = [&content](auto& args) { return Compare(args, content.mValue); };
    // Entries within a list are alternatives, but both lists must be satisfied. An empty list
    // demands nothing.
    return (targetArgs.empty() || std::ranges::any_of(targetArgs, isInvolved)) &&
           (valueArgs.empty() || std::ranges::any_of(valueArgs, hasValue));
}

const Columns<SScpCombatCalculate> SScpCombatCalculate::columns = {
    {0, &SScpCombatCalculate::nID},       {1, &SScpCombatCalculate::nStatisticsType},
    {2, &SScpCombatCalculate::nValue},    {3, &SScpCombatCalculate::nMVPParam},
    {4, &SScpCombatCalculate::nTopParam}, {5, &SScpCombatCalculate::szMVPKey},
    {6, &SScpCombatCalculate::szTopKey},  {7, &SScpCombatCalculate::szTopDesc},
};

void SchemeCombatCalculate::AddRow(SScpCombatCalculate& row) {
    // This must come before Add, after which the group is no longer empty. Each type is thus
    // listed once, in the order of first appearance.
    if (m_Types.Get(row.nStatisticsType).empty()) m_nTypes.push_back(row.nStatisticsType);
    m_Types.Add(row.nStatisticsType, row);
}

// Searches from the last row back to the first. With rows for 1, 5 and 10, a value of 7 gives the
// row for 5, and 0 gives null. The rows of a type must be in ascending order for the highest one
// reached to be found.
const SScpCombatCalculate* SchemeCombatCalculate::GetCalculateData(uint32_t nType, uint32_t nValue) const {
    const auto& rows = m_Types.Get(nType);
    const auto row = std::find_if(rows.rbegin(), rows.rend(), [nValue](auto* each) { return each->nValue <= nValue; });
    return row == rows.rend() ? nullptr : *row;
}

const Columns<SScpPraise> SScpPraise::columns = {
    {1, &SScpPraise::nType},
    {2, &SScpPraise::nValue},
    {3, &SScpPraise::nTitleID},
    {4, &SScpPraise::nDetailsID},
};

// A type without a row is worth 0. With a row value of 20, a num of 3 gives 60.
int32_t SchemePraise::GetValue(EStatisticsType type, int32_t num) const {
    const SScpPraise* row = Get(type);
    return row ? num * row->nValue : 0;
}

const Columns<SScpCombatBox> SScpCombatBox::columns = {
    {1, &SScpCombatBox::nLoopIndex},
    {2, &SScpCombatBox::nLoopFlag},
    {From(3), &SScpCombatBox::nItemID},
};

void SchemeCombatBox::AddRow(SScpCombatBox& row) {
    TableByKey::AddRow(row);
    nMaxLoopIndex = std::max<uint32_t>(nMaxLoopIndex, row.nLoopIndex);
}

}  // namespace VoScheme
