// The objects of the world that no shipped battle has. The scene "Yard" brings them into one.
#include "battle/level/beacon_controller.h"
#include "battle/level/beacon_manager.h"
#include "battle/level/target_object.h"
#include "battle/props/ground_hole.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/audio/sound_source.h"
#include "engine/render/effect.h"
#include "engine/render/solids.h"
#include "tests/places/place_battle.h"
#include "ui/screens/hud/ui_battle_countdown.h"
#include "zombies/body/zombie_hieght_controller.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::FindObject, engine::Vec3;

class WorldObjects : public testing::Test {
protected:
    // The scene is added to a battle that has already begun, and the one frame gives its objects
    // time to start before a test looks them up by name.
    WorldObjects() {
        game.Begin();
        game.Play("call CheatManager.AddScene Yard\nwait 1 frames");
    }

    // Spawning has to come before charging, and both run through the manager's singleton. The
    // reference is to the manager's first beacon; at(0) throws if none was spawned.
    BeaconController& RaiseBeacon() {
        game.Play("call BeaconManager.SpawnBeacons\ncall BeaconManager.StartCharging");
        return *BeaconManager::instance()->Beacons.at(0);
    }
    // The result of the lookup is dereferenced unchecked, so the scene must hold an object named
    // "Target_" plus the kind, with a TargetObject on it.
    static TargetObject& Target(const std::string& kind) {
        return *FindObject("Target_" + kind)->Get<TargetObject>();
    }

    PlaceBattle game{kCity};
};

TEST_F(WorldObjects, ABeaconRestsAfterAHitAndWinsWhenItIsCharged) {
    const BeaconController& beacon = RaiseBeacon();
    EXPECT_EQ(beacon.Position(), (Vec3{0, 0, 10}));
    // A hit this large must not end the game: the test goes on to a win. Right after it the
    // manager reports that the beacon can't be harmed.
    game.Play("call BeaconController.Strike 1000000");
    EXPECT_TRUE(BeaconManager::instance()->HasNoHarmToBecon());
    // The times add up from the hit: the bar is half full after 7 seconds, the game still runs at
    // 11.8 and is won by 13.3. The win has to fall into that last second and a half.
    game.Run(7);
    EXPECT_FALSE(beacon.Find("Shield")->IsActive());
    EXPECT_NEAR(beacon.Find<engine::Solids>("Bar")->OwnMaterial().Number("_Control"), 0.5f, 0.02f);
    game.Run(4.8f);
    EXPECT_FALSE(DSystem::instance()->IsGameEnd());
    game.Run(1.5f);
    EXPECT_TRUE(DSystem::instance()->IsWin());
    EXPECT_TRUE(beacon.Find("Blowout")->IsActiveSelf());
}

TEST_F(WorldObjects, ABeaconShowsEveryHit) {
    const BeaconController& beacon = RaiseBeacon();
    // One hit would not be enough, since an effect that plays just once passes the first round.
    // The 1.5 seconds between hits give it time to end, so that each later hit has to start it
    // again.
    for (int hit = 0; hit < 4; ++hit) {
        game.Play("call BeaconController.Strike 1\nwait 2 frames");
        EXPECT_FALSE(beacon.Find<engine::Effect>("Hit1")->IsOver()) << hit;
        game.Run(1.5f);
    }
}

TEST_F(WorldObjects, ABeaconThatFallsTwiceLoses) {
    BeaconController& beacon = RaiseBeacon();
    // The check at the head of the second round shows that the first fall did not end the game.
    // Revive also runs before the first life, so both rounds take the same steps.
    for (int life = 0; life < 2; ++life) {
        EXPECT_FALSE(DSystem::instance()->IsGameEnd());
        game.Play("call BeaconManager.Revive");
        // Eleven hits of 100 follow each other without a frame between them, and the beacon has to
        // be dead at the end of them.
        for (int hit = 0; hit < 11; ++hit) beacon.BeHit(100, {});
        EXPECT_TRUE(beacon.isDead());
        game.Run(0.1f);
    }
    EXPECT_TRUE(DSystem::instance()->IsGameEnd());
    EXPECT_FALSE(DSystem::instance()->IsWin());
    EXPECT_TRUE(beacon.Find("Fire")->IsActiveSelf());
}

