/*
 * Turns a sound recipe into 16-bit samples. The Declare methods read the settings and refuse
 * values that the sounding code can't handle, such as an empty pitch curve or a frequency of 0.
 * Samples then adds all layers into one track of doubles: a layer splits into repeats and notes,
 * and each note becomes a stroke with its own wave, filters and loudness. Echoes are laid over the
 * sum, then the track is looped or trimmed, and scaling to the peak comes last. Chance comes from
 * generators with fixed seeds, so the order of the draws is part of the result.
 */
#include "packer/recipe.h"

#include <algorithm>
#include <cmath>
#include <numbers>
#include <string>

#include "base/math/random.h"
#include "base/text/convert.h"
#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/sound/audio_clip.h"

namespace VoEngine {

namespace {

using SoundTrack = std::vector<double>;

constexpr double rate = AudioClip::sampleRate;
constexpr double pi = std::numbers::pi;
constexpr double longestSound = 120;
// Must stay below half the sample rate, where the tangent in SoundFilter::Pass runs to infinity.
constexpr double highestFrequency = 18000;

size_t SamplesIn(double seconds) {
    return static_cast<size_t>(std::lround(seconds * rate));
}

// ---- Reading

// How many times as high as A4 a note like "C4", "F#3" or "Bb5" is.
std::optional<double> RatioOfNote(std::string_view name) {
    // The place of a letter in this string is its distance from C in semitones, with _ for the
    // black keys, so A is 9.
    const size_t inOctave = name.size() < 2 ? name.npos : std::string_view("C_D_EF_G_A_B").find(name[0]);
    if (inOctave == name.npos || name[0] == '_') return std::nullopt;
    const int accidental = (name[1] == '#') - (name[1] == 'b');
    const std::optional<int32_t> octave = ToNumber<int32_t>(name.substr(accidental != 0 ? 2 : 1));
    if (!octave || *octave < 0 || *octave > 9) return std::nullopt;
    // A4 gives 2^0 = 1, C4 gives 2^(-9/12), about 0.595, and Bb5 gives 2^(1 + 1/12), about 2.12.
    return std::exp2(*octave - 4 + (static_cast<int>(inOctave) + accidental - 9) / 12.0);
}

std::optional<std::vector<SoundLayer::Note>> TuneOf(std::string_view text) {
    std::vector<SoundLayer::Note> notes;
    int step = 0;
    for (const std::string_view word : Split(text, ' ')) {
        if (word.empty()) continue;
        if (word == "-") {
            // Lengthens each note that lasts right up to this step, so a chord is held as a whole:
            // C4+E4 - - leaves both notes with 3 steps. After a rest no note reaches this step,
            // and the hold acts as a rest.
            for (SoundLayer::Note& note : notes)
                note.steps += note.step + note.steps == step;
        } else if (word != ".") {
            for (const std::string_view name : Split(word, '+')) {
                const std::optional<double> ratio = RatioOfNote(name);
                if (!ratio) return std::nullopt;
                notes.push_back({step, 1, *ratio});
            }
        }
        ++step;
    }
    // A tune of rests alone is refused too, because SoundLayer::Declare reads the last note.
    return notes.empty() ? std::nullopt : std::optional(notes);
}

// An empty curve passes, which means no filter. Pitch and volume need a value, so their callers
// check that as well.
void DeclareCurve(Settings& settings, std::string_view name, std::vector<float>& curve, Within bounds) {
    settings.Add(name, curve);
    const auto fits = [&](float value) { return value >= bounds.least && value <= bounds.most; };
    settings.Expect(std::ranges::all_of(curve, fits), name,
                    Format("numbers from {0} to {1}", bounds.least, bounds.most));
}

void DeclarePair(Settings& settings, std::string_view name, Vector2& pair, float mostOfFirst) {
    settings.Add(name, pair);
    settings.Expect(pair.x >= 0 && pair.x <= mostOfFirst && pair.y >= 0 && pair.y <= 1, name,
                    Format("a number from 0 to {0}, and a share from 0 to 1", mostOfFirst));
}

// ---- Sounding

// The value of a curve when that share of its length has passed. Frequencies glide by equal intervals.
double CurveAt(const std::vector<float>& curve, double share, bool isFrequency) {
    // Counts in gaps between the values, so the curve must not be empty. Halfway through 180, 55
    // the place is 0.5: a frequency is then 180 * (55 / 180)^0.5, about 99.5, and any other value
    // 117.5. Past the end the last value stays.
    const double place = std::min(share, 1.0) * static_cast<double>(curve.size() - 1);
    const auto index = static_cast<size_t>(place);
    const double from = curve[index];
    const double to = curve[std::min(index + 1, curve.size() - 1)];
    const double part = place - static_cast<double>(index);
    return isFrequency ? from * std::pow(to / from, part) : std::lerp(from, to, part);
}

// Falls from 1 to -1 and leaps back. The leap is spread over a sample to each side, or it would whistle off key.
double SawAt(double phase, double advance) {
    // The signed distance to the nearest leap, in cycles. Right after the leap the result is 1 - 1
    // and right before it -1 + 1, so both sides meet at 0. The advance is the phase that one
    // sample covers and must be above 0.
    const double sinceLeap = phase < 0.5 ? phase : phase - 1;
    const double nearness = std::max(0.0, 1 - std::abs(sinceLeap) / advance);
    return 1 - 2 * phase - std::copysign(nearness * nearness, sinceLeap);
}

double WaveAt(SoundWave wave, double phase, double advance, MT19937& chance) {
    switch (wave) {
        case SoundWave::Sine:
            return std::sin(2 * pi * phase);
        case SoundWave::Triangle:
            // The arcsine unfolds the sine into straight ramps from -pi/2 to pi/2, which the
            // factor brings to -1 to 1.
            return std::asin(std::sin(2 * pi * phase)) * 2 / pi;
        case SoundWave::Saw:
            return SawAt(phase, advance);
        case SoundWave::Square:
            // Two saws half a cycle apart differ by 1 in the first half and by -1 in the second,
            // and both leaps are already smoothed.
            return SawAt(phase, advance) - SawAt(std::fmod(phase + 0.5, 1), advance);
        default:
            return chance.Real1() * 2 - 1;
    }
}

// A state-variable filter, which stays stable while its frequency moves.
class SoundFilter {
public:
    struct Bands {
        double low, band, high;
    };

