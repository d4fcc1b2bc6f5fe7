/*
 * Serves the notices, the server list and the update files over HTTP, and joins that web server to
 * the sockets of the other servers. The sockets come first, because the server list names the
 * lobby's port. The web server then takes a free port of its own, which goes into the addresses
 * that callers get.
 */
#include "standin/servers.h"

#include <httplib.h>

#include <atomic>
#include <stdexcept>
#include <thread>

#include "base/text/format.h"

namespace StandIn {

namespace {

constexpr const char* englishNotices = R"(<root showNotice="true">
    <notice channelID="0">
        <type>1</type>
        <button>Welcome</button>
        <title>Welcome to the pitch</title>
        <content>These servers run on your own machine.\nLog in with any name. The computer takes empty seats.</content>
    </notice>
</root>
)";

constexpr const char* germanNotices = R"(<root showNotice="true">
    <notice channelID="0">
        <type>1</type>
        <button>Willkommen</button>
        <title>Willkommen auf dem Platz</title>
        <content>Diese Server laufen auf deinem eigenen Rechner.\nMelde dich mit einem beliebigen Namen an. Freie Plätze übernimmt der Computer.</content>
    </notice>
</root>
)";

// Every client is at least as new as this.
constexpr const char* noUpdateText = "<root><version>0.0.0</version><files/></root>\n";

constexpr const char* serverListPattern = R"(<root>
    <url>
        <agent ip="127.0.0.1" port="{0}"/>
    </url>
</root>
)";

constexpr const char* clientURLPattern = R"(<root>
    <Notice>{0}/notices.{language}.xml</Notice>
    <ServerList>{0}/servers.xml</ServerList>
    <DDAB android="{0}/update"/>
</root>
)";

}  // namespace

class Servers::Web {
public:
    Web(const std::string& updateFolder, uint16_t lobbyPort) {
        Serve("/notices.en.xml", englishNotices);
        Serve("/notices.de.xml", germanNotices);
        // The library reads a path as a regular expression, so the braces have to be escaped to
        // stand for themselves.
        Serve(R"(/notices.\{language\}.xml)", englishNotices);  // for scripts that take the address as it is
        Serve("/servers.xml", Format(serverListPattern, lobbyPort));
        if (updateFolder.empty())
            Serve("/update/version.xml", noUpdateText);
        else if (!m_server.set_mount_point("/update/", updateFolder))
            throw std::runtime_error(updateFolder + " is no folder");
        m_server.set_payload_max_length(0);
        // The default options would let another program have the same port.
        m_server.set_socket_options([](socket_t) {});
        // Binding here and not on the thread means that the port is known when the constructor
        // returns, and that a failure reaches the caller.
        mPort = m_server.bind_to_any_port("127.0.0.1");
        if (mPort < 0) throw std::runtime_error("there is no free port for the web server");
        m_thread = std::thread([this] {
            m_server.listen_after_bind();
            // Set also when listening fails at once. Without it the destructor would wait forever
            // for a server that is not going to run.
            m_hasEnded = true;
        });
    }

    ~Web() {
        // A server that has not begun to run would miss the stop.
        while (!m_server.is_running() && !m_hasEnded)
            std::this_thread::yield();
        m_server.stop();
        m_thread.join();
    }

    int mPort = 0;

private:
    void Serve(const std::string& path, const std::string& text) {
        // The handler keeps a copy of the text, since it runs long after a temporary such as the
        // formatted server list is gone.
        m_server.Get(path, [text](auto&, httplib::Response& response) { response.set_content(text, "text/xml"); });
    }

    httplib::Server m_server;
    std::atomic<bool> m_hasEnded = false;
    std::thread m_thread;
};

// GetPorts reads m_sockets, so that member has to stay declared before m_web.
Servers::Servers(const Settings& settings)
    : m_sockets(settings), m_web(std::make_unique<Web>(settings.updateFolder, GetPorts().lobby)) {}

// Defined here because unique_ptr needs the whole of Web to delete it, and the header only
// declares it.
Servers::~Servers() = default;

std::string Servers::ClientURL() const {
    return Format(clientURLPattern, WebAddress());
}

std::string Servers::WebAddress() const {
    return Format("http://127.0.0.1:{0}", m_web->mPort);
}

}  // namespace StandIn
