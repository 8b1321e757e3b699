// The films of a battle: a boss's entrance, and the last one's fall.
#include <algorithm>

#include "battle/film/entrance_film.h"
#include "battle/film/fall_film.h"
#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "core/event_manager.h"
#include "engine/core/per_run.h"
#include "engine/input/input.h"
#include "engine/render/elsewhere.h"
#include "game/events/battle_events.h"
#include "player/firing_data.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"

namespace Orvale::test {
namespace {

using engine::Vec3;

constexpr int kRockysMission = 15, kTrollsMission = 20, kButchersMission = 40;

Vec3 EyeOfView() { return engine::Elsewhere::Of(GunBattle::Player().mainCamera->Object()).eye; }
engine::Ref<ZombieBase> Boss() { return DSystem::instance()->boss(); }

engine::PerRun<int> heard;
void OnLastFall(const LastFallEvent&) { ++*heard; }

TEST(Film, ABossComesOnOnceAndNobodyIsHurtMeanwhile) {
    GunBattle game{"mission11"};
    game.StartBattle(kRockysMission);
    game.RunUntil(EntranceFilm::IsRunning, "the entrance", 20);
    game.Run(1);
    EXPECT_LT(Distance(EyeOfView(), Boss()->HeadPosition()), 10);
    const double health = game.Player().curHP();
    game.Player().BeHit(20, ZombieModel::None, Boss().Get());
    EXPECT_EQ(game.Player().curHP(), health);
    game.PullTrigger(true);
    game.Run(0.5f);
    EXPECT_FALSE(game.Player().firingData->isFireBtnPressed);

    game.RunUntil([] { return !ViewFlight::IsAway(); }, "its end", 3);
    EXPECT_EQ(EyeOfView(), game.Player().mainCamera->Position());
    game.Player().BeHit(20, ZombieModel::None, Boss().Get());
    EXPECT_LT(game.Player().curHP(), health);
    game.Run(3);
    EXPECT_FALSE(ViewFlight::IsAway());
}

TEST(Film, ANewTouchEndsAnEntrance) {
    GunBattle game{"mission11"};
    engine::Input::Press(0, {600, 300});
    game.StartBattle(kRockysMission);
    engine::Input::Press(1, {600, 300});
    game.RunUntil(EntranceFilm::IsRunning, "the entrance", 20);
    game.Run(1);
    EXPECT_TRUE(EntranceFilm::IsRunning()) << "a held one doesn't";
    engine::Input::Release(1);
    game.Run(0.1f);
    engine::Input::Press(1, {600, 300});
    game.Run(0.1f);
    EXPECT_FALSE(EntranceFilm::IsRunning());
}

TEST(Film, TheViewStaysWithTheLastOneUntilTheResult) {
    GunBattle game{"mission11"};
    DSystem::Events().AddEventHandler<&OnLastFall>();
    game.StartBattle(12);
    RunBattle(game, [&] {
        for (const auto& enemy : ZombiePoolManager::Instance()->ZombiesActive())
            if (enemy->IsActing() && !enemy->isDead())
                enemy->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    });
    game.Run(2);
    ASSERT_TRUE(ViewFlight::IsAway());
    EXPECT_EQ(*heard, 1);
    EXPECT_TRUE(FallFilm::Current()->Fallen());
    LeaveResult(game);
}

TEST(Film, WhoComesAfterTheBossesFallIsShotByThePlayerHimself) {
    GunBattle game{"mission11"};
    game.StartBattle(kTrollsMission);
    FightWithBot(game, [&] { game.Player().SetCurHP(game.Player().maxHP()); });
    EXPECT_TRUE(DSystem::instance()->IsWin());
}

// ORVALE_BUTCHERS=50 makes it long.
TEST(Film, TheButcherStaysDead) {
    const char* const asked = std::getenv("ORVALE_BUTCHERS");
    GunBattle game{"mission11"};
    for (int fight = asked ? std::atoi(asked) : 3; fight > 0; --fight) {
        game.StartBattle(kButchersMission);
        game.RunUntil([] { return Boss() && Boss()->isStartedAction; }, "the butcher", 20);
        const auto butcher = Boss();
        // At any moment of what he does.
        game.Run(engine::Random::Range(4.0f, 20.0f));
        game.Player().SetCurHP(game.Player().maxHP());
        butcher->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
        game.Run(3);
        for (int look = 0; look < 20 && !butcher->isDissolve; ++look) {
            game.Run(0.1f);
            EXPECT_NEAR(butcher->Position().y, 0, 0.05f);
            EXPECT_EQ(butcher->GetCurrentState(), ZombieState::Dead);
            EXPECT_LT(butcher->HeadPosition().y, 1.3f);
        }
        LeaveResult(game);
    }
}

}  // namespace
}  // namespace Orvale::test
