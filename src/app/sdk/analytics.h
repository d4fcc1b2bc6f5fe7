#pragma once

#include <string>

#include "base/script_bridge.h"

namespace VoApp {

// Reports the steps of starting and logging in to Providers::mAnalytics, if there is one. A report that fails is
// logged, and never stops its caller.
class MobHelper final : public VoBase::IMobHelper {
public:
    static MobHelper& Instance();

    void Track(VoBase::MobAnalyEnum type) override;  // by the enumerator's name
    void Regist(const std::string& userId, const std::string& regType, const std::string& regChannel,
                const std::string& userName);
    void Login(const std::string& userId, const std::string& loginType, const std::string& loginChannel,
               const std::string& userName);
};

}  // namespace VoApp
