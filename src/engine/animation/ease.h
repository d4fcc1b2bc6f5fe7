#pragma once

namespace VoEngine {

// How a change is spread over its time.
enum class Ease {
    Linear,
    In,         // begins slowly
    Out,        // ends slowly
    InOut,      // both
    Overshoot,  // goes a tenth too far, and comes back
    Step,       // all at the end
};

// The share of the way that is done after that share of the time.
constexpr float Eased(Ease ease, float time) {
    const float left = 1 - time;
    switch (ease) {
        case Ease::In:
            return time * time;
        case Ease::Out:
            return 1 - left * left;
        case Ease::InOut:
            return time * time * (3 - 2 * time);
        case Ease::Overshoot:
            return 1 - left * left * (1 - 2.7f * time);
        case Ease::Step:
            return time < 1 ? 0 : 1;
        default:
            return time;
    }
}

}  // namespace VoEngine
