/*
 * Reads the system clocks in milliseconds, unless a TurnedClock on the same thread replaces them.
 * Each TurnedClock remembers the one before it and puts it back at its end, so nested ones must
 * end in reverse order.
 */
#include "platform/clock.h"

#include <chrono>
#include <ctime>
#include <utility>

namespace VoBase {

namespace {

thread_local const TurnedClock* turnedClock = nullptr;

template <class SystemClock>
uint64_t MillisecondsOf() {
    const auto time = std::chrono::floor<std::chrono::milliseconds>(SystemClock::now().time_since_epoch());
    return static_cast<uint64_t>(time.count());
}

}  // namespace

uint64_t Clock::Tick() {
    return turnedClock ? turnedClock->mTick : MillisecondsOf<std::chrono::steady_clock>();
}

uint64_t Clock::Utc() {
    return turnedClock ? turnedClock->mUtc : MillisecondsOf<std::chrono::system_clock>();
}

CivilTime Clock::Local() {
    const auto seconds = static_cast<std::time_t>(Utc() / 1000);
    std::tm local{};
    localtime_r(&seconds, &local);
    // tm counts years from 1900 and months from 0, so 124 and 0 become January 2024.
    return {local.tm_year + 1900, local.tm_mon + 1, local.tm_mday, local.tm_hour, local.tm_min, local.tm_sec};
}

TurnedClock::TurnedClock() : m_outer(std::exchange(turnedClock, this)) {}

TurnedClock::~TurnedClock() {
    turnedClock = m_outer;
}

}  // namespace VoBase
