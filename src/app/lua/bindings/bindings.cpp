/*
 * Keeps the binding functions in one static table and returns a view of it, which stays valid
 * after the call because a static array outlives the function that holds it.
 */
#include "app/lua/bindings/bindings.h"

namespace VoApp {

std::span<const BindAction> BindActions() {
    // clang-format off
    static constexpr BindAction actions[] = {
        BindScene,
        BindEventRecords,
        BindControls,
        BindScreens,
        BindWidgets,
        BindLists,
        BindTweens,
        BindEnumerations,
        BindPlayRows,
        BindLobbyRows,
        BindMatchRecords,
        BindFacades,
        BindHud,
        BindEventDispatch,
        BindScenery,
        BindCameras,
        BindShows,
        BindSDK,
    };
    // clang-format on
    return actions;
}

}  // namespace VoApp
