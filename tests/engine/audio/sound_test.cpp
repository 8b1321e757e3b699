/*
 * Listens to what the game would sound like. The mixer plays into memory, Hear runs the game for a
 * while and gives back the peak of each side, and the tests compare such peaks. After a stop or a
 * change of volume a short stretch is often heard and thrown away first, so that sound still dying
 * down is not measured. Other tests ask only for play time or whether a source is still playing.
 */
#include <algorithm>
#include <cmath>

#include "engine/audio/mixer.h"
#include "engine/audio/sound_listener.h"
#include "engine/audio/sound_source.h"
#include "engine/test/game.h"

namespace engine {

namespace {

// The loudest moment of each side in what the game sounded like.
Vec2 Loudest(const std::vector<float>& record) {
    Vec2 loudest;
    // Samples alternate between left and right. Asking for i + 1 keeps a record of odd length from
    // being read past its end.
    for (std::size_t i = 0; i + 1 < record.size(); i += 2) {
        loudest.x = std::max(loudest.x, std::abs(record[i]));
        loudest.y = std::max(loudest.y, std::abs(record[i + 1]));
    }
    return loudest;
}

// Gives each test a game and one source with a long clip, which stays silent until the test plays
// it.
class Sound : public ::testing::Test {
protected:
    Sound() {
        Mixer::Current().OpenMemory();
        source->SetClip(Assets::Load<SoundClip>("Sound/Music/Battle"));
    }

    Vec2 Hear(float seconds) {
        // Drops what was recorded before, so the peak belongs to the seconds run here alone.
        Mixer::Current().TakeRecord();
        game.Run(seconds);
        return Loudest(Mixer::Current().TakeRecord());
    }

