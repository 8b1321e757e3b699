/*
 * Plays the same checks in several places: enemies can arrive, music stays in step, props break,
 * and targets and landing points are free. Each test builds its own PlaceBattle from the place it
 * is given, queues enemies if it needs them, begins the battle and then searches the loaded scene
 * for objects by type. Two further tests in fixed places compare the effects of hits on different
 * surfaces and the light of a shot.
 */
#include <cmath>
#include <set>

#include "battle/bullet_hit.h"
#include "battle/gameplay.h"
#include "battle/level/area_manager.h"
#include "battle/level/jumper_manager.h"
#include "battle/level/route_managers.h"
#include "battle/props/dynamic_object.h"
#include "battle/props/obj_train_door.h"
#include "battle/props/obj_tube.h"
#include "battle/props/obj_window.h"
#include "battle/props/object_play_physic_once.h"
#include "battle/props/obstacle_base.h"
#include "battle/scenery/control_dynamic_object.h"
#include "battle/scenery/control_effect_object.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/music_source.h"
#include "engine/audio/sound_source.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "terms/d_layer.h"
#include "tests/places/place_battle.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::FindAll, engine::Vec3;

class EveryPlace : public testing::TestWithParam<Place> {};

// One enemy is sent to each of the points 0 to 7. The later checks hold for the whole place
// because they run only after all eight have got through.
TEST_P(EveryPlace, EnemiesComeFromEachPointAndBreakWhatIsInTheirWay) {
    PlaceBattle game(GetParam());
    for (int point = 0; point < 8; ++point) game.Send(1, point);
    game.Begin();
    // insert reports true only for a pointer that is new to the set, so an enemy is counted and
    // switched off once.
    std::set<ZombieBase*> arrived;
    game.RunUntil(
        [&] {
            for (const auto& enemy : game.Enemies())
                if (game.IsAtPlayer(*enemy) && arrived.insert(enemy.Get()).second)
                    enemy->Object().SetActive(false);  // makes room
            return arrived.size() == 8;
        },
        "all eight", 70);
    for (const auto& obstacle : FindAll<ObstacleBase>())
        EXPECT_FALSE(obstacle->IsStanding()) << obstacle->Object().Path();
    // The sizes are unsigned and cannot cancel out, so a sum of zero means that all three lists
    // are empty.
    EXPECT_EQ(FindAll<ObjWindow>().size() + FindAll<ObjTube>().size() + FindAll<ObjTrainDoor>().size(), 0u);
    for (const auto& prop : FindAll<DynamicObject>()) EXPECT_GT(prop->count, 0) << prop->Object().Path();
    for (const auto& prop : FindAll<ObjectPlayPhysicOnce>())
        EXPECT_TRUE(prop->isPlayed) << prop->Object().Path();

    // A pause and its end must not put broken obstacles up again.
    game.Play("tap pauseBtn\ntap Resume\nwait 2 frames");
    for (const auto& obstacle : FindAll<ObstacleBase>())
        EXPECT_FALSE(obstacle->IsStanding()) << "after a pause";
}

TEST_P(EveryPlace, SingsInStepWithTheMarch) {
    PlaceBattle game(GetParam());
    game.Begin();
    engine::SoundSource& march = *MusicSource();
    const auto melody = Gameplay::instance()->Find<engine::SoundSource>("Melody");
    const float length = march.Clip()->Length();
    // The remainder is the signed gap to the nearest whole round. With a length of 60, a melody at
    // 0.01 and a march at 59.99 differ by -59.98, which becomes 0.02. A silent melody gives the
    // full length, so it cannot pass as being in step.
    const auto apart = [&] {
        return melody->IsPlaying() ? std::remainder(melody->PlayTime() - march.PlayTime(), length) : length;
    };
    // The gap is measured with one length for both clips, so unequal clips end the test here.
    ASSERT_NEAR(melody->Clip()->Length(), length, 0.001f);
    // Only the march is moved, to one second before its end. The two seconds that follow carry it
    // over the loop, and the melody has to follow both the jump and the new round.
    march.SetPlayTime(length - 1);
    game.Run(2);
    EXPECT_NEAR(apart(), 0, 0.02f) << "after a round";
    game.Play("tap pauseBtn\nwait 1 seconds");
    EXPECT_FALSE(melody->IsPlaying());
    game.Play("tap Resume\nwait 2 frames");
    EXPECT_NEAR(apart(), 0, 0.02f) << "after a pause";
    EXPECT_EQ(melody->Volume(), march.Volume());
}

