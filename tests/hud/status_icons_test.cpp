#include <gmock/gmock.h>

#include "battle/scenery/hitable_glass.h"
#include "engine/input/screen.h"
#include "engine/scene/scene.h"
#include "guns/techs/gun_techs.h"
#include "tests/support/arena.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/my_progress_bar.h"
#include "ui/screens/hud/ingame_notification.h"

namespace {

using namespace Orvale;

struct StatusIcons : testing::Test {
    test::Arena game;
    const test::Arena::Enemy enemy = game.Stand(6);
    IngameNotification& icons = *GuiManager::instance()->ingameNofication;

    static std::size_t Count() { return engine::FindAll<IngameNotificationItem>().size(); }
};

TEST_F(StatusIcons, PopUpAndGoBackWhenTheyHaveFaded) {
    icons.ShowIntoxicatedIcon(*enemy);
    icons.ShowPleasureIcon(*enemy);
    EXPECT_EQ(Count(), 2u);
    icons.ShowTelepathyIcon(*enemy);
    icons.ShowTelepathyIcon(*enemy);  // he has one of these
    EXPECT_EQ(Count(), 3u);
    game.Run(1.3f);
    EXPECT_EQ(Count(), 0u);
}

TEST_F(StatusIcons, OfTechsStayForTheirTimeOrHisLife) {
    const auto badge = [&](float seconds) {
        icons.ShowIconTech(*enemy, engine::Picture::Named("Icons/Bolt"),
                           {.type = TechEffectType::BOOST_DAMAGE,
                            .background = engine::Picture::Named("Icons/Hud/Dot"),
                            .sweeps = true,
                            .duration = seconds});
    };
    badge(1);
    game.Run(0.9f);
    EXPECT_EQ(Count(), 1u);
    game.Run(0.8f);
    EXPECT_EQ(Count(), 0u);

    badge(0);
    game.Run(3);
    icons.HideIconTech(TechEffectType::BOOST_DAMAGE_ON_HAT, *enemy);
    game.Run(0.7f);
    EXPECT_EQ(Count(), 1u);
    icons.HideIconTech(TechEffectType::BOOST_DAMAGE, *enemy);
    game.Run(0.7f);
    EXPECT_EQ(Count(), 0u);
}

TEST(StatusIcon, OfABossHangsBelowHisBar) {
    constexpr int kRocky = 309;
    test::Arena game({kRocky});
    const auto rocky = game.Enter(kRocky, 14);
    game.Run(1);
    GuiManager::instance()->ingameNofication->ShowIntoxicatedIcon(*rocky);
    game.Run(0.1f);
    const auto icons = engine::FindAll<IngameNotificationItem>();
    ASSERT_EQ(icons.size(), 1u);
    const float bar = game.Hud().bossHP()->back->Position().y;
    EXPECT_LT(icons[0]->Position().y, bar);
    EXPECT_GT(icons[0]->Position().y, bar - engine::Screen::Size().y / 8);
}

TEST_F(StatusIcons, ThickGlassTakesSeveralShots) {
    const auto glass = game.Spawn<HitableGlass>("Prefab/Props/ThickGlass");
    game.Frame();
    const int shots = static_cast<int>(std::ceil(glass->MaxHP()));
    EXPECT_GT(shots, 1);
    for (int i = 0; i < shots; ++i) {
        EXPECT_FALSE(glass->IsBroken());
        glass->BeHit(game.Player(), 1, {glass->Object(), glass->Position(), 5, {0, 0, -1}}, 1);
    }
    EXPECT_TRUE(glass->IsBroken());
    EXPECT_FALSE(glass->IsActive());
}

}  // namespace
