#pragma once

#include <cstdint>

namespace VoBase {

// The system's clocks, in whole milliseconds.
namespace Clock {

uint64_t Tick();  // steady: it never jumps or wraps, and only differences have a meaning
uint64_t Utc();   // since 1970; the user may set it back

}  // namespace Clock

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
