/*
 * Surrounds the links with a fake network and stands in for the script and statistics helpers, so
 * that a test can drive the client frame by frame and read back what it did. The managers are
 * singletons shared by all tests, so the constructor hooks the fixture into them and the
 * destructor releases them again. Calls and events pile up until a test takes or clears them.
 */
#pragma once

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <utility>
#include <vector>

#include "base/script_bridge.h"
#include "base/text/format.h"
#include "net/clients/login.h"
#include "net/links/manager.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/net/bytes.h"
#include "support/net/fake_network.h"

namespace VoNet {

// The client around the links: scripts and statistics that write down their calls, the events that are fired, and a
// table in which a round trip of more than 250 ms is bad.
struct OnlineClientTest : testing::Test, ILuaHelper, IMobHelper {
    struct Fired {
        bool operator==(const Fired&) const = default;
        VoEventType type;
        uint32_t source = 0;
    };

    OnlineClientTest() {
        VoHelper::Init(this, nullptr, this);
        EventEngine::Instance().mWatcher = [this](const FireInfo& event) {
            events.push_back({event.key.nSrcType, event.key.nSrcID});
        };
        VoScheme::SchemeManager::Instance().CreateTables(false);
        const_cast<VoScheme::SchemeClient&>(VoScheme::Scp<VoScheme::SchemeClient>()).mScpClient.NetRttBad = 250;
    }
    ~OnlineClientTest() override {
        // The watcher goes first, so the releases below add no more events. The helpers go last,
        // so a script call made during a release still finds them.
        EventEngine::Instance().mWatcher = nullptr;
        manager.Release();
        login.Release();
        CLT_MGR::Release();
        EventEngine::Instance().Release();
        VoScheme::SchemeManager::Instance().Release();
        VoHelper::Init(nullptr, nullptr, nullptr);
    }

    ScriptValue CallLuaFunc(std::string_view funcName, std::span<const ScriptValue> args) override {
        calls.emplace_back(funcName);
        lastArgs.assign(args.begin(), args.end());
        // onScript is emptied before it runs, so a handler that leads to another script call is
        // not entered again.
        if (onScript) std::exchange(onScript, nullptr)();
        return {};
    }
    void FreshUI(std::span<const ScriptValue> args) override { CallLuaFunc("UIRefresh", args); }
    void Track(MobAnalyEnum step) override { calls.push_back(Format("Track {0}", step)); }

    // One frame, after that many milliseconds.
    void Frame(uint64_t milliseconds = 0) {
        // The clock turns first, so messages handled in this frame are timed at its end.
        network.mClock.Turn(milliseconds);
        manager.Dispatch();
        UpdateCenter::Instance().Update();
    }
    bool SendBody(NetClientID link, MSGID id, const Bytes& body = {}) const {
        // The link must exist, since GetNetClient gives null for a released one.
        return manager.GetNetClient(link)->SendMsg(id, body);
    }
    std::vector<std::string> TakeCalls() { return std::exchange(calls, {}); }
    std::vector<Fired> TakeEvents() { return std::exchange(events, {}); }

    FakeNetwork network;
    NetClientManager& manager = NetClientManager::Instance();
    ClientLogin& login = ClientLogin::Instance();
    std::vector<std::string> calls;
    std::vector<ScriptValue> lastArgs;
    std::function<void()> onScript;  // what the next script that is called does
    std::vector<Fired> events;
};

}  // namespace VoNet
