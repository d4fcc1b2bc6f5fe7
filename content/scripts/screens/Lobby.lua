-- Where the player stands between matches, with his hero on show.

local Chat = require("lobby/Chat")
local Heroes = require("lobby/Heroes")
local HeroShow = require("lobby/HeroShow")
local NewMatch = require("lobby/NewMatch")
local Records = require("lobby/Records")
local Screens = require("core/Screens")
local Session = require("online/Session")
local Settings = require("lobby/Settings")

local Lobby = {}

local function setUpHero(screen)
    local show = HeroShow.Open(screen, "Stage/Hero")
    local function step(places)
        local hero = Heroes.FromChosen(places)
        Heroes.Choose(hero)
        Heroes.FillCard(screen, "Card", hero)
        show:Show(hero.nID)
    end
    screen:OnClick("Stage/Previous", function() step(-1) end)
    screen:OnClick("Stage/Next", function() step(1) end)
    step(0)
end

local function setUpClosing(screen)
    for _, dialog in ipairs({"Setup", "Records", "Settings"}) do
        local function close() screen:Show(dialog, false) end
        screen:OnClick(dialog .. "/Message/Btn/Close", close)
        screen:On("Back", close)
        screen:On("WaitingForMatch", close)
    end
end

-- Nothing but the lobby needs a link that is down: a match online ends with it, and one against the computer goes on.
local function setUpLink(screen)
    local function show() screen:Show("Link", not Session.isOnline) end
    screen:On("LinkChanged", show)
    show()
end

-- exits.Play() is called when a match has been made, and exits.LogOut() when the player wants to.
function Lobby.Open(exits, whenShown)
    return Screens.Open("UILobby", function(screen)
        screen:SetText("User/Text", Session.name)
        setUpHero(screen)
        setUpClosing(screen)
        setUpLink(screen)
        Chat.SetUp(screen)
        NewMatch.SetUp(screen, exits.Play)
        Records.SetUp(screen, exits.Play)
        Settings.SetUp(screen, exits.LogOut)
        whenShown()
    end)
end

return Lobby
