#pragma once

#include <exception>
#include <string_view>

#include "base/log.h"

namespace VoBase {

// Calls code that must not throw into its caller, as a script or a view must not throw into a tick. An exception is
// logged under szOwner::szName, and the result is false. Only std::exception is caught: the script engine unwinds with
// exceptions of its own, which have to pass.
template <class Call>
bool GuardedCall(std::string_view szOwner, std::string_view szName, Call call) {
    try {
        call();
        return true;
    } catch (const std::exception& error) {
        TRACE::LogError("{0}::{1} Exception={2}", szOwner, szName, error.what());
        return false;
    }
}

}  // namespace VoBase
