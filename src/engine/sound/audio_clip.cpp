/*
 * Turns WAV files into clips and samples back into WAV files, both through one builder of headers,
 * so a file is taken only if its header is, byte for byte, what would be written for as many
 * samples.
 */
#include "engine/sound/audio_clip.h"

#include <bit>
#include <cstring>

#include "platform/files.h"

namespace VoEngine {

namespace {

static_assert(std::endian::native == std::endian::little, "samples are copied as they lie in the file");

constexpr size_t waveHeaderSize = 44;

std::string WaveHeader(size_t sampleCount) {
    constexpr size_t sampleSize = sizeof(int16_t);
    const std::string format = LowByteFirst(1, 2) + LowByteFirst(1, 2) +  // not compressed, one channel
                               LowByteFirst(AudioClip::sampleRate, 4) +
                               LowByteFirst(AudioClip::sampleRate * sampleSize, 4) + LowByteFirst(sampleSize, 2) +
                               LowByteFirst(sampleSize * 8, 2);
    const size_t size = sampleCount * sampleSize;
    // The first size counts all that follows its own 8 bytes: for 100 samples 44 - 8 + 200 = 236,
    // while the last is 200.
    return "RIFF" + LowByteFirst(waveHeaderSize - 8 + size, 4) + "WAVEfmt " + LowByteFirst(format.size(), 4) + format +
           "data" + LowByteFirst(size, 4);
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::Read(const AssetFile& file) {
    // The count comes from the file's size, not from its header: 244 bytes give 100 samples. An
    // odd byte at the end is dropped.
    const size_t count = file.bytes.size() > waveHeaderSize ? (file.bytes.size() - waveHeaderSize) / 2 : 0;
    if (count == 0 || !file.bytes.starts_with(WaveHeader(count)))
        file.Refuse("a whole WAV of one channel, 16 bits and 44100 Hz", "another header");
    std::vector<int16_t> samples(count);
    std::memcpy(samples.data(), &file.bytes[waveHeaderSize], count * sizeof(int16_t));
    return std::make_shared<AudioClip>(std::move(samples));
}

std::string AudioClip::FileOf(std::span<const int16_t> samples) {
    return WaveHeader(samples.size()).append(reinterpret_cast<const char*>(samples.data()), samples.size_bytes());
}

}  // namespace VoEngine
