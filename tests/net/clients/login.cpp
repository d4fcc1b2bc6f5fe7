/*
 * Tests the login client and the list of client modules against a simulated network, and its web
 * requests against a real local server. The module tests start and stop the whole list, with the
 * fixture itself standing in for the match. The connection tests lead the client from the agent to
 * the game server and through lost connections, comparing the recorded script and tracking calls
 * in order. The document tests run one coroutine for each page and check the lists, events and log
 * lines that it leaves.
 */
#include <gmock/gmock.h>

#include "net/messages/login_messages.h"
#include "net/online_client.h"
#include "support/net/web_server.h"
#include "support/temp_folder.h"

using namespace VoNet;
using testing::ElementsAre;
using testing::FieldsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct ClientLoginTest : OnlineClientTest, IClient {
    using enum NetClientIDs::Value;

    // The test is the match's module too.
    bool Init() override {
        calls.emplace_back("Match Init");
        return matchStarts;
    }
    void Clean() override { calls.emplace_back("Match Clean"); }

    bool matchStarts = true;
};

struct LoginDocumentsTest : OnlineClientTest {
    using enum VoEventType;

    // Lets the routine fetch this page, to its end.
    void Fetch(Task (ClientLogin::*routine)(std::string), const std::string& page, int status = 200) {
        httplib::Server server;
        server.Get("/", [&](const auto&, auto& response) {
            response.status = status;
            // The declared type says nothing of XML or text, so the routines must go by the body
            // alone.
            response.set_content(page, "application/x-bytes");
        });
        const WebServer web(server);
        KyCoroutineManager tasks;
        tasks.Create();
        const uint32_t task = tasks.StartCoroutine(KyCoroutineID::Start, std::invoke(routine, login, web.Url("/")));
        // The routine moves on only in Update, so it is stepped here until it ends. One that never
        // ends fails this check.
        EXPECT_TRUE(Eventually([&] {
            tasks.Update();
            return !tasks.IsRunning(task);
        }));
    }
};

}  // namespace

TEST_F(ClientLoginTest, StartsAndCleansTheModulesInOrder) {
    ASSERT_TRUE(CLT_MGR::Init(*this));
    EXPECT_THAT(TakeCalls(),
                ElementsAre("LuaClientLoginInit", "Match Init", "LuaClientBuddyInit", "LuaClientTeamInit",
                            "LuaClientChatInit", "LuaClientItemInit", "LuaClientHeroInit", "LuaClientRoomInit"));
    login.OnLoginDone(1001, "Ann");
    // Filled in so that the checks after Clean can show that the user's number, name and key are
    // wiped.
    login.m3rdLoginUsername = login.m3rdLoginKey = "secret";
    CLT_MGR::Clean();
    // Modules are stopped in the order in which they were started, not in reverse, and they stay
    // registered afterwards.
    EXPECT_THAT(calls,
                ElementsAre("LuaClientLoginClean", "Match Clean", "LuaClientBuddyClean", "LuaClientTeamClean",
                            "LuaClientChatClean", "LuaClientItemClean", "LuaClientHeroClean", "LuaClientRoomClean"));
    EXPECT_EQ(login.mUserID, 0);
    EXPECT_EQ(login.mNickname + login.m3rdLoginUsername + login.m3rdLoginKey, "");
    EXPECT_EQ(CLT_MGR::Get(CLT_ID::Match), this);
}

TEST_F(ClientLoginTest, StopsAtAModuleThatDoesNotStart) {
    LogCapture log;
    matchStarts = false;
    EXPECT_FALSE(CLT_MGR::Init(*this));
    CLT_MGR::Clean();
    // The match refused to start, so no later module is started, and Clean reaches only the login,
    // not the module that failed.
    EXPECT_THAT(calls, ElementsAre("LuaClientLoginInit", "Match Init", "LuaClientLoginClean"));
    EXPECT_EQ(CLT_MGR::Get(CLT_ID::Login), &login);
    EXPECT_THAT(log.Text(), HasSubstr("CLT_MGR::Init return false, ID=Match"));
}

