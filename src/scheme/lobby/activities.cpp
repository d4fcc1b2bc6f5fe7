/*
 * Tells the table reader how to fill activities, sign-in rewards, tasks and push notifications
 * from their columns. Plain fields are read directly, while LocalTime and Reward convert input
 * that holds more than one number. SchemeTask also gathers the group ids as its rows arrive.
 */
#include "scheme/lobby/activities.h"

#include <algorithm>

namespace VoScheme {
namespace {

// Joins six cells, year to second, into one timestamp. The numbers keep the order of the cells,
// and a date that ToLocalSeconds rejects is reported at the first cell.
void LocalTime(std::span<const Cell> cells, uint32_t& seconds) {
    std::vector<int32_t> numbers;
    for (const Cell& cell : cells)
        ReadCell(cell, numbers.emplace_back());
    if (!ToLocalSeconds(numbers, seconds)) cells[0].Report("year, month, day, hour, minute and second of a real date");
}

// An empty cell leaves the item as it was, without a report. Numbers after the second are ignored:
// "5;1;7" gives one of item 5.
void Reward(const Cell& cell, SScpItemInfo& item) {
    if (cell.text.empty()) return;
    std::vector<uint32_t> numbers;
    if (StrConvert::ToUIntArray(cell.text, numbers, ';') && numbers.size() >= 2)
        item = {numbers[0], numbers[1]};
    else
        cell.Report("item;count");
}

}  // namespace

const Columns<SScpActivity> SScpActivity::columns = {
    {1, &SScpActivity::nActivityID},     {{3, 8}, &SScpActivity::nStartTimeStamp, LocalTime},
    {9, &SScpActivity::bOpenServerTime}, {10, &SScpActivity::nDelaySec},
    {11, &SScpActivity::nDurationSec},   {12, &SScpActivity::nLoopTimes},
    {13, &SScpActivity::nLoopInterval},  {14, &SScpActivity::szLuaCallback},
};

const Columns<SScpSignIn> SScpSignIn::columns = {
    {0, &SScpSignIn::nID},
    {From(1), &SScpSignIn::Items, Reward},
};

const Columns<SScpTask> SScpTask::columns = {
    {0, &SScpTask::nID},           {1, &SScpTask::nGroupID},
    {2, &SScpTask::nType},         {3, &SScpTask::nLogicID},
    {4, &SScpTask::nTargetType},   {5, &SScpTask::nTargetValue},
    {6, &SScpTask::nActive},       {7, &SScpTask::mItems, ItemList{}},
    {8, &SScpTask::nUnlockLevel},  {9, &SScpTask::nWeight},
    {10, &SScpTask::nWeekDay},     {11, &SScpTask::szTitleKey},
    {12, &SScpTask::szDescKey},    {13, &SScpTask::szIcon},
    {14, &SScpTask::nPlayModel},   {15, &SScpTask::nVersusType},
    {16, &SScpTask::szGotoUIName}, {17, &SScpTask::bGotoUI},
};

// Keeps a group id once, at its first appearance: rows of groups 3, 1, 3 give 3, 1.
void SchemeTask::AddRow(SScpTask& row) {
    TableByKey::AddRow(row);
    if (std::ranges::find(m_nGroupIDs, row.nGroupID) == m_nGroupIDs.end()) m_nGroupIDs.push_back(row.nGroupID);
}

const Columns<SScpPushNotification> SScpPushNotification::columns = {
    {0, &SScpPushNotification::nID},       {2, &SScpPushNotification::nType}, {3, &SScpPushNotification::nDay},
    {4, &SScpPushNotification::nHour},     {5, &SScpPushNotification::nMin},  {6, &SScpPushNotification::szTitle},
    {7, &SScpPushNotification::szContent},
};

}  // namespace VoScheme
