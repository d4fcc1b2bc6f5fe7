/*
 * Proves that a socket's thread is finished before the program ends. A child process opens a
 * socket and exits at once, and the text its listener prints on destruction shows that the thread
 * let go of it.
 */
#include "platform/socket.h"

#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>

namespace {

using namespace VoBase;

// It is destroyed with its socket, which the socket's thread holds until it ends.
struct LastWords : ISocketListener {
    ~LastWords() override { std::fputs("the thread has ended", stderr); }

    void OnResolved(const std::vector<std::string>&, bool) override {}
    void OnConnected() override {}
    void OnReceived(Socket&, std::span<const uint8_t>) override {}
    void OnFailed(const SocketFailure&) override {}
};

TEST(SocketDeathTest, ItsThreadEndsBeforeTheProgramDoes) {
    // In this style the child starts the test program anew instead of only forking it, so it
    // doesn't inherit a process with threads in an unknown state.
    GTEST_FLAG_SET(death_test_style, "threadsafe");
    const auto openAndExit = [] {
        Socket::Open(SocketKind::Datagram, "127.0.0.1", 9, std::make_unique<LastWords>());
        // Ends the child with the socket still open, so only what runs during exit can finish the
        // thread.
        std::exit(0);
    };
    EXPECT_EXIT(openAndExit(), testing::ExitedWithCode(0), "the thread has ended");
}

}  // namespace