TEST_F(ClientLoginTest, GoesFromTheAgentToTheGameFromInsideTheLoginsAnswer) {
    login.Connect2Agent("agent", 7000);
    EXPECT_THAT(network[Login], FieldsAre(true, true, "agent", 7000, 1, IsEmpty()));
    network.Accept(Login);
    Frame();
    // No game server has been named yet: the call still returns true, but opens no connection.
    EXPECT_TRUE(login.Reconnect2Game());
    EXPECT_FALSE(network[Base].isOpen);

    // The script connects to the game while the login's message is still being handled, so that
    // handling must cope with its own connection being closed underneath it.
    onScript = [this] { login.Connect2Game("game", 7001); };
    network.Receive(Login, MSGID::Clt_L_LoginResult);
    EXPECT_FALSE(network[Login].isOpen);
    EXPECT_THAT(network[Base], FieldsAre(true, true, "game", 7001, 1, IsEmpty()));
    network.Accept(Base);
    Frame();
    EXPECT_THAT(calls, ElementsAre("Execute_Clt_L_LoginResult", "Track 25", "OnClt_G_Login", "Track 27"));
}

TEST_F(ClientLoginTest, HearsTheHandshakeOfAConnectThatTheLastOneCaused) {
    login.Connect2Game("game", 1);
    // The script runs inside the handling of the first handshake and connects again. A client that
    // marked the handshake as heard only after the script returned would miss the second one.
    onScript = [this] { login.Connect2Game("other", 2); };
    for (int i = 0; i < 2; ++i) {
        network.Accept(Base);
        Frame();
    }
    EXPECT_THAT(calls, testing::Contains("OnClt_G_Login").Times(2));
}

TEST_F(ClientLoginTest, TriesTheGameServerEveryFiveSecondsAndThenLogsInAgainOnce) {
    login.Connect2Game("game", 7001);
    network.Accept(Base);
    Frame();
    calls.clear();
    // Counting starts at 2 because the first connect was attempt 1. Each retry comes exactly 5000
    // ms after the failure: nothing at 4999, a new attempt one millisecond later.
    for (size_t attempt = 2; attempt <= 3; ++attempt) {
        network.Fail(Base);
        Frame(4999);
        EXPECT_FALSE(network[Base].isOpen);
        Frame(1);
        EXPECT_THAT(network[Base], FieldsAre(true, true, "game", 7001, attempt, IsEmpty()));
    }
    network.Accept(Base);
    Frame();
    // The accepted connection and this message both arrive, yet the script must hear of a single
    // relogin.
    network.Receive(Base, MSGID::Clt_A_Handshake, Body(uint64_t{25}));
    Frame();
    EXPECT_THAT(calls, ElementsAre("Track 26", "Track 26", "OnClt_G_Relogin"));
}

TEST_F(ClientLoginTest, SendsATicketAndKeepsNoCopy) {
    LogCapture log;
    network.Open(Login);
    login.LoginWithTavik(0x102, "u", "TICKET", "{}");
    // The number 0x102 takes four bytes, lowest first. The user name has a length of one byte,
    // while the ticket and the last text have lengths of two: 06 00 stands before the six letters
    // of TICKET.
    EXPECT_THAT(network.Bodies(MSGID{50}),
                ElementsAre(Hex("02 01 00 00  01 75  06 00 54 49 43 4b 45 54  02 00 7b 7d")));
    // The pool keeps the message object for the next use, so the key must be emptied once it is
    // sent.
    EXPECT_THAT(MessagePool::Instance().Get<Clt_L_Login3rd>()->m_szLoginKey, IsEmpty());

    events.clear();
    // Type 4 is not accepted. The log may name the type but must not contain the ticket.
    login.Login3rd(4, 1, "user", "TICKET");
    EXPECT_THAT(events, ElementsAre(Fired{VoEventType::Login_Login3rdError}));
    EXPECT_THAT(log.Text(), testing::AllOf(HasSubstr("Login Type Error, type=4"), testing::Not(HasSubstr("TICKET"))));
}

