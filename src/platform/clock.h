#pragma once

#include <cstdint>

namespace VoBase {

// A date and a time of day, as people write them: months and days count from 1.
struct CivilTime {
    friend bool operator==(const CivilTime&, const CivilTime&) = default;

    int year = 0;
    int month = 0;
    int day = 0;
    int hour = 0;
    int minute = 0;
    int second = 0;
};

// The system's clocks, in whole milliseconds.
namespace Clock {

uint64_t Tick();    // steady: it never jumps or wraps, and only differences have a meaning
uint64_t Utc();     // since 1970; the user may set it back
CivilTime Local();  // Utc in the user's time zone

}  // namespace Clock

// Measures real time from its making on.
class Stopwatch {
public:
    void Restart() { m_start = Clock::Tick(); }
    uint64_t Milliseconds() const { return Clock::Tick() - m_start; }

private:
    uint64_t m_start = Clock::Tick();
};

// While a TurnedClock exists, Clock tells its times on the thread that made it. They stand still until a test turns
// them.
struct TurnedClock {
    TurnedClock();
    ~TurnedClock();
    TurnedClock(const TurnedClock&) = delete;
    TurnedClock& operator=(const TurnedClock&) = delete;

    void Turn(uint64_t milliseconds) {
        mTick += milliseconds;
        mUtc += milliseconds;
    }

    uint64_t mTick = 0;
    uint64_t mUtc = 1'000'000'000'000;

private:
    const TurnedClock* m_outer;
};

}  // namespace VoBase
