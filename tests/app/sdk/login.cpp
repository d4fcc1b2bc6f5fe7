/*
 * Follows a login from the SDK's answer to the login server, the scripts and the voice service,
 * and back out through logout and exit. A successful answer fills the static ticket, user ID and
 * name, which the later calls read; a failed or malformed one must leave them as they were. The
 * tests also check that tickets stay out of the logs and that switching the SDK off silences the
 * calls it governs.
 */
#include "net/clients/login.h"

#include "app/sdk/sdk_test.h"
#include "app/sdk/web_page.h"
#include "support/app/script_bench.h"
#include "support/net/fake_network.h"
#include "support/temp_folder.h"

namespace VoApp {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using SDKLogin = Vantrix_LoginModule;

TEST_F(SDKTest, LogsInSendsTheTicketAndLogsOut) {
    VoNet::FakeNetwork network;
    network.Open(VoNet::NetClientID::Login);
    sdk.mAnswers = {{R"(tavik getValue {"key":"opid"})", "21"}, {"tools getNewDeviceId", "d\"1"}};

    // Without a ticket the check answers false, asks the SDK for a login and sends nothing to the
    // server.
    EXPECT_FALSE(SDKLogin::OnVantrixCheckTicket(3));
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("platform login"));
    EXPECT_THAT(network.mSent, IsEmpty());

    // This is 2^53 + 1, which a double would round to 9007199254740992. The ID comes as a JSON
    // number and has to keep its last digit.
    const std::string ticket = TicketOf("9007199254740993");
    sdk.Answer("platform", "login", LoginResult(ticket, "Zoë"));
    // The password for the voice service is the first value that the fixture puts into mScpSDK.
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre("analytics SDK_LOGIN_SUCCESS", "script UIRefresh SDKLoginSuccess Zoë",
                            R"(social YMLogin {"user_id":"9007199254740993","password":"135790","token":""})"));
    // Noted during the call to the script, so the ID must be stored before the scripts hear of the
    // login.
    EXPECT_EQ(userSeenByScript, "9007199254740993");

    EXPECT_TRUE(SDKLogin::OnVantrixCheckTicket(3));
    // The ID travels as UTF-8, the ticket and the JSON as UTF-16. The quote in the device ID has
    // to be escaped, and the game ID stays empty because no answer is set for it.
    EXPECT_THAT(
        network.Bodies(VoNet::MSGID::Clt_L_Login3rd),
        ElementsAre(VoNet::Body(uint32_t{3}, VoNet::U8String("9007199254740993"), VoNet::U16String(ticket.c_str()),
                                VoNet::U16String(R"({"op_id":"21","opgame_id":"","device_id":"d\"1"})"))));

    sdk.mCalls.clear();
    sdk.Answer("platform", "logout", R"({"code":0})");
    // A logout with code 0 did not happen, so the ticket stays.
    EXPECT_EQ(SDKLogin::mLoginTicket, ticket);
    sdk.Answer("platform", "logout", R"({"code":1})");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("script OnSDKLogoutSuccess", "social YMLogout"));
    // At logout the ID is already gone when the script is called.
    EXPECT_EQ(userSeenByScript, std::nullopt);
    EXPECT_FALSE(SDKLogin::mLoginTicket || SDKLogin::mLoginUserName);
    // The clients are released while the fake network, a local of this test, still exists.
    VoNet::NetClientManager::Instance().Release();
}

TEST_F(SDKTest, AFailedLoginNeedsNoData) {
    // Ann's earlier login provides a ticket that the failure could wrongly wipe out.
    LogInAnn();
    sdk.Answer("platform", "login", R"({"code":-3})");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("analytics CHANNEL_SDK_LOGIN_ERROR", "analytics SDK_LOGIN_ERROR"));
    EXPECT_FALSE(TakeMalformed());
    EXPECT_EQ(SDKLogin::mLoginTicket, annsTicket);
}

