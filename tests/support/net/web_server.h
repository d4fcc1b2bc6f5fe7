#pragma once

#include <httplib.h>

#include <csignal>
#include <memory>
#include <string>
#include <thread>

#include "support/net/wait.h"

// Serves on a free loopback port while it exists. Give the server its pages first.
class WebServer {
public:
    explicit WebServer(httplib::Server& server) : m_server(server) {
        std::signal(SIGPIPE, SIG_IGN);  // a client may hang up
        server.new_task_queue = [] { return new httplib::ThreadPool(1); };
        m_port = server.bind_to_any_port("127.0.0.1");
        m_thread = std::thread([&server] { server.listen_after_bind(); });
        if (!Eventually([&server] { return server.is_running(); })) std::abort();
    }
    ~WebServer() {
        m_server.stop();
        m_thread.join();
    }

    std::string Url(const std::string& path, const std::string& scheme = "http") const {
        return scheme + "://127.0.0.1:" + std::to_string(m_port) + path;
    }

private:
    httplib::Server& m_server;
    int m_port = 0;
    std::thread m_thread;
};
