-- The lobby's dialog of settings. The client stores each one as it changes.

local Texts = require("core/Texts")

local Settings = {}

local frameRateKey = "GameFrameRate"

local function setUpVolume(screen, name, volume, setVolume)
    local slider = screen:Get("Settings/Message/" .. name .. "/Slider", "Slider")
    slider.value = volume
    slider:OnChanged(setVolume)
end

-- Returns whether there was a log to close. It lies above all screens, and has a button of its own that closes it.
function Settings.HideLog()
    local wasShown = Scene.Find("ShowLog") ~= nil
    Util.ShowDebugLog(false)
    return wasShown
end

function Settings.SetUp(screen, logOut)
    setUpVolume(screen, "Music", Util.GetMusiceAudioVolume(), Util.SetMusiceAudioVolume)
    setUpVolume(screen, "Sounds", Util.GetSoundAudioVolume(), Util.SetSoundAudioVolume)
    screen:OnSwitch("Settings/Message/Effects", Texts.Get("ui_settings_effects"), Util.FXQualityGood,
        function(isRich) Util.FXQualityGood = isRich end)
    screen:OnSwitch("Settings/Message/FrameRate", Texts.Get("ui_settings_frame_rate"), Util.GetData(frameRateKey) == "1",
        function(isHigh)
            Util.SavaData(frameRateKey, isHigh and "1" or "0")
            Util.SetGameFrameRate()
        end)
    screen:OnClick("Settings/Message/Btn/Log", function() Util.ShowDebugLog(true) end)
    screen:AtClose(Settings.HideLog)
    screen:OnClick("Settings/Message/Btn/LogOut", function() logOut() end)
    screen:OnClick("OpenSettings", function() screen:Show("Settings", true) end)
end

return Settings
