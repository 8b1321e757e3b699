// What is heard of the screens between the fights.
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/audio/sound_source.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/slot_machine/spin_machine_view.h"
#include "tests/support/outbreak.h"

namespace Orvale::test {
namespace {

std::ptrdiff_t HeardNow(std::string_view clip) {
    return std::ranges::count_if(engine::FindAll<engine::SoundSource>(), [&](const auto& source) {
        return source->IsPlaying() && source->Clip()->Path() == clip;
    });
}

}  // namespace

TEST(ScreenSounds, QuickLevelsDoNotPileUpTheirFanfares) {
    RealGame game("mission11", R"({"gameMoney": "10000000"})");
    game.GoToMap();
    game.Play("tap ShopIcon\nwait 1 seconds");
    const int level = DSystem::instance()->userData->GunLevel();
    for (int press = 1; press <= 4; ++press) {
        game.Play("tap Upgrade\nwait 0.2 seconds");
        EXPECT_EQ(DSystem::instance()->userData->GunLevel(), level + press);
        EXPECT_EQ(HeardNow("Sound/Ui/Reward"), 1);
    }
}

TEST(ScreenSounds, TheSlotMachineTicksWhileItTurnsUnlessSoundsAreOff) {
    OutbreakGame game(3);
    game.Enter();
    auto& user = *DSystem::instance()->userData;
    user.EST_coin = 100;
    game.Play("tap TimingGiftIcon\nwait 1 seconds");
    const auto machine = engine::FindFirst<SpinMachineView>();
    for (const bool isOn : {true, false}) {
        user.SetIsEnableSoundEffect(isOn);
        game.Play("tap _spinBtn");
        int ticks = 0;
        for (int frame = 0; frame < 120; ++frame) {
            game.Frame();
            ticks += HeardNow("Sound/Cards/Tick") > 0;
        }
        EXPECT_EQ(ticks > 30, isOn) << ticks;
        machine->Hide();
        game.Run(0.3f);
        EXPECT_EQ(HeardNow("Sound/Cards/Tick"), 0) << "he has left";
        machine->Show();
        game.Run(0.5f);
    }
}

}  // namespace Orvale::test
