#include <cmath>

#include "effects/hole_bullet_eff.h"
#include "engine/ui/canvas.h"
#include "tests/support/real_game.h"
#include "unused/effects/bullet_hole_ctrl.h"

namespace Orvale::test {
namespace {

TEST(BulletHole, InAScreenGoesAfterItsTime) {
    RealGame game("mission11");
    game.GoToMap();
    HoleBulletEff::ShowMeAuto({}, 50, 1);
    game.Run(0.5f);
    EXPECT_EQ(engine::FindAll<HoleBulletEff>().size(), 1u);
    game.Run(1);
    EXPECT_TRUE(engine::FindAll<HoleBulletEff>().empty());
}

TEST(BulletHole, ThatShowsByItselfBringsAnotherOnItsCircle) {
    RealGame game("mission11");
    game.GoToMap();
    game.FromJson(R"({"HoleBulletEff": {"autoShow": true, "delay": 0.5, "radius": 50}})");
    game.Run(0.4f);
    EXPECT_EQ(engine::FindAll<HoleBulletEff>().size(), 1u);
    game.Run(0.2f);
    const auto shown = engine::FindObject("HoleBulletEff");
    ASSERT_TRUE(shown && shown->GetAbove<engine::Canvas>());
    EXPECT_NEAR(std::hypot(shown->Position().x, shown->Position().y), 50, 0.1f);
}

TEST(BulletHole, OfAScreensOwnComesAtOnceAndFades) {
    RealGame game("mission11");
    game.GoToMap();
    const auto hole = game.FromJson(R"({"Canvas": {}, "children": [{"BulletHoleCtrl": {"hole1": "."},
        "Image": {"colour": "White 0"}}]})")
                          ->GetBelow<BulletHoleCtrl>();
    hole->Show(0.3f);
    for (const auto& [seconds, alpha] : {std::pair{0.25f, 0.0f}, {0.1f, 1.0f}, {0.9f, 1.0f}, {0.7f, 0.0f}}) {
        game.Run(seconds);
        EXPECT_EQ(hole->Get<engine::Image>()->Colour().a, alpha);
    }
    EXPECT_FALSE(hole->Object().IsActive());
}

}  // namespace
}  // namespace Orvale::test
