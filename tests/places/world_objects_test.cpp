// The objects of the world that no shipped battle has, in one that the test furnishes.
#include "battle/level/beacon_manager.h"
#include "battle/level/point_stand_on_scene.h"
#include "battle/level/target_object.h"
#include "battle/level/unused/beacon_controller.h"
#include "engine/text/format.h"
#include "tests/places/place_battle.h"
#include "ui/screens/hud/unused/ui_battle_countdown.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Vec3;

class WorldObjects : public testing::Test {
protected:
    WorldObjects() { game.Begin(); }

    static BeaconController& RaiseBeacon() {
        BeaconManager& manager = *BeaconManager::instance();
        manager.listBeaconConfigs = {{.HP = 50, .ChargeTime = 3}};
        manager.Init(PlaceBattle::Row());
        manager.StartCharging();
        return *manager.Beacons.at(0);
    }

    PlaceBattle game{kCity};
};

TEST_F(WorldObjects, ABeaconRestsAfterAHitAndWinsWhenItIsCharged) {
    BeaconController& beacon = RaiseBeacon();
    beacon.BeHit(1e6, {});
    EXPECT_TRUE(BeaconManager::instance()->HasNoHarmToBecon());
    game.Run(4.8f);
    EXPECT_FALSE(DSystem::instance()->IsGameEnd());
    game.Run(1.5f);
    EXPECT_TRUE(DSystem::instance()->IsWin());
}

TEST_F(WorldObjects, ABeaconThatFallsTwiceLoses) {
    BeaconController& beacon = RaiseBeacon();
    for (int life = 0; life < 2; ++life) {
        EXPECT_FALSE(DSystem::instance()->IsGameEnd());
        game.Play("call BeaconManager.Revive");
        for (int hit = 0; hit < 11; ++hit) beacon.BeHit(100, {});
        EXPECT_TRUE(beacon.isDead());
        game.Run(0.1f);
    }
    EXPECT_TRUE(DSystem::instance()->IsGameEnd());
    EXPECT_FALSE(DSystem::instance()->IsWin());
}

TEST_F(WorldObjects, TargetsHideAtAnEndOfTheirWayOrFallToTheLastHit) {
    const auto raise = [&] {
        const auto target =
            game.FromJson(
                    R"({"TargetObject": {"appeartype": "Rotate", "destroytype": "Rotate", "goObject": "Face",
            "target": [2, 0, 0], "speed": 1, "duration": 1, "hp": 2, "id": 4}, "children": [{"name": "Face"}]})")
                ->Get<TargetObject>();
        target->Active();
        return target;
    };
    const auto missed = raise(), shot = raise();
    game.Run(2);
    EXPECT_TRUE(missed->IsShowing());
    for (const int destroyed : {0, 1, 1}) {
        shot->Behit({});
        EXPECT_EQ(TargetObject::GetNumofObjectDestroyed(4), destroyed);
    }
    game.RunUntil([&] { return missed->status == TargetObject::ObjectState::Done; }, "it to hide", 4);
    EXPECT_NEAR(missed->Position().x, 2, 0.11f);
}

TEST_F(WorldObjects, ThePlayerStepsWithinTheGrid) {
    game.FromJson(R"({"PointStandOnScene": {"maxLine": 1, "defaultLine": 0, "arrPointStand": ["0", "1", "2"]},
        "children": [{"name": "0", "at": [-2, 0, 0]}, {"name": "1"}, {"name": "2", "at": [2, 0, 0]}]})",
                  "PositionCharaterStand");
    game.Frame();
    game.Play(
        "call PlayerController.StepFoward\ncall PlayerController.StepLeft\ncall "
        "PlayerController.StepLeft\nwait 1 seconds");
    EXPECT_LT(Distance(game.Player().Position(), Vec3{-2, 1.7f, 0}), 0.01f);
}

TEST_F(WorldObjects, TheCountdownEndsWithFight) {
    const auto countdown = game.Spawn<UIBattleCountdown>("Prefab/UI/BattleCountdown");
    countdown->Show();
    game.Run(0.5f);
    for (const char* text : {"3", "2", "1", "FIGHT!"}) {
        EXPECT_EQ(countdown->Object().GetBelow<engine::Label>()->Text(), text);
        game.Run(1);
    }
}

}  // namespace
