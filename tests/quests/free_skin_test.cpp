#include <gtest/gtest.h>

#include <algorithm>

#include "game/d_system.h"
#include "tests/support/guide.h"
#include "tests/support/real_game.h"
#include "ui/screens/map/flows/claim_free_skin_flow.h"

namespace Orvale::test {

TEST(FreeSkin, TheGuideLeadsToItsClaimAmongOtherIntroductions) {
    RealGame game("mission11", R"({"skip_tutorial": 0})");
    game.Play("wait for BtnPlay\ntap BtnPlay\nwait for imgIcon");
    const auto tapped = FollowGuide(game);
    EXPECT_EQ(std::ranges::count(tapped, "Blaster_1"), 1) << testing::PrintToString(tapped);
    EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin("Blaster_1"));
    EXPECT_TRUE(ClaimFreeSkinFlow::DicTutorialGetFreeSkin().Find("Blaster_1"));
}

}  // namespace Orvale::test
