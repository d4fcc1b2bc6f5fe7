-- The player's latest online matches. The server forgets them some day, but a match whose file lies on this device can
-- still be watched. So the list is also kept in one of the player's own files, with a line of numbers for each match.

local Session = require("online/Session")

local RecordList = {}

local kind = KyFileHelper.KyFileType.CombatRecord
local fields = {"nVersion", "nSceneID", "nVersusType", "nSaveTime", "nHeroID", "nBlueScore", "nRedScore"}

-- Servers that were started anew may have given the user's id to somebody else, so his file also bears his name.
local function mark() return Util.GetMd5Lower(Session.name) end

local function entryOf(video)
    local entry = {DungeonID = video.DungeonID, bWinCamp = video.bWinCamp, nHeroID = 0}
    for _, player in ipairs(video.Users) do
        if player.nUserID == Session.userID then entry.nHeroID = player:GetHeroID() end
    end
    for _, field in ipairs(fields) do entry[field] = entry[field] or video[field] end
    return entry
end

local function lineOf(entry)
    local words = {entry.DungeonID, entry.bWinCamp and 1 or 0}
    for _, field in ipairs(fields) do words[#words + 1] = entry[field] end
    return table.concat(words, " ")
end

-- Nothing for a line that is spoilt.
local function readLine(line)
    local words = {}
    for word in line:gmatch("%d+") do words[#words + 1] = word end
    if #words ~= 2 + #fields then return end
    local entry = {DungeonID = words[1], bWinCamp = words[2] == "1"}
    for index, field in ipairs(fields) do entry[field] = tonumber(words[2 + index]) end
    return entry
end

-- Returns the matches that can be watched, the latest last. Their fields have the names that the server's list has.
function RecordList.Update()
    local before = Util.LoadFile(kind, mark()) or ""
    local entries, listed = {}, {}
    for _, video in ipairs(Util.GetCombatVideoAry()) do
        listed[video.DungeonID] = true
        entries[#entries + 1] = entryOf(video)
    end
    for line in before:gmatch("[^\n]+") do
        local entry = readLine(line)
        if entry and not listed[entry.DungeonID] and Util.IsCombatRecordFileExist(entry.DungeonID) then
            entries[#entries + 1] = entry
        end
    end
    table.sort(entries, function(a, b) return a.nSaveTime < b.nSaveTime end)
    while #entries > ScpUtil.GetScpClient().nSavaCombatRecordCount do
        Util.DeleteLSFrameFiles(table.remove(entries, 1).DungeonID .. ".cr")
    end

    local lines = {}
    for index, entry in ipairs(entries) do lines[index] = lineOf(entry) end
    local after = table.concat(lines, "\n")
    if after ~= before then Util.SavaFile(after, kind, mark()) end
    return entries
end

-- Asks the server for its list, and fetches what isn't on this device yet, one match after another. A failure ends it
-- until the next call.
function RecordList.FetchFiles(scope)
    local isFetching = false
    local function fetchNext()
        if isFetching then return end
        for _, entry in ipairs(RecordList.Update()) do
            if not Util.IsCombatRecordFileExist(entry.DungeonID) then
                isFetching = true
                return Util.PushCombatDatas(entry.DungeonID)
            end
        end
    end
    scope:On("GetCombatRecordList", fetchNext)
    scope:On("PushCombatDataEnd", function()
        isFetching = false
        fetchNext()
    end)
    Util.GetCombatRecordList()
end

return RecordList
