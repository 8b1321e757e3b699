#include "effects/health_bar.h"

#include "effects/effect_pool_manager.h"
#include "tests/support/arena.h"
#include "ui/parts/my_progress_bar.h"

namespace Orvale {
namespace {

TEST(HealthBars, ShowTheLossAndKeepNothingOfAnEarlierLife) {
    test::Arena arena;
    EffectPoolManager& effects = *EffectPoolManager::instance();
    const auto enemy = arena.Enter(1);
    enemy->SetCurTotalHP(enemy->totalHP / 2);
    effects.ShowHPBarZB(enemy->Object(), 1, ShowHPType::Total);
    const auto bars = effects.GetHPBarByGo(enemy->Object());
    EXPECT_FLOAT_EQ(bars->zombieHP->Value(), 0.5f);
    EXPECT_EQ(bars->Object().GetAllBelow<HealthBarBehitFly>().size(), 1u);
    effects.ShowHPBarZB(enemy->Object(), 0.3f, ShowHPType::Shield);
    EXPECT_TRUE(bars->shieldHP->IsActive());

    test::Arena::Hit(*enemy, ZombiePart::Head, 1e9);
    arena.WaitUntilGone(*enemy);
    arena.EnterAgain(*enemy, 1);
    effects.ShowHPBarZB(enemy->Object(), 1, ShowHPType::Total);
    EXPECT_TRUE(bars->zombieHP->IsActive());
    EXPECT_FALSE(bars->shieldHP->IsActive());
}

TEST(HealthBars, AreAsLargeWithEachGun) {
    const auto width = [](const char* gun) {
        test::Arena arena({1}, gun);
        const auto enemy = arena.Stand(8);
        test::Arena::Hit(*enemy, ZombiePart::BodyUpper, enemy->totalHP / 2);
        arena.Run(0.5f);
        const auto bars = EffectPoolManager::instance()->GetHPBarByGo(enemy->Object());
        return bars->zombieHP->IsActive() ? bars->zombieHP->Get<engine::Box>()->AreaOnScreen().width : 0;
    };
    const float usual = width("AK47");
    EXPECT_GT(usual, 20);
    EXPECT_FLOAT_EQ(width("StaticBow"), usual);
}

}  // namespace
}  // namespace Orvale