TEST_F(SDKTest, AMalformedLoginChangesNothing) {
    LogInAnn();
    // Ann is logged in, and each case breaks one thing: the code is missing or a string, the data
    // is missing or a list, the user info is missing, or the ticket is not Base64, holds no ID or
    // holds a null one. The last case nests 100,000 brackets, which must not exhaust the stack.
    const std::string results[] = {
        "",
        R"({"data":{}})",
        R"({"code":"1"})",
        R"({"code":1})",
        R"({"code":1,"data":[]})",
        R"({"code":1,"data":{"osdk_ticket":")" + TicketOf("8") + "\"}}",
        LoginResult("not Base64", "Bob"),
        LoginResult(VoBase::StringUtil::ToBase64String("{}"), "Bob"),
        LoginResult(TicketOf("null"), "Bob"),
        std::string(100'000, '[') + std::string(100'000, ']'),
    };
    for (const std::string& result : results) {
        // Cuts the label to 100 characters, as the nested case is 200,000 long.
        SCOPED_TRACE(result.substr(0, 100));
        sdk.Answer("platform", "login", result);
        // This also empties the console, so every case has to produce its own error.
        EXPECT_TRUE(TakeMalformed());
        EXPECT_THAT(sdk.TakeCalls(), IsEmpty());
        EXPECT_EQ(SDKLogin::mLoginTicket, annsTicket);
        EXPECT_EQ(SDKLogin::mLoginUserID, "u7");
        EXPECT_EQ(SDKLogin::mLoginUserName, "Ann");
    }
}

TEST_F(SDKTest, NoTicketIsWrittenAnywhere) {
    LogCapture log;
    // The answer below spells the slash as "\/" and repeats the ticket in its message, so masking
    // one field or one spelling is not enough.
    const std::string refused = "cmVmdXNlZA/x";
    sdk.Answer("platform", "login", R"({"code":0,"osdk_ticket":"cmVmdXNlZA\/x","msg":"bad: cmVmdXNlZA\/x"})");
    // The ticket's 28 characters start after the first 33. A cut at 70 therefore keeps the ticket
    // whole but leaves the JSON unfinished, so it cannot be masked by way of a parsed field.
    sdk.Answer("platform", "login", LoginResult(annsTicket, "Ann").substr(0, 70));
    sdk.Send(R"({"modulename":"platform","result":")" + annsTicket);
    LogInAnn();
    sdk.Answer("social", "YMLogin", R"({"code":1,"echo":")" + annsTicket + "\"}");
    sdk.mFails = true;
    Vantrix_H5::OpenH5URL("https://shop.example/", 1, "Ann", 1, 0, "1", "One");

    EXPECT_THAT(console, HasSubstr("result:" + LoginResult("***", "Ann") + "\n"));
    EXPECT_THAT(console, HasSubstr(R"(failed: h5sdk openH5View {"h5url":"https://shop.example/","ticket":"***")"));
    const std::string written = console + log.Text();
    // Looking for the first characters only also finds a ticket that was cut short.
    EXPECT_THAT(written, Not(HasSubstr(annsTicket.substr(0, 12))));
    // The ten characters end before the slash, so both spellings of it are covered.
    EXPECT_THAT(written, Not(HasSubstr(refused.substr(0, 10))));
}

TEST_F(SDKTest, ReportsRoles) {
    const std::string role =
        R"( {"role_id":5,"role_name":"Ann","level":12,"vip_grade":2,"server_id":"9","server_name":"Nine","opSid":"s9",)"
        R"("roleCreateTime":1700000000,"professionid":"0","profession":"0","gender":"0","power":"0","balance":"0",)"
        R"("partyid":"0","partyname":"0","partyroleid":"0","partyrolename":"0","friendlist":"","isNewPlayer":)";
    LogCapture log;
    // The three reports share their arguments and differ in the SDK function and in isNewPlayer,
    // which is "true" only for a new role.
    for (const auto report : {SDKLogin::OnVantrixEnterGame, SDKLogin::OnVantrixCreateRole, SDKLogin::OnVantrixLevelUP})
        report(5, "Ann", 12, 2, "9", "Nine", 1'700'000'000, "s9");
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre("platform enterGame" + role + R"("false"})", "platform createRole" + role + R"("true"})",
                            "platform levelUp" + role + R"("false"})"));
    EXPECT_THAT(log.Text(),
                HasSubstr("OnVantrixLevelUP========nUserID:5====szUserName:Ann====nServerID:9====szServerName:Nine"));
}

TEST_F(SDKTest, OnlyTheLoginIsTriedWhileTheSDKIsSwitchedOff) {
    sdk.mAnswers = {{"platform hasUserCenter", ""}, {R"(tavik getValue {"key":"opgameid"})", "44"}};
    const auto callAll = [] {
        for (const auto call : {SDKLogin::OnVantrixLoginPage, SDKLogin::OnVantrixLogin, SDKLogin::OnVantrixLogout,
                                SDKLogin::OnVantrixOpenHomePage, SDKLogin::OnVantrixExit, SDKLogin::OnVantrixForum,
                                SDKLogin::OnVantrixUserCenter, SDKLogin::OnVantrixCusomerService})
            call();
        // Braces evaluate the tuple's elements from left to right, which fixes the order of the
        // calls compared below.
        return std::tuple{SDKLogin::CheckVantrixForum(), SDKLogin::CheckVantrixUserCenter(),
                          SDKLogin::CheckVantrixCusomerService(), SDKLogin::GetOpGameID(), SDKLogin::GetDeviceID()};
    };
    EXPECT_EQ(callAll(), std::tuple(false, true, false, "44", ""));
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre("platform openLoginPage", "platform login", "platform logout", "platform openHomePage",
                            "platform exit", "platform openForum", "platform openUserCenter",
                            "platform openCustomerService", "platform hasForum", "platform hasUserCenter",
                            "platform hasCustomerService", HasSubstr("opgameid"), "tools getNewDeviceId"));

    SDKLogin::UseTavikSDK = false;
    // The queries now answer false or empty without asking the SDK, and of the actions only the
    // two login calls still go out.
    EXPECT_EQ(callAll(), std::tuple(false, false, false, "", ""));
    SDKLogin::OnVantrixEnterGame(5, "Ann", 12, 2, "9", "Nine", 0, "s9");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("platform openLoginPage", "platform login"));
}

