#pragma once

#include <functional>
#include <map>
#include <memory>
#include <optional>
#include <set>
#include <stdexcept>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "app/lua/objects.h"
#include "base/script_bridge.h"

namespace VoApp::Lua {

// What a script raised, followed by the trace of its calls.
class ScriptError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// One Lua state. Scripts are downloaded, so they get the language, `string`, `table`, `math`, `coroutine`, the time,
// debug.traceback and debug.getinfo, and no way to files, processes, native libraries or precompiled chunks.
class State {
public:
    using Loader = std::function<std::optional<std::string>(const std::string& name)>;
    using Output = std::function<void(const std::string& text)>;

    static State& Of(lua_State* L);

    State();
    State(const State&) = delete;
    State& operator=(const State&) = delete;
    ~State();

    // Adds `require`, `module`, `package`, `print`, `printerror`, `Timer`, and the vectors and colours.
    void OpenOwnLibrary();

    // These three throw a ScriptError.
    ScriptValue Run(std::string_view text, const std::string& name);
    void Require(const std::string& name);
    void CallAt(int function);  // with all above it on the stack as its arguments; leaves one result in its place

    // Null if the global of that name is no function.
    std::shared_ptr<const class Function> FindFunction(std::string_view name);

    void FreeReferences();
    void AdvanceTimers(double seconds);
    void CollectGarbage();

    lua_State* Main() const { return m_L; }
    std::weak_ptr<State> Link() const { return m_self; }  // expires when the state begins to close
    // A Function may end inside the collector, where the stack must not be touched.
    void FreeLater(int reference) { m_freedReferences.push_back(reference); }

    Loader mLoader;
    Output mLog = [](const std::string&) {};
    Output mErrorLog = mLog;
    std::set<std::shared_ptr<void>> mKeptAlive;  // lives until the state closes, though no script holds it

    // ---- For the boxes of objects.h.

    std::unordered_map<std::type_index, const BoundType*> mTypes;
    std::vector<const BoundType*> mContextTypes;
    int mBoxCache = 0;  // a weak table in the registry, by the addresses of scene objects, components and assets

private:
    struct Timer {
        double due;
        double period;  // 0: it runs once
        std::function<void()> call;
    };

    uint32_t AddTimer(double seconds, double period, std::function<void()> call);

    lua_State* m_L;
    std::shared_ptr<State> m_self{this, [](State*) {}};
    int m_traceback = 0;
    int m_callDepth = 0;
    uintptr_t m_outermostCall = 0;  // the address of that CallAt on the machine's stack, which grows downwards
    std::vector<int> m_freedReferences;
    std::map<uint32_t, Timer> m_timers;
    uint32_t m_lastTimer = 0;
    double m_time = 0;
};

}  // namespace VoApp::Lua
