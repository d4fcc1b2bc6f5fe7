-- The box that tells the player bad news, above all other screens.

local Screens = require("core/Screens")
local Texts = require("core/Texts")

local Notice = {}

local screen, textKey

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

function Notice.IsShown()
    return textKey ~= nil
end

-- Returns whether there was a box to close.
function Notice.Hide()
    local wasShown = Notice.IsShown()
    Notice.Show(nil)
    return wasShown
end

function Notice.FollowLink(scope)
    scope:On("OnNetBad", function() Notice.Show("ui_link_weak") end)
end

-- The screen stays for the rest of the run.
function Notice.Load()
    Screens.Open("UIMessages", function(loaded)
        screen = loaded
        screen:OnClick("Box/Message/Btn/Close", Notice.Hide)
        screen:On("ScreenMissing", function() Notice.Show("ui_screen_missing") end)
        screen:On("Frame", function()
            if textKey then screen.object:MakeLastSibling() end
        end)
        refresh()
    end)
end

return Notice
