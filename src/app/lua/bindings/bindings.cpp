#include "app/lua/bindings/bindings.h"

namespace VoApp {

// Each stands in the file of this folder that is named like it.
void BindScene(Lua::Binder& binder);
void BindControls(Lua::Binder& binder);
void BindScreens(Lua::Binder& binder);

void BindEnumerations(Lua::Binder& binder);
void BindPlayRows(Lua::Binder& binder);
void BindLobbyRows(Lua::Binder& binder);
void BindMatchRecords(Lua::Binder& binder);
void BindEventRecords(Lua::Binder& binder);
void BindFacades(Lua::Binder& binder);
void BindWidgets(Lua::Binder& binder);
void BindEventDispatch(Lua::Binder& binder);
void BindScenery(Lua::Binder& binder);
void BindSDK(Lua::Binder& binder);

std::span<const BindAction> BindActions() {
    static constexpr BindAction actions[] = {
        BindScene,        BindControls, BindScreens,

        BindEnumerations, BindPlayRows, BindLobbyRows,     BindMatchRecords, BindEventRecords,
        BindFacades,      BindWidgets,  BindEventDispatch, BindScenery,      BindSDK,
    };
    return actions;
}

}  // namespace VoApp
