#pragma once

#include <functional>
#include <string>
#include <string_view>

namespace VoBase {

enum class ConsoleType { Error, Assert, Warning, Log, Exception };

// Lines for whoever watches the process, on its standard error, from any thread. They don't go into the log file,
// unless a ConsoleHook puts them there.
namespace Console {

void Write(ConsoleType type, std::string_view text, std::string_view stack = {});
std::string CallStack();  // of the caller, a line for each function

}  // namespace Console

// Hears every line of the console for as long as it exists, on the thread that writes the line. Lines that a hook
// writes itself are not heard. A hook must not make or end hooks.
class ConsoleHook {
public:
    using Hear = std::function<void(std::string_view text, std::string_view stack, ConsoleType type)>;

    explicit ConsoleHook(Hear hear);
    ConsoleHook(const ConsoleHook&) = delete;
    ConsoleHook& operator=(const ConsoleHook&) = delete;
    ~ConsoleHook();

private:
    Hear m_hear;
};

}  // namespace VoBase
