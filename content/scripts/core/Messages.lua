-- The messages that the scripts read and write; docs/protocol.md has their bodies. One that arrives is told as the
-- named event of its id's name, with a Reader:
--
--     scope:On("Clt_Cht_ChatMsg", function(body) local user, name = body:U32(), body:S8() end)

local Events = require("core/Events")

local Messages = {}

local headerSize = 4

local Reader = {}
Reader.__index = Reader

function Reader:Bytes(count)
    if self.next + count - 1 > #self.bytes then error(self.name .. " is too short") end
    self.next = self.next + count
    return self.bytes:sub(self.next - count, self.next - 1)
end

function Reader:Number(size)
    local bytes, number = self:Bytes(size), 0
    for index = size, 1, -1 do number = number * 256 + bytes:byte(index) end
    return number
end

function Reader:U8() return self:Number(1) end
function Reader:U16() return self:Number(2) end
function Reader:U32() return self:Number(4) end
function Reader:Bool() return self:U8() ~= 0 end
function Reader:S8() return self:Bytes(self:U8()) end
function Reader:S16() return self:Bytes(self:U16()) end

for name in pairs(VoNet.MSGID) do
    _G["Execute_" .. name] = function(bytes)
        local reader = setmetatable({name = name, bytes = bytes, next = headerSize + 1}, Reader)
        if not Events.Tell(name, reader) then printerror("Nobody waits for " .. name .. ", which a server has sent") end
    end
end

-- write() adds the body with NetUtil's Write functions. The id's name tells which link the message takes.
function Messages.Send(name, write)
    NetUtil.Clear()
    if write then write() end
    local server = name:match("^Clt_(%a+)_")
    local send = server == "L" and NetUtil.SendLoginMsg or server == "B" and NetUtil.SendBattleMsg or NetUtil.SendMsg
    send(VoNet.MSGID[name])
end

return Messages
