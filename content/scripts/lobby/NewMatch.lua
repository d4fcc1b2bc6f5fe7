-- The lobby's ways into a match: at once, the tutorial, and the dialog that sets up a practice or an online match.

local Heroes = require("lobby/Heroes")
local Notice = require("screens/Notice")
local OnlineMatch = require("online/OnlineMatch")
local Session = require("online/Session")
local Texts = require("core/Texts")

local NewMatch = {}

local usual = {Size = 3, Pitch = 1}
local chosen = {Size = usual.Size, Pitch = usual.Pitch}
local headIcon = 1

-- The rules of a match have the team's size as their id.
local function makePractice(setup)
    local words = Heroes.Words(Heroes.Chosen())
    local heroID = table.remove(words, 1)
    for _, node in ipairs(ScpUtil.GetLocalDungeonSceneNodes()) do
        if node.nGamePlayID == setup.Size and node.nSceneID == setup.Pitch then
            Util.CreateLocalDungeonWithHero(heroID, headIcon, VoWorld.PlayModel.Local, setup.Size, words, nil, false, node)
        end
    end
end

-- `kind` names both a row of tabs and the field of `chosen` that it sets.
local function setUpTabs(screen, kind, titleOf)
    local function path(number) return "Setup/Message/" .. kind .. "/" .. number end
    local count = screen:Find("Setup/Message/" .. kind).childCount
    local function select(selected)
        chosen[kind] = selected
        for number = 1, count do screen:Show(path(number) .. "/Chosen", number == selected) end
        screen:SetText("Setup/Message/Text", Texts.Get("scene_" .. chosen.Pitch .. "_desc"))
    end
    for number = 1, count do
        screen:SetText(path(number) .. "/Text", titleOf(number))
        screen:OnClick(path(number), function() select(number) end)
    end
    select(chosen[kind])
end

-- The dialog of a player who waits for an online match.
local function setUpWaiting(screen)
    local function showText()
        screen:Show("Search", OnlineMatch.waitingText ~= nil)
        screen:SetText("Search/Message/Text", OnlineMatch.waitingText or "")
    end
    local function cancel()
        if OnlineMatch.waitingText then OnlineMatch.Leave() end
    end
    screen:On("WaitingForMatch", showText)
    screen:On("Back", cancel)
    screen:OnClick("Search/Message/Btn/Cancel", cancel)
    showText()
end

function NewMatch.SetUp(screen, play)
    local function search()
        screen:Show("Setup", false)
        if Session.isOnline then OnlineMatch.Search(chosen.Size, chosen.Pitch) end
    end
    -- There is no match if its pitch or its rules aren't finished.
    local function playIfMade()
        if Util.IsInDungeon() then play() else Notice.Show("ui_setup_refused") end
    end
    local function practise(setup)
        makePractice(setup)
        playIfMade()
    end
    local function offerSetup(button, titleKey, startKey, start)
        screen:OnClick(button, function()
            screen:SetText("Setup/Message/Title", Texts.Get(titleKey))
            screen:SetText("Setup/Message/Btn/Start/Text", Texts.Get(startKey))
            screen:OnClick("Setup/Message/Btn/Start", start)
            screen:Show("Setup", true)
        end)
    end
    local function showLink() screen:Get("Menu/Online", "Button").usable = Session.isOnline end

    setUpWaiting(screen)
    setUpTabs(screen, "Size", function(size) return Texts.Get("ui_setup_size", size) end)
    setUpTabs(screen, "Pitch", function(pitch) return Texts.Get("scene_" .. pitch .. "_name") end)
    offerSetup("Menu/Practice", "ui_lobby_practice", "ui_setup_start", function() practise(chosen) end)
    offerSetup("Menu/Online", "ui_lobby_online", "ui_setup_search", search)
    screen:OnClick("Menu/Play", function() practise(usual) end)
    screen:OnClick("Menu/Tutorial", function()
        Util.CreateGuideDungeon()
        playIfMade()
    end)
    screen:On("LinkChanged", showLink)
    showLink()
end

return NewMatch
