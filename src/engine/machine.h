#pragma once

#include <string>

// What the machine that the client runs on can tell and do, beside drawing and sounding.
namespace VoEngine::Machine {

enum class NetworkKind { None, Local, MobileData };
enum class BatteryState { Unknown, Charging, Discharging, NotCharging, Full };

NetworkKind Network();  // a local network wins over mobile data
float BatteryLevel();   // 0 to 1; -1 if there is no battery or it doesn't tell
BatteryState Battery();

void KeepScreenAwake(bool isKept);

void CopyToClipboard(const std::string& text);

// Shows a page in the user's browser. Only http and https are taken, because other addresses can start programs.
bool OpenAddress(const std::string& url);

}  // namespace VoEngine::Machine
