/*
 * Checks the audio manager by what comes out of the speakers and not by its fields. The fixture
 * fills the stage with pure tones, plays one of them alone to learn what full volume measures, and
 * from then on finds each sound again by its frequency. Time stands still between the calls of a
 * test: only Pass, Listen and what is built on them move the clock, so fades and ends can be
 * worked out to a fraction of a second. The channels come from the one manager, while clips and
 * table rows belong to the stage of each test.
 */
#include <gmock/gmock.h>

#include <cmath>
#include <numbers>

#include "media/audio/manager.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "scheme/play/scenes.h"
#include "support/engine/ears.h"
#include "support/media/game_stage.h"

namespace {

using namespace VoMedia;
using testing::ElementsAre;
using testing::HasSubstr;

// Each sound of these tests is one tone, and its id is its frequency.
struct GameAudio : testing::Test {
    // Odd multiples of 100 throughout: Heard searches in steps of 100, and a sound at double pitch
    // lands on an even one, where it can't be taken for another.
    static constexpr uint32_t beep = 300, chime = 500, tune = 700, otherTune = 900, hum = 1100, placed = 1300;
    // Three of these are broken on purpose: missing has a row but no clip, mute has no resource,
    // and dangling names a follower that has no row. As the highest tone, dangling is also where
    // Heard stops searching.
    static constexpr uint32_t intro = 1500, sequel = 1700, missing = 1900, mute = 2100, dangling = 2300;

    // The extra cells stand at the end because the later of two equal cells holds. That is how
    // mute gets its nResID of 0, and how sound 2500 borrows the clip of beep.
    static std::string Row(uint32_t nID, const std::string& cells = "") {
        return Format("Audio nID={0} nResID={1} fVolumeCorrection=1{2}", nID, 15000 + nID, cells);
    }

    GameAudio() {
        for (const uint32_t tone : {beep, chime, tune, otherTune, hum, placed, intro, sequel, dangling}) {
            // A whole second holds a whole number of waves of each tone, so a loop runs on without
            // a jump.
            std::vector<int16_t> samples(AudioClip::sampleRate);  // one second
            for (double time = 0; int16_t& sample : samples) {
                // At 6000 even five tones together reach no more than 30000 and stay within 16
                // bits.
                sample = static_cast<int16_t>(6000 * std::sin(2 * std::numbers::pi * tone * time));
                time += 1.0 / AudioClip::sampleRate;
            }
            stage.AddResource(15000 + tone, Format("Tone{0}.wav", tone), AudioClip::FileOf(samples));
        }
        Ears::ListenTo(stage, 0);
        audio.UIPlay(beep);
        // Measured with ToneIn directly, since Loudness divides by the value that is found here.
        m_full = ToneIn(Listen().left, beep);
        // The tone is ended and the rest of it listened away, so that each test begins in silence.
        audio.UIClear();
        Listen();
    }

    // What is heard a tenth of a second from now, when clips have loaded and volumes have settled.
    Ears Listen() {
        // One call takes 0.2 seconds, half passed over and half heard, and so do Heard and
        // LoudnessOf. The times in the tests count on that, and what is measured is the middle of
        // the window, 0.15 seconds after the call.
        Pass(0.1);
        return Ears::ListenTo(stage, 0.1);
    }
    void Pass(double seconds) { Ears::ListenTo(stage, seconds); }
    // 1 is the full volume.
    double Loudness(SoundSamples samples, uint32_t tone) const { return ToneIn(samples, tone) / m_full; }
    double LoudnessOf(uint32_t tone) { return Loudness(Listen().left, tone); }
    std::vector<uint32_t> Heard() {
        const Ears ears = Listen();
        std::vector<uint32_t> tones;
        // A tone below a tenth of full volume counts as silent, which leaves room for the last
        // remains of a fade.
        for (uint32_t tone = 100; tone <= dangling; tone += 100)
            if (Loudness(ears.left, tone) > 0.1) tones.push_back(tone);
        return tones;
    }
    size_t Sources() { return speaker.GetAllBelow<AudioSource>().size(); }
    // A channel normally goes away when its sound has ended; with auto free off it stays and can
    // be played again.
    std::shared_ptr<ILAudio> LastingChannel() {
        const auto channel = audio.GetAudio(&speaker);
        channel->SetAutoFree(false);
        return channel;
    }

