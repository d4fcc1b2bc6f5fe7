-- The bodies of the messages about online matches that the scripts write and read, as docs/protocol.md has them. Reading
-- one that is too short is an error.

local Messages = require("core/Messages")

local MatchMessages = {}

local wordCount = 18

-- Players meet if they ask for the same. The rules of a match have the team's size as their id.
function MatchMessages.SendSearch(teamSize, pitch)
    Messages.Send("Clt_W_RequestMatch", function()
        NetUtil.WriteByte(VoWorld.PlayModel.Quick)
        NetUtil.WriteByte(teamSize)
        NetUtil.WriteUint(teamSize)
        NetUtil.WriteUint(pitch)
        NetUtil.WriteUint(Application.versionNumber)
        NetUtil.WriteU8String(Util.mClientPublicKey)
    end)
end

function MatchMessages.SendHero(words, isFinal)
    Messages.Send("Clt_B_ChooseHero", function()
        NetUtil.WriteBool(isFinal)
        for _, word in ipairs(words) do NetUtil.WriteUint(word) end
    end)
end

-- Each list holds the arguments of Util's function of that name.
function MatchMessages.ReadInvitation(body)
    local invitation = {battleKey = body:S8()}
    invitation.OnMatchSuccess = {invitation.battleKey, body:S8(), body:S8(), body:U16()}
    invitation.SetMatchLS = {body:U32(), body:U32(), body:Bool()}
    invitation.CreateDungeon = {body:U8(), body:U8(), body:U32(), body:U32(), body:U32()}
    return invitation
end

local function readWords(body)
    local words = {}
    for index = 1, wordCount do words[index] = body:U32() end
    return words
end

function MatchMessages.ReadPlayers(body)
    local players = {}
    for index = 1, body:U8() do
        local player = VoNet.SMatchHero()
        player.nUserID, player.szName, player.nHeadID, player.nCamp = body:U32(), body:S8(), body:U32(), body:U32()
        player.bAI, player.bIsReady, player.nProgress = body:Bool(), body:Bool(), body:U8()
        player:SetHeroInfo(readWords(body))
        players[index] = player
    end
    return players
end

function MatchMessages.ReadHero(body)
    local userID, isFinal = body:U32(), body:Bool()
    return {userID = userID, isFinal = isFinal, words = readWords(body)}
end

return MatchMessages
