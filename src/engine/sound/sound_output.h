#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/sound/audio_clip.h"

namespace VoEngine {

// Mixes clips into two channels of 16 bits, with OpenAL, which holds a sum that is too loud down without clipping it.
// The library never sees a device: SDL's asks for the samples, or a test does, so both get the same.
class SoundOutput {
public:
    using Channel = uint32_t;  // one playing of a clip; 0 is none

    struct Hearing {
        float gain = 1;
        float side = 0;  // from -1 on the left to 1 on the right
        float pitch = 1;
        bool loops = false;
    };

    static std::unique_ptr<SoundOutput> Open();  // null, with a warning in the log, if the library fails
    SoundOutput(const SoundOutput&) = delete;
    SoundOutput& operator=(const SoundOutput&) = delete;
    ~SoundOutput();

    bool PlayOnDevice();
    void SetPaused(bool isPaused);
    void Mix(std::span<int16_t> samples);

    // The clip must live until the channel is closed.
    Channel Play(const std::shared_ptr<AudioClip>& clip, const Hearing& hearing);
    void Adjust(Channel channel, const Hearing& hearing);
    void Silence(Channel channel);
    bool HasEnded(Channel channel) const;
    void Close(Channel channel);

private:
    // The library's copy of a clip's samples.
    struct Buffer {
        std::weak_ptr<AudioClip> clip;
        uint32_t name = 0;
    };

    SoundOutput();
    uint32_t BufferOf(const std::shared_ptr<AudioClip>& clip);

    struct Library;
    std::unique_ptr<Library> m_library;
    uint32_t m_speakers = 0;  // SDL's device
    bool m_isPaused = true;
    std::vector<Buffer> m_buffers;
    std::vector<Channel> m_channels;
};

}  // namespace VoEngine