    // The two fields carry the state from sample to sample, so a filter must get the samples of
    // one stroke in order and serve one curve only.
    Bands Pass(double sample, double frequency, double resonance) {
        // Detune can lift a frequency above the range that Declare allows, hence the limit.
        const double gain = std::tan(pi * std::min(frequency, highestFrequency) / rate);
        const double damping = 1 / resonance;
        const double high = (sample - (damping + gain) * m_band - m_low) / (1 + gain * (gain + damping));
        const double band = gain * high + m_band;
        const double low = gain * band + m_low;
        m_band = gain * high + band;
        m_low = gain * band + low;
        // The band grows with the resonance at its centre. The damping takes that back, so a
        // narrower band is not a louder one.
        return {low, band * damping, high};
    }

private:
    double m_band = 0;
    double m_low = 0;
};

// From 0 to 1 within a time, without a corner at either end.
double Swell(double time, double within) {
    // A time of 0 to swell in takes the first branch, so nothing is divided by 0.
    return time >= within ? 1 : 0.5 - 0.5 * std::cos(pi * time / within);
}

// One note of one repeat of a layer.
struct Stroke {
    double start, length, volume, ratio;
    double detune;  // a factor for pitch and filters
};

double LoudnessAt(const SoundLayer& layer, double time, double length) {
    // The dip starts at 0, so a note begins undimmed. With a decay of 0.04, a quarter of the
    // volume is left after 0.08 seconds.
    const double dip = layer.tremolo.y * (0.5 - 0.5 * std::cos(2 * pi * layer.tremolo.x * time));
    return CurveAt(layer.volume, time / length, false) * Swell(time, layer.attack) *
           Swell(length - time, layer.release) * (layer.decay > 0 ? std::exp2(-time / layer.decay) : 1) * (1 - dip);
}

void AddStroke(SoundTrack& track, const SoundLayer& layer, const Stroke& stroke, MT19937& chance) {
    const size_t first = SamplesIn(stroke.start);
    const size_t count = SamplesIn(stroke.length);
    // Strokes may overlap and come in any order of time, so the track only grows here and samples
    // are added to what is there.
    track.resize(std::max(track.size(), first + count));
    SoundFilter filters[3];
    double phase = 0;
    for (size_t index = 0; index < count; ++index) {
        const double time = static_cast<double>(index) / rate;
        const double swing = 1 + layer.vibrato.y * std::sin(2 * pi * layer.vibrato.x * stroke.detune * time);
        const double pitch = CurveAt(layer.pitch, time / (layer.glide > 0 ? layer.glide : stroke.length), true);
        // A vibrato with a share of 1 swings the pitch down to 0, but SawAt divides by the
        // advance, so it is kept at 1 hertz or more.
        const double advance = Clamp(pitch * stroke.ratio * stroke.detune * swing, 1.0, highestFrequency) / rate;
        double sample = WaveAt(layer.wave, phase, advance, chance);
        // The phase is summed up instead of computed from the time, so a gliding pitch makes no
        // jumps in the wave.
        phase = std::fmod(phase + advance, 1);

        // Takes the sample by reference, so each filter below works on what the one before it let
        // through.
        const auto pass = [&](SoundFilter& filter, const std::vector<float>& curve) {
            return filter.Pass(sample, CurveAt(curve, time / stroke.length, true) * stroke.detune, layer.resonance);
        };
        if (!layer.lowPass.empty()) sample = pass(filters[0], layer.lowPass).low;
        if (!layer.highPass.empty()) sample = pass(filters[1], layer.highPass).high;
        if (!layer.bandPass.empty()) sample = pass(filters[2], layer.bandPass).band;
        track[first + index] += sample * stroke.volume * LoudnessAt(layer, time, stroke.length);
    }
}

void AddLayer(SoundTrack& track, const SoundLayer& layer, MT19937& chance) {
    for (int repeat = 0; repeat < layer.repeats; ++repeat) {
        const double start = layer.start + 1.0 * repeat * layer.every + chance.Real1() * layer.scatter.x;
        // Drawn once for a repeat, so the notes of a chord stay in tune with each other. A scatter
        // of 0.25 gives factors from 0.8 to 1.25, equally far down and up.
        const double detune = std::pow(1 + layer.scatter.y, chance.Real1() * 2 - 1);
        for (const SoundLayer::Note& note : layer.notes) {
            // A note held for 3 steps of 0.25 with a length of 0.25 lasts 0.75 seconds. With a
            // fade of 0 only the first repeat sounds, as 0 to the power of 0 is 1 here.
            const Stroke stroke{start + 1.0 * note.step * layer.step, layer.length + (note.steps - 1.0) * layer.step,
                                std::pow(layer.fade, repeat), note.ratio, detune};
            AddStroke(track, layer, stroke, chance);
        }
    }
}

// Each return is duller than the one before, as from a wall.
void AddEcho(SoundTrack& track, const SoundRecipe::Echo& echo) {
    constexpr double inaudible = 0.002;
    const size_t delay = SamplesIn(echo.delay);
    // Room for as many returns as it takes to fall below the inaudible share: 0.3 needs 6, as
    // log(0.002) / log(0.3) is about 5.2. The share must lie between 0 and 1.
    track.resize(track.size() + delay * static_cast<size_t>(std::ceil(std::log(inaudible) / std::log(echo.share))));
    SoundFilter wall;
    // Runs forwards and reads what it has already written, so each return feeds the next and
    // passes the wall again.
    for (size_t index = delay; index < track.size(); ++index)
        track[index] += echo.share * wall.Pass(track[index - delay], 4000, 0.7).low;
}

// Cuts off an end that nobody hears, and lets what remains end at 0.
void EndSoftly(SoundTrack& track, double peak) {
    // The limit is a share of the peak because the track is not scaled yet. One sample at least
    // remains.
    while (track.size() > 1 && std::abs(track.back()) < peak / 2000)
        track.pop_back();
    const size_t count = std::min(track.size(), SamplesIn(0.003));
    for (size_t index = 0; index < count; ++index)
        track[track.size() - 1 - index] *= Swell(static_cast<double>(index), static_cast<double>(count));
}

SoundTrack Looped(const SoundTrack& track, size_t length) {
    // A track of 9.5 seconds in a loop of 8 has its last 1.5 added to the start. A shorter one
    // leaves silence at the end.
    SoundTrack loop(length);
    for (size_t index = 0; index < track.size(); ++index)
        loop[index % length] += track[index];
    return loop;
}

double PeakOf(const SoundTrack& track) {
    const auto [least, most] = std::ranges::minmax(track);
    // The smallest value keeps a silent track from causing a division by 0 in Samples.
    return std::max({-least, most, 1e-9});
}

}  // namespace

void SoundLayer::Declare(Settings& settings) {
    const Within frequencies{10, highestFrequency};
    const Within times{0, longestSound};
    const Within ramps{0.0005, longestSound};  // a shorter one clicks
    settings.Shorthand<std::string>("name");   // lets a recipe that builds on this one change the layer
    settings.Add("wave", wave);
    DeclareCurve(settings, "pitch", pitch, frequencies);
    settings.Expect(!pitch.empty(), "pitch", "a number at least");
    settings.Add("glide", glide, times);
    DeclarePair(settings, "vibrato", vibrato, 2000);
    settings.Add("start", start, times);
    settings.Add("length", length, ramps);
    DeclareCurve(settings, "volume", volume, {0, 100});
    settings.Expect(!volume.empty(), "volume", "a number at least");
    settings.Add("attack", attack, ramps);
    settings.Add("decay", decay, times);
    settings.Add("release", release, ramps);
    DeclarePair(settings, "tremolo", tremolo, 2000);
    DeclareCurve(settings, "lowPass", lowPass, frequencies);
    DeclareCurve(settings, "highPass", highPass, frequencies);
    DeclareCurve(settings, "bandPass", bandPass, frequencies);
    settings.Add("resonance", resonance, Within{0.1, 50});
    settings.Add("repeats", repeats, Within{1, 1000});
    settings.Add("every", every, times);
    settings.Add("fade", fade, Within{0, 1});
    DeclarePair(settings, "scatter", scatter, longestSound);
    settings.Add("step", step, ramps);
    if (const auto text = settings.Shorthand<std::string>("notes")) {
        const auto tune = TuneOf(*text);
        settings.Expect(tune.has_value(), "notes", "notes like C4, F#3 or Bb5, chords like C4+E4, - and .");
        notes = *tune;
    }
    // Has to follow all settings of time and the tune. The last note also ends last, since a hold
    // lengthens only notes that reach its step. For C4 E4 - the last step is 1 + 2 - 1 = 2.
    const auto lastStep = static_cast<double>(notes.back().step + notes.back().steps - 1);
    settings.Expect(start + (repeats - 1.0) * every + scatter.x + lastStep * step + length <= longestSound, {},
                    "a layer that ends within two minutes");
}

void SoundRecipe::Echo::Declare(Settings& settings) {
    settings.Add("delay", delay, Within{0.001, 1});
    settings.Add("share", share, Within{0.01, 0.8});
}

void SoundRecipe::Declare(Settings& settings) {
    settings.Add("peak", m_peak, Within{0.01, 1});
    settings.Add("loop", m_loop, Within{0.01, longestSound});
    settings.AddList("Layer", m_layers);
    settings.AddList("Echo", m_echoes);
    settings.Expect(!m_layers.empty(), {}, "a <Layer> inside");
}

std::vector<int16_t> SoundRecipe::Samples() const {
    SoundTrack track;
    // Each layer has its own generator, so a change to the draws of one leaves the chance in the
    // others as it was.
    for (uint64_t seed = 1; const SoundLayer& layer : m_layers) {
        MT19937 chance;
        chance.Seed(seed++);
        AddLayer(track, layer, chance);
    }
    for (const Echo& echo : m_echoes)
        AddEcho(track, echo);
    // A loop is neither trimmed nor faded, because its length must stay exact and its end must run
    // on into its start.
    if (m_loop > 0)
        track = Looped(track, SamplesIn(m_loop));
    else
        EndSoftly(track, PeakOf(track));

    // Measured anew, since looping and trimming can change the peak. A peak of 0.8 makes the
    // largest sample 26214, and as it is at most 1, all samples fit 16 bits.
    const double scale = m_peak / PeakOf(track) * INT16_MAX;
    std::vector<int16_t> samples;
    for (const double sample : track)
        samples.push_back(static_cast<int16_t>(std::lround(sample * scale)));
    return samples;
}

}  // namespace VoEngine
