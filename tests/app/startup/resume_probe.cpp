/*
 * Checks how KyReconnect::Check finds out which link has gone silent. It sends a heartbeat on the
 * open links, keeps an object named KyReconnect in the scene while it waits, and decides in the
 * 101st frame. A missing answer leads to one call of the script function OnApplicationPause, which
 * Reconnects counts. The fixture sets a user, since without one the check does nothing, and plays
 * the server's part through Answer.
 */
#include "app/startup/resume_probe.h"

#include <gmock/gmock.h>

#include "net/clients/login.h"
#include "support/engine/stage.h"
#include "support/match_services.h"
#include "support/temp_folder.h"

namespace VoApp {

using VoNet::MSGID;
using VoNet::NetClientID;

struct ResumeProbeTest : testing::Test {
    ResumeProbeTest() { VoNet::ClientLogin::Instance().mUserID = 100; }
    ~ResumeProbeTest() override { VoNet::ClientLogin::Instance().Release(); }

    void Answer(NetClientID link) {
        const MSGID id = link == NetClientID::Base ? MSGID::Clt_A_Heartbeat : MSGID::Clt_B_Heartbeat;
        network.Receive(link, id, VoNet::Body(network.mClock.mUtc, network.mClock.mUtc));
    }
    size_t Reconnects() const { return services.Count("OnApplicationPause"); }
    bool IsProbing() const { return stage.scene.Find("KyReconnect") != nullptr; }

    VoWorld::MatchServices services;
    // Refers to a member of services, which therefore has to be declared first.
    VoNet::FakeNetwork& network = services.mNetwork;
    Stage stage;
};

TEST_F(ResumeProbeTest, TellsTheScriptsOnceWhenALinkStaysSilent) {
    network.Open(NetClientID::Base);
    network.Open(NetClientID::Combat);
    const std::pair<std::vector<NetClientID>, std::string> cases[] = {
        {{}, "Base"},
        {{NetClientID::Combat}, "Base"},
        {{NetClientID::Base}, "Combat"},
        {{NetClientID::Base, NetClientID::Combat}, ""},
    };
    for (const auto& [answering, silent] : cases) {
        LogCapture log;
        services.mCalls.clear();
        network.ForgetSent();
        KyReconnect::Check();
        stage.Frames(50);
        // A second check during the wait sends nothing: each wire still holds one message. It
        // doesn't restart the count either, because the decision falls 101 frames after the first
        // check.
        KyReconnect::Check();
        EXPECT_EQ(network[NetClientID::Base].wire.size(), 1u);
        EXPECT_EQ(network[NetClientID::Combat].wire.size(), 1u);
        stage.Frames(50);
        for (const NetClientID link : answering)
            Answer(link);
        EXPECT_TRUE(IsProbing());
        EXPECT_EQ(Reconnects(), 0u);

        stage.Frames();
        EXPECT_FALSE(IsProbing());
        EXPECT_EQ(Reconnects(), silent.empty() ? 0u : 1u);
        EXPECT_EQ(log.Text().find("CallLuaFunc OnApplicationPause " + silent) == std::string::npos, silent.empty());
    }
}

TEST_F(ResumeProbeTest, CountsFramesButNotThoseInWhichAMatchLoads) {
    network.Open(NetClientID::Base);
    for (const double length : {1.0 / 60, 1.0 / 30, 0.1, 3600.0}) {
        services.mCalls.clear();
        KyReconnect::Check();
        // These 200 frames would be enough to end the wait twice over if loading counted.
        stage.engine.mIsLoading = true;
        stage.Frames(200);
        stage.engine.mIsLoading = false;
        for (int frame = 1; frame <= 101; ++frame) {
            EXPECT_EQ(Reconnects(), 0u) << length;
            stage.engine.Frame(length);
        }
        EXPECT_EQ(Reconnects(), 1u) << length;
    }
}

TEST_F(ResumeProbeTest, DoesNotMissALinkThatWasNeverOpened) {
    network.Open(NetClientID::Combat);
    KyReconnect::Check();
    Answer(NetClientID::Combat);
    stage.Frames(101);
    EXPECT_EQ(Reconnects(), 0u);
}

TEST_F(ResumeProbeTest, DoesNotMissTheAnswerToALaterHeartbeat) {
    network.Open(NetClientID::Combat);
    KyReconnect::Check();
    stage.Frames(50);
    Answer(NetClientID::Combat);
    stage.Frames(50);
    // This heartbeat stays unanswered when the wait ends. The answer received at frame 50 settles
    // the link, so the newer one must not count as a miss.
    VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Combat)->SendHeartbeat(0);
    stage.Frames();
    EXPECT_FALSE(IsProbing());
    EXPECT_EQ(Reconnects(), 0u);
}

TEST_F(ResumeProbeTest, EndsAtOnceWithoutALinkOrAUser) {
    KyReconnect::Check();
    // With a user but no open link there is nothing to wait for, so the scripts are told within
    // the call.
    EXPECT_EQ(Reconnects(), 1u);
    EXPECT_FALSE(IsProbing());

    VoNet::ClientLogin::Instance().mUserID = 0;
    network.Open(NetClientID::Base);
    KyReconnect::Check();
    EXPECT_FALSE(IsProbing());
    // Still 1 from the first check: without a user the scripts are not told.
    EXPECT_EQ(Reconnects(), 1u);
}

}  // namespace VoApp
