/*
 * Turns a statistics event into the tips to show for it. At loading, the column readers make bit
 * masks and a shared TipsArgsRead from the cells. At an event, Get takes the rows of its type,
 * IsFor picks those that fit, and TipText writes the text. Args refuses a ContextFormat of 0 at
 * loading, and TipText relies on that when it divides.
 */
#include "scheme/display/combat_tips.h"

#include "base/events/match_records.h"
#include "base/log.h"

namespace VoScheme {
namespace {

// "1;3" sets bits 0 and 2. A number above `most` is logged with `unknown` and left out.
auto Bits(int32_t most, const char* unknown) {
    // The lambda outlives this call, so it captures by value. Only the pointer of `unknown` is
    // copied: the text itself must last as long as the columns, as a string literal does.
    return [most, unknown](const Cell& cell, int32_t& field) {
        field = 0;
        for (const std::string_view part : Split(cell.text, ';')) {
            const auto number = ExpectNumber<int32_t>(part);
            // The lower bound matters for the shift too: 0 would shift by -1. A repeated number
            // sets the same bit again and changes nothing.
            if (number >= 1 && number <= most)
                field |= 1 << (number - 1);
            else
                TRACE::LogError(unknown, number);
        }
    };
}

void Args(const Cell& cell, std::shared_ptr<const TipsArgsRead>& field) {
    auto args = std::make_shared<TipsArgsRead>();
    args->Init(cell.text);
    // GetInt also gives 0 for a text that isn't a number, so such a value is refused as well. A
    // missing key is allowed.
    if (args->ContainsKey(TipsArgsKey::ContextFormat) && args->GetInt(TipsArgsKey::ContextFormat) == 0)
        cell.Refuse("a number other than 0 for ContextFormat");
    field = std::move(args);
}

bool IsFor(const SScpCombatTips& row, const SStatisticsEventArgsContext& context) {
    if (row.bEnemy && *row.bEnemy != context.mIsEnemy) return false;
    if (row.bIsLocalClient && *row.bIsLocalClient != context.mIsLocalClient) return false;
    using Operator = SScpCombatTips::ValueOperator;
    // A mask of 3, Equal and Greater, with nValue 3 accepts the values 3 and 5 but not 2. A mask
    // of 0 accepts no value, so the row never shows.
    return (row.nValueOperatorType & Operator::Equal && context.mValue == row.nValue) ||
           (row.nValueOperatorType & Operator::Greater && context.mValue > row.nValue) ||
           (row.nValueOperatorType & Operator::Smaller && context.mValue < row.nValue);
}

std::string TipText(const SScpCombatTips& row, int64_t value) {
    // Without ContextFormat the text is returned as it stands, without a call of Format.
    if (!row.args || !row.args->ContainsKey(TipsArgsKey::ContextFormat)) return row.sContext;
    // This is a division of whole numbers, which drops the remainder: 2500 with a ContextFormat of
    // 1000 shows as 2.
    return Format(row.sContext, value / row.args->GetInt(TipsArgsKey::ContextFormat));
}

}  // namespace

void TipsArgsRead::Init(std::string_view args) {
    m_Args = args;
    m_ArgsDic.clear();
    for (const std::string_view pair : Split(args, ';')) {
        // Lets an empty cell through, which gives no keys, and also a ';' at the end.
        if (pair.empty()) continue;
        const size_t dash = pair.find('-');
        if (dash == pair.npos) throw CellError("key-value", pair);
        const std::string_view value = pair.substr(dash + 1);
        // The value ends at the next dash, if there is one: "a-1-2" stores 1 under a. emplace
        // keeps the first value of a key, and its false result turns a repeated key into an error.
        if (!m_ArgsDic.emplace(pair.substr(0, dash), value.substr(0, value.find('-'))).second)
            throw CellError("each key once", pair);
    }
}

// A missing key is logged, but a value that isn't a number becomes 0 silently. Callers that treat
// a key as optional ask ContainsKey first, as Args and TipText do.
int32_t TipsArgsRead::GetInt(std::string_view key) const {
    if (auto found = m_ArgsDic.find(key); found != m_ArgsDic.end()) return ToNumber<int32_t>(found->second).value_or(0);
    TRACE::LogError("TipsArgs GetInt Error,Key ={0}", key);
    return 0;
}

const Columns<SScpCombatTips> SScpCombatTips::columns = {
    {0, &SScpCombatTips::nID},
    {1, &SScpCombatTips::nStatisticsType},
    {2, &SScpCombatTips::nUIModelType},
    {3, &SScpCombatTips::nTipsDisplayType},
    {4, &SScpCombatTips::nGroup},
    {5, &SScpCombatTips::nPriority},
    {6, &SScpCombatTips::nInsertType, Bits(4, "NotFind insetType，value ={0}")},
    {7, &SScpCombatTips::bIsLocalClient},
    {8, &SScpCombatTips::bEnemy},
    {9, &SScpCombatTips::nValue},
    {10, &SScpCombatTips::nValueOperatorType, Bits(3, "NotFind Value operators，value ={0}")},
    {11, &SScpCombatTips::nLife},
    {12, &SScpCombatTips::sContext},
    {13, &SScpCombatTips::nAudioID},
    {14, &SScpCombatTips::nEnemyAudioID},
    {15, &SScpCombatTips::args, Args},
    {16, &SScpCombatTips::szMedaIcon},
};

// An empty list differs from no value: it means that rows of this type exist, but none fits this
// event.
std::optional<std::vector<TipsScpInfos>> SchemeCombatTips::Get(const SStatisticsEventArgsContext& context) const {
    const auto& rows = m_Types.Get(context.mType);
    if (rows.empty()) return std::nullopt;
    std::vector<TipsScpInfos> tips;
    // The values follow the order of the fields in TipsScpInfos, not that of the columns. Some
    // neighbours have the same type, such as eUIType and nInsertType, so the compiler wouldn't
    // notice if they were swapped.
    for (const SScpCombatTips* row : rows)
        if (IsFor(*row, context))
            tips.push_back({TipText(*row, context.mValue), row->nLife, row->nUIModelType, row->nInsertType,
                            row->nAudioID, row->nGroup, row->nPriority, row->nTipsDisplayType, row->args,
                            row->szMedaIcon});
    return tips;
}

}  // namespace VoScheme
