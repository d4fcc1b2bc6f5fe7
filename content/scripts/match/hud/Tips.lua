-- What the screen says about the game: the tips of CombatTips.csv, and two large banners. Each place shows one text at a
-- time, which gives way only to one that matters at least as much.

local Players = require("match/Players")
local Texts = require("core/Texts")

local Tips = {}

local atOwnHero = 3 -- a tip's nDisplayType

-- Returns show(text, seconds, priority), which tells whether the text is shown.
local function newPlace(screen, path, labelPath)
    local object = screen:Find(path)
    local secondsLeft, priority = 0, 0
    screen:On("Frame", function()
        if secondsLeft <= 0 then return end
        secondsLeft = secondsLeft - Time.deltaTime
        object.active = secondsLeft > 0
    end)
    return function(text, seconds, newPriority)
        if secondsLeft > 0 and newPriority < priority then return false end
        secondsLeft, priority = seconds, newPriority
        screen:SetText(labelPath or path, text)
        object.active = false -- so that it pops up anew
        object.active = true
        return true
    end
end

local function newBanner(screen, path)
    local show = newPlace(screen, path, path .. "/Text")
    return function(text, seconds, detail)
        screen:SetText(path .. "/Detail", detail or "")
        return show(text, seconds, 0)
    end
end

-- Returns a table with Banner and LowBanner, which take a text and its seconds. The low one is for when the camera shows
-- heroes from near by.
function Tips.Start(screen, players)
    local showOnTop, showBelow = newPlace(screen, "TopTip"), newPlace(screen, "OwnTip")
    local banners = {Banner = newBanner(screen, "Banner"), LowBanner = newBanner(screen, "LowBanner")}

    local function show(tip, event)
        -- A text with the event's value in it is no key.
        local text = tip.sContext:match("^[%w_]+$") and Texts.Get(tip.sContext) or tip.sContext
        if event.mType == EStatisticsType.Score then
            local scorer = event.mFrom and Players.Find(players, event.mFrom.nUserID)
            return banners.LowBanner(text, tip.nLife, scorer and scorer.name)
        end
        return (tip.nDisplayType == atOwnHero and showBelow or showOnTop)(text, tip.nLife, tip.nPriority)
    end

    screen:OnBus(VoEventID.Combat, VoEventType.StatisticsEvent, function(event)
        -- That a whole team is knocked out is told once for the team, and then counted for each of its heroes.
        if event.mType == EStatisticsType.Aced and not event.mIsTeam then return end
        for _, tip in ipairs(ScpUtil.GetCombatTipsScp(event) or {}) do
            if show(tip, event) and tip.nAudioResID ~= 0 then Util.TipsAudioPlay(tip.nAudioResID) end
        end
    end)
    screen:On("OnShowSkillConditionMsg", function(key) showBelow(Texts.Get(key), 2, math.huge) end)
    return banners
end

return Tips