TEST_P(EveryPlace, ItsPropsBreakUnderFire) {
    // Each gun gets a new battle, since the one before has left its props broken.
    for (const char* gun : {"AK47", "Blaster", "MGL"}) {
        PlaceBattle game(GetParam());
        game.Equip(0, gun);
        game.Begin();
        for (const auto& prop : FindAll<ControlDynamicObject>()) {
            game.AimAt(prop->Position() + Vec3::Up() * 0.45f);
            // A prop may take up to 12 shots. The loop stops at Destroyed, but the check below
            // asks for the state Done as well.
            for (int shots = 0; shots < 12 && !prop->Destroyed(); ++shots) game.Shoot();
            EXPECT_EQ(prop->currentState, ControlDynamicObject::State::Done)
                << gun << " " << prop->Object().Path();
        }
    }
}

TEST_P(EveryPlace, RoutesAreasAndPointsCanBeAimedAtFromBothStands) {
    PlaceBattle game(GetParam());
    game.Begin();
    std::vector<Vec3> spots;
    for (const auto& area : FindAll<AttackArea>()) spots.push_back(area->Position());
    // The last child of a route is the spot to aim at, so each route needs at least one child:
    // back() on an empty list is undefined.
    for (const auto& route : FlyRouteManager::instance()->GetRoutes())
        spots.push_back(route->Object().Children().back()->Position());
    for (const auto& route : CrawlRouteManager::instance()->GetRoutes())
        spots.push_back(route->Object().Children().back()->Position() - Vec3::Up() * 0.4f);
    for (const auto& point : FindAll<JumperPos>()) {
        // A jumper's point must also have walkable ground within 0.5 of it.
        EXPECT_TRUE(engine::Navigation::Nearest(point->Position(), 0.5f)) << point->Object().Path();
        spots.push_back(point->Position() + Vec3::Up() * 1.5f);
    }
    // Without this floor, a place whose lists came back empty would pass the loops below with
    // nothing checked.
    EXPECT_GE(spots.size(), 10u);
    for (const Vec3 eye : {Vec3{0, 1.7f, 0}, Vec3{3, 1.7f, 4}})
        for (const Vec3 spot : spots) {
            // The angle between the line of sight and its flattened copy is the steepness of the
            // aim. A spot 4 above the eye and 6 away on the ground gives about 34 degrees and
            // passes; 5 above gives about 40 and fails.
            EXPECT_LT(Angle(spot - eye, (spot - eye).Flat()), 38) << spot.x << " " << spot.y << " " << spot.z;
            // The ray ends at the spot itself, so ground behind the target does not count as
            // cover.
            EXPECT_FALSE(engine::Physics::Raycast(eye, (spot - eye).Normalized(), Distance(eye, spot),
                                                  engine::LayerMask::Of(DLayer::Ground)))
                << spot.x << " " << spot.y << " " << spot.z;
        }
}

TEST_P(EveryPlace, NothingStandsWhereBossesLand) {
    PlaceBattle game(GetParam());
    game.Begin();
    const auto ground = Gameplay::instance()->Object().Find("BossGround");
    for (const char* group :
         {"SailorAppear/id_16", "ButcherMovement/Ground", "TrollRoutes/0", "TrollRoutes/1"})
        for (engine::SceneObject* point : ground->Find(group)->Children()) {
            // The point's own height is dropped, so the box is placed relative to height zero.
            // Triggers may overlap it, solid things may not.
            const Vec3 body = point->Position().Flat() + Vec3::Up() * 1.3f;
            for (const auto& thing : engine::Physics::OverlapBox(body, {1, 1.2f, 1}))
                EXPECT_TRUE(thing->IsTrigger()) << point->Path() << " in " << thing->Object().Path();
        }
}

