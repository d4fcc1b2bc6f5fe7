-- The lobby's dialog of the player's online matches, the latest first. A click fetches one and plays it.

local Notice = require("screens/Notice")
local Players = require("match/Players")
local RecordList = require("lobby/RecordList")
local Session = require("online/Session")
local Texts = require("core/Texts")

local Records = {}

local function fillRow(row, record)
    local function setText(part, text) row:Find(part):Get("Text").text = text end
    local role = ScpUtil.GetRoleData(record.nHeroID)
    if role then Players.ShowFace(row:Find("Hero"), {role = role}) end
    row:Find("Won").active = record.bWinCamp
    row:Find("Lost").active = not record.bWinCamp
    setText("Score", record.nBlueScore .. " : " .. record.nRedScore)
    setText("Text", Texts.Get("scene_" .. record.nSceneID .. "_name") .. " · " .. Texts.Get("ui_setup_size", record.nVersusType))
    setText("Date", os.date(Texts.Get("ui_records_date"), record.nSaveTime))
end

function Records.SetUp(screen, play)
    local list = screen:Get("Records/Message/List", "KyScrollView")
    local records = {}
    local awaitedID, fetch

    local function fail()
        awaitedID = nil
        Notice.Show("ui_records_failed")
    end

    -- Returns false if the match isn't on this device. A file that can't be read is deleted, and so fetched anew.
    local function watch(id)
        if not Util.IsCombatRecordFileExist(id) then return false end
        Util.PlayCombatRecord(id)
        local isMade = Util.IsInDungeon()
        if isMade then play() else Util.DeleteLSFrameFiles(id .. ".cr") end
        return isMade
    end

    local function choose(record)
        -- Under other rules the same inputs make another match.
        if not Util.CheckVersion(record.nVersion) then return Notice.Show("ui_records_outdated") end
        if watch(record.DungeonID) then return end
        if not Session.isOnline then return fail() end
        awaitedID = record.DungeonID
        fetch(awaitedID)
    end

    local function refresh(isFromTop)
        records = RecordList.Update()
        screen:Show("Records/Message/Text", #records == 0)
        list:RefreshCells(#records, isFromTop)
    end

    list.OnRefreshItem = function(row, index)
        local record = records[#records - index]
        fillRow(row, record)
        screen:OnClickOf(row, function() choose(record) end)
    end
    screen:On("GetCombatRecordList", function() refresh(false) end)
    screen:On("RecordAnswered", function(id)
        local isAwaited = awaitedID and screen:Find("Records").active
        if isAwaited and not watch(awaitedID) and id == awaitedID then fail() end
    end)
    screen:OnClick("OpenRecords", function()
        awaitedID = nil
        screen:Show("Records", true)
        refresh(true)
        Util.GetCombatRecordList()
    end)
    fetch = RecordList.FetchFiles(screen)
end

return Records
