#pragma once

#include <memory>
#include <optional>

#include "scheme/reading/table.h"

namespace VoBase {
struct SStatisticsEventArgsContext;
}

namespace VoScheme {

struct TipsArgsKey {
    static constexpr std::string_view ContextFormat = "ContextFormat";  // the event's value is divided by it
    static constexpr std::string_view KillTipsShadingTyep = "KillTipsShadingTyep";  // only scripts read it
};

// "ContextFormat-1000;KillTipsShadingTyep-2"
class TipsArgsRead {
public:
    // Throws a CellError for a text of another form.
    void Init(std::string_view args);
    bool ContainsKey(std::string_view key) const { return m_ArgsDic.contains(key); }
    int32_t GetInt(std::string_view key) const;

    std::string m_Args;
    Dictionary m_ArgsDic;
};

// What a statistics event shows on the screen.
struct SScpCombatTips {
    struct ValueOperator {
        enum : int32_t { Equal = 1, Greater = 2, Smaller = 4 };  // how the event's value stands to nValue
    };

    uint32_t nID = 0;
    int32_t nStatisticsType = 0;
    int32_t nUIModelType = 0;
    int32_t nTipsDisplayType = 0;
    int32_t nGroup = 0;
    uint32_t nPriority = 0;
    int32_t nInsertType = 0;  // bits
    int32_t nValue = 0;
    int32_t nValueOperatorType = 0;  // bits of ValueOperator, of which one must hold
    float nLife = 0;
    std::string sContext;  // {0} is the event's value
    uint32_t nAudioID = 0;
    uint32_t nEnemyAudioID = 0;
    std::optional<bool> bIsLocalClient;  // without a value, the tip is for local and other players alike
    std::optional<bool> bEnemy;
    std::shared_ptr<const TipsArgsRead> args;
    std::string szMedaIcon;

    static const Columns<SScpCombatTips> columns;
};

// One tip, ready to be shown.
struct TipsScpInfos {
    std::string sContext;
    float nLife = 0;
    int32_t eUIType = 0;
    int32_t nInsertType = 0;
    uint32_t nAudioResID = 0;
    int32_t nGroup = 0;
    uint32_t nPriority = 0;
    int32_t nDisplayType = 0;
    std::shared_ptr<const TipsArgsRead> args;
    std::string szMedaIcon;
};

class SchemeCombatTips : public Table<SchemeID::CombatTips, SScpCombatTips> {
public:
    // Returns the tips for an event, in the order of the file, or nothing if no row has the event's type.
    std::optional<std::vector<TipsScpInfos>> Get(const SStatisticsEventArgsContext& context) const;

protected:
    void AddRow(SScpCombatTips& row) override { m_Types.Add(row.nStatisticsType, row); }

private:
    Groups<int32_t, SScpCombatTips> m_Types;
};

}  // namespace VoScheme
