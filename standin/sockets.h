#pragma once

#include <memory>

#include "standin/lobby.h"

namespace StandIn {

// Runs a Lobby on free loopback ports while it exists. One thread does all the work, so nothing needs a lock.
class Sockets {
public:
    explicit Sockets(const Settings& settings);  // throws std::system_error when there is no free port
    ~Sockets();

    Ports GetPorts() const;

private:
    class Loop;

    std::unique_ptr<Loop> m_loop;
};

}  // namespace StandIn
