-- News for the scripts comes in two kinds: the events of the client's bus, and named ones. Named are "Frame", the events
-- of UIRefresh, the functions of ClientCalls, and whatever scripts tell each other.
--
-- Whoever listens only for a while, as a screen does, makes a scope and closes it.

local Events = {}

local listeners = {} -- by name; a list is replaced and never changed, because Tell may be walking it

-- Returns whether anybody has heard it.
function Events.Tell(name, ...)
    local isHeard = false
    for _, listener in ipairs(listeners[name] or {}) do
        if listener.call then
            isHeard = true
            listener.call(...)
        end
    end
    return isHeard
end

local function keepListeners(name, added)
    local kept = {}
    for _, listener in ipairs(listeners[name] or {}) do
        if listener.call then kept[#kept + 1] = listener end
    end
    kept[#kept + 1] = added
    listeners[name] = kept
end

-- call(payload, source) is called for the first such event only.
function Events.Once(group, kind, call)
    return Util.AddEvent(group, kind, 0, function(_, _, source, payload)
        call(payload, source)
        return false
    end)
end

local Scope = {}
Scope.__index = Scope

function Events.Scope()
    return setmetatable({endings = {}}, Scope)
end

-- ending() is called when the scope closes.
function Scope:AtClose(ending)
    self.endings[#self.endings + 1] = ending
end

function Scope:On(name, call)
    local listener = {call = call}
    keepListeners(name, listener)
    self:AtClose(function()
        listener.call = nil
        keepListeners(name)
    end)
end

-- call(payload, source) is called for that event of the bus. Without a `source` it hears all, but is told the source 0.
function Scope:OnBus(group, kind, call, source)
    local dispatcher = Util.AddEvent(group, kind, source or 0, function(_, _, from, payload)
        call(payload, from)
        return true
    end)
    self:AtClose(function() dispatcher:Release() end)
end

function Scope:After(seconds, call)
    local timer = Timer.After(seconds, call)
    self:AtClose(function() Timer.Cancel(timer) end)
end

-- Ends all that was begun through the scope, the last first. It can be used again.
function Scope:Close()
    local endings = self.endings
    self.endings = {}
    for index = #endings, 1, -1 do endings[index]() end
end

return Events
