#include "effects/sound_palette.h"

#include "game/d_system.h"
#include "game/user_data.h"
#include "tests/support/real_game.h"

namespace Orvale {
namespace {

class SoundPaletteTest : public testing::Test {
protected:
    SoundPaletteTest() {
        game.GoToMap();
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
