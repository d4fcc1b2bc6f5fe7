-- The players of the running match, as its screens show them. A player's id is also that of his hero on the pitch.

local Players = {}

local portraits = 80003

-- Each has id, name, role (his hero's row), isLocal, and side: "Ours" or "Theirs". Ours come first.
function Players.List()
    local localID = VoWorld.PlayerControl.Instance.mLocalID
    local all = Util.GetAllMatchPlayer()
    local ourCamp = (Util.GetMatchPlayer(localID) or all[1]).nCamp
    local players, ourCount = {}, 0
    for _, entry in ipairs(all) do
        local role = ScpUtil.GetRoleData(entry.nHeroID)
        local isOurs = entry.nCamp == ourCamp
        if isOurs then ourCount = ourCount + 1 end
        table.insert(players, isOurs and ourCount or #players + 1, {
            id = entry.nUserID,
            name = entry.szName ~= "" and entry.szName or role.szName,
            role = role,
            isLocal = entry.nUserID == localID,
            side = isOurs and "Ours" or "Theirs",
        })
    end
    return players
end

function Players.Find(players, id)
    for _, player in ipairs(players) do
        if player.id == id then return player end
    end
end

-- Returns an active copy of the hidden `original`, as the last of its siblings and named by the id.
function Players.CopyFor(id, original)
    local copy = Scene.Copy(original, original.parent)
    copy.name = tostring(id)
    copy.active = true
    return copy
end

-- `face` is built on the template HeroFace. The hero wears red if the player's side is "Theirs".
function Players.ShowFace(face, player)
    local icon = player.role.szIcon .. (player.side == "Theirs" and "_enemy" or "")
    face:Find("Picture"):Get("KyItemIconMono"):SetIconWith(icon, portraits)
end

return Players
