-- What the player is told above all other screens: a box with bad news, and a banner while the link is down.

local Screens = require("core/Screens")
local Texts = require("core/Texts")

local Notice = {}

local screen
local textKey, isLinkDown

local function refresh()
    if not screen then return end
    screen:Show("Box", textKey ~= nil)
    screen:SetText("Box/Message/Text", textKey and Texts.Get(textKey) or "")
    screen:Show("Link", isLinkDown)
end

function Notice.Show(key)
    textKey = key
    refresh()
end

function Notice.Hide()
    Notice.Show(nil)
end

function Notice.FollowLink(scope)
    local function showLink(isOnline)
        isLinkDown = not isOnline
        refresh()
    end
    scope:On("LinkChanged", showLink)
    scope:On("OnNetBad", function() Notice.Show("ui_link_weak") end)
    scope:AtClose(function() showLink(true) end)
end

-- The screen stays for the rest of the run.
function Notice.Load()
    Screens.Open("UIMessages", function(loaded)
        screen = loaded
        screen:OnClick("Box/Message/Btn/Close", Notice.Hide)
        screen:On("ScreenMissing", function() Notice.Show("ui_screen_missing") end)
        screen:On("Frame", function()
            if textKey or isLinkDown then screen.object:MakeLastSibling() end
        end)
        refresh()
    end)
end

return Notice
