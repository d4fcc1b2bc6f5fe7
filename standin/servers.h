#pragma once

// The least servers that let the client run on one machine. They listen on free loopback ports, on threads of their
// own, from their construction to their destruction, and keep nothing afterwards. docs/protocol.md says what they
// speak.
//
//     StandIn::Servers servers({.updateFolder = folder});
//     WriteFileAside(PersistentFolder() + "/ClientURL.xml", servers.ClientURL());

#include <memory>
#include <string>

#include "standin/settings.h"
#include "standin/sockets.h"

namespace StandIn {

class Servers {
public:
    // Throws std::runtime_error when there is no free port, or the update folder is none.
    explicit Servers(const Settings& settings = {});
    ~Servers();

    std::string ClientURL() const;   // the text of a "ClientURL.xml" that leads a client here
    std::string WebAddress() const;  // "http://127.0.0.1:port", which has /notices.en.xml, /servers.xml and /update/
    Ports GetPorts() const { return m_sockets.GetPorts(); }

private:
    class Web;

    Sockets m_sockets;
    std::unique_ptr<Web> m_web;
};

}  // namespace StandIn
