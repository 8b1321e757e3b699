// The cards that last for a clip, with guns that shoot in ways of their own.
#include <gtest/gtest.h>

#include <cmath>
#include <iostream>

#include "config/tables/cards/config_card.h"
#include "config/tables/cards/config_card_awaken.h"
#include "engine/navigation/navigation_agent.h"
#include "meta/cards/card_system_controller.h"
#include "tests/support/arena.h"

namespace Orvale {
namespace {

// What FireAll reports: the bullets in the gun when the firing began, and the average damage of
// each bullet that was spent.
struct Clip {
    int loaded = 0;
    double perShot = 0;
};

// The order of use is Reload, then FireAll: the card takes effect with a new clip, so a battle
// that skipped Reload would measure the gun without it.
class ClipBattle : public test::Arena {
public:
    // With no stat the collection stays empty, which gives the plain gun to compare with. The
    // awakening records are cleared, so what is measured is the card's own effect without an
    // awakening on top.
    ClipBattle(const std::string& gun, std::optional<CardStat> stat)
        : Arena({1}, gun, [stat] {
              CardCollection cards;
              if (stat)
                  cards[ConfigManager::instance()->ConfigCard()->GetCardByStat(*stat)->ID] = {.Level = 30};
              CardSystemController::Instance()->SetDicActiveCard(cards);
              CardSystemController::Instance()->IsCheat = true;
              ConfigManager::instance()->ConfigCardAwaken()->DicCardIDRecords.clear();
          }) {}

    // The last bullet brings the next clip, in which the card acts.
    void Reload() {
        // Away from any enemy, so that the bullet that is spent here does no damage.
        AimAtTheSky();
        Player().bulletController->SetBullets(1);
        const auto isReloading = [] {
            // The trigger is down for 0.2 of each 0.5 seconds. A gun that shoots on the press and
            // one that shoots on the release both get their chance.
            PullTrigger(std::fmod(engine::Time::Now(), 0.5f) < 0.2f);
            return Gun().handStatus == TwoHandStatus::Reloading;
        };
        RunUntil(isReloading, "the reload", 15);
        PullTrigger(false);
        Run(0.2f);
        WaitUntilReady();
        Run(0.5f);
    }

    // At somebody who can't die, with no critical hit.
    Clip FireAll() {
        constexpr float kLongest = 12, kLetGo = 0.1f;
        // The pull repeats every held + kLetGo seconds: each 0.2 for the bow and each 2.1 for the
        // others.
        const float held = Gun().Is(GUNID::StaticBow) ? 0.1f : 2;  // one that is fully drawn kills
        const auto enemy = Enter(1, 6);
        enemy->Get<engine::NavigationAgent>()->SetStopped(true);
        MakeTough(*enemy);
        Gun().fatalPercent = 0;
        AimAt(enemy->bodyPart->Position());
        Run(0.5f);
        const double before = enemy->CurTotalHP();
        const int loaded = Bullets();
        int least = loaded;
        // Ends when the clip is empty, when the time is up, or when the count rises above the
        // lowest one seen. A rise means that a reload has begun to fill the gun, and its bullets
        // don't belong to this clip.
        for (float time = 0; time < kLongest && least > 0 && Bullets() <= least;
             time += engine::Time::Delta()) {
            least = Bullets();
            AimAt(enemy->bodyPart->Position());
            PullTrigger(std::fmod(time, held + kLetGo) < held);
            Frame();
        }
        PullTrigger(false);
        // Gives shots in flight and damage that goes on for a while the time to arrive before the
        // health is read.
        Run(3);
        // Divides by the bullets that are gone, not by the clip: 30 loaded and 5 left means 25. At
        // least 1, so that a gun that never fired gives 0 and no division by zero.
        return {loaded, (before - enemy->CurTotalHP()) / std::max(loaded - least, 1)};
    }
};

class CardsOfAClip : public testing::TestWithParam<const char*> {
protected:
    // Each call has a battle of its own, which ends on return, so the cards of one measurement
    // can't reach the next.
    static Clip With(std::optional<CardStat> stat) {
        ClipBattle game(GetParam(), stat);
        game.Reload();
        return game.FireAll();
    }
};

TEST_P(CardsOfAClip, ActWithEachGun) {
    using enum CardStat;
    const std::string gun = GetParam();
    const Clip plain = With({}), hot = With(DoubleDamageInClipSize), deep = With(ClipSize),
               twin = With(DoubleClipSize);
    std::cout << "CLIP " << gun << ": " << plain.loaded << " bullets, with Deep Clip " << deep.loaded
              << ", with Twin Clip " << twin.loaded << "; Hot Load does " << hot.perShot / plain.perShot
              << " times as much" << std::endl;
    // The wide margin, 1.5 to 2.5, leaves room for shots that miss or spread.
    EXPECT_NEAR(hot.perShot / plain.perShot, 2, 0.5);
    // Their texts name these.
    EXPECT_EQ(deep.loaded > plain.loaded, gun != "Pinwheel" && gun != "StaticBow");
    // Exactly double, also for StaticBow, which Deep Clip leaves as it is. Pinwheel keeps its
    // count with both cards.
    EXPECT_EQ(twin.loaded, gun == "Pinwheel" ? plain.loaded : 2 * plain.loaded);
}

// The second reload begins with a clip that is still full and doubled. It must not cut the count
// back to the plain size, even though the card doesn't act this time.
TEST_P(CardsOfAClip, AreNotThrownAwayByAnotherReload) {
    ClipBattle game(GetParam(), CardStat::DoubleClipSize);
    game.Reload();
    const int loaded = game.Bullets();
    CardSystemController::Instance()->CheatPercent = -1;  // it doesn't act again
    game.Gun().DoReload();
    game.Run(0.2f);
    game.WaitUntilReady();
    game.Run(0.5f);
    EXPECT_EQ(game.Bullets(), loaded);
}

INSTANTIATE_TEST_SUITE_P(Some, CardsOfAClip,
                         testing::Values("AK47", "Magnum", "FlameThrower", "Blaster", "RocketLauncher",
                                         "SmokingHorizon", "Vulcan", "Bee", "Pinwheel", "StaticBow"),
                         [](const auto& info) { return std::string(info.param); });

}  // namespace
}  // namespace Orvale
