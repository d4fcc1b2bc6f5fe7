#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "support/engine/stage.h"

using SoundSamples = std::span<const int16_t>;

// The mixed samples, as a player would hear them.
struct Ears {
    // Runs the stage for that long. Only sounds that begin after the first call, or that loop, are heard.
    static Ears ListenTo(Stage& stage, double seconds);

    std::vector<int16_t> left, right;
};

// How strong a frequency is in the samples, where 1 is a sine of full height.
double ToneIn(SoundSamples samples, double frequency);
int SoundPeak(SoundSamples samples);
