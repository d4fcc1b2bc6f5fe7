#pragma once

#include <chrono>
#include <thread>

// Asks until another thread has made the condition true. The time limit only keeps a broken test from hanging.
template <class Condition>
[[nodiscard]] bool Eventually(Condition isTrue) {
    const auto limit = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!isTrue()) {
        if (std::chrono::steady_clock::now() > limit) return false;
        std::this_thread::yield();
    }
    return true;
}
