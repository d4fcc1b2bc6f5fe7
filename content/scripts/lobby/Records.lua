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
    local records, awaitedID, isFetching = {}, nil, false

    local function fail()
        awaitedID = nil
        Notice.Show("ui_records_failed")
    end

    local function watch(id)
        Util.PlayCombatRecord(id)
        if Util.IsInDungeon() then play() else fail() end
    end

    local function fetch(id)
        if Util.IsCombatRecordFileExist(id) then return watch(id) end
        if not Session.isOnline then return fail() end
        awaitedID = id
        Util.PushCombatDatas(id)
    end

    -- Fetches the matches that aren't on this device yet, because the server will forget them.
    local function fetchRest()
        if isFetching or awaitedID then return end
        for _, record in ipairs(records) do
            if not Util.IsCombatRecordFileExist(record.DungeonID) then
                isFetching = true
                return Util.PushCombatDatas(record.DungeonID)
            end
        end
    end

    local function refresh()
        records = RecordList.Update()
        screen:Show("Records/Message/Text", #records == 0)
        list:RefreshCells(#records, true)
    end

    list.OnRefreshItem = function(row, index)
        local record = records[index + 1]
        fillRow(row, record)
        screen:OnClickOf(row, function() fetch(record.DungeonID) end)
    end
    screen:On("GetCombatRecordList", function()
        refresh()
        fetchRest()
    end)
    screen:On("PushCombatDataError", function()
        isFetching = false
        if awaitedID then fail() end
    end)
    screen:On("PushCombatDataEnd", function()
        isFetching = false
        local isAwaited = awaitedID and screen:Find("Records").active
        if isAwaited and Util.IsCombatRecordFileExist(awaitedID) then return watch(awaitedID) end
        fetchRest()
    end)
    screen:OnClick("OpenRecords", function()
        awaitedID = nil
        screen:Show("Records", true)
        refresh()
        Util.GetCombatRecordList()
    end)
    Util.GetCombatRecordList()
end

return Records
