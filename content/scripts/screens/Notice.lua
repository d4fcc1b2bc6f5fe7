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
    -- So that nobody types into a field behind the box.
    if textKey then screen:Get("Box/Message/Btn/Close", "Button"):Select() end
end

function Notice.Show(key)
    textKey = key
    refresh()
end

-- Returns whether there was a box to close.
function Notice.Hide()
    local wasShown = textKey ~= nil
    Notice.Show(nil)
    return wasShown
end

function Notice.FollowLink(scope)
    local function showLink(isOnline) isLinkDown = not isOnline end
    scope:On("LinkChanged", showLink)
    scope:On("OnNetBad", function() Notice.Show("ui_link_weak") end)
    scope:AtClose(function() showLink(true) end)
end

-- The screen stays for the rest of the run.
function Notice.Load()
    Screens.Open("UIMessages", function(loaded)
        screen = loaded
        screen:OnClick("Box/Message/Btn/Close", Notice.Hide)
        screen:On("Frame", function()
            -- A match that runs without a link needs none.
            screen:Show("Link", isLinkDown and not Util.IsInDungeon())
            if textKey or isLinkDown then screen.object:MakeLastSibling() end
        end)
        refresh()
    end)
end

return Notice
