#pragma once

#include <cstdint>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"

namespace VoEngine {

enum class SoundWave { Sine, Triangle, Saw, Square, Noise };

// One voice of a recipe. Times are seconds and frequencies hertz. A curve is a list of values that are spread evenly
// over the length of a note, and the voice glides from each to the next.
struct SoundLayer {
    // A step of a tune.
    struct Note {
        int step = 0;
        int steps = 1;     // for how many it is held
        double ratio = 1;  // to the layer's pitch
    };

    void Declare(Settings& settings);

    SoundWave wave = SoundWave::Sine;
    std::vector<float> pitch{440};  // a curve
    float glide = 0;                // if set, the pitch runs through its curve in this time, and then stays
    Vector2 vibrato;                // its rate, and by what share the pitch swings

    float start = 0;
    float length = 0.25f;
    std::vector<float> volume{1};  // a curve
    float attack = 0.002f;
    float decay = 0;        // if set, the volume halves within each such time
    float release = 0.02f;  // the last part of the length, in which the volume falls to nothing
    Vector2 tremolo;        // its rate, and by what share the volume dips

    std::vector<float> lowPass;  // curves; empty for no filter
    std::vector<float> highPass;
    std::vector<float> bandPass;
    float resonance = 0.7f;  // higher makes the filters ring, and the band narrower

    // The layer sounds `repeats` times, `every` so many seconds, each time `fade` times as loud as the time before.
    // Chance delays each by up to scatter's first number, and changes its pitch and filters by up to the second, a
    // share. That makes a crowd of one voice, or applause of one clap.
    int32_t repeats = 1;
    float every = 0;
    float fade = 1;
    Vector2 scatter;

    // notes="C4 E4 G4+C5 - . Bb3" has a word for each `step`: a note, a chord, - to hold or . to rest. The layer's
    // pitch is that of A4, and its length that of a note of one step.
    std::vector<Note> notes{{}};
    float step = 0.25f;
};

// What the packer turns into the samples of an AudioClip. The same recipe always gives the same samples.
//
//     <Sound peak="0.8">
//         <Layer pitch="180, 55" glide="0.06" decay="0.04"/>
//         <Layer wave="Noise" bandPass="2000" length="0.05" decay="0.006" volume="0.5"/>
//         <Echo delay="0.12" share="0.2"/>
//     </Sound>
//
// The sum of the layers is scaled until its largest sample is `peak`. A sound lasts until its last echo has died. With
// loop="8" it lasts 8 seconds, and what sounds beyond them is laid over the start, so that the loop has no seam.
class SoundRecipe final : public Asset {
public:
    static constexpr std::string_view tag = "Sound";

    void Declare(Settings& settings) override;
    std::vector<int16_t> Samples() const;

    struct Echo {
        void Declare(Settings& settings);

        float delay = 0.1f;
        float share = 0.3f;  // of the loudness that comes back, each time
    };

private:
    std::vector<SoundLayer> m_layers;
    std::vector<Echo> m_echoes;
    float m_peak = 0.8f;
    float m_loop = 0;
};

}  // namespace VoEngine
