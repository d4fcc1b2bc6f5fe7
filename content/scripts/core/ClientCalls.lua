-- The global functions that the client calls. Each passes its arguments on as the named event of its own name.

local Events = require("core/Events")

local names = {
    "OnApplicationQuit", "OnApplicationPause", "OnNetBad", "OnSDKLogoutSuccess",
    "OnClt_G_Login", "OnClt_G_Relogin", "OnClt_A_Logout", "OnEnterMainUI",

    "CreateDungeonGuideDone", "OnCreateLocalDungeon", "OnCombatStateEnter", "OnCombatStateExit",
    "OnChangeCameraToPreview", "OnCameraChangeToCelebrate", "OnChangeCameraToMVP", "OnCombatMVPSlow",
    "OnBlindScreen", "OnShowSkillConditionMsg",

    "PushCombatDataEnd", "PushCombatDataError", "PushPublicVideoDataEnd", "PushPublicVideoDataError",
    "PublicVideoNewMessge",
}
for _, module in ipairs({"Login", "Buddy", "Team", "Chat", "Item", "Hero", "Room"}) do
    names[#names + 1] = "LuaClient" .. module .. "Init"
    names[#names + 1] = "LuaClient" .. module .. "Clean"
end
for _, name in ipairs(names) do
    _G[name] = function(...) Events.Tell(name, ...) end
end

-- A network match asks which prize box the player earns. The servers keep no prizes, so the answers never change.
function LuaClientLogin_CombatGetBoxItemList() return "" end
for _, question in ipairs({"LoopRowFlag", "CurRowFlag", "ColIndex", "LoopIndex"}) do
    _G["LuaClientLogin_CombatGetBox" .. question] = function() return "0" end
end
