#include "effects/sound_palette.h"

#include "core/event_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/events/battle_events.h"
#include "game/events/user_data_events.h"
#include "game/user_data.h"
#include "tests/support/real_game.h"
#include "ui/game_director.h"

namespace Orvale {
namespace {

class SoundPaletteTest : public testing::Test {
protected:
    SoundPaletteTest() {
        game.GoToMap();
        MakePalette();
    }
    void MakePalette() {
        palette =
            game.FromJson(
                    R"({"SoundPalette": {"_categories": [{"Name": "Air", "Sounds": ["Sound/Ambience/Rain", "Sound/Ambience/Rain"]}]}})")
                ->Get<SoundPalette>();
        palette->Init(4, 1, {engine::Assets::Load<engine::SoundClip>("Sound/Ambience/Jungle")}, nullptr);
    }
    bool Plays(const std::string& path, bool loops = false) {
        return palette->PlaySoundHandler(path, {.loop = loops});
    }

    test::RealGame game;
    engine::Ref<SoundPalette> palette;
};

TEST_F(SoundPaletteTest, DropsWhatExceedsALimit) {
    for (const auto& [path, loops, plays] : {std::tuple{"Nothing", false, false},
                                             {"Jungle", true, true},
                                             {"Jungle", true, false},
                                             {"Jungle", false, true},
                                             {"Jungle", false, true},
                                             {"Jungle", false, false},
                                             {"Air/Rain1", false, true},
                                             {"Air/Random", false, false}})
        EXPECT_EQ(Plays(path, loops), plays) << path;
    palette->StopSoundHandler("Jungle", 0.2f);
    game.Run(0.3f);
    EXPECT_TRUE(Plays("Air/Random"));
}

TEST_F(SoundPaletteTest, FollowsTheTimeScaleAndThePlayersSwitch) {
    const auto group = engine::Assets::Make<engine::MixerGroup>();
    palette->Init(4, 1, {engine::Assets::Load<engine::SoundClip>("Sound/Ambience/Jungle")}, group);
    const SoundPalette::AudioChannel* loop = palette->PlaySoundHandler("Jungle", {.pitch = 2, .loop = true});
    EXPECT_FALSE(palette->PlaySoundOverrideHandler("Jungle", {.loop = true, .volume = 0.3f}, true));
    EXPECT_EQ(loop->Source->Volume(), 0.3f);
    for (const auto& [scale, loudness] : {std::pair{0.5f, 1.259f}, {1.0f, 1.0f}}) {
        engine::Time::SetScale(scale);
        game.Frame();
        EXPECT_EQ(loop->Source->Pitch(), 2 * scale);
        EXPECT_NEAR(group->volume, loudness, 0.001f);
    }
    engine::Time::SetScale(0.1f);
    loop->Source->SetVolume(1);
    game.Frame();
    EXPECT_GT(group->volume, 1);
    EXPECT_LT(group->volume, 8) << "19 dB more would be too loud for the speakers";
    palette->Object().SetActive(false);
    EXPECT_EQ(group->volume, 1);
    palette->Object().SetActive(true);
    engine::Time::SetScale(1);
    game.Frame();
    loop = palette->PlaySoundHandler("Jungle", {.loop = true});

    DSystem::instance()->userData->SetIsEnableSoundEffect(false);
    game.Run(0.1f);
    EXPECT_TRUE(loop->IsPlaying());
    EXPECT_EQ(palette->GetPlayingLoopingClipCount("Jungle"), 0);
    game.Run(0.3f);
    EXPECT_FALSE(loop->IsPlaying());
    EXPECT_FALSE(Plays("Jungle"));
}

TEST_F(SoundPaletteTest, OneForABattleIsSilentFromItsEndUntilItIsSwitchedOnAgain) {
    game.StartBattle(3);
    MakePalette();
    palette->SetupForBattle();
    EXPECT_TRUE(Plays("Jungle"));
    DSystem::Events().HandleEvent(GameEndEvent{});
    EXPECT_EQ(palette->GetPlayingLoopingClipCount("Jungle"), 0);
    EXPECT_FALSE(Plays("Jungle"));
    for (const bool isOn : {false, true}) palette->Object().SetActive(isOn);
    EXPECT_TRUE(Plays("Jungle"));
}

TEST_F(SoundPaletteTest, ASoundOfASceneObeysThePauseAndItsSwitch) {
    const auto rain =
        game.FromJson(
                R"({"SoundSource": {"clip": "Sound/Ambience/Rain", "loop": true}, "SoundItemComponent": {"_type": "Effect"}})")
            ->Get<engine::SoundSource>();
    const auto isHeard = [&] { return rain->IsPlaying() && !rain->IsMuted(); };
    GameDirector::Events().HandleEvent(StopSoundEvent{});
    EXPECT_FALSE(isHeard());
    for (const bool isOn : {false, true}) {
        GameDirector::Events().HandleEvent(SoundChangeEvent{true, isOn, true});
        EXPECT_EQ(isHeard(), isOn);
    }
    for (const bool isOn : {false, true}) {
        DSystem::instance()->userData->SetIsEnableSoundEffect(isOn);
        EXPECT_EQ(isHeard(), isOn);
    }
}

TEST_F(SoundPaletteTest, ASaveWhileItSilencesTheGameKeepsThePlayersChoice) {
    palette->TurnOffGlobalSoundHandler(true);
    game.Frame();
    EXPECT_FALSE(DSystem::instance()->userData->isEnableSoundEffect());
    EXPECT_TRUE(Plays("Jungle"));
    game.Play("call DSystem.SaveGameLocal\nwait 1 seconds");
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_TRUE(DSystem::instance()->userData->isEnableSoundEffect());
}

}  // namespace
}  // namespace Orvale
