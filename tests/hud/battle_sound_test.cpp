#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/scene/scene_object.h"
#include "tests/support/battles.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"

namespace Orvale {
namespace {

std::ptrdiff_t Playing(std::string_view clips) {
    return std::ranges::count_if(engine::FindAll<engine::SoundSource>(), [&](const auto& source) {
        return source->IsPlaying() && source->Clip()->Path().starts_with(clips);
    });
}
std::ptrdiff_t Footsteps() { return Playing("Sound/Zombie/Shuffle"); }

TEST(BattleSound, AfterAPauseOnlyThoseWhoWalkedAreHeard) {
    test::RealGame game;
    game.StartBattle(3);
    game.RunUntil([] { return Footsteps() == 2; }, "two walkers");
    SoundManager::instance()->ZombieStopMove(*ZombiePoolManager::Instance()->ZombiesActive().front());
    game.Play("tap pauseBtn\nwait for Resume");
    EXPECT_EQ(Footsteps() + Playing("Sound/Music"), 0);
    game.Play("tap Resume\nwait 2 frames");
    EXPECT_EQ(Footsteps(), 1);
    EXPECT_EQ(Playing("Sound/Music/Battle"), 1);
}

TEST(BattleSound, AFightIsHeardAndLeavesOnlyTheMapsMusic) {
    test::RealGame game;
    game.StartBattle(3);
    std::vector<std::string_view> unheard = {"Sound/Gun/BlasterShot", "Sound/Gun/Reload",
                                             "Sound/Zombie/Groan", "Sound/Zombie/Shuffle",
                                             "Sound/Zombie/Death"};
    test::FightWithBot(game, [&] { std::erase_if(unheard, Playing); });
    EXPECT_EQ(unheard, std::vector<std::string_view>{});
    test::LeaveResult(game);
    game.Run(5);
    EXPECT_EQ(Playing("Sound/Music/Map"), 1);
    EXPECT_EQ(Playing("Sound/Zombie") + Playing("Sound/Gun"), 0);
}

TEST(BattleSound, GivingUpSilencesTheBattle) {
    test::RealGame game;
    game.StartBattle(3);
    game.RunUntil(Footsteps, "a walker");
    test::GiveUp(game);
    game.Run(5);
    EXPECT_EQ(Playing("Sound/Music/Map"), 1);
    EXPECT_EQ(Playing("Sound/Zombie") + Playing("Sound/Gun"), 0);
}

}  // namespace
}  // namespace Orvale
