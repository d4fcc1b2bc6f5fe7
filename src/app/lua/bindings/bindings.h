#pragma once

#include <span>

#include "app/lua/binder.h"

namespace VoApp {

using BindAction = void (*)(Lua::Binder& binder);

// All that the scripts can reach, in the order of binding: a base class comes before those derived from it.
std::span<const BindAction> BindActions();

}  // namespace VoApp
