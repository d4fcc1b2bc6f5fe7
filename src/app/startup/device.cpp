/*
 * Passes requests on to whoever can fulfil them: way points to the alert manager, shadows to the
 * atmosphere, and copied text to Java or the window system.
 */
#include "app/startup/device.h"

#include <stdexcept>

#include "app/sdk/providers.h"
#include "engine/machine.h"
#include "ui/hud/range_display.h"
#include "view/decoration/atmosphere.h"

namespace VoApp {

Common& Common::Instance() {
    static Common common;
    return common;
}

void Common::OnShowWayPoint(const VoBase::Vector3& start, const VoBase::Vector3& end) {
    VoUI::AlertManager::Instance().ShowWay(start, end);
}

void Common::OnHideWayPoint() {
    VoUI::AlertManager::Instance().OnHideWayPoint();
}

void Common::ShadowClose() {
    VoView::VoAtmosphere::Instance().SetShadowOpen(false);
}

void Common::CopyTextToClipboard(const std::string& text) {
    // CallJavaFunc throws without an activity, so the choice is made before the call.
    if (Providers::mActivity)
        AndroidJavaHelp::CallJavaFunc("CopyTextToClipboard", {text});
    else
        VoEngine::Machine::CopyToClipboard(text);
}

void AndroidJavaHelp::CallJavaFunc(const std::string& funcName, const std::vector<std::string>& args) {
    // The function's name goes into the error, and the null pointer is never followed below.
    if (!Providers::mActivity) throw std::runtime_error("There is no Android activity to call " + funcName);
    Providers::mActivity->Call(funcName, args);
}

}  // namespace VoApp
