-- Opens and closes screens. A screen is a template with a row in the resource table. While it is open it is also a scope
-- of Events, so all that it listens to ends with it.

local Events = require("core/Events")

local Screens = {}

local clickSound = 50 -- a row of Audio.csv
-- A screen loads within a few frames, and nobody tells of one that can't be loaded.
local patienceSeconds = 10
local resourceIDs = { -- rows of ResLoad.csv
    UILogin = 80005,
    UILobby = 80010,
    UIHeroChoice = 80011,
    UIMessages = 80012,
    UIHud = 80021,
    UIMatchLoading = 80022,
    UIMatchResult = 80023,
}

local Screen = setmetatable({}, getmetatable(Events.Scope()))
Screen.__index = Screen

function Screen:Find(path)
    return self.object:Find(path) or error(self.name .. " has no " .. path, 2)
end

function Screen:Get(path, component)
    return self:Find(path):Get(component) or error(self.name .. " has no " .. component .. " at " .. path, 2)
end

function Screen:Show(path, isShown)
    self:Find(path).active = isShown
end

function Screen:SetText(path, text)
    self:Get(path, "Text").text = text
end

function Screen:OnClickOf(object, call)
    object:Get("Button"):OnClick(function()
        Util.PlayUIAudio(clickSound)
        call()
    end)
end

function Screen:OnClick(path, call)
    self:OnClickOf(self:Find(path), call)
end

-- Sets up a KyOnOffBtn. call(isOn) is called whenever the player turns it.
function Screen:OnSwitch(path, title, isOn, call)
    self:Get(path, "KyOnOffBtn"):Init(title, isOn, function(isNowOn)
        Util.PlayUIAudio(clickSound)
        call(isNowOn)
    end)
end

-- Returns the screen at once, and calls whenShown(screen) when it has loaded, unless it is closed before that. One that
-- doesn't load is told as "ScreenMissing".
function Screens.Open(name, whenShown)
    local resourceID = resourceIDs[name] or error("Screens.lua has no resource id for " .. name, 2)
    local screen = setmetatable(Events.Scope(), Screen)
    screen.name = name
    screen:AtClose(function() UILoadManager.Instance:UnloadUI(name) end)
    screen:OnBus(VoEventID.Resource, VoEventType.UILoadDone, function(loaded)
        -- A screen that is closed and opened again at once also hears the event of its first opening.
        if loaded.szUIName ~= name or not loaded.uiObj or screen.object then return end
        screen.object = loaded.uiObj
        screen.object:SetParent(Scene.Find("UIRoot"))
        screen.object.localPosition = Vector3()
        screen.object.rectangle:FillParent()
        whenShown(screen)
    end)
    screen:After(patienceSeconds, function()
        if not screen.object then Events.Tell("ScreenMissing") end
    end)
    UILoadManager.Instance:LoadUI(name, resourceID)
    return screen
end

return Screens
