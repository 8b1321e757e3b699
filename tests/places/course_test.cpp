// What happens in a place besides the fight: opening scenes, walks and portals.
#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/cut_scenes/cut_scene_ui.h"
#include "battle/gameplay.h"
#include "battle/portals/portal.h"
#include "battle/portals/portal_out.h"
#include "battle/portals/teleport_blocker.h"
#include "battle/props/obj_door.h"
#include "config/tables/battles/config_player_moving.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "tests/places/place_battle.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Vec3;

class Opening : public testing::TestWithParam<std::tuple<Place, bool>> {};

TEST_P(Opening, LeadsIntoTheFirstWaveOnceInARun) {
    const auto [place, skips] = GetParam();
    PlaceBattle game(place);
    game.Send(1, 0);
    game.StartBattle(game.kMission);
    game.RunUntil(CutSceneManager::isPlayingCutScene, "the opening scene", 5);
    if (skips) game.Play("tap Skipbtn");
    game.RunUntil([] { return !CutSceneManager::isPlayingCutScene(); }, "its end", skips ? 1 : 8);
    CutSceneManager::instance()->CutSceneDone();

    game.FirstEnemy();
    EXPECT_EQ(Gameplay::instance()->GetCurrentWave(), 0);
    EXPECT_FALSE(engine::FindFirst<CutSceneUIEvent>());
    EXPECT_TRUE(game.Player().mainCamera->IsEnabled());
    EXPECT_LT(Distance(game.Player().mainCamera->Position(), Vec3{0, 1.7f, 0}), 0.2f);
    GiveUp(game);

    game.StartBattle(game.kMission);
    EXPECT_FALSE(CutSceneManager::isPlayingCutScene());
}

INSTANTIATE_TEST_SUITE_P(All, Opening,
                         testing::Combine(testing::Values(kHarbour, kRailRoad), testing::Bool()));

TEST(Walks, AMissingPointIsSkippedAndTheGateOpensOnTheWayToTheNext) {
    PlaceBattle game(kCity);
    game.Row().PlayerPos = 2;
    game.Begin();
    PlayerMovingRecord nowhere{.PlayerPos = 77, .Speed = 2},
        on{.PlayerPos = 0, .Speed = 2, .rotateSpeed = 4, .isMoveForward = true};
    game.ExpectError("no way to stand point 77");
    game.Player().MoveToNewPosition({&nowhere, &on});
    game.RunUntil([&] { return game.Player().isMoving; }, "the walk", 1);
    game.RunUntil([&] { return !game.Player().isMoving; }, "its end", 6);

    EXPECT_LT(Distance(game.Player().Position(), Vec3{0, 1.7f, 0}), 0.2f);
    EXPECT_FALSE(engine::FindFirst<ObjDoor>()->Get<engine::Collider>()->IsEnabled());
    GiveUp(game);
}

class Portals : public testing::Test {
protected:
    Portals() {
        constexpr int kMachinist = 7;
        game.Row().gift = "teleport:Lane";
        game.Send(kMachinist, 0);
        game.Begin();
        enemy = game.FirstEnemy();
        game.RunUntil([&] { return TeleportBlocker::IsProtectedZb(*enemy); }, "the bite", 20);
    }

    PlaceBattle game{kCity};
    engine::Ref<ZombieBase> enemy;
};

TEST_F(Portals, HideAWalkerFromHarmAndLetHimOutNearer) {
    Arena::Hit(*enemy, ZombiePart::Head, 1e9);
    game.RunUntil([&] { return !TeleportBlocker::IsProtectedZb(*enemy); }, "the release", 10);
    EXPECT_FALSE(enemy->isDead());
    EXPECT_LT(Distance(enemy->Position(), engine::FindFirst<PortalOut>()->Position()), 1.5f);
    game.RunUntil([&] { return game.IsAtPlayer(*enemy); }, "him to walk on", 20);
}

TEST_F(Portals, ForgetOneWhoGoesBackToThePool) {
    enemy->DoDespawn();
    EXPECT_EQ(engine::FindFirst<Portal>()->hidenZombie.Count(), 0);
}

}  // namespace
