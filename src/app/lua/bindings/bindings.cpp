#include "app/lua/bindings/bindings.h"

namespace VoApp {

std::span<const BindAction> BindActions() {
    // clang-format off
    static constexpr BindAction actions[] = {
        BindScene,
        BindEventRecords,
        BindControls,
        BindScreens,
        BindSmallWidgets,
        BindLists,
        BindTweens,
        BindEnumerations,
        BindPlayRows,
        BindLobbyRows,
        BindMatchRecords,
        BindFacades,
        BindWidgets,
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
