#pragma once

#include "base/game/players.h"
#include "base/game/statistics_types.h"
#include "base/math/keys.h"
#include "scheme/reading/table.h"

namespace VoBase {
struct SStatisticsEventArgsContext;
}

namespace VoScheme {

// Bits that say who takes part in an event, as the local player sees it, and how the event's value compares with a
// number.
struct EStatisticsTrigger {
    enum : int32_t {
        FromSelf = 1,
        FromTeammate = 2,
        FromEnemy = 4,
        ToSelf = 8,
        ToTeammate = 16,
        ToEnemy = 32,

        ValueEquals = 1,
        ValueGreater = 2,  // or equal
        ValueLess = 4,     // or equal
    };
};

enum class EStatisticsEventTarget : int32_t { None = 0, From = 1, To = 2 };

struct StatisticsEventArgs {
    int32_t nKey = 0;  // bits of EStatisticsTrigger
    int32_t nValue = 0;

    bool Check(int32_t type) const { return (type & nKey) != 0; }
};

// What an event of a match gives to one of its heroes: a buff, a sound.
struct SScpStatisticsEvent {
    uint32_t nID = 0;
    EStatisticsType nStatisticsType{};
    std::vector<StatisticsEventArgs> targetArgs;  // one must hold, unless the list is empty
    std::vector<StatisticsEventArgs> valueArgs;   // likewise, for the event's value
    uint32_t nBuffID = 0;
    uint32_t nAudioID = 0;
    EStatisticsEventTarget nEffectType{};

    bool Check(const SStatisticsEventArgsContext& content, const SMatchHero& local) const;

    static const Columns<SScpStatisticsEvent> columns;
};

class SchemeStatisticsEvent : public Table<SchemeID::StatisticsEvent, SScpStatisticsEvent> {
public:
    const std::deque<SScpStatisticsEvent>& GetAll() const { return m_DataList; }
};

// What a statistic is worth at the end of a match once it has reached nValue.
struct SScpCombatCalculate {
    uint32_t nID = 0;
    uint32_t nStatisticsType = 0;
    uint32_t nValue = 0;
    uint32_t nMVPParam = 0;
    uint32_t nTopParam = 0;
    std::string szMVPKey;
    std::string szTopKey;
    std::string szTopDesc;

    static const Columns<SScpCombatCalculate> columns;
};

class SchemeCombatCalculate : public Table<SchemeID::CombatCalculate, SScpCombatCalculate> {
public:
    // The statistics that have rows, in the order of the file.
    const std::vector<uint32_t>& GetTypeList() const { return m_nTypes; }
    // The last row of the file that the value has reached, or null.
    const SScpCombatCalculate* GetCalculateData(uint32_t nType, uint32_t nValue) const;

protected:
    void AddRow(SScpCombatCalculate& row) override;

private:
    Groups<uint32_t, SScpCombatCalculate> m_Types;
    std::vector<uint32_t> m_nTypes;
};

// The praise for a statistic.
struct SScpPraise {
    EStatisticsType nType{};
    int32_t nValue = 0;
    uint32_t nTitleID = 0;
    uint32_t nDetailsID = 0;

    static const Columns<SScpPraise> columns;
};

class SchemePraise : public TableByKey<SchemeID::Praise, SScpPraise, &SScpPraise::nType> {
public:
    int32_t GetValue(EStatisticsType type, int32_t num) const;
};

// The items that a match can award. The key is the cycle of boxes (nLoopIndex) and the position in it (nLoopFlag).
struct SScpCombatBox {
    uint16_t nLoopIndex = 0;
    uint16_t nLoopFlag = 0;
    std::vector<uint32_t> nItemID;

    uint32_t Key() const { return G::MAKE_UINT32_KEY(nLoopIndex, nLoopFlag); }

    static const Columns<SScpCombatBox> columns;
};

class SchemeCombatBox : public TableByKey<SchemeID::CombatBox, SScpCombatBox, &SScpCombatBox::Key> {
public:
    const SScpCombatBox* Get(uint16_t nLoopIndex, uint16_t nLoopFlag) const {
        return TableByKey::Get(G::MAKE_UINT32_KEY(nLoopIndex, nLoopFlag));
    }

    uint32_t nMaxLoopIndex = 0;

protected:
    void AddRow(SScpCombatBox& row) override;
};

}  // namespace VoScheme
