// The bot plays the first battles of the second campaign, of every form. It must get as far as the milestones
// ask in a few days.
#include <gtest/gtest.h>

#include <cstdio>

#include "engine/core/log.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_energy_controller.h"
#include "tests/support/battles.h"
#include "tests/support/outbreak.h"
#include "tests/support/spending.h"

namespace Orvale::test {

class OutbreakCampaign : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Forms, OutbreakCampaign, testing::Range(1, 4));

TEST_P(OutbreakCampaign, TheBotWinsItsFirstBattles) {
    const int battles = kIsSanitized ? 2 : GetParam() == 2 ? 20 : 6;  // the second form has the most bosses
    OutbreakGame game(GetParam());
    game.Enter();
    engine::log::SetLeast(engine::log::Level::Error);
    auto& user = *DSystem::instance()->userData;
    int tries = 0;
    while (user.EST_battleCompleted.Max() < battles) {
        ASSERT_LT(tries++, battles + 8) << "battle " << user.EST_battleCompleted.Max() + 1 << " is too hard";
        if (EventShortTimeEnergyController::instance()->CurEnergy() < 1)
            EventShortTimeEnergyController::instance()->OnAdsRewarded();
        game.StartNextBattle();
        const Outcome outcome = FightWithBot(game);
        std::puts(engine::Format("event battle {0}: {1}, {2} s, {3} % health, gun level {4}",
                                 DSystem::instance()->curBattleIDSelect, outcome.isWin ? "won" : "lost",
                                 static_cast<int>(outcome.seconds), static_cast<int>(outcome.health * 100),
                                 user.GunLevel())
                      .c_str());
        LeaveResult(game);
        game.Run(1);
        OpenOwedBoxes(game);
        game.GoToMap();
        SpendOnTheMap(game);
        game.ForgetFlushes();
    }
}

}  // namespace Orvale::test
