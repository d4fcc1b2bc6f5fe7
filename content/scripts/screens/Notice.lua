-- The box that tells the player bad news, above all other screens.

local Screens = require("core/Screens")
local Texts = require("core/Texts")

local Notice = {}

local screen, textKey
local graceSeconds = 0 -- a Return within them was meant for what the box has just covered

local function refresh()
    if not screen then return end
    screen:Show("Box", textKey ~= nil)
    screen:SetText("Box/Message/Text", textKey and Texts.Get(textKey) or "")
    -- So that nobody types into a field behind the box.
    if textKey then screen:Get("Box/Message/Btn/Close", "Button"):Select() end
end

function Notice.Show(key)
    textKey, graceSeconds = key, 0.5
    refresh()
end

-- Returns whether there was a box to close.
function Notice.Hide()
    local wasShown = textKey ~= nil
    Notice.Show(nil)
    return wasShown
end

-- Returns whether there was a box, which then closes unless it has only just come.
function Notice.TakeReturn()
    return textKey and graceSeconds > 0 or Notice.Hide()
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
            if not textKey then return end
            screen.object:MakeLastSibling()
            -- The frame that opens the box can be long, and shows it only at its end.
            graceSeconds = graceSeconds - math.min(Time.unscaledDeltaTime, 0.1)
        end)
        refresh()
    end)
end

return Notice
