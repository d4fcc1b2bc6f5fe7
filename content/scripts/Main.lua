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
    -- The Escape key closes what is on top. Screens hear of it as "Back".
    if Input.KeyWentDown("Escape") and not (Settings.HideLog() or Notice.Hide()) then Events.Tell("Back") end
end

function UIRefresh(name, payload)
    Events.Tell(name, payload)
end
