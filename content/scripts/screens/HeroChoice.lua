-- Before an online match each player turns a wheel to his hero, and sees whom the others take.

local Heroes = require("lobby/Heroes")
local HeroShow = require("lobby/HeroShow")
local MatchMessages = require("online/MatchMessages")
local OnlineMatch = require("online/OnlineMatch")
local Players = require("match/Players")
local Screens = require("core/Screens")
local Session = require("online/Session")
local Texts = require("core/Texts")

local HeroChoice = {}

-- The wheel stops when its first or last row reaches the edge of its window. Empty rows let every hero reach the middle.
local emptyRows = 3
local placesAbove = 2 -- heroes above the player's own at the start
local turnSpeed = 5
local mostPerSide = 3

local function setUpWheel(screen, choose)
    local wheel = screen:Get("Wheel", "KyScrollRound")
    local heroes, ownRow = {}, emptyRows + placesAbove
    for place = 0, Heroes.Count() - 1 do heroes[emptyRows + place] = Heroes.FromChosen(place - placesAbove) end

    local function turnTo(row)
        local item = screen.object:Find("Wheel/Offset/Content/" .. row)
        if item then wheel:OnCenter(item, turnSpeed) end
    end
    local function take(row)
        if heroes[row] and row ~= ownRow and choose(heroes[row]) then ownRow = row end
        wheel:OnRefresh()
    end

    wheel.OnRefreshItem = function(item, row)
        item:Find("Hero").active = heroes[row] ~= nil
        item:Find("Chosen").active = row == ownRow
        if not heroes[row] then return end
        Players.ShowFace(item:Find("Hero"), {role = heroes[row]})
        screen:OnClickOf(item:Find("Hero"), function()
            take(row)
            turnTo(ownRow)
        end)
    end
    wheel.OnCenterItem = function(_, row)
        take(row)
        if row ~= ownRow then turnTo(ownRow) end
    end
    wheel.Total = Heroes.Count() + 2 * emptyRows
    turnTo(ownRow)
end

local function showSeat(seat, player, side)
    seat.active = player ~= nil
    if not player then return end
    local role = player.nHeroID ~= 0 and ScpUtil.GetRoleData(player.nHeroID)
    seat:Find("Text"):Get("Text").text = player.szName
    seat:Find("Mark").active = player.bIsReady
    seat:Find("Hero/Picture").active = role and true or false
    if role then Players.ShowFace(seat:Find("Hero"), {role = role, side = side}) end
end

local function showTeams(screen)
    local own = Util.GetMatchPlayer(Session.userID)
    local sides = {Ours = {}, Theirs = {}}
    for _, player in ipairs(Util.GetAllMatchPlayer()) do
        table.insert(own and player.nCamp == own.nCamp and sides.Ours or sides.Theirs, player)
    end
    for side, players in pairs(sides) do
        for place = 1, mostPerSide do showSeat(screen:Find("Teams/" .. side .. place), players[place], side) end
    end
end

function HeroChoice.Open(choice, whenShown)
    return Screens.Open("UIHeroChoice", function(screen)
        local show, readyButton = HeroShow.Open(screen, "Stage/Hero"), screen:Get("Ready", "Button")

        -- Returns false once the player has said that he is ready.
        local function choose(hero)
            if not readyButton.usable then return false end
            Heroes.Choose(hero)
            Heroes.FillCard(screen, "Card", hero)
            show:Show(hero.nID)
            MatchMessages.SendHero(Heroes.Words(hero), false)
            return true
        end

        choose(Heroes.Chosen())
        setUpWheel(screen, choose)
        showTeams(screen)
        screen:On("MatchPlayers", function() showTeams(screen) end)
        screen:OnClick("Ready", function()
            readyButton.usable = false
            screen:SetText("Ready/Text", Texts.Get("ui_choice_waiting"))
            MatchMessages.SendHero(Heroes.Words(Heroes.Chosen()), true)
        end)
        screen:OnClick("Leave", OnlineMatch.Leave)
        screen:On("Back", OnlineMatch.Leave)
        screen:On("Frame", function()
            local secondsLeft = choice.nStartTime + choice.nTimeLength - Util.mCurBattleServerTime
            screen:SetText("Heading/Time", tostring(math.max(0, math.min(secondsLeft, choice.nTimeLength))))
        end)
        whenShown()
    end)
end

return HeroChoice