TEST_F(WorldObjects, ATargetBlinksAndHidesAtAnEndOfItsWay) {
    TargetObject& missed = Target("Loose");
    missed.Active();
    game.Run(3.5f);
    game.RunUntil([&] { return !missed.Find("Face")->IsActiveSelf(); }, "the blinking", 1);
    game.RunUntil([&] { return missed.status == TargetObject::ObjectState::Done; }, "it to hide", 4);
    // The way runs between x = 2 and x = 4. The distance from its middle at 3 is compared, so
    // either end will do.
    EXPECT_NEAR(std::abs(missed.Position().x - 3), 1, 0.11f);
}

TEST_F(WorldObjects, ATargetFlipsUpAndBurstsAtTheLastHit) {
    const TargetObject& flipping = Target("Flipping");
    game.Play("call TargetObject.Active\nwait until TargetObject.status Active");
    EXPECT_LT(Angle(flipping.Turn(), {}), 4);
    // The first hit leaves the count of destroyed targets at 0, the second brings it to 1.
    for (const int destroyed : {0, 1}) {
        game.Play("call TargetObject.Behit [0,0,0]");
        EXPECT_EQ(TargetObject::GetNumofObjectDestroyed(4), destroyed);
    }
    // The burst is looked at one frame after the last hit: by then the target is inactive and its
    // particles are alive in "/Hit", an object of its own.
    game.Frame();
    EXPECT_FALSE(flipping.IsActive());
    EXPECT_GT(FindObject("/Hit")->Get<engine::ParticleSystem>()->LivingCount(), 0);
}

TEST_F(WorldObjects, ALooseTargetFliesOff) {
    TargetObject& loose = Target("Loose");
    loose.Active();
    for (int hit = 0; hit < 2; ++hit) loose.Behit({4, 0.9f, 8});
    EXPECT_EQ(TargetObject::GetNumofObjectDestroyed(5), 1);
    // Both bounds are needed: far enough back shows that the hits pushed it, and above 0.3 that it
    // flies rather than slides along the ground.
    game.RunUntil([&] { return loose.Position().z > 8.5f && loose.Position().y > 0.3f; }, "it to fly", 3);
}

TEST_F(WorldObjects, ThePlayerStepsWithinTheGrid) {
    game.Play(
        "call PlayerController.StepFoward\ncall PlayerController.StepLeft\ncall "
        "PlayerController.StepLeft\nwait 1 seconds");
    // The script's last second lets the steps finish; the position is then compared to within a
    // hundredth, so a step still under way would fail.
    EXPECT_LT(Distance(game.Player().Position(), Vec3{-2, 1.7f, 0}), 0.01f);
}

TEST_F(WorldObjects, HolesLieOnTheGroundAndDebrisFallsAndSinks) {
    EXPECT_NEAR(FindObject("/Pit/Hole")->Position().y, -0.025f, 0.03f);
    // The waits add up: at 0.05 seconds the debris still hangs at 3, at 1.05 it lies on the
    // ground, and at 7.05 it has sunk to 1 below it.
    for (const auto& [seconds, height] : {std::pair{0.05f, 3.0f}, {1.0f, 0.0f}, {6.0f, -1.0f}}) {
        game.Run(seconds);
        EXPECT_NEAR(FindObject("/Ceiling/Debris")->Position().y, height, 0.01f);
    }
}

TEST_F(WorldObjects, AVolumeLiftsWhoWalksThroughIt) {
    const auto walker = game.FromJson(
        R"({"at": [0, 0, 18], "layer": "Zombie", "ZombieHieghtController": {}, "SphereCollider": {}, "RigidBody": {"kinematic": true}})");
    game.Run(1);
    EXPECT_NEAR(walker->Position().y, 2, 0.01f);
    // Moved out of the volume but left at height 2, the walker has to come down to 0 by itself
    // within half a second.
    walker->SetPosition({0, 2, 30});
    game.Run(0.5f);
    EXPECT_NEAR(walker->Position().y, 0, 0.01f);
}

TEST_F(WorldObjects, AidsPutThingsInPlaceAndMeasure) {
    // The wait at the end of the script is the check of the measured distance; nothing below looks
    // at it again.
    game.Play(
        "call DynamicObjectManager.UpdateObjectBehavior\ncall NavMeshDistance.Measure\nwait until "
        "NavMeshDistance.groundDistance > 13.9");
    EXPECT_EQ(FindObject("/Stage/Gift")->Position(), (Vec3{0, 0, 5}));
}