    LogCapture log;
    // The members are built in this order: the log is there before the stage, and the manager is
    // only asked for once the stage stands.
    GameStage stage{{
        Row(beep),
        Row(chime),
        Row(tune, " bIsLoop=True bMuscie=True"),
        Row(otherTune, " bIsLoop=True bMuscie=True"),
        Row(hum, " bIsLoop=True fVolumeCorrection=0.5"),
        Row(placed, " fSpatialBlend=1 nMinDistance=5 nMaxDistance=20"),
        Row(intro, " nRelationID=1700 fRelationTime=0.3"),
        Row(sequel, " szInterruptList=1500;500"),
        Row(missing),
        Row(mute, " nResID=0"),
        Row(dangling, " nRelationID=7777"),
        Row(2500, " nResID=15300 fPitchMin=2000;2000"),
    }};
    VoAudioManager& audio = VoAudioManager::Instance();
    SceneObject& speaker = stage.scene.Create("Speaker");

private:
    double m_full = 0;
};

TEST_F(GameAudio, PlaysTheGamesOwnSounds) {
    EXPECT_LT(SoundPeak(Listen().left), 5);
    audio.ScenePlay(13, {}, {}, true);
    EXPECT_GT(SoundPeak(Listen().left), 2000);
}

TEST_F(GameAudio, TheMusicOfEachPitchIsHeardBelowTheBall) {
    constexpr uint32_t kick = 10;
    audio.ScenePlay(kick, {}, {}, true);
    // The kick is the measure: with a peak of 9000, the music of each pitch would have to peak
    // between 900 and 6000.
    const int loudest = SoundPeak(Ears::ListenTo(stage, 1).left);
    for (const auto& pitch : VoScheme::Scp<VoScheme::SchemeScene>().GetAll()) {
        audio.BGMPlay(pitch.nGMResID);
        const int ofMusic = SoundPeak(Ears::ListenTo(stage, 4).left);
        EXPECT_GT(ofMusic, loudest / 10) << pitch.nID;
        EXPECT_LT(ofMusic, loudest * 2 / 3) << pitch.nID;
    }
}

TEST_F(GameAudio, OneShotsOverlapAndTheirChannelsAreFreedAtTheirEnd) {
    // Weak pointers, so that the test itself doesn't keep the channels alive.
    std::weak_ptr<ILAudio> channels[] = {audio.GetAudio(&speaker), audio.GetAudio(&speaker), audio.GetAudio(&speaker)};
    channels[0].lock()->Play(beep, true);
    channels[0].lock()->Play(chime, true);
    channels[1].lock()->Play(chime, false);
    EXPECT_THAT(Heard(), ElementsAre(beep, chime));
    // Two channels are playing, with one source each, so the two sounds of the first share theirs.
    // The third has none yet.
    EXPECT_EQ(Sources(), 2u);
    // Heard has taken 0.2 seconds, so this is 0.95 of the one second that the clips last; the next
    // step reaches 1.1.
    Pass(0.75);
    EXPECT_FALSE(channels[0].expired() || channels[1].expired());
    Pass(0.15);
    EXPECT_TRUE(channels[0].expired() && channels[1].expired());
    EXPECT_EQ(Sources(), 0u);

    // Only the end of a sound frees a channel, so one that never played lives until its object is
    // destroyed.
    EXPECT_FALSE(channels[2].expired());  // it has never played
    speaker.Destroy();
    stage.Frames();
    EXPECT_TRUE(channels[2].expired());
}

TEST_F(GameAudio, AChannelThatPlaysAgainAndAgainMakesNoMoreSources) {
    const auto channel = LastingChannel();
    // Loops and one-shots alternate, and however often the channel changes between them, two
    // sources must do.
    for (const uint32_t nID : {beep, chime, hum, beep, hum, chime}) {
        channel->Clear();
        channel->Play(nID, false);
        EXPECT_THAT(Heard(), ElementsAre(nID));
        EXPECT_LE(Sources(), 2u);
    }
    // The second release must do no harm, and a released channel refuses to play.
    channel->Release();
    channel->Release();
    EXPECT_FALSE(channel->Play(beep, true));
    EXPECT_THAT(Heard(), ElementsAre());
    EXPECT_EQ(Sources(), 0u);
}

TEST_F(GameAudio, AnIdleKernelThatPlaysAnotherClipLeavesTheOthersSounding) {
    audio.UIPlay(beep);
    // After 1.1 seconds in all, beep is over and its kernel idle, while chime has played for 0.3.
    // The list of sequel names chime, yet chime goes on, since it sounds on another kernel.
    Pass(0.8);
    audio.UIPlay(chime);
    Pass(0.3);
    audio.UIPlay(sequel);
    EXPECT_THAT(Heard(), ElementsAre(chime, sequel));
}

TEST_F(GameAudio, LoopsEachHaveASourceUntilTheyAreCleared) {
    {
        VoComAudioPlayer player;
        player.Initial(&speaker, false);
        player.Play(hum, true);
        player.Play(tune, true);
        // Longer than the clips, so only what really loops is still heard. Hum reaches half the
        // volume because of its fVolumeCorrection.
        Pass(1.5);
        EXPECT_NEAR(LoudnessOf(hum), 0.5, 0.03);
        // One source for each loop and one that stays with the player, which is the one left after
        // Clear.
        EXPECT_EQ(Sources(), 3u);
        player.Clear();
        EXPECT_THAT(Heard(), ElementsAre());
        EXPECT_EQ(Sources(), 1u);
        player.Play(hum, true);
        EXPECT_THAT(Heard(), ElementsAre(hum));
    }
    // The player is gone at the end of its block, and its loop must stop with it.
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(GameAudio, ARelatedSoundFollowsAndInterrupts) {
    audio.GetAudio(&speaker)->Play(intro, true);
    EXPECT_THAT(Heard(), ElementsAre(intro));
    // Puts the clock at 0.4, past the 0.3 at which sequel follows. Intro would last a full second,
    // but sequel has it in its interrupt list and cuts it off.
    Pass(0.2);
    EXPECT_THAT(Heard(), ElementsAre(sequel));
    Pass(1);
    EXPECT_EQ(Sources(), 0u);
}

TEST_F(GameAudio, WhatCannotBePlayedIsLoggedAndEnds) {
    const std::weak_ptr<ILAudio> channel = audio.GetAudio(&speaker);
    for (const uint32_t nID : {0u, 8888u, mute})
        EXPECT_FALSE(channel.lock()->Play(nID, true));
    // Here the row and its resource ID are in order, and only loading shows that there is no clip.
    // Play has already said yes by then, so the channel must end by itself.
    EXPECT_TRUE(channel.lock()->Play(missing, true));
    audio.TipsPlay(dangling);
    EXPECT_THAT(Heard(), ElementsAre(dangling));
    EXPECT_TRUE(channel.expired());
    VoComAudioPlayer player;
    player.Initial(nullptr, true);
    player.Play(beep, true);

    const std::string text = log.Text();
    for (const char* line : {"VoAudio::Play nID == 0", "VoAudio::Play scp == null, ID=8888",
                             "VoAudio::Play scp.nResID == 0", "VoAudio::OnASWaitDone scp == null, ID=7777",
                             "Audio play target game object is null", "UI audio is not exist"})
        EXPECT_THAT(text, HasSubstr(line));
}

TEST_F(GameAudio, MusicFadesOutOnOneChannelWhileTheNextFadesIn) {
    audio.BGMPlay(tune);
    // Sound 0 changes nothing: the track goes on at full volume.
    audio.BGMPlay(0);
    EXPECT_NEAR(LoudnessOf(tune), 1, 0.03);
    audio.BGMFadeOut(1);
    audio.BGMFadeIn(otherTune, 2);
    // With the 0.15 up to the middle of Listen this is half a second: the fade of 1 second stands
    // at 0.5, the one of 2 seconds at 0.25.
    Pass(0.35);
    const Ears halfway = Listen();
    EXPECT_NEAR(Loudness(halfway.left, tune), 0.5, 0.05);
    EXPECT_NEAR(Loudness(halfway.left, otherTune), 0.25, 0.05);
    Pass(1.4);
    EXPECT_THAT(Heard(), ElementsAre(otherTune));

    // Double pitch turns 900 into 1800. The next track is heard at its own 700, so the pitch
    // doesn't carry over.
    audio.BGMSetPitch(2);
    EXPECT_THAT(Heard(), ElementsAre(2 * otherTune));
    audio.BGMPlay(tune);
    EXPECT_THAT(Heard(), ElementsAre(tune));
    audio.BGMFadeOut(0);
    audio.BGMPlay(otherTune);
    EXPECT_THAT(Heard(), ElementsAre(otherTune));
    audio.BGMClear();
    EXPECT_THAT(Heard(), ElementsAre());

    // Another fade neither cuts off a track that still fades out, nor brings it back.
    audio.BGMPlay(tune);
    audio.BGMFadeOut(1);
    audio.BGMPlay(otherTune);
    audio.BGMFadeOut(1);
    // The two fades that are under way must keep their one second; if this one started them anew,
    // both would still be close to full volume below.
    audio.BGMFadeOut(10);
    Pass(0.35);
    const Ears both = Listen();
    EXPECT_NEAR(Loudness(both.left, tune), 0.5, 0.05);
    EXPECT_NEAR(Loudness(both.left, otherTune), 0.5, 0.05);
    Pass(0.5);
    audio.BGMFadeOut(0.1f);
    audio.BGMFadeOut(10);
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(GameAudio, SlidesBeginAtTheirOwnStartAndATimeOf0EndsThem) {
    const auto channel = LastingChannel();
    channel->FadeIn(tune, false, 1);
    Pass(0.5);
    // A time of 0 stops the fade in where it is, at half the volume, and doesn't silence the
    // channel.
    channel->FadeOut(0);
    EXPECT_NEAR(LoudnessOf(tune), 0.5, 0.03);
    // This slide starts from full volume and not from the 0.5 that was reached: after 0.15 of 3
    // seconds it stands at 0.95.
    channel->FadeOut(3);
    EXPECT_NEAR(LoudnessOf(tune), 0.95, 0.03);

    channel->SliderPitch(1, 2, 0.2f);
    Pass(0.2);
    EXPECT_THAT(Heard(), ElementsAre(2 * tune));
    channel->Clear();
    // The row sets a pitch of 2 itself, so 300 is heard as 600. Had the slide before left its own
    // pitch behind, it would be 1200.
    channel->Play(2500, true);
    EXPECT_THAT(Heard(), ElementsAre(2 * beep));
}

TEST_F(GameAudio, AVoiceLineFadesOutUnderTheNext) {
    audio.GuidePlay(tune);
    Pass(0.1);
    audio.GuidePlay(otherTune);
    EXPECT_THAT(Heard(), ElementsAre(tune, otherTune));
    // The old line fades and is gone within a second, while the new one, a loop, goes on.
    Pass(0.8);
    EXPECT_THAT(Heard(), ElementsAre(otherTune));
}

TEST_F(GameAudio, EachKindFollowsItsStoredVolume) {
    SettingsStore& store = SettingsStore::Instance();
    EXPECT_TRUE(store.Get("MusiceEnabled") == "1" && store.Get("SoundEnabled") == "1");
    // The switches have a stored value from the start, the volumes only once they have been set.
    EXPECT_FALSE(store.Has("MusiceVolume") || store.Has("SoundVolume"));
    audio.BGMPlay(tune);
    audio.UIPlay(hum);
    Pass(0.1);
    const auto file = [] { return ReadWholeFile(PersistentFolder() + "/settings.txt"); };
    const auto fileBefore = file();
    audio.SetMusicVolume(0.3f);
    EXPECT_EQ(file(), fileBefore) << "each step of a slider would wait for the disk";
    const Ears ears = Listen();
    EXPECT_NEAR(Loudness(ears.left, tune), 0.3, 0.03);
    EXPECT_NEAR(Loudness(ears.left, hum), 0.5, 0.03);
    // Just 1 means on. The 7 is stored as it is, but the sounds are silent.
    audio.SetSoundEnabled(7);
    EXPECT_THAT(Heard(), ElementsAre(tune));
    EXPECT_TRUE(store.GetInt("SoundEnabled") == 7 && audio.mfSoundVolume() == 0);

    // The slider works the switch as well: 0.02 turns the sounds on, 0.01 turns them off.
    audio.SetSoundVolume(0.02f);
    EXPECT_TRUE(audio.bSoundAudioEnabled());
    audio.SetSoundVolume(0.01f);
    // With the store released, Initial has to read everything back from the file, which shows that
    // the settings were written by then.
    store.Release();
    audio.Initial();
    EXPECT_TRUE(!audio.bSoundAudioEnabled() && audio.bMusicAudioEnabled() && audio.mfMusicVolume() == 0.3f);
    EXPECT_THAT(Heard(), ElementsAre());
}

TEST_F(GameAudio, MusicThatBeganWhileItWasOffIsHeardOnceItIsOn) {
    // The slider goes first because it leaves the volume at 0.5, which the switch then finds in
    // the second round.
    for (const bool bySlider : {true, false}) {
        audio.SetMusicEnabled(0);
        audio.BGMPlay(tune);
        EXPECT_THAT(Heard(), ElementsAre());
        bySlider ? audio.SetMusicVolume(0.5f) : audio.SetMusicEnabled(1);
        EXPECT_NEAR(LoudnessOf(tune), 0.5, 0.03) << bySlider;
    }
}

TEST_F(GameAudio, CatchingUpSilencesAllButMusicAndVoiceAndCleanEndsWhatBelongsToAMatch) {
    const auto playAll = [&] {
        audio.UIPlay(beep);
        audio.TipsPlay(chime);
        audio.BGMPlay(tune);
        audio.GuidePlay(otherTune);
        return audio.ScenePlay(hum, {}, {}, false);
    };
    audio.IsCurReconnection = true;
    // While catching up a scene sound isn't started, and 0 is returned in place of its number.
    EXPECT_EQ(playAll(), 0u);
    EXPECT_THAT(Heard(), ElementsAre(tune, otherTune));

    audio.IsCurReconnection = false;
    // Ends the voice line of the first round, so that the second starts from nothing but the
    // music.
    audio.GuideClean();
    EXPECT_EQ(playAll(), 2u);
    Pass(0.1);
    EXPECT_THAT(Heard(), ElementsAre(beep, chime, tune, otherTune, hum));
    audio.Clean();
    // The interface and the music outlive a match; tips, voice and scene sounds end with it. The
    // object of the scene sounds goes too and is made again by the next one, but the numbers go on
    // from 2 to 3.
    EXPECT_THAT(Heard(), ElementsAre(beep, tune));
    EXPECT_FALSE(stage.scene.Find("SceneAudioPlayer"));
    EXPECT_EQ(audio.ScenePlay(hum, {}, {}, false), 3u);
    EXPECT_TRUE(stage.scene.Find("SceneAudioPlayer"));
}

TEST_F(GameAudio, AfterCatchingUpOnlyTheLoopsOfAHeroAreHeard) {
    VoComAudioPlayer hero;
    hero.Initial(&speaker, false);
    hero.Play(beep, true);
    // Lets beep begin first, so that catching up has to silence a sound that already plays as well
    // as new ones.
    Pass(0.1);
    audio.IsCurReconnection = true;
    hero.Play(hum, true);
    hero.Play(intro, true);  // which its sequel follows
    hero.Play(tune, true);
    EXPECT_THAT(Heard(), ElementsAre(tune));
    // Setting the volume in the meantime must not undo the silence.
    audio.SetSoundVolume(1);
    Pass(0.2);
    hero.Play(chime, true);
    EXPECT_THAT(Heard(), ElementsAre(tune));
    audio.IsCurReconnection = false;
    // Only 0.7 seconds have passed, so beep, chime and sequel would all still be within their
    // second. They stay silent because one-shots are dropped, while the loop hum has run on
    // unheard.
    EXPECT_THAT(Heard(), ElementsAre(tune, hum));
    hero.Play(chime, true);
    EXPECT_THAT(Heard(), ElementsAre(chime, tune, hum));
}

TEST_F(GameAudio, PlacedSoundsAreHeardFromWhereTheListenerIs) {
    const auto hear = [&](float x) {
        // Removes the sound of the call before, or two placed tones would be measured together.
        audio.SceneRelease();
        audio.ScenePlay(placed, {x, 0, 0}, {}, true);
        const Ears ears = Listen();
        return std::pair(Loudness(ears.left, placed), Loudness(ears.right, placed));
    };
    const auto [left, right] = hear(6);
    // At 6 to the right the sound is just beyond nMinDistance and clearly on one side; at 106 it
    // is far beyond the nMaxDistance of 20.
    EXPECT_GT(right, left + 0.5);
    EXPECT_LT(hear(106).second, 0.01);

    audio.SetMasterFollow(&speaker);
    speaker.SetPosition({100, 0, 0});
    // The listener is at 100 now, so 106 is again 6 away and as loud as before, but in the left
    // ear: he faces the other way while he follows the speaker.
    EXPECT_NEAR(hear(106).first, right, 0.03);
    // Without anybody to follow, the listener is back at his old place and sees right as right
    // again.
    audio.SetMasterFollow(nullptr);
    EXPECT_NEAR(hear(6).second, right, 0.03);
}

}  // namespace
