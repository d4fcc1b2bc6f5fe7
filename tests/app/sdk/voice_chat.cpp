/*
 * Checks voice channels and voice messages, from the client's calls through the SDK's answers to
 * the static state kept in the login module. A mute can be chosen before a channel is joined and
 * is applied once the join succeeds. Joining another channel first undoes the mutes and leaves the
 * old one. Received messages collect in a list, from which the newest is played.
 */
#include "app/sdk/voice_chat.h"

#include "app/sdk/sdk_test.h"

namespace VoApp {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr auto voiceRefresh = "script UIRefresh YMJoinChannelSingleMode";

// In a channel; speaker muted; microphone muted.
std::tuple<bool, bool, bool> VoiceState() {
    // Reads the three flags together, so that a check sees any one of them that was left behind.
    return {Vantrix_LoginModule::InChannelSingleMode, Vantrix_LoginModule::IsOpenSpeakerMute,
            Vantrix_LoginModule::IsOpenMicrophoneMute};
}

}  // namespace

TEST_F(SDKTest, TakesMutesIntoAChannelAndLeavesItBeforeTheNext) {
    Vantrix_IM::OpenSpeakerMute(true);
    Vantrix_IM::OpenMicrophoneMute(true);
    // Drops the calls made by muting outside a channel, so that only the join and what follows its
    // answer are compared.
    sdk.mCalls.clear();
    Vantrix_IM::OnJoinChannelSingleMode("u7", "55_0");
    // The join itself only sends a request. The mutes are sent again when this answer arrives.
    sdk.Answer("social", "YMJoinChannelSingleMode", R"({"code":1})");
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre(R"(social YMJoinChannelSingleMode {"user_id":"u7","room_id":"55_0"})",
                                             R"(social YMsetMicrophoneMute {"mute":"1"})", voiceRefresh,
                                             R"(social YMSetReleaseMicWhenMute {"releasemic":"1"})",
                                             R"(social YMsetSpeakerMute {"mute":"1"})", voiceRefresh));
    EXPECT_EQ(VoiceState(), std::tuple(true, true, true));

    Vantrix_IM::OnJoinChannelSingleMode("u7", "56_1");
    sdk.Answer("social", "YMJoinChannelSingleMode", R"({"code":1})");
    // The order matters: both mutes are lifted and the old channel is left before the request for
    // 56_1 goes out.
    EXPECT_THAT(sdk.TakeCalls(),
                ElementsAre(R"(social YMsetSpeakerMute {"mute":"0"})", voiceRefresh,
                            R"(social YMsetMicrophoneMute {"mute":"0"})", voiceRefresh,
                            R"(social YMSetReleaseMicWhenMute {"releasemic":"0"})", "social YMLeaveChannelAll",
                            R"(social YMSetReleaseMicWhenMute {"releasemic":"0"})", HasSubstr("56_1")));
    // The mutes of the first channel do not carry over into the second.
    EXPECT_EQ(VoiceState(), std::tuple(true, false, false));

    sdk.Answer("social", "YMLogout", R"({"code":1})");
    // A successful logout from the voice service also leaves the channels.
    EXPECT_EQ(sdk.TakeCalls().back(), "social YMLeaveChannelAll");
    EXPECT_THAT(console, HasSubstr("\n注销成功====================\n"));
}

TEST_F(SDKTest, ResetsTheVoiceWhenAChannelIsLeftOrRefused) {
    // A reset needs a channel left with code 1 or a join refused with code 0. A leave that failed,
    // an answer without a code, another function or another module changes nothing.
    const struct {
        const char* module;
        const char* function;
        const char* result;
        bool resets;
    } cases[] = {
        {"social", "YMLeaveChannelAll", R"({"code":1})", true},
        {"social", "YMJoinChannelSingleMode", R"({"code":0})", true},
        {"social", "YMLeaveChannelAll", R"({"code":0})", false},
        {"social", "YMJoinChannelSingleMode", "{}", false},
        {"social", "YMLogout", R"({"code":0})", false},
        {"push", "YMLeaveChannelAll", R"({"code":1})", false},
    };
    for (const auto& [module, function, result, resets] : cases) {
        SCOPED_TRACE(std::string(module) + function + result);
        // Every flag starts as true, so a reset shows in each of them and cases cannot lean on one
        // another.
        Vantrix_LoginModule::InChannelSingleMode = Vantrix_LoginModule::IsOpenSpeakerMute =
            Vantrix_LoginModule::IsOpenMicrophoneMute = true;
        sdk.Answer(module, function, result);
        EXPECT_EQ(VoiceState(), std::tuple(!resets, !resets, !resets));
        // The vector holds one refresh if the state was reset and is empty otherwise, so a
        // needless refresh fails too.
        EXPECT_EQ(sdk.TakeCalls(), std::vector<std::string>(resets ? 1 : 0, voiceRefresh));
    }
}

TEST_F(SDKTest, PlaysTheNewestWholeVoiceMessage) {
    // Mixes numbers and strings on purpose, since every field is stored as text. The message ID is
    // too large for 32 bits and must keep its digits.
    const auto receive = [&](const std::string& rest) {
        sdk.Answer("social", "YMOnReceiveMessage",
                   R"({"code":1,"data":{"message_id":12345678901,"message_type":"5","chat_type":2,"file_size":900,)"
                   R"("audio_time":3,"create_time":1700000000,"receiver_id":"room",)" +
                       rest + "}}");
    };
    // With no message received yet, playing does nothing.
    Vantrix_IM::OnStartPlayAudio();
    EXPECT_THAT(sdk.TakeCalls(), IsEmpty());

    receive(R"("path":"a.wav","sender_id":"u8")");
    receive(R"("path":"b.wav","sender_id":"u9")");
    // This one has no sender, so it is reported as malformed and not added. The newest message in
    // the list therefore remains b.wav.
    receive(R"("path":"c.wav")");
    EXPECT_TRUE(TakeMalformed());
    ASSERT_EQ(Vantrix_IM::m_MsgList.size(), 2u);
    EXPECT_THAT(Vantrix_IM::m_MsgList[0],
                testing::FieldsAre("12345678901", "5", "2", "900", "3", "1700000000", "a.wav", "room", "u8"));
    Vantrix_IM::OnStartPlayAudio();
    EXPECT_THAT(sdk.TakeCalls(), ElementsAre(R"(social YMStartPlayAudio {"path":"b.wav"})"));
}

}  // namespace VoApp
