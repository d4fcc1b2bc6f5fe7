/*
 * Collects what the mixer plays while a stage runs, and measures the strength of a tone or the
 * highest peak.
 */
#include "support/engine/ears.h"

#include <algorithm>
#include <cmath>
#include <complex>
#include <numbers>
#include <utility>

#include "engine/sound/mixer.h"

using namespace VoEngine;

Ears Ears::ListenTo(Stage& stage, double seconds) {
    TheMixer().Record(0);
    Ears ears;
    for (long frame = std::lround(seconds / Stage::frameLength); frame > 0; --frame) {
        stage.Frames();
        // Samples alternate between left and right, beginning with left in every recording.
        for (bool isLeft = true; const int16_t sample : TheMixer().Record(Stage::frameLength))
            (std::exchange(isLeft, !isLeft) ? ears.left : ears.right).push_back(sample);
    }
    return ears;
}

// A full sine over whole periods sums to half the sample count, hence the factor 2. No samples
// give NaN.
double ToneIn(SoundSamples samples, double frequency) {
    std::complex<double> sum;
    for (double time = 0; const int16_t sample : samples) {
        sum += std::polar(1.0, 2 * std::numbers::pi * frequency * time) * (sample / 32767.0);
        time += 1.0 / AudioClip::sampleRate;
    }
    return 2 * std::abs(sum) / static_cast<double>(samples.size());
}

int SoundPeak(SoundSamples samples) {
    // Negating as int turns -32768 into 32768 without overflow. The samples must not be empty.
    const auto [least, most] = std::ranges::minmax(samples);
    return std::max(-least, +most);
}
