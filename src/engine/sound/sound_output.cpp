/*
 * Renders sounds through a loopback device of OpenAL, which makes samples only when Mix asks for
 * them. Open sets up the library; after PlayOnDevice SDL's callback calls Mix, and otherwise the
 * owner does. A clip is copied into one buffer, which its channels share. The callback runs on a
 * thread of SDL's, so Mix uses m_library alone and leaves the lists of buffers and channels to the
 * other methods.
 */
#include "engine/sound/sound_output.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <SDL.h>

#include <cmath>

#include "base/log.h"
#include "engine/scene/math.h"

namespace VoEngine {

namespace {

// At 30 degrees the library leaves the other speaker silent, which is unpleasant on headphones.
constexpr float widestSoundAngle = 22;

}  // namespace

struct SoundOutput::Library {
    ALCdevice* device = nullptr;
    ALCcontext* context = nullptr;
};

SoundOutput::SoundOutput() : m_library(std::make_unique<Library>()) {}

std::unique_ptr<SoundOutput> SoundOutput::Open() {
    // clang-format off
    const ALCint format[] = {
        ALC_FREQUENCY, AudioClip::sampleRate,
        ALC_FORMAT_CHANNELS_SOFT, ALC_STEREO_SOFT,
        ALC_FORMAT_TYPE_SOFT, ALC_SHORT_SOFT,
        ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE,
        ALC_HRTF_SOFT, ALC_FALSE,
        0};
    // clang-format on
    std::unique_ptr<SoundOutput> output(new SoundOutput);
    auto& [device, context] = *output->m_library;
    device = alcLoopbackOpenDeviceSOFT(nullptr);
    context = device ? alcCreateContext(device, format) : nullptr;
    if (!context || !alcMakeContextCurrent(context)) {
        TRACE::LogWarning("SoundOutput::Open the mixer doesn't start, error {0}", alcGetError(device));
        // The destructor runs here too, so it must cope with a device or context that is null.
        return nullptr;
    }
    alDistanceModel(AL_NONE);  // the library can't blend it by a share, so distance is part of the gain
    return output;
}

SoundOutput::~SoundOutput() {
    // The speakers go first, so no callback mixes on a device that is being closed. Sources go
    // before buffers, because OpenAL doesn't delete a buffer that a source still uses, and both
    // need the context, which is let go after them.
    if (m_speakers) {
        SDL_CloseAudioDevice(m_speakers);
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
    }
    for (const Channel channel : m_channels)
        alDeleteSources(1, &channel);
    for (const Buffer& buffer : m_buffers)
        alDeleteBuffers(1, &buffer.name);
    alcMakeContextCurrent(nullptr);
    if (m_library->context) alcDestroyContext(m_library->context);
    if (m_library->device) alcCloseDevice(m_library->device);
}

bool SoundOutput::PlayOnDevice() {
    SDL_AudioSpec wanted{.freq = AudioClip::sampleRate, .format = AUDIO_S16SYS, .channels = 2, .samples = 512};
    wanted.userdata = this;
    wanted.callback = [](void* output, Uint8* bytes, int size) {
        static_cast<SoundOutput*>(output)->Mix({reinterpret_cast<int16_t*>(bytes), size / sizeof(int16_t)});
    };
    const bool hasAudio = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (hasAudio) m_speakers = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (m_speakers) return true;
    TRACE::LogWarning("SoundOutput::PlayOnDevice the game stays silent: {0}", SDL_GetError());
    if (hasAudio) SDL_QuitSubSystem(SDL_INIT_AUDIO);
    return false;
}

void SoundOutput::SetPaused(bool isPaused) {
    // SDL opens a device paused, and m_isPaused starts out the same, so the first call with false
    // sets it going.
    if (m_speakers && std::exchange(m_isPaused, isPaused) != isPaused) SDL_PauseAudioDevice(m_speakers, isPaused);
}

void SoundOutput::Mix(std::span<int16_t> samples) {
    // The library counts pairs of left and right: 1024 values are 512 of them.
    if (!samples.empty())
        alcRenderSamplesSOFT(m_library->device, samples.data(), static_cast<ALCsizei>(samples.size() / 2));
}

// The buffers of clips that have gone are freed when a new one is needed.
uint32_t SoundOutput::BufferOf(const std::shared_ptr<AudioClip>& clip) {
    for (const Buffer& buffer : m_buffers)
        if (buffer.clip.lock() == clip) return buffer.name;
    // No channel still uses such a buffer, since a clip must outlive its channels.
    std::erase_if(m_buffers, [](const Buffer& buffer) {
        if (buffer.clip.expired()) alDeleteBuffers(1, &buffer.name);
        return buffer.clip.expired();
    });
    Buffer& buffer = m_buffers.emplace_back(Buffer{clip});
    alGenBuffers(1, &buffer.name);
    alBufferData(buffer.name, AL_FORMAT_MONO16, clip->Samples().data(),
                 static_cast<ALsizei>(clip->Samples().size_bytes()), AudioClip::sampleRate);
    return buffer.name;
}

SoundOutput::Channel SoundOutput::Play(const std::shared_ptr<AudioClip>& clip, const Hearing& hearing) {
    Channel channel = 0;
    alGenSources(1, &channel);
    if (!channel) return 0;
    m_channels.push_back(channel);
    alSourcei(channel, AL_BUFFER, static_cast<ALint>(BufferOf(clip)));
    // Set before the start, or the first samples could be heard with the library's own defaults.
    Adjust(channel, hearing);
    alSourcePlay(channel);
    return channel;
}

// The library's listener stays at the origin, and looks along -z.
void SoundOutput::Adjust(Channel channel, const Hearing& hearing) {
    // A side of 1 gives 22 degrees and the place (0.37, 0, -0.93); a side of 0 gives (0, 0, -1),
    // straight ahead.
    const float angle = Radians(hearing.side * widestSoundAngle);
    alSource3f(channel, AL_POSITION, std::sin(angle), 0, -std::cos(angle));
    alSourcef(channel, AL_GAIN, hearing.gain);
    alSourcef(channel, AL_PITCH, hearing.pitch);
    alSourcei(channel, AL_LOOPING, hearing.loops);
}

void SoundOutput::Silence(Channel channel) {
    alSourcef(channel, AL_GAIN, 0);
}

bool SoundOutput::HasEnded(Channel channel) const {
    // If the query fails this value stays, so the channel counts as ended.
    ALint state = AL_STOPPED;
    alGetSourcei(channel, AL_SOURCE_STATE, &state);
    return state == AL_STOPPED;
}

void SoundOutput::Close(Channel channel) {
    alDeleteSources(1, &channel);
    std::erase(m_channels, channel);
}

}  // namespace VoEngine
