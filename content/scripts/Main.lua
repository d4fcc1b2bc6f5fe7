-- The client runs this chunk and then calls Main. Modules can be required only until Main returns.

local Events = require("core/Events")
require("core/ClientCalls")
require("lobby/HeroShow")
local Game = require("Game")
local Notice = require("screens/Notice")
local Settings = require("lobby/Settings")

function Main()
    Events.Once(VoEventID.Scp, VoEventType.VersionLoadDone, function()
        Game.Start(function()
            -- Only after this does the client step its resources, links and sounds.
            Util.FireExecute(VoEventID.Resource, VoEventType.UILoginLoadDone, 0)
        end)
    end)
end

function Update()
    Events.Tell("Frame")
    -- Both keys close the log or the box with bad news. If neither is open, screens hear "Back" or "Return".
    if Input.KeyWentDown("Escape") and not (Settings.HideLog() or Notice.Hide()) then Events.Tell("Back") end
    if Input.KeyWentDown("Return") and not (Settings.HideLog() or Notice.TakeReturn()) then Events.Tell("Return") end
end

function UIRefresh(name, payload)
    Events.Tell(name, payload)
end
