#pragma once

#include <map>
#include <memory>
#include <string>

#include "app/lua/state.h"
#include "base/tasks.h"

namespace VoApp {

using namespace VoBase;

// Hosts the scripts: loads their bundle, binds the client's classes, runs "Main", and from then on calls their global
// functions for the client. The start is spread over frames, so that the loading screen keeps moving. It ends with
// (Scp, LuaLoadDone), or with (Scp, LuaLoadError) and the reason in the log.
//
// Modules can be required only while "Main" runs; their texts are dropped afterwards.
class LuaSvr final : public ILuaHelper {
public:
    static LuaSvr& Instance();

    void Init();
    void Release();  // closes the state; calls do nothing until the next Init

    // An error of the script is thrown as a Lua::ScriptError.
    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override;
    void FreshUI(std::span<const ScriptValue> args) override;

    void Tick();  // once a frame: the timers, then the scripts' Update
    Lua::State* MainState() const { return m_state.get(); }

private:
    Task Start();
    Task LoadAB();
    Task Bind();
    void InitComplete();
    void CheckTop();

    std::unique_ptr<Lua::State> m_state;
    VoEngine::Handle<VoEngine::SceneObject> m_ticker;
    uint32_t m_starting = 0;                            // the task
    std::map<std::string, std::string> m_szLuaContent;  // the modules' texts, by name
    std::shared_ptr<const Lua::Function> m_UpdateFun;
    std::shared_ptr<const Lua::Function> m_FreshUI;
    int m_errorReported = 0;  // the height of the stack that was last reported
};

}  // namespace VoApp