TEST_F(WorldObjects, PropsEndAsTheirKindDoes) {
    using Behaviour = ControlDynamicObject::Behaviour;
    // The fields are pasted into the prop's JSON after its destroy effect. A gift stays with a
    // time of 0, goes without effect with a time of 1, and goes with an effect when hit. The event
    // object leaves the effect but stays.
    const struct {
        const char* fields;
        Behaviour behaviour;
        bool isHit, staysInSight, leavesEffect;
    } cases[] = {{R"("timeAutoDestroy": 0)", Behaviour::Gift, false, true, false},
                 {R"("timeAutoDestroy": 1)", Behaviour::Gift, false, false, false},
                 {R"("timeAutoDestroy": 0)", Behaviour::Gift, true, false, true},
                 {R"("typeDynamicObject": "EventObject")", Behaviour::Environment, true, true, true}};
    const auto auras = [] {
        return std::ranges::count_if(engine::FindAll<engine::Effect>(),
                                     [](const auto& one) { return one->Name().starts_with("Aura"); });
    };
    for (const auto& [fields, behaviour, isHit, staysInSight, leavesEffect] : cases) {
        const auto prop =
            game.FromJson(
                    std::string(R"({"ControlDynamicObject": {"strDestroyEffect": "Prefab/Effect/Aura", )") +
                    fields + "}}")
                ->Get<ControlDynamicObject>();
        // Auras of earlier cases may still be there, so the count is compared with the one before
        // this prop instead of with zero.
        const auto before = auras();
        prop->Init(behaviour);
        game.Frame();
        if (isHit) prop->BeHit({}, GunType::ShotGun);
        // This outlasts the one second of the second case, the only one that ends by time.
        game.Run(3.2f);
        // Being gone is read from the scale, and the prop is still dereferenced here: it shrinks
        // away while its object lives on.
        EXPECT_EQ(prop->Object().LocalScale().x > 0.9f, staysInSight) << fields;
        EXPECT_EQ(auras() > before, leavesEffect) << fields;
    }
}

TEST_F(WorldObjects, AWallShowsFiveHitsInAFrameAndAnyNumberOfSimulatedOnes) {
    const auto wall = game.FromJson(R"({"at": [0, 1.7, 5], "BoxCollider": {}, "ControlEffectObject": {}})")
                          ->Get<ControlEffectObject>();
    int moved = 0;
    // No frame runs between the six shots, so they share one frame's allowance.
    for (int shot = 0; shot < 6; ++shot) {
        BulletHit hit{wall->Object(), {0, 1.7f, 4.5f}, 5, -Vec3::Forward()};
        wall->BeHit(game.Player(), hit, GunType::ShotGun, 5);
        // A hit that is shown has its position moved from z = 4.5 to 4.25. The sixth keeps 4.5 and
        // is not counted.
        moved += std::abs(hit.hitPosition.z - 4.25f) < 0.01f;
    }
    EXPECT_EQ(moved, 5);

    // Only particles above 20 count. The simulated hits are at height 30, so what the shots at 1.7
    // left near the wall stays out of the sum.
    const auto flying = [] {
        int count = 0;
        for (const auto& particles : engine::FindAll<engine::ParticleSystem>())
            if (particles->Position().y > 20) count += particles->LivingCount();
        return count;
    };
    wall->SimulateBeHit(game.Player(), {0, 30, 5}, GunType::ShotGun);
    game.Run(0.05f);
    EXPECT_GT(flying(), 0);
    // The particles of the first simulated hit have to die out first, or the zero expected for
    // wood would fail because of them.
    game.Run(12);
    ControlEffectObject::SimulateBeHitAtPoint(game.Player(), {0, 30, 5}, GunType::ShotGun, EffectType::Wood);
    game.Run(0.05f);
    EXPECT_EQ(flying(), 0);
    ControlEffectObject::SimulateBeHitAtPoint(game.Player(), {0, 30, 5}, GunType::ShotGun,
                                              EffectType::Ground);
    game.Run(0.05f);
    EXPECT_GT(flying(), 0);
}

TEST_F(WorldObjects, TheCountdownEndsWithFight) {
    const auto countdown = game.Spawn<UIBattleCountdown>("Prefab/UI/BattleCountdown");
    countdown->Show();
    // Half a second in, each text is read in the middle of its second: "3" at 0.5, "2" at 1.5, "1"
    // at 2.5 and "FIGHT!" at 3.5.
    game.Run(0.5f);
    for (const char* text : {"3", "2", "1", "FIGHT!"}) {
        EXPECT_EQ(countdown->Object().GetBelow<engine::Label>()->Text(), text);
        game.Run(1);
    }
}

}  // namespace
