#include "app/sdk/bridge.h"

#include "app/sdk/sdk_test.h"

namespace VoApp {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using VantrixV4::Vantrix;

TEST_F(SDKTest, PassesCallsAndTheirResults) {
    Vantrix& bridge = Vantrix::getInstance();
    // An answer is found by the text of the whole call, so empty members still add "{}" while a
    // call without members ends at the function's name.
    sdk.mAnswers = {{"m count {}", "7"}, {"m size", "1.5"}};
    EXPECT_EQ(bridge.InvokeInt("m", "count", JsonMembers{}), 7);
    EXPECT_EQ(bridge.InvokeFloat("m", "size"), 1.5f);
    sdk.mCalls.clear();
    // Members keep the order given, z before a. The largest 64-bit number keeps every digit, and
    // the byte \xff, which is not valid UTF-8, becomes the replacement character.
    bridge.Invoke("m", "f", JsonMembers{{"z", INT64_MAX}, {"a", "\"\n\xff"}});
    bridge.OpenLog(true);
    bridge.ForbidMoudle("m");
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre(R"(m f {"z":9223372036854775807,"a":"\"\n�"})", "openLog True", "forbidMoudle m"));
}

TEST_F(SDKTest, AFailingOrMissingSDKAnswersNothing) {
    Vantrix& bridge = Vantrix::getInstance();
    sdk.mAnswers = {{"m f", "7"}};
    const auto askAll = [&] {
        bridge.Invoke("m", "f");
        return std::tuple{bridge.InvokeInt("m", "f"), bridge.InvokeBool("m", "f"), bridge.InvokeFloat("m", "f"),
                          bridge.InvokeString("m", "f")};
    };
    sdk.mFails = true;
    EXPECT_EQ(askAll(), std::tuple(0, false, 0.f, ""));
    // Emptying the console here lets the last check show that a missing SDK, unlike a failing one,
    // is passed over in silence.
    EXPECT_THAT(std::exchange(console, {}), HasSubstr("failed: m f\n"));
    RecordingSDK::Provide(nullptr);
    EXPECT_EQ(askAll(), std::tuple(0, false, 0.f, ""));
    EXPECT_EQ(console, "");
}

TEST_F(SDKTest, DeliversTheFirstInitResultAndAcknowledgesTheNext) {
    ReleaseSDK();
    sdk.Answer("platform", "init", R"({"code":1})");
    EXPECT_THAT(sdk.TakeCalls(), IsEmpty()) << "no handler is registered";

    Vantrix::getInstance().Init("Receiver", std::make_unique<Vantrix_CallBack>());
    // A second Init without a handler must not take away the first, which still receives the
    // result below.
    Vantrix::getInstance().Init("Receiver", nullptr);
    sdk.mCalls.clear();
    sdk.Answer("platform", "init", R"({"code":1})");
    sdk.Answer("platform", "init", R"({"code":1})");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("analytics VANTRIX_INIT_SUCCESS", "setReceiveCallBack"));
}

TEST_F(SDKTest, ReportsAFailedStart) {
    sdk.Answer("platform", "init", R"({"code":-2})");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre("analytics VANTRIX_INIT_ERROR", "activity OnInitTavikError"));

    // A bad result from the SDK does not undo the start. Only a call that fails inside Init does,
    // as the second half shows.
    EXPECT_TRUE(Vantrix::getInstance().IsInitialized());
    ReleaseSDK();
    sdk.mFails = true;
    Vantrix::getInstance().Init("Receiver", std::make_unique<Vantrix_CallBack>());
    EXPECT_FALSE(Vantrix::getInstance().IsInitialized());
    EXPECT_THAT(console, HasSubstr("execption code:-2\nexecption msg:failed: setGameObject"));
}

TEST_F(SDKTest, ReportsAMalformedMessage) {
    // The cases are no text, no object, no method, no result, and a result that is an object where
    // a string holding JSON is expected.
    for (const char* message :
         {"", "[]", R"({"modulename":"platform","result":"{}"})", R"({"modulename":"platform","methodname":"logout"})",
          R"({"modulename":"platform","methodname":"logout","result":{"code":1}})"}) {
        sdk.Send(message);
        EXPECT_TRUE(TakeMalformed()) << message;
    }
    EXPECT_THAT(sdk.TakeCalls(), IsEmpty());
}

}  // namespace VoApp
