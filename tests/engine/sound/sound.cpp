/*
 * Cooks short tones from recipes, plays them through audio sources on a stage, and measures what
 * reaches the left and right ear. Most checks compare the strength of a tone at a known frequency,
 * so two clips of 200 and 700 Hz can be told apart while they sound together. Listening moves the
 * stage forward, so the seconds of successive calls add up and decide whether a clip of half a
 * second is still playing. The last tests leave the stage aside: they inspect cooked samples
 * directly, and then the packed sounds and music of the game.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "engine/sound/mixer.h"
#include "game_folder.h"
#include "packer/recipe.h"
#include "support/engine/allocations.h"
#include "support/engine/ears.h"
#include "support/engine/player_input.h"

using namespace VoEngine;

namespace {

// A click is a leap from one sample to the next.
int LargestLeap(SoundSamples samples) {
    int largest = 0;
    // Starts at 1 because each sample is compared with the one before it, so an empty or
    // single-sample span gives 0. The subtraction is done in int, so a leap from -32768 to 32767
    // counts as 65535 and does not wrap.
    for (size_t index = 1; index < samples.size(); ++index)
        largest = std::max(largest, std::abs(samples[index] - samples[index - 1]));
    return largest;
}

// Gives each test a fresh stage with two cooked clips of 0.5 s at peak 0.4. They are filed with
// the ending .wav but are asked for as "Low" and "High".
struct SoundTest : testing::Test {
    SoundTest() {
        stage.assets.files["Low.wav"] =
            AudioClip::FileOf(Cook(R"(<Sound peak="0.4"><Layer pitch="200" length="0.5"/></Sound>)"));
        stage.assets.files["High.wav"] =
            AudioClip::FileOf(Cook(R"(<Sound peak="0.4"><Layer pitch="700" length="0.5"/></Sound>)"));
    }

    // Turns recipe text into samples without touching the disk. The recipe is read as if it were a
    // settings file, and the stage's assets are passed along for it.
    std::vector<int16_t> Cook(const std::string& recipe) {
        SoundRecipe sound;
        ReadSettingsFile(sound, {"Tested", "Tested.sound", recipe, stage.assets}, SoundRecipe::tag);
        return sound.Samples();
    }

    // The source belongs to an object on the stage, so the reference holds only until that object
    // is destroyed. A clip named in the settings starts by itself unless playsOnEnable is false.
    AudioSource& Source(const std::string& settings) {
        return *stage.Make("<Object><AudioSource " + settings + "/></Object>").Get<AudioSource>();
    }

    // Continues from where the previous call stopped. A call whose result is dropped serves to let
    // time pass.
    Ears Listen(double seconds) { return Ears::ListenTo(stage, seconds); }

    Stage stage;
};

}  // namespace

TEST_F(SoundTest, PlaysAClipAtItsVolumeAndPitchToItsEnd) {
    AudioSource& source = Source(R"(clip="Low")");
    const Ears full = Listen(0.4);
    const double loudness = ToneIn(full.left, 200);
    EXPECT_GT(loudness, 0.2);
    EXPECT_NEAR(ToneIn(full.right, 200), loudness, 0.01);
    EXPECT_TRUE(source.IsPlaying());
    // 0.4 and 0.15 make 0.55 s, just past the clip's 0.5 s.
    Listen(0.15);
    EXPECT_FALSE(source.IsPlaying());

    source.mVolume = 0.5f;
    // At double pitch the 200 Hz tone is heard at 400 Hz and the clip lasts 0.25 s, so it still
    // sounds throughout the next 0.2 s and is over after 0.3 s.
    source.mPitch = 2;
    source.Play();
    EXPECT_NEAR(ToneIn(Listen(0.2).left, 400), loudness / 2, 0.01);
    Listen(0.1);
    EXPECT_FALSE(source.IsPlaying());
}

TEST_F(SoundTest, DistanceAndSideCountByTheSpatialBlend) {
    // The listener stands at x = 100 and looks along -z, so +x is to the left.
    stage.Make(R"(<Object position="100 0 0" rotation="0 180 0"><AudioListener/></Object>)");
    AudioSource& source = Source(R"(clip="Low" loops="true" minDistance="5" maxDistance="25")");
    const auto hear = [&](const Vector3& offset, float blend) {
        source.Object().SetPosition(Vector3{100, 0, 0} + offset);
        source.mSpatialBlend = blend;
        // Dropped, so that the change from the previous place and blend does not leak into the
        // measurement.
        Listen(0.1);
        const Ears ears = Listen(0.5);
        return Vector2{static_cast<float>(ToneIn(ears.left, 200)), static_cast<float>(ToneIn(ears.right, 200))};
    };
    // The source sits on the listener here, which gives the loudness that the shares below are
    // fractions of.
    const float full = hear({}, 1).x;
    // Loudness falls evenly from minDistance to maxDistance: at 15 it is (25 - 15) / (25 - 5) =
    // 0.5, and at 30 it is 0. The blend mixes this with the full loudness, so 0.7 at distance 30
    // leaves 1 - 0.7 = 0.3, and a blend of 0 ignores even an offset of 50 to the side.
    const struct {
        Vector3 offset;
        float blend, share;
    } cases[] = {
        {{0, 0, -5}, 1, 1}, {{0, 0, 15}, 1, 0.5f}, {{0, 0, -30}, 1, 0}, {{0, 0, -30}, 0.7f, 0.3f}, {{50, 0, 0}, 0, 1}};
    for (const auto& [offset, blend, share] : cases) {
        const Vector2 heard = hear(offset, blend) / full;
        EXPECT_NEAR(heard.x, share, 0.03) << offset.z << " " << blend;
        EXPECT_NEAR(heard.y, share, 0.03) << offset.z << " " << blend;
    }
    // At 5 units the distance does not weaken the sound yet, so a difference between the ears
    // comes from the side alone.
    const Vector2 beside = hear({5, 0, 0}, 1);
    const Vector2 halfBeside = hear({5, 0, 0}, 0.5f);
    EXPECT_GT(beside.x, 2.5 * beside.y);
    EXPECT_GT(halfBeside.x, 1.3 * halfBeside.y);
    EXPECT_GT(halfBeside.y, 1.3 * beside.y);
}

TEST_F(SoundTest, OneShotsOverlapAndOutlastTheClip) {
    AudioSource& source = Source(R"(clip="Low" loops="true")");
    source.PlayOnce(stage.assets.Load<AudioClip>("High"));
    const Ears both = Listen(0.2);
    EXPECT_GT(std::min(ToneIn(both.left, 200), ToneIn(both.left, 700)), 0.2);
    source.mClip = nullptr;
    // Skips the moment in which the looping clip dies away. The one-shot has then run 0.25 s, so
    // it still lasts through the next 0.2 s and ends during the final 0.1 s.
    Listen(0.05);
    const Ears rest = Listen(0.2);
    EXPECT_LT(ToneIn(rest.left, 200), 0.01);
    EXPECT_GT(ToneIn(rest.left, 700), 0.2);
    Listen(0.1);
    EXPECT_FALSE(source.IsPlaying()) << "a one-shot never loops";
}

TEST_F(SoundTest, EveryWayOfStoppingEndsInSilenceWithoutAClick) {
    // The second way also calls Play on the disabled source, which must stay silent. The third
    // destroys the object, so the source must not be used after stop() returns.
    const std::function<void(AudioSource&)> ways[] = {
        [](AudioSource& source) { source.Stop(); },
        [](AudioSource& source) { source.SetEnabled(false), source.Play(); },
        [](AudioSource& source) { source.Object().Destroy(); },
    };
    for (const auto& stop : ways) {
        AudioSource& source = Source(R"(clip="Low" loops="true")");
        std::vector<int16_t> heard = Listen(0.62).left;  // ends far from a crossing of zero
        ASSERT_GT(std::abs(heard.back()), 4000);
        const int smooth = LargestLeap(heard);
        stop(source);
        // Appending the new samples puts the joint between before and after into the measured
        // range, which is where a hard cut would show as a leap.
        std::ranges::copy(Listen(0.1).left, std::back_inserter(heard));
        EXPECT_LT(LargestLeap(heard), 2 * smooth);
        EXPECT_LE(SoundPeak(Listen(0.1).left), 1);
    }
}

TEST_F(SoundTest, AFloodOfSoundsNeitherClipsNorEndsTheMusic) {
    AudioSource& music = Source(R"(clip="Low" loops="true")");
    AudioSource& first = Source(R"(clip="High")");
    AudioSource& flood = Source("");
    // The flood asks for far more sounds than may play at once. After 0.3 s the first clip would
    // still have 0.2 s to go, so its silence shows that it gave way, while the looping music was
    // kept.
    for (int count = 0; count < 1000; ++count)
        flood.PlayOnce(first.mClip);
    const std::vector<int16_t> heard = Listen(0.3).left;
    EXPECT_TRUE(music.IsPlaying() && !first.IsPlaying());
    EXPECT_GT(ToneIn(heard, 700), 0.5);
    EXPECT_LT(ToneIn(heard, 2100), 0.02) << "clipping would add the third harmonic";
}

TEST_F(SoundTest, OfWhatBeganBehindAHiddenWindowOnlyTheMusicIsHeardAfterwards) {
    AudioSource& music = Source(R"(playsOnEnable="false" clip="Low" loops="true")");
    PlayerInput::TellOfWindow(SDL_WINDOWEVENT_MINIMIZED);
    // Lets the minimized state take effect before anything starts to play.
    stage.Frames();
    music.Play();
    for (int count = 0; count < 10; ++count)
        music.PlayOnce(stage.assets.Load<AudioClip>("High"));
    stage.Frames();
    PlayerInput::TellOfWindow(SDL_WINDOWEVENT_RESTORED);
    const Ears ears = Listen(0.3);
    EXPECT_GT(ToneIn(ears.left, 200), 0.2);
    EXPECT_LT(ToneIn(ears.left, 700), 0.01);
}

TEST_F(SoundTest, WithoutADeviceAllRunsSilentlyByRealTime) {
    setenv("SDL_AUDIODRIVER", "there is none", 1);
    EXPECT_FALSE(TheMixer().PlayOnDevice());
    unsetenv("SDL_AUDIODRIVER");
    // Stops game time, so the clips below can only end if sound runs by real time.
    FrameTime::timeScale = 0;
    // Half pitch stretches the clip to 1 s: it still plays after 0.1 + 0.8 s and has ended after
    // another 0.2 s.
    AudioSource& once = Source(R"(clip="Low" pitch="0.5")");
    AudioSource& music = Source(R"(clip="Low" loops="true")");
    stage.Run(0.1);
    // Counted after a first 0.1 s, so that what starting up allocates is left out and only steady
    // playing is measured.
    const size_t allocations = AllocationCount();
    stage.Run(0.8);
    EXPECT_EQ(AllocationCount(), allocations);
    EXPECT_TRUE(once.IsPlaying());
    stage.Run(0.2);
    EXPECT_TRUE(!once.IsPlaying() && music.IsPlaying());
    music.SetEnabled(false);
    EXPECT_FALSE(music.IsPlaying());
    music.SetEnabled(true);
    EXPECT_TRUE(music.IsPlaying());
}

TEST_F(SoundTest, RecipesPlayTheirNotesInTime) {
    const auto tune = Cook(R"(<Sound><Layer notes="A3 - . C#5+Bb2" step="0.2" length="0.2"/></Sound>)");
    // At 44100 samples a second a step of 0.2 s is 8820 samples. Taking 8000 keeps clear of the
    // step's end. The span points into tune, which must outlive it.
    const auto step = [&](size_t index) { return SoundSamples(tune).subspan(index * 8820, 8000); };
    // A3 is 220 Hz. The "-" holds it through the second step, the "." is a rest, and "+" joins two
    // notes into a chord.
    EXPECT_GT(ToneIn(step(0), 220), 0.35);
    EXPECT_GT(ToneIn(step(1), 220), 0.35);
    EXPECT_EQ(SoundPeak(step(2)), 0);
    EXPECT_GT(std::min(ToneIn(step(3), 554.37), ToneIn(step(3), 116.54)), 0.35);
}

TEST_F(SoundTest, RecipesFilterFadeAndEcho) {
    const auto harmonic = [&](const std::string& filter) {
        // In a saw wave the nth harmonic has 1/n of the fundamental's strength, so 2000 Hz, the
        // tenth of 200 Hz, gives 0.1 without a filter.
        const auto saw = Cook(R"(<Sound><Layer wave="Saw" pitch="200" )" + filter + "/></Sound>");
        return ToneIn(saw, 2000) / ToneIn(saw, 200);
    };
    EXPECT_NEAR(harmonic(""), 0.1, 0.01);
    EXPECT_LT(harmonic(R"(lowPass="400")"), 0.01);
    EXPECT_GT(harmonic(R"(highPass="2000")"), 3);
    EXPECT_GT(harmonic(R"(bandPass="2000" resonance="10")"), 5);

    // Both strings also close the Layer tag that the recipe below leaves open. Either way a second
    // beep of half the strength begins at 0.2 s, which is sample 8820, and the 4000 samples read
    // there lie within its 4410.
    for (const char* again : {R"(repeats="2" every="0.2" fade="0.5"/>)", R"(/><Echo delay="0.2" share="0.5"/>)"}) {
        const auto beeps = Cook(std::string(R"(<Sound><Layer length="0.1" )") + again + "</Sound>");
        EXPECT_NEAR(SoundPeak(SoundSamples(beeps).subspan(8820, 4000)), SoundPeak(beeps) / 2.0, 300) << again;
    }
}

TEST_F(SoundTest, ALoopHasItsExactLengthAndNoSeam) {
    // The layer runs from 0.3 to 0.7 s, so its last 0.2 s go past the loop's end and must wrap
    // round to the start. That is why the first 0.1 s, 4410 samples, must already hold the tone.
    auto loop = Cook(R"(<Sound loop="0.5"><Layer pitch="111" start="0.3" length="0.4" attack="0.02"/></Sound>)");
    ASSERT_EQ(loop.size(), 22050u);
    EXPECT_GT(ToneIn(SoundSamples(loop).first(4410), 111), 0.7);
    EXPECT_LE(std::abs(loop.front() - loop.back()), LargestLeap(loop));
}

TEST_F(SoundTest, TheGamesSoundsArePackedAndNeitherClipNorClick) {
    for (const char* file : {"sounds.ab", "voices.ab"}) {
        const auto bundle = AssetBundle::Open(PackagedPrefix() + "ddab/audio/" + file);
        // An empty bundle has to fail here, or the loop below would pass without checking a single
        // clip.
        ASSERT_TRUE(bundle && !bundle->AssetNames().empty());
        for (const std::string& name : bundle->AssetNames()) {
            const auto clip = bundle->Load<AudioClip>(name);
            ASSERT_TRUE(clip) << name;
            EXPECT_THAT(SoundPeak(clip->Samples()), testing::AllOf(testing::Gt(3000), testing::Lt(31000))) << name;
            EXPECT_LT(std::abs(clip->Samples().front()) + std::abs(clip->Samples().back()), 30) << name;
        }
    }
}

TEST_F(SoundTest, TheGamesMusicLoopsWithoutASeam) {
    const auto bundle = AssetBundle::Open(PackagedPrefix() + "ddab/audio/music.ab");
    ASSERT_TRUE(bundle && !bundle->AssetNames().empty());
    for (const std::string& name : bundle->AssetNames()) {
        const auto clip = bundle->Load<AudioClip>(name);
        ASSERT_TRUE(clip) << name;
        EXPECT_GT(SoundPeak(clip->Samples()), 3000) << name;
        // When a loop starts over, the first sample follows the last, so these two must lie close
        // together.
        EXPECT_LT(std::abs(clip->Samples().front() - clip->Samples().back()), 150) << name;
    }
}
