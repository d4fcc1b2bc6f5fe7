#pragma once

#include <stdexcept>
#include <string_view>

#include "base/text/format.h"
#include "scheme/manager.h"

// How the facades refuse a call that needs something which isn't there. The script that called gets an error.
namespace VoApp {

[[noreturn]] inline void ThrowMissing(std::string_view what) {
    throw std::runtime_error(VoBase::Format("there is no {0}", what));
}

// Returns what the pointer points to, and throws if it is null.
template <class Pointer>
auto& Required(const Pointer& pointer, std::string_view what) {
    if (!pointer) ThrowMissing(what);
    return *pointer;
}

// Like Scp, but throws while the table isn't loaded.
template <class Table>
const Table& Loaded() {
    const Table* table = VoScheme::SchemeManager::Instance().Get<Table>();
    if (!table) ThrowMissing(VoBase::Format("table {0} yet", VoScheme::TableName(Table::ID)));
    return *table;
}

}  // namespace VoApp
