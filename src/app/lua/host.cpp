/*
 * Drives the scripts first through one coroutine and then through a tick in each frame. Init makes
 * the state and the ticker and begins Start, which awaits LoadAB and Bind and then calls
 * InitComplete; an exception from any of the three ends in Start's catch. LoadAB fills
 * m_szLuaContent, the loader reads from it when a module is required, and InitComplete empties it.
 */
#include "app/lua/host.h"

#include <lauxlib.h>
#include <lua.h>

#include <algorithm>

#include "app/lua/bindings/bindings.h"
#include "engine/assets/bundle.h"
#include "engine/scene/scene.h"
#include "match/online/match_client.h"
#include "media/resource/path_finder.h"

namespace VoApp {

namespace {

using namespace VoEngine;

// The scripts are ticked by an object of their own, because they already run before Main is active.
class LuaTicker final : public Component {
    void OnFrame() override { LuaSvr::Instance().Tick(); }
};

}  // namespace

LuaSvr& LuaSvr::Instance() {
    static LuaSvr host;
    return host;
}

void LuaSvr::Init() {
    Release();
    m_state = std::make_unique<Lua::State>();
    m_state->mLoader = [this](const std::string& name) {
        const auto found = m_szLuaContent.find(name);
        return found == m_szLuaContent.end() ? std::nullopt : std::optional(found->second);
    };
    m_state->mLog = [](const std::string& text) { TRACE::Log(text); };
    m_state->mErrorLog = [](const std::string& text) { TRACE::LogError(text); };

    // Ticks begin before Start is done. Until InitComplete has set m_UpdateFun, they only free
    // references, advance timers and check the stack.
    m_ticker = TheScene().Create("LuaState_main");
    m_ticker->KeepAcrossScenes();
    m_ticker->Add<LuaTicker>();
    m_starting = KyCoroutineManager::Instance().StartCoroutine(KyCoroutineID::Start, Start());
}

void LuaSvr::Release() {
    // The task works on the members that are reset below, so it has to be stopped first.
    if (KyCoroutineManager::Instance().IsRunning(m_starting))
        KyCoroutineManager::Instance().StopCoroutine(KyCoroutineID::Start, m_starting);
    if (m_ticker) m_ticker->Destroy();
    *this = {};
}

Task LuaSvr::Start() {
    try {
        co_await LoadAB();
        co_await Bind();
        InitComplete();
    } catch (const std::exception& error) {
        TRACE::LogError(error.what());
        KyUtil::FireExecute(VoEventID::Scp, VoEventType::LuaLoadError, 0);
    }
}

Task LuaSvr::LoadAB() {
    const auto& paths = VoMedia::VoResPathFinder::Instance();
    const auto bundle = co_await AssetBundle::OpenLater(paths.GetPath(paths.LUA_BUNDLE_ID).value_or(""));
    if (!bundle) throw std::runtime_error("Load Lua AB Error, m_LuaAB == null ...");
    for (const std::shared_ptr<TextAsset>& script : bundle->LoadAllTexts()) {
        co_await NextFrame{};
        std::string name = script->Name();
        // The asset ui.main becomes the module ui/main. An asset already named ui/main would then
        // clash with it, and the start fails instead of one text hiding the other.
        std::ranges::replace(name, '.', '/');
        if (!m_szLuaContent.try_emplace(name, script->mBytes).second)
            throw std::runtime_error("LuaSvr::LoadAB two scripts are the module " + name);
    }
    // The map holds copies of the bytes, so the assets can be destroyed along with the bundle.
    bundle->Close(LoadedAssets::Destroy);
}

// It waits for the next frame whenever the progress, from 2 to 100, has come to a new multiple of 5.
Task LuaSvr::Bind() {
    Lua::Binder binder(*m_state);
    const std::span<const BindAction> actions = BindActions();
    int lastProgress = 2;
    for (size_t index = 0; index < actions.size(); ++index) {
        actions[index](binder);
        // With 64 actions, index 2 gives 3.06, cut to 3, and adding 2 makes 5, so it waits. Index
        // 5 gives 9 and index 6 gives 11, so 10 is passed over without a wait.
        const int progress = static_cast<int>(static_cast<float>(index) / static_cast<float>(actions.size()) * 98) + 2;
        if (progress == lastProgress || progress % 5 != 0) continue;
        lastProgress = progress;
        co_await NextFrame{};
    }
    m_state->OpenOwnLibrary();
}

void LuaSvr::InitComplete() {
    m_state->Require("Main");
    const auto main = m_state->FindFunction("Main");
    if (!main) throw std::runtime_error("LuaSvr::InitComplete the scripts have no function Main");
    main->CallWith({});
    VoNet::CLT_MGR::Init(VoWorld::ClientMatch::Instance());
    // Looked up after Main has run, so that functions it defines are found. Either may be missing,
    // hence the null checks in Tick and FreshUI.
    m_UpdateFun = m_state->FindFunction("Update");
    m_FreshUI = m_state->FindFunction(G::LUA_FUNC_NAME_UIREFRESH);
    TRACE::Log("Lua Load Done ...");
    KyUtil::FireExecute(VoEventID::Scp, VoEventType::LuaLoadDone, 0);
    m_szLuaContent.clear();
    m_state->CollectGarbage();
    CheckTop();
}

ScriptValue LuaSvr::CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) {
    if (!m_state) return {};
    if (const auto function = m_state->FindFunction(funcName)) return function->CallWith(args);
    TRACE::LogError("LuaSvr::CallLuaFunc function is not exist, name={0}", funcName);
    return {};
}

void LuaSvr::FreshUI(std::span<const ScriptValue> args) {
    if (m_FreshUI) m_FreshUI->CallWith(args);
}

void LuaSvr::Tick() {
    m_state->FreeReferences();
    m_state->AdvanceTimers(FrameTime::deltaTime);
    if (m_UpdateFun) m_UpdateFun->Call<void>();
    CheckTop();
}

void LuaSvr::CheckTop() {
    lua_State* L = m_state->Main();
    // Logs only when the height differs from the one last seen. Going from 0 to 1 is logged once,
    // and staying at 1 is silent. A return to 0 is logged too, as "no value", because nothing is
    // on top then.
    if (std::exchange(m_errorReported, lua_gettop(L)) == lua_gettop(L)) return;
    TRACE::LogError("Some function not remove temp value({0}) from lua stack. You should fix it.",
                    m_errorReported > 0 ? luaL_typename(L, -1) : "no value");
}

}  // namespace VoApp