    // Must stand before the source, since members are made in this order and the source is added
    // to the game.
    test::Game game;
    Ref<SoundSource> source = game.Add<SoundSource>();
};

}  // namespace

TEST_F(Sound, IsHeardUntilItIsSilenced) {
    EXPECT_EQ(Hear(0.5f).x, 0);
    source->Play();
    EXPECT_GT(Hear(0.5f).x, 0.01f);
    source->Stop();
    Hear(0.1f);
    EXPECT_LT(Hear(0.5f).x, 0.001f);
    EXPECT_FALSE(source->IsPlaying());
}

TEST_F(Sound, EndsWithItsClipAlsoWithoutASoundCard) {
    const auto tap = Assets::Load<SoundClip>("Sound/Ui/Tap");
    const auto silentSource = game.Add<SoundSource>("Silent");
    silentSource->SetClip(tap);
    silentSource->Play();
    EXPECT_TRUE(silentSource->IsPlaying());
    // The small margin lets the frame in which the clip ends go by.
    game.Run(tap->Length() + 0.05f);
    EXPECT_FALSE(silentSource->IsPlaying());

    silentSource->SetLooping(true);
    silentSource->Play();
    game.Run(tap->Length() * 3);
    EXPECT_TRUE(silentSource->IsPlaying());
}

TEST_F(Sound, PausesAndGoesOnFromThere) {
    // Of the 1.5 seconds run, 0.5 are the delay, so the play time is 1. The second spent paused
    // adds nothing, and half a second more makes 1.5.
    source->PlayAfter(0.5f);
    game.Run(1.5f);
    EXPECT_NEAR(source->PlayTime(), 1, 0.05f);
    source->Pause();
    EXPECT_FALSE(source->IsPlaying());
    game.Run(1);
    EXPECT_NEAR(source->PlayTime(), 1, 0.05f);
    source->Play();
    game.Run(0.5f);
    EXPECT_NEAR(source->PlayTime(), 1.5f, 0.05f);
}

TEST_F(Sound, FadesEvenlyWithTheDistanceAndComesFromItsSide) {
    game.Add<SoundListener>("Ears");
    source->SetClip(Assets::Load<SoundClip>("Sound/Skill/WhirlPool"));
    source->SetSpatialBlend(1);
    // Full loudness up to 1 and silence from 11 on. At a distance of 6 that leaves (11 - 6) / (11
    // - 1), or one half.
    source->SetDistances(1, 11);
    source->Play();
    source->Object().SetPosition({1, 0, 0});
    const Vec2 near = Hear(2);
    EXPECT_GT(near.y, near.x * 8);

    source->Object().SetPosition({-6, 0, 0});
    // Rewinds, so both measurements hear the same part of the clip and differ by distance only.
    source->SetPlayTime(0);
    const Vec2 halfway = Hear(2);
    EXPECT_NEAR(halfway.x, near.y / 2, near.y * 0.1f);

    source->Object().SetPosition({-1, 0, 3});
    const Vec2 littleAside = Hear(1);
    EXPECT_GT(littleAside.x, littleAside.y * 2);

    source->Object().SetPosition({0, 0, 12});
    Hear(0.1f);
    EXPECT_LT(Hear(1).x, 0.001f);
}

TEST_F(Sound, OneShotsSoundOverTheClipAndGroupsTurnThemAllDown) {
    const auto group = Assets::Make<MixerGroup>();
    source->SetGroup(group);
    source->SetLooping(true);
    source->Play();
    source->PlayOnce(Assets::Load<SoundClip>("Sound/Gun/PistolShot"));
    EXPECT_GT(Hear(0.3f).x, 0.01f);
    // The group silences the clip and the one-shot, yet the source must go on playing unheard.
    group->volume = 0;
    Hear(0.1f);
    EXPECT_LT(Hear(0.3f).x, 0.001f);
    EXPECT_TRUE(source->IsPlaying());
}

TEST_F(Sound, TheMixersVolumeIsOfAllWithoutAGroup) {
    source->SetLooping(true);
    source->Play();
    Mixer::Current().SetVolume(0);
    Hear(0.1f);
    EXPECT_LT(Hear(0.3f).x, 0.001f);
    // The mixer's volume is still 0; a source with a group no longer depends on it and is heard
    // again.
    source->SetGroup(Assets::Make<MixerGroup>());
    EXPECT_GT(Hear(0.3f).x, 0.01f);
}

TEST_F(Sound, RestsUntilTheNextFrame) {
    Mixer& mixer = Mixer::Current();
    source->Play();
    EXPECT_GT(Hear(1).x, 0.01f);
    mixer.Rest();
    // Lets sound time pass without a game frame, as when the game stands still but the device asks
    // for more. The next Hear runs frames again and must wake the mixer.
    const auto device = [&](double seconds) {
        mixer.Pass(seconds);
        return Loudest(mixer.TakeRecord()).x;
    };
    device(0.1);
    EXPECT_LT(device(1), 0.001f);
    EXPECT_GT(Hear(0.3f).x, 0.01f);
}

TEST_F(Sound, ManyAtOnceAreNoLouderThanTheLoudest) {
    const auto shot = Assets::Load<SoundClip>("Sound/Gun/PistolShot");
    const auto loudnessOf = [&](int count) {
        // For five shots the volumes are 0.2, 0.4, 0.6, 0.8 and 1. They start together, and a
        // plain sum would come to three times the single shot.
        for (int i = 1; i <= count; ++i)
            source->PlayOnce(shot, static_cast<float>(i) / static_cast<float>(count));
        return Hear(1).x;
    };
    const float one = loudnessOf(1);
    EXPECT_GT(one, 0.01f);
    EXPECT_NEAR(loudnessOf(5), one, one * 0.01f);
}

TEST_F(Sound, AtAPlaceLeavesNothingBehind) {
    const auto shot = Assets::Load<SoundClip>("Sound/Gun/PistolShot");
    // The returned reference turns false once the sound is over, here after one and a half
    // lengths, which shows that its object is gone.
    const auto played = SoundSource::PlayAt(shot, {0, 0, 2});
    game.Run(shot->Length() / 2);
    EXPECT_TRUE(played);
    game.Run(shot->Length());
    EXPECT_FALSE(played);
}

TEST_F(Sound, AnAbsentClipHasNoLength) {
    // Has to be announced before the call that logs it. The length is then 0 instead of a crash.
    game.ExpectError("a SoundClip is absent");
    EXPECT_EQ(Ref<engine::SoundClip>()->Length(), 0);
}

TEST_F(Sound, MissingClipIsSilence) {
    const auto missing = game.Add<SoundSource>("Missing");
    missing->Play();
    missing->PlayOnce(nullptr);
    SoundSource::PlayAt(nullptr, {});
    game.Run(0.1f);
    EXPECT_FALSE(missing->IsPlaying());
}

TEST_F(Sound, MoreThanTheDeviceCanPlayGoOnUnheard) {
    std::vector<Ref<SoundSource>> sources;
    for (int i = 0; i < 60; ++i) {
        sources.push_back(game.Add<SoundSource>());
        sources.back()->SetClip(source->Clip());
        // Later sources are louder, so those already playing are the ones to give way. They must
        // still count as playing.
        sources.back()->SetVolume(0.01f * static_cast<float>(i));
        sources.back()->Play();
        game.Frame();
    }
    game.Run(0.5f);
    EXPECT_TRUE(std::ranges::all_of(sources, [](const auto& each) { return each->IsPlaying(); }));
}

}  // namespace engine
