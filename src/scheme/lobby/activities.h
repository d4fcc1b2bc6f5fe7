#pragma once

#include "scheme/lobby/item_info.h"
#include "scheme/reading/table.h"

namespace VoScheme {

// An event in the lobby that runs for a limited time and may repeat.
struct SScpActivity {
    uint32_t nActivityID = 0;
    uint32_t nStartTimeStamp = 0;  // seconds since 1970
    bool bOpenServerTime = false;
    int32_t nDelaySec = 0;
    int32_t nDurationSec = 0;
    int32_t nLoopTimes = 0;
    int32_t nLoopInterval = 0;
    std::string szLuaCallback;

    static const Columns<SScpActivity> columns;
};

class SchemeActivity : public TableByKey<SchemeID::Activity, SScpActivity, &SScpActivity::nActivityID> {};

// The rewards for logging in, by the day of the month.
struct SScpSignIn {
    uint32_t nID = 0;
    std::vector<SScpItemInfo> Items;  // no item: nothing that day

    static const Columns<SScpSignIn> columns;
};

class SchemeSignIn : public TableByID<SchemeID::SignIn, SScpSignIn> {};

struct SScpTask {
    uint32_t nID = 0;
    uint32_t nGroupID = 0;
    uint32_t nType = 0;
    uint32_t nLogicID = 0;
    uint32_t nTargetType = 0;
    std::vector<uint32_t> nTargetValue;
    uint32_t nActive = 0;
    std::vector<SItemInfo> mItems;
    uint32_t nUnlockLevel = 0;
    uint32_t nWeight = 0;
    std::vector<uint32_t> nWeekDay;
    std::string szTitleKey;
    std::string szDescKey;
    std::string szIcon;
    uint32_t nPlayModel = 0;
    uint32_t nVersusType = 0;
    std::string szGotoUIName;
    bool bGotoUI = false;

    static const Columns<SScpTask> columns;
};

class SchemeTask : public TableByID<SchemeID::Task, SScpTask> {
public:
    // In the order of the file.
    const std::vector<uint32_t>& GetGroupIDs() const { return m_nGroupIDs; }

protected:
    void AddRow(SScpTask& row) override;

private:
    std::vector<uint32_t> m_nGroupIDs;
};

// A notification that the device shows while the game is closed.
struct SScpPushNotification {
    enum Type : uint32_t {
        Daily = 1,   // at nHour:nMin
        Weekly = 2,  // the same on nDay, from Monday 1 to Sunday 7
        Once = 3,    // nDay days, nHour hours and nMin minutes from now
    };

    uint32_t nID = 0;
    uint32_t nType = 0;
    uint32_t nDay = 0;
    uint32_t nHour = 0;
    uint32_t nMin = 0;
    std::string szTitle;
    std::string szContent;
    std::string szDesc;  // for scripts: no column fills it

    static const Columns<SScpPushNotification> columns;
};

class SchemePushNotification : public Table<SchemeID::PushNotification, SScpPushNotification> {
public:
    const std::deque<SScpPushNotification>& GetAll() const { return m_DataList; }
};

}  // namespace VoScheme
