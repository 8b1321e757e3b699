#include <gmock/gmock.h>

#include <algorithm>

#include "battle/gameplay.h"
#include "game/d_system.h"
#include "tests/support/guide.h"
#include "tests/support/real_game.h"
#include "ui/screens/map/flows/claim_free_skin_flow.h"
#include "ui/screens/result/control_result.h"

namespace Orvale::test {

TEST(FreeSkin, TheGuideLeadsToItsClaimAmongOtherIntroductions) {
    RealGame game("mission11", R"({"skip_tutorial": 0})");
    game.Play("wait for BtnPlay\ntap BtnPlay\nwait for imgIcon");
    const auto tapped = FollowGuide(game);
    EXPECT_EQ(std::ranges::count(tapped, "Blaster_1"), 1) << testing::PrintToString(tapped);
    EXPECT_TRUE(DSystem::instance()->isOwnedGunSkin("Blaster_1"));
    EXPECT_TRUE(ClaimFreeSkinFlow::DicTutorialGetFreeSkin().Find("Blaster_1"));
}

TEST(FreeSkin, TheGuideStillLeadsToItAfterAStopAtTheResult) {
    RealGame game("mission11",
                  R"({"skip_tutorial": 0, "BattleCompleted": "1|9|", "highestMissionWonId": 9})");
    game.StartBattle(10);
    Gameplay::instance()->DoWin();
    game.RunUntil([] { return ControlResult::Instance->groupExit->IsActive(); }, "the result");
    game.RestartFrom(game.StoreIfClosed());
    game.Play("wait for BtnPlay\ntap BtnPlay\nwait for imgIcon");
    EXPECT_THAT(FollowGuide(game), testing::Contains("Blaster_1"));
}

}  // namespace Orvale::test