// The scientist stays up there and throws.
TEST_P(EveryPlace, TheRoofIsInPlainSightFromBothStands) {
    PlaceBattle game(GetParam());
    game.Begin();
    // Index 8 is the next point after the eight that the first test sends its enemies to.
    const Vec3 chest = Gameplay::instance()->zombieSpawnPoints.at(8)->Position() + Vec3::Up() * 1.3f;
    for (const Vec3 eye : {Vec3{0, 1.7f, 0}, Vec3{3, 1.7f, 4}}) {
        // A sphere needs a gap of some width, where a thin ray would slip through a crack.
        const auto hit =
            engine::Physics::SphereCast(eye, 0.3f, (chest - eye).Normalized(), Distance(eye, chest),
                                        engine::LayerMask::Of(DLayer::Ground));
        // The streamed message is evaluated only when the check fails, so hit is dereferenced only
        // if there is one.
        EXPECT_FALSE(hit) << "from x " << eye.x << ": " << hit->collider->Object().Path();
    }
}

// kWinter is not in this list, so none of these tests runs there.
INSTANTIATE_TEST_SUITE_P(All, EveryPlace, testing::Values(kCity, kJungle, kManor, kHarbour, kRailRoad));

TEST(Surfaces, EachShowsItsOwnHitAndSounds) {
    PlaceBattle game(kHarbour);
    game.Begin();
    // Collects the paths of hit effects that have living particles at this moment; the set of
    // paths serves as the look of a surface.
    const auto living = [] {
        std::set<std::string> paths;
        for (const auto& particles : FindAll<engine::ParticleSystem>())
            if (particles->LivingCount() &&
                particles->Object().Path().find("effBulletHit") != std::string::npos)
                paths.insert(particles->Object().Path());
        return paths;
    };
    // Counts playing sources whose clip comes from the folder of hit sounds, so music and other
    // sounds do not disturb the number.
    const auto sounding = [] {
        return std::ranges::count_if(FindAll<engine::SoundSource>(), [](const auto& source) {
            return source->IsPlaying() && source->Clip()->Path().starts_with("Sound/Hit/");
        });
    };
    // A set of sets: inserting a look that an earlier surface already had returns false, which is
    // how two equal surfaces are found.
    std::set<std::set<std::string>> looks;
    for (const std::string surface : {"Wall", "Ground", "Iron", "Wood", "Water", "Leaf", "Sand"}) {
        const auto thing = game.FromJson(R"({"BoxCollider": {}, "ControlEffectObject": {"effectType": ")" +
                                         surface + R"("}})");
        BulletHit hit{thing, {0, 1, 5}, 5, -Vec3::Forward()};
        thing->Get<ControlEffectObject>()->BeHit(game.Player(), hit, GunType::ShotGun, 5);
        // The look is taken soon after the hit, while its particles live. The two seconds at the
        // end of the round let them die out, so they do not mix into the next surface's look.
        game.Run(0.15f);
        EXPECT_TRUE(!living().empty() && looks.insert(living()).second) << surface;
        EXPECT_EQ(sounding(), 1) << surface;
        game.Run(2);
    }
}

TEST(Surroundings, AShotLightsThemInASkinsColoursIfItHasSeveral) {
    PlaceBattle game(kCity);
    game.Equip(0, "AK47", 1);
    game.Begin();
    const auto splash = game.Gun().Find<engine::ParticleSystem>("Splash");
    const engine::Colour green{0, 1, 0, 1};
    // One colour must leave the splash as it is, two colours split by a bar must turn it green.
    // The single one goes first, so green from the other case cannot spoil it.
    for (const auto& [colours, isGreen] :
         {std::pair{"0:255:0:255", false}, {"0:255:0:255|0:255:0:255", true}}) {
        // CurrentSkin gives a const record. The cast lets the test swap the colour text between
        // two shots of the same gun.
        const_cast<WeaponSkinRecord*>(game.Gun().CurrentSkin())->flashEffectColor = colours;
        game.Shoot();
        EXPECT_EQ(splash->StartColour() == green, isGreen) << colours;
    }
}

}  // namespace
