-- The player's latest online matches. The server forgets them some day, but a match whose file lies on this device can
-- still be watched. So the list is also kept in one of the player's own files, with a line of numbers for each match.

local Events = require("core/Events")
local Session = require("online/Session")

local RecordList = {}

local kind = KyFileHelper.KyFileType.CombatRecord
local fields = {"nVersion", "nSceneID", "nVersusType", "nSaveTime", "nHeroID", "nBlueScore", "nRedScore"}
local patienceSeconds = 30 -- for the data of one match

-- A match's data may not come because the link has failed, or because the server has only a part of them. So they are
-- fetched by themselves in this many stays in the lobby, and then no more until the next login.
local mostTries = 3
local tries, login = {}, nil -- by the match's id; the login's token

-- Another server may have given the user's id to somebody else, so his file also bears his name.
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

-- Nothing for a line that is spoilt. The match's id has 64 bits, and the other numbers have 32.
local function readLine(line)
    local words = {}
    for word in line:gmatch("%d+") do words[#words + 1] = word end
    if #words ~= 2 + #fields or not pcall(Util.IsCombatRecordFileExist, words[1]) then return end
    local entry = {DungeonID = words[1], bWinCamp = words[2] == "1"}
    for index, field in ipairs(fields) do
        entry[field] = tonumber(words[2 + index])
        if entry[field] >= 2 ^ 32 then return end
    end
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
    -- The latest matches stay. A file gives way only to later files, for the server may also list matches whose data
    -- never come.
    local mostCount, laterFiles = ScpUtil.GetScpClient().nSavaCombatRecordCount, 0
    for index = #entries, 1, -1 do
        local id = entries[index].DungeonID
        local isHere = Util.IsCombatRecordFileExist(id)
        if (isHere and laterFiles or #entries - index) >= mostCount then
            table.remove(entries, index)
            Util.DeleteLSFrameFiles(id .. ".cr")
        end
        if isHere then laterFiles = laterFiles + 1 end
    end

    local lines = {}
    for index, entry in ipairs(entries) do lines[index] = lineOf(entry) end
    local after = table.concat(lines, "\n")
    if after ~= before then Util.SavaFile(after, kind, mark()) end
    return entries
end

-- On a bad link the client refuses these requests, and tells the player so.
local function isLinkGood()
    return Session.isOnline and Util.GetNetRtt(false) <= ScpUtil.GetScpClient().NetRttBad
end

-- Asks the server for its list, and fetches what isn't on this device yet, one match after another, for as long as the
-- link is good. Returns the function that fetches the match of an id at once. Each that has come or failed is told as
-- "RecordAnswered" with its id.
function RecordList.FetchFiles(scope)
    local asked, tried = {}, {} -- the answers don't name the match, but keep the order in which it was asked for
    if login ~= Session.token then tries, login = {}, Session.token end

    local function endRequest(number)
        local request = table.remove(asked, number)
        Events.Tell("RecordAnswered", request and request.id)
    end
    local function fetch(id)
        if isLinkGood() then
            local request = {id = id}
            asked[#asked + 1] = request
            scope:After(patienceSeconds, function()
                if asked[1] == request then endRequest(1) end
            end)
        end
        Util.PushCombatDatas(id)
    end
    local function fetchNext()
        if #asked > 0 or not isLinkGood() then return end
        for _, entry in ipairs(RecordList.Update()) do
            local id = entry.DungeonID
            local try = (tries[id] or 0) + 1
            if not tried[id] and try <= mostTries and not Util.IsCombatRecordFileExist(id) then
                tried[id], tries[id] = true, try
                return fetch(id)
            end
        end
    end

    scope:On("GetCombatRecordList", fetchNext)
    scope:On("RecordAnswered", fetchNext)
    scope:On("PushCombatDataEnd", function()
        -- Data that come after the wait for them has ended belong to none of these.
        for number, request in ipairs(asked) do
            if Util.IsCombatRecordFileExist(request.id) then return endRequest(number) end
        end
    end)
    scope:On("PushCombatDataError", function() endRequest(1) end)
    if isLinkGood() then Util.GetCombatRecordList() end
    return fetch
end

return RecordList
