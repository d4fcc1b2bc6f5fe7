#pragma once

#include <span>

#include "app/lua/binder.h"

namespace VoApp {

using BindAction = void (*)(Lua::Binder& binder);

// All that the scripts can reach, in the order of binding: a base class comes before those derived from it.
std::span<const BindAction> BindActions();

// Each stands in the file of this folder that is named like it.
void BindScene(Lua::Binder& binder);
void BindEventRecords(Lua::Binder& binder);
void BindControls(Lua::Binder& binder);
void BindScreens(Lua::Binder& binder);
void BindWidgets(Lua::Binder& binder);
void BindLists(Lua::Binder& binder);
void BindTweens(Lua::Binder& binder);
void BindEnumerations(Lua::Binder& binder);
void BindPlayRows(Lua::Binder& binder);
void BindLobbyRows(Lua::Binder& binder);
void BindMatchRecords(Lua::Binder& binder);
void BindFacades(Lua::Binder& binder);
void BindHud(Lua::Binder& binder);
void BindEventDispatch(Lua::Binder& binder);
void BindScenery(Lua::Binder& binder);
void BindCameras(Lua::Binder& binder);
void BindShows(Lua::Binder& binder);
void BindSDK(Lua::Binder& binder);

}  // namespace VoApp
