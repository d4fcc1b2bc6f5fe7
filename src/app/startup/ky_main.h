#pragma once

#include <optional>
#include <string_view>

#include "platform/console.h"

namespace VoApp {

// The two sequences that start the client's services. The component Version calls the first when the start scene runs,
// and the second when the content is up to date and its tables are loaded.
class KyMain {
public:
    static KyMain& Instance();

    void VersionInit();
    void MainInit();
    void Release() { m_logHook.reset(); }

private:
    void PlatformInit();
    static void OnLogCallBack(std::string_view condition, std::string_view stackTrace, VoBase::ConsoleType type);

    std::optional<VoBase::ConsoleHook> m_logHook;
};

}  // namespace VoApp