TEST_F(SDKTest, ScriptsReachTheLoginAndTheServices) {
    ScriptBench scripts;
    // The flag is true, so the expression yields the name, and an unset name reaches Lua as nil.
    EXPECT_EQ(scripts.Text("Vantrix_LoginModule.UseTavikSDK and Vantrix_LoginModule.mLoginUserName"), "nil");
    LogInAnn();
    // Writing to the module from Lua changes the C++ state: without the ticket the check asks for
    // a login, and with the flag off the exit sends nothing. The page is opened all the same.
    scripts.Run(R"(
        local login = Vantrix_LoginModule
        MobHelper.Instance:Track(MobAnalyEnum.CLICK_UI_ENTERGAME)
        Vantrix_Pex.Vantrix_Pex_Login(5, login.mLoginUserName, 12, "9")
        Vantrix_Push.DeleteLocalNotification("3")
        login.mLoginTicket = nil
        assert(login.OnVantrixCheckTicket(1) == false)
        login.UseTavikSDK = false
        login.OnVantrixExit()
        Vantrix_H5.OpenH5URL("https://shop.example", 5, "Ann", 12, 2, "9", "Nine")
    )");
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre("analytics CLICK_UI_ENTERGAME", HasSubstr(R"("roleName":"Ann")"),
                            HasSubstr("deleteLocalNotification"), "platform login", HasSubstr("openH5View")));
}

TEST_F(SDKTest, QuitsOnlyWhenTheUserConfirms) {
    sdk.Answer("platform", "exit", R"({"code":0})");
    // The same function name from another module must not quit the game.
    sdk.Answer("push", "exit", R"({"code":1})");
    stage.Frames();
    EXPECT_FALSE(stage.engine.HasQuit());
    sdk.Answer("platform", "exit", R"({"code":1})");
    stage.Frames();
    EXPECT_TRUE(stage.engine.HasQuit());
}

}  // namespace VoApp
