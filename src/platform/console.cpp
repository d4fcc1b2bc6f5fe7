/*
 * Writes console lines to standard error and then passes them to the registered hooks. A
 * thread-local flag marks a thread that is calling hooks, and one mutex guards the list of them.
 */
#include "platform/console.h"

#include <execinfo.h>
#include <fmt/format.h>

#include <cstdio>
#include <cstdlib>
#include <exception>
#include <mutex>
#include <utility>
#include <vector>

namespace VoBase {

namespace {

std::mutex consoleGuard;
std::vector<const ConsoleHook::Hear*> consoleHooks;
thread_local bool isInConsoleHook = false;

}  // namespace

void Console::Write(ConsoleType type, std::string_view text, std::string_view stack) {
    const std::string lines = fmt::format("{}\n{}{}", text, stack, stack.empty() || stack.ends_with('\n') ? "" : "\n");
    std::fwrite(lines.data(), 1, lines.size(), stderr);
    // A line written inside a hook stops here, before the mutex, which this thread already holds
    // and can't lock again. The flag stays set for the outer call to clear.
    if (std::exchange(isInConsoleHook, true)) return;
    const std::lock_guard lock(consoleGuard);
    for (const ConsoleHook::Hear* hear : consoleHooks) {
        try {
            (*hear)(text, stack, type);
        } catch (const std::exception& error) {
            Write(ConsoleType::Exception, error.what());
        }
    }
    isInConsoleHook = false;
}

std::string Console::CallStack() {
    void* addresses[64];
    const int count = backtrace(addresses, std::size(addresses));
    char** names = backtrace_symbols(addresses, count);
    std::string stack;
    // Index 0 is CallStack itself.
    for (int index = 1; names && index < count; ++index)
        stack.append(names[index]).push_back('\n');
    std::free(static_cast<void*>(names));
    return stack;
}

ConsoleHook::ConsoleHook(Hear hear) : m_hear(std::move(hear)) {
    const std::lock_guard lock(consoleGuard);
    consoleHooks.push_back(&m_hear);
}

// Waits for a Write that is calling hooks on another thread, so m_hear is not in use when it goes.
ConsoleHook::~ConsoleHook() {
    const std::lock_guard lock(consoleGuard);
    std::erase(consoleHooks, &m_hear);
}

}  // namespace VoBase
