#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/assets/asset.h"

namespace VoEngine {

// The samples of a sound: one channel of 16 bits, 44100 a second. Its file is a WAV with the plain header of 44 bytes,
// as the packer makes it from a recipe.
class AudioClip final : public Asset {
public:
    static constexpr int sampleRate = 44100;
    static constexpr std::string_view endings[] = {".wav"};
    static std::shared_ptr<AudioClip> Read(const AssetFile& file);
    static std::string FileOf(std::span<const int16_t> samples);

    explicit AudioClip(std::vector<int16_t> samples) : m_samples(std::move(samples)) {}

    std::span<const int16_t> Samples() const { return m_samples; }
    float Length() const { return static_cast<float>(m_samples.size()) / sampleRate; }  // in seconds

private:
    std::vector<int16_t> m_samples;
};

}  // namespace VoEngine
