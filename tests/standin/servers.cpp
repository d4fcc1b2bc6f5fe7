// The servers behind their real sockets.

#include "standin/servers.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>
#include <string>

#include "net/clients/login.h"
#include "platform/http.h"
#include "support/net/bytes.h"
#include "support/net/wait.h"
#include "support/temp_folder.h"

namespace StandIn {
namespace {

using namespace testing;

// Tests the servers from outside, through the ports they open. The web tests fetch files and
// notices over HTTP, partly through the client's own login code. The socket tests write raw bytes
// with BareClient and compare the answers byte for byte, so an error shared by client and server
// code can't hide itself. Fetch waits for its request to finish and fails the running test if that
// doesn't happen.
HttpResponse Fetch(const std::string& url) {
    HttpRequest request(url, 1000);
    EXPECT_TRUE(Eventually([&request] { return request.IsDone(); }));
    return request.Response();
}

// A socket that shares no code with the client.
class BareClient {
public:
    // Connecting works for UDP too: it fixes the peer, so send needs no address and recv takes
    // datagrams from the server alone.
    BareClient(bool isTcp, uint16_t port) : m_socket(socket(AF_INET, isTcp ? SOCK_STREAM : SOCK_DGRAM, 0)) {
        // Bounds each read to a minute, so a server that stays silent makes a test fail and not
        // hang.
        const timeval patience{.tv_sec = 60};
        setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience));
        const sockaddr_in server{.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(INADDR_LOOPBACK)}};
        EXPECT_EQ(connect(m_socket, reinterpret_cast<const sockaddr*>(&server), sizeof(server)), 0);
    }
    ~BareClient() { close(m_socket); }

    // The server may already have closed the connection, and without MSG_NOSIGNAL that would kill
    // the whole test process. Over UDP, empty bytes still go out as an empty datagram.
    void Write(const Bytes& bytes) const { send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL); }
    // Over TCP this waits for the full size unless the connection ends or time runs out. Over UDP
    // it returns one datagram, however large the size asked for. A closed connection and an error
    // both give empty bytes.
    Bytes Read(size_t size) const {
        Bytes bytes(size);
        bytes.resize(std::max<ssize_t>(0, recv(m_socket, bytes.data(), size, MSG_WAITALL)));
        return bytes;
    }

private:
    int m_socket;
};

TEST(StandInWeb, ServesItsUpdateFolderAndNothingBesideIt) {
    const TempFolder folder;
    MakeFolder(folder.path + "/update/ddab/ui");
    WriteFileAside(folder.path + "/update/version.xml", "<root/>");
    // The length is given because the text has a zero byte inside; without it the string would end
    // after the "a".
    WriteFileAside(folder.path + "/update/ddab/ui/lobby.ab", std::string("a\0b", 3));
    // This file really exists beside the update folder, so a 404 for it below means a refusal and
    // not a missing file.
    WriteFileAside(folder.path + "/secret", "no");
    const Servers servers({.updateFolder = folder.path + "/update"});

    const std::string update = servers.WebAddress() + "/update";
    EXPECT_THAT(servers.ClientURL(), HasSubstr("<DDAB android=\"" + update + "\"/>"));
    EXPECT_EQ(Fetch(update + "/version.xml").data, "<root/>");
    EXPECT_EQ(Fetch(update + "/ddab/ui/lobby.ab").data, std::string("a\0b", 3));
    // Decoded, %2e%2e%2f is "../", so the second path leads from update to the secret. The third
    // goes down into ddab and then up twice, to the same place.
    for (const char* path : {"/none.ab", "/%2e%2e%2fsecret", "/ddab%2f..%2f..%2fsecret"})
        EXPECT_EQ(Fetch(update + path).responseCode, 404) << path;
    EXPECT_THROW(Servers({.updateFolder = folder.path + "/none"}), std::runtime_error);
}

TEST(StandInWeb, TheClientReadsItsNotices) {
    const Servers servers;
    const std::string address = servers.WebAddress() + "/notices.";
    EXPECT_THAT(servers.ClientURL(), HasSubstr("<Notice>" + address + "{language}.xml</Notice>"));

    ClientLogin& login = ClientLogin::Instance();
    KyCoroutineManager& tasks = KyCoroutineManager::Instance();
    tasks.Create();
    // The address must work with the language filled in and with the placeholder left as it
    // stands.
    for (const char* language : {"en", "{language}"}) {
        // Emptied each time, or the notice from the first language could pass for that of the
        // second.
        login.mNoticeList.clear();
        const uint32_t task =
            tasks.StartCoroutine(KyCoroutineID::Start, login.RequestServerXML(address + language + ".xml"));
        // The coroutine moves on only in Update, so the condition has to call it at each look.
        EXPECT_TRUE(Eventually([&] { return tasks.Update(), !tasks.IsRunning(task); }));
        EXPECT_THAT(login.mNoticeList, ElementsAre(Field(&SNoticeInfo::szTitle, "Welcome to the pitch")));
    }
    // These are shared by the whole process, and later tests would find what is left in them.
    tasks.Release();
    login.Release();
    EventEngine::Instance().Release();
}

TEST(StandInSockets, DropsWhatIsNoClientAndGoesOn) {
    // With silence allowed for so long, it is the bytes that make the server hang up, and not the
    // wait.
    const Servers servers({.bTcp = true, .silenceTime = UINT32_MAX});
    for (const uint16_t port : {servers.GetPorts().lobby, servers.GetPorts().battle}) {
        for (const char* start : {"ffff 00", "0400 01020304", "0600 010a0a00 0000"}) {
            const BareClient stranger(true, port);
            stranger.Write(Hex(start));
            EXPECT_THAT(stranger.Read(1), IsEmpty()) << start;
        }
    }
    const BareClient client(true, servers.GetPorts().battle);
    client.Write(Hex("0c00 010a0a00 00*8"));
    // The answer has 2 + 4 + 8 = 14 bytes. Asking for more would make the read wait until its time
    // runs out.
    EXPECT_EQ(client.Read(14), Hex("0c00 0a010a00 00*8"));
}

TEST(StandInSockets, AnswersOverUdpAfterStrayDatagrams) {
    const Servers servers;
    const BareClient stranger(false, servers.GetPorts().battle);
    const BareClient client(false, servers.GetPorts().battle);
    // These come from another socket than the client's, so they must not disturb the numbering of
    // the client's own exchange.
    for (const char* datagram : {"", "00", "01 ffffffff", "00 00000000", "00 ffffffff 00", "00 01000000 ff*9000"})
        stranger.Write(Hex(datagram));
    client.Write(Hex("00 00000000 010a0a00 00*8"));
    // Two datagrams are expected, in this order, and each takes a read of its own. The second ends
    // in the same bytes as the TCP answer above, without the length in front.
    EXPECT_EQ(client.Read(100), Hex("01 00000000"));
    EXPECT_EQ(client.Read(100), Hex("00 00000000 0a010a00 00*8"));
}

}  // namespace
}  // namespace StandIn
