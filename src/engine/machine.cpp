/*
 * Asks the operating system, through getifaddrs and SDL, about network links, battery, screen
 * saver, clipboard and browser. The functions keep no state between calls, so each answer is as
 * fresh as the system's own. Failures come back as None, Unknown, -1 or false, or go to the log.
 */
#include "engine/machine.h"

#include <SDL.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <string_view>

#include "base/log.h"

namespace VoEngine {

namespace {

bool LeadsToNetwork(const ifaddrs& link) {
    // A link without an address has a null ifa_addr, so that is tested before the family is read.
    const int family = link.ifa_addr ? link.ifa_addr->sa_family : AF_UNSPEC;
    // One comparison asks for two things: the running bit is set and the loopback bit is not.
    return (family == AF_INET || family == AF_INET6) && (link.ifa_flags & (IFF_RUNNING | IFF_LOOPBACK)) == IFF_RUNNING;
}

// The system tells a modem only by the name of its link.
bool IsMobileLink(std::string_view name) {
    return name.starts_with("ww") || name.starts_with("rmnet") || name.starts_with("ccmni");
}

}  // namespace

Machine::NetworkKind Machine::Network() {
    ifaddrs* links = nullptr;
    if (getifaddrs(&links) != 0) return NetworkKind::None;
    NetworkKind kind = NetworkKind::None;
    // Mobile data is only a provisional answer, so the search goes on past it: rmnet0 followed by
    // wlan0 gives Local.
    for (const ifaddrs* link = links; link && kind != NetworkKind::Local; link = link->ifa_next)
        if (LeadsToNetwork(*link)) kind = IsMobileLink(link->ifa_name) ? NetworkKind::MobileData : NetworkKind::Local;
    freeifaddrs(links);
    return kind;
}

float Machine::BatteryLevel() {
    // SDL leaves or sets -1 when it can't tell the charge, while a known 57 becomes 0.57.
    int percent = -1;
    SDL_GetPowerInfo(nullptr, &percent);
    return percent < 0 ? -1 : static_cast<float>(percent) / 100;
}

Machine::BatteryState Machine::Battery() {
    int percent = -1;
    switch (SDL_GetPowerInfo(nullptr, &percent)) {
        case SDL_POWERSTATE_CHARGING:
            return BatteryState::Charging;
        case SDL_POWERSTATE_ON_BATTERY:
            return BatteryState::Discharging;
        case SDL_POWERSTATE_CHARGED:  // which also stands for a battery that is held below full
            // A charged battery at 80 percent gives NotCharging; at 100, or with the percentage
            // unknown, it gives Full.
            return percent >= 0 && percent < 100 ? BatteryState::NotCharging : BatteryState::Full;
        default:
            return BatteryState::Unknown;
    }
}

void Machine::KeepScreenAwake(bool isKept) {
    (isKept ? SDL_DisableScreenSaver : SDL_EnableScreenSaver)();
}

void Machine::CopyToClipboard(const std::string& text) {
    if (SDL_SetClipboardText(text.c_str()) != 0)
        VoBase::TRACE::LogError("Machine::CopyToClipboard {0}", SDL_GetError());
}

bool Machine::OpenAddress(const std::string& url) {
    // The sign is taken as unsigned, or the bytes of UTF-8 text above 127 could be negative and
    // pass for control signs.
    const bool isPage = (url.starts_with("http://") || url.starts_with("https://")) &&
                        std::ranges::none_of(url, [](unsigned char sign) { return sign < ' '; });
    if (isPage && SDL_OpenURL(url.c_str()) == 0) return true;
    // The address is not logged, because it may hold the user's ticket.
    VoBase::TRACE::LogError("Machine::OpenAddress {0}", isPage ? SDL_GetError() : "only http and https are opened");
    return false;
}

}  // namespace VoEngine
