/*
 * Gives the SDK tests a small engine stage, game tables and a recording SDK, with the fixture
 * itself acting as the scripts. What the client sends to the SDK and what it calls in the scripts
 * end up in one list, while console output is gathered as text. Tests feed answers in through sdk,
 * then take and compare the calls.
 */
#pragma once

#include <gmock/gmock.h>

#include <string>

#include "app/kinds.h"
#include "app/sdk/login_module.h"
#include "base/script_bridge.h"
#include "base/text/convert.h"
#include "platform/console.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/app/recording_sdk.h"
#include "support/engine/stage.h"
#include "support/game_tables.h"

namespace VoApp {

// A client whose SDK has started. Calls to the scripts are written down among the SDK's, so that their order shows.
struct SDKTest : testing::Test, VoBase::ILuaHelper {
    explicit SDKTest(const std::vector<std::string>& rows = {}) : tables(rows) {
        // Overwrites the loaded settings in place, so the tables have to be loaded first, as the
        // initializer list does.
        const_cast<VoScheme::SScpSDK&>(VoScheme::Scp<VoScheme::SchemeClient>().mScpSDK) = {
            "135790", "shop.example;Help.example:8443;", "0123456789", "abcdefabcd"};
        VoBase::VoHelper::Init(this, nullptr, nullptr);
        AddAllComponentKinds();
        stage.Make(R"(<Object name="Receiver"><Vantrix_BindCallBack/></Object>)");
        stage.Frames();
        // Taking the calls also empties the list, so a test sees nothing of the start.
        EXPECT_THAT(sdk.TakeCalls(), testing::ElementsAre("setGameObject Receiver CallBack"));
    }
    ~SDKTest() override { VoBase::VoHelper::Init(nullptr, nullptr, nullptr); }

    // The ID is put in as raw JSON, so a caller can pass a number, null or a string with its own
    // quotes.
    static std::string TicketOf(const std::string& userID) {
        return VoBase::StringUtil::ToBase64String(R"({"osdk_user_id":)" + userID + "}");
    }
    static std::string LoginResult(const std::string& ticket, const std::string& name) {
        return R"({"code":1,"data":{"osdk_ticket":")" + ticket + R"(","userinfo":{"login_sdk_name":")" + name + "\"}}}";
    }
    void LogInAnn() {
        sdk.Answer("platform", "login", LoginResult(annsTicket, "Ann"));
        sdk.mCalls.clear();
    }
    bool TakeMalformed() { return std::exchange(console, {}).find("execption code:-100\n") != std::string::npos; }

    VoBase::ScriptValue CallLuaFunc(std::string_view funcName, std::span<const VoBase::ScriptValue> args) override {
        std::string call = "script " + std::string(funcName);
        // Every argument must hold a string, since std::get throws on another kind.
        for (const VoBase::ScriptValue& arg : args)
            call += " " + std::get<std::string>(arg);
        sdk.mCalls.push_back(call);
        // Keeps the user ID as it stands at the time of the call, which shows whether it was set
        // or cleared beforehand.
        userSeenByScript = Vantrix_LoginModule::mLoginUserID;
        return {};
    }
    void FreshUI(std::span<const VoBase::ScriptValue> args) override { CallLuaFunc("UIRefresh", args); }

    const std::string annsTicket = TicketOf(R"("u7")");
    VoScheme::GameTables tables;
    Stage stage;
    RecordingSDK sdk;
    std::optional<std::string> userSeenByScript;
    std::string console;
    // Declared after the console text that it writes to, so it is destroyed first and cannot write
    // to a dead string.
    VoBase::ConsoleHook hook{[this](std::string_view text, auto, auto) { console.append(text).append("\n"); }};
};

}  // namespace VoApp
