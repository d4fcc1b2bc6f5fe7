#pragma once

#include <string>
#include <vector>

#include "base/script_bridge.h"

namespace VoApp {

// The services of the device and the scene, which earlier rooms reach through VoHelper::mCommon.
class Common final : public VoBase::ICommon {
public:
    static Common& Instance();

    void OnVibrate() override {}  // the game doesn't vibrate
    void OnShowWayPoint(const VoBase::Vector3& start, const VoBase::Vector3& end) override;
    void OnHideWayPoint() override;
    void ShadowClose() override;

    // Through the Android activity, or by the window system where there is none.
    void CopyTextToClipboard(const std::string& text);
    void OpenPushNotification() {}  // the game has no way to the system's notification settings
};

namespace AndroidJavaHelp {

// Calls a method of the Android activity. Throws if there is no activity, or if the method fails.
void CallJavaFunc(const std::string& funcName, const std::vector<std::string>& args);

}  // namespace AndroidJavaHelp

}  // namespace VoApp