TEST_F(LoginDocumentsTest, ReadsTheNotices) {
    const std::string notice = R"(<a channelID="1;20"><type>7</type><button>Go</button><title>One</title>
        <title>Two</title><content>up\ndown\n</content></a>)";
    Fetch(&ClientLogin::RequestServerXML, "<root showNotice='TRUE'>" + notice + "<!-- -->" + notice + "</root>");
    EXPECT_THAT(login.GetNoticeInfoList(), SizeIs(2));
    // Of two titles the first counts, the channels are split at the semicolon, and the written \n
    // pairs of the page become real line breaks.
    EXPECT_THAT(login.mNoticeList.at(0),
                FieldsAre(ServerNoticeType{7}, "Go", "One", "up\ndown\n", ElementsAre("1", "20")));
    EXPECT_THAT(TakeEvents(), ElementsAre(Fired{Login_Notice}));
    EXPECT_THAT(calls, ElementsAre("Track 18"));

    // Stray text or an entry without content ends the reading: the notice before it is kept, the
    // one after it is not read, and no event is sent.
    for (const std::string fault : {"text", "<a><type>1</type><button/><title/></a>"}) {
        Fetch(&ClientLogin::RequestServerXML, "<root showNotice='false'>" + notice + fault + notice + "</root>");
        EXPECT_THAT(login.mNoticeList, SizeIs(1)) << fault;
    }
    for (const std::string page : {"", "<root>", "<html/>"})
        Fetch(&ClientLogin::RequestServerXML, page);
    EXPECT_THAT(events, IsEmpty());
    // The incomplete pages said false, but the flag still has the value from the first page.
    EXPECT_TRUE(login.bShowNotice);
}

TEST_F(LoginDocumentsTest, ReadsTheServerList) {
    Fetch(&ClientLogin::RequestServerListXML,
          "<root><url><a ip='one' port='7000'/><b ip='two' port='x'/><c ip='three' port='65537'/></url></root>");
    LogCapture log;
    // A page without <url> is logged and leaves the old list in place, but the event is sent all
    // the same. In that list, a port that is no number or lies above 65535 has become 0, so 65537
    // doesn't wrap round to 1.
    Fetch(&ClientLogin::RequestServerListXML, "<root/>");
    EXPECT_THAT(log.Text(), HasSubstr("The server list has no element <url>"));
    EXPECT_THAT(login.agentIP, ElementsAre(FieldsAre("one", 7000), FieldsAre("two", 0), FieldsAre("three", 0)));
    EXPECT_THAT(TakeEvents(), ElementsAre(Fired{Login_ServerList}, Fired{Login_ServerList}));

    // The text node leaves an empty entry at the end and stops the reading, this time without an
    // event.
    Fetch(&ClientLogin::RequestServerListXML, "<root><url><a ip='one' port='1'/>text</url></root>");
    EXPECT_THAT(login.agentIP, ElementsAre(FieldsAre("one", 1), FieldsAre("", 0)));
    EXPECT_THAT(events, IsEmpty());
}

TEST_F(LoginDocumentsTest, HandsTheServicesTextsToTheScripts) {
    Fetch(&ClientLogin::WeChatBindingUrl, "bound");
    EXPECT_EQ(lastArgs, (std::vector<ScriptValue>{"WeChatBinding", "bound"}));
    Fetch(&ClientLogin::WeChatSendTimeUrl, "noon");
    EXPECT_EQ(lastArgs, (std::vector<ScriptValue>{"WeChatSendTime", "noon"}));
}

TEST_F(LoginDocumentsTest, ReportsAWrongStatusAndAPageThatIsTooLong) {
    LogCapture log;
    // The first page would be valid, so its status alone makes it fail. The second has status 200
    // but is 2 MiB of spaces, which is over the limit.
    for (const auto& [page, status] : {std::pair(std::string("<root/>"), 404), {std::string(2 << 20, ' '), 200}}) {
        Fetch(&ClientLogin::RequestServerXML, page, status);
        Fetch(&ClientLogin::RequestServerListXML, page, status);
        Fetch(&ClientLogin::WeChatBindingUrl, page, status);
        // Notices and server list each report by an event; the binding text is only logged, and
        // its script isn't called.
        EXPECT_THAT(TakeEvents(), ElementsAre(Fired{Login_NoticeError}, Fired{Login_ServerListError}));
        EXPECT_THAT(TakeCalls(), ElementsAre("Track 19"));
    }
    EXPECT_THAT(log.Text(),
                testing::AllOf(HasSubstr("LoginClient::RequestServerListXML  webRequest.responseCode is 404"),
                               HasSubstr("ClientLogin::WeChatBindingUrl  error code is The answer is longer")));
}
