#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "base/script_bridge.h"
#include "base/text/format.h"

// The text that players read for a key, with the further arguments in its places {0}, {1} and so on. Throws if the
// loaded tables have none.
template <class... Args>
std::string LocalText(std::string_view key, const Args&... args) {
    const std::string text = VoBase::KyUtil::GetLocalString(key);
    if (text.empty()) throw std::logic_error("there is no text with the key " + std::string(key));
    return VoBase::Format(text, args...);
}
