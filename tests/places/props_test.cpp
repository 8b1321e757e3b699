// Doors, panes and the marks of a level, each by itself.
#include "battle/level/butcher_points.h"
#include "battle/level/hole_generated_manager.h"
#include "battle/level/hole_manager.h"
#include "battle/level/nav_mesh_link_manager.h"
#include "battle/level/route_managers.h"
#include "battle/level/way_point_path.h"
#include "battle/level/zombie_placement.h"
#include "battle/level/zombie_way_point.h"
#include "battle/props/custom_by_player_pos.h"
#include "battle/props/obj_door.h"
#include "battle/props/obj_window.h"
#include "battle/props/obstacle_base.h"
#include "battle/props/rope.h"
#include "core/event_manager.h"
#include "engine/audio/sound_source.h"
#include "engine/physics/collider.h"
#include "game/events/state_events.h"
#include "game/helpers/effect_paths.h"
#include "tests/places/place_battle.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;
using engine::Vec3;

// Gives each test a running battle in the city. The member game is built before the constructor's
// body, although it is declared further down, so Begin may be called there.
class Props : public testing::Test {
protected:
    Props() { game.Begin(); }

    // Clones a prefab at kSpot and returns its first T at or below the clone's root. The result is
    // dereferenced unchecked, so the prefab must hold a T. Repeated calls put their clones on the
    // same spot.
    template <class T>
    static T& Put(const std::string& name) {
        return *engine::Template::Named("Prefab/Props/" + name)->Clone(kSpot)->GetBelow<T>();
    }

    static constexpr Vec3 kSpot{0, 0, 8};
    PlaceBattle game{kCity};
};

// The second round shows that a door put back by a load can be kicked in again and is restored
// once more.
TEST_F(Props, AKickSoundsAtTheDoorAndOnlyALoadPutsItBack) {
    ObstacleBase& door = Put<ObstacleBase>("KickedDoor");
    const Vec3 hinge = door.Position();
    for (int battle = 0; battle < 2; ++battle) {
        door.AttackByZombie(0);
        // Clip, playing state and place are tested on the same source, so a kick sound elsewhere
        // does not count.
        EXPECT_TRUE(std::ranges::any_of(engine::FindAll<engine::SoundSource>(), [&](const auto& source) {
            return source->IsPlaying() &&
                   source->Clip()->Path() == DUtil::GetPathEffByID(EffectID::DoorKick) &&
                   Distance(source->Position(), hinge) < 0.01f;
        }));
        // The pause lies between the kick and the load to show that resuming alone leaves the door
        // down.
        game.Play("wait 2 seconds\ntap pauseBtn\ntap Resume\nwait 1 seconds");
        EXPECT_FALSE(door.IsStanding());
        // The event is sent by hand, so no real load takes place and the door reference stays
        // usable in the next round.
        DSystem::Events().HandleEvent(LoadingEvent{});
        EXPECT_TRUE(door.IsStanding() && door.Get<engine::Collider>()->IsEnabled());
        EXPECT_LT(Distance(door.Position(), hinge), 0.01f);
    }
}

TEST_F(Props, ABlowThatIsNotTheLastShakesAnObstacleAndLeavesItInPlace) {
    for (const char* name : {"DoubleDoor", "Palisade", "Bars", "Shutter"}) {
        ObstacleBase& obstacle = Put<ObstacleBase>(name);
        // The pose is a point away from the obstacle's origin, so a turn about the origin moves it
        // as well as a shift does.
        const auto pose = [&] { return obstacle.Object().ToWorld({1, 2, 0}); };
        const Vec3 rest = pose();
        obstacle.GetAttackEffect();
        // At 0.07 seconds the shake must be under way; half a second later the obstacle must be
        // back within 0.001 of its rest.
        game.Run(0.07f);
        EXPECT_GT(Distance(pose(), rest), 0.005f) << name;
        game.Run(0.5f);
        EXPECT_LT(Distance(pose(), rest), 0.001f) << name;
    }
}

TEST_F(Props, AGateOpensAwayFromWhoComes) {
    // Someone at z -3 gets a yaw of 265 and someone at z 3 gets 95, which lie 85 degrees to either
    // side of 180. An offset of exactly 0 counts with the positive side.
    for (const auto& [z, yaw] : {std::pair{-3.0f, 265.0f}, {0.0f, 95.0f}, {3.0f, 95.0f}}) {
        ObjDoor& wing = Put<ObjDoor>("Wicket");
        wing.Object().Parent()->Get<CustomByPlayerPos>()->SetEnabled(false);
        wing.OpenDoorFrom(kSpot + Vec3{0, 0, z}, 1);
        game.Run(0.6f);
        // DeltaAngle compares around the circle, so a leaf reported at -95 still matches 265.
        EXPECT_NEAR(engine::DeltaAngle(wing.Find("Leaf")->LocalAngles().y, yaw), 0, 0.1f) << z;
    }
}

TEST_F(Props, APaneMayShuttleAndBreakOnlyHeadOn) {
    const auto top =
        game.FromJson(R"({"children": [{"template": "Prefab/Props/Window", "at": [0, 0, 8], "children": [
        {"name": "Pane", "ObjWindow": {"checkDir": true, "moveDirection": [1, 0, 0], "distance": 0.25}}]}]})");
    ObjWindow& pane = *top->GetBelow<ObjWindow>();
    // The pane starts at x 0, has gone its distance of 0.25 along x after one second and is back
    // after the next.
    for (const float x : {0.25f, 0.0f}) {
        game.Run(1);
        EXPECT_NEAR(pane.Position().x, x, 0.02f);
    }
    const auto walker = engine::SceneObject::Create("Walker");
    // Yaw 80 faces almost along x, so along the pane, and must leave it whole. Yaw 170 faces
    // almost along -z, straight through it. Both use the same pane, so the harmless blow has to
    // come first.
    for (const float yaw : {80.0f, 170.0f}) {
        walker->SetAngles({0, yaw, 0});
        pane.Broken(*walker);
        EXPECT_EQ(pane.IsActive(), yaw == 80);
    }
}

TEST_F(Props, MarksSnapToTheGroundAndTellTheirJumps) {
    const auto mark = game.FromJson(
        R"({"at": [0, 12, 8], "turn": [0, 180, 0], "ZombieWayPoint": {}, "ZombiePlacement": {"Target": [null]}})");
    // The mark hangs 12 above the ground, and that height has to come back as the drop.
    const auto [curve, length, drop] = mark->Get<ZombieWayPoint>()->GetJumpPathInfo();
    EXPECT_EQ(length, 2);
    EXPECT_NEAR(drop, 12, 0.2f);
    // The mark is set one metre above the spot, so Snap has to bring it down to end within 0.3 of
    // it.
    mark->SetPosition(kSpot + Vec3::Up());
    mark->Get<ZombiePlacement>()->Snap();
    EXPECT_LT(Distance(mark->Position(), kSpot), 0.3f);
    // 180 and -180 are the same heading, so the sign is dropped before comparing.
    EXPECT_NEAR(std::abs(mark->Get<ZombiePlacement>()->zombieRotate), 180, 0.01f);
    // The list of targets holds a single null, which must yield no target.
    EXPECT_FALSE(mark->Get<ZombiePlacement>()->GetTargetShouldBeGo());
}

TEST(WayPointPaths, TheirMiddleNodesSuitTheJump) {
    // With a zero wall, the level jump of 4 puts its nodes at z 1.4 and 3, both 0.7 high. With a
    // wall at {0, 2, 2} both nodes sit on it, and StepUpFence lifts them 0.2 above its wall.
    // AttackNow leaves both at the origin.
    const struct {
        const char* action;
        Vec3 end, wall, first, second;
    } cases[] = {
        {"JumNow", {0, 0, 4}, {}, {0, 0.7f, 1.4f}, {0, 0.7f, 3}},
        {"JumNow", {0, -4, 3}, {}, {0, 1.5f, 1.02f}, {0, -1.6f, 2.18f}},
        {"JumNow", {0, 0, 4}, {0, 2, 2}, {0, 2, 2}, {0, 2, 2}},
        {"StepUpFence", {0, 0, 4}, {0, 0.1f, 2}, {0, 0.3f, 2}, {0, 0.3f, 2}},
        {"AttackNow", {0, 0, 4}, {}, {}, {}},
    };
    for (const auto& [action, end, wall, first, second] : cases) {
        engine::test::Game game;
        const auto path =
            game.FromJson(std::string(R"({"WayPointPath": {}, "ZombieWayPoint": {"ActionType": ")") + action +
                          R"("}})")
                ->Get<WayPointPath>();
        path->AutoGenerateNode({}, end, wall, wall);
        EXPECT_LT(Distance(path->GetMid1Position(), first), 0.02f) << action << end.y;
        EXPECT_LT(Distance(path->GetMid2Position(), second), 0.02f) << action << end.y;
        // A parameter of 1 on the curve is its end, whichever way the middle nodes were chosen.
        EXPECT_LT(Distance(path->GetPosition(1), path->GetEndPosition()), 0.001f);
    }
}

TEST(WayPointPaths, OneIsThrownAnewByItsForce) {
    engine::test::Game game;
    const auto path = game.Spawn<WayPointPath>("Prefab/Battle/OnShed");
    // Run is set to true beforehand, and the last check expects Rebuild to have cleared it. A free
    // fall from 4.905 takes one second at 9.81, which agrees with a force of 2 ending 2 ahead.
    game.Play(
        "set WayPointPath.Force 2\nset WayPointPath.Height 4.905\nset WayPointPath.Run true\ncall "
        "WayPointPath.Rebuild");
    EXPECT_LT(Distance(path->GetEndPosition(), path->Position() + Vec3{0, -3, 2}), 0.01f);
    EXPECT_FALSE(path->Run);
}

TEST(Registries, AnUnknownRouteIsTheFirst) {
    engine::test::Game game;
    game.FromJson(R"({"TrollRouteManager": {}, "children": [
        {"DRoute": {}, "children": [{"name": "0"}, {"name": "1", "at": [0, 0, 2]}, {"name": "2", "at": [0, 0, 4]}]}]})");
    game.Frame();
    // Only one route exists, so number 7 falls back to it. Its nodes lie at z 0, 2 and 4, hence
    // the length of 4.
    EXPECT_NEAR(TrollRouteManager::instance()->GetRoute(7)->GetLength(), 4, 0.01f);
}

TEST(Registries, TheButcherHasOneSetOfPointsAndProbesSwitchThemselvesOff) {
    engine::test::Game game;
    const char* points = R"({"ButcherMovement": {}, "ButcherPositionManager": {"GunAttackPos": ["."]}})";
    game.FromJson(points);
    const auto second = game.FromJson(points), probe = game.FromJson(R"({"GetStepInfo": {}})");
    game.Frame();
    // A reference turns false once its object is destroyed. The second set must be gone after a
    // frame, while the probe still exists and is only inactive.
    EXPECT_FALSE(second || probe->IsActive());
    // The two values lie just inside and just outside a reach of 1 around the point.
    for (const float x : {0.9f, 1.1f})
        EXPECT_EQ(ButcherPositionManager::instance()->IsAtPos({x, 0, 0}, 0), x < 1);
}

TEST_F(Props, HolesAreSortedAndABattlesOwnLinksAndHolesGoAfterIt) {
    // The third hole has no type and must not be taken for either of the two named ones.
    const auto top = game.FromJson(
        R"({"HoleManager": {}, "HoleGeneratedManager": {}, "NavMeshLinkManager": {}, "children": [
        {"name": "Up", "DHole": {"holeType": "Up"}}, {"name": "Down", "DHole": {"holeType": "Down"}}, {"DHole": {}}]})");
    HoleManager& holes = *top->Get<HoleManager>();
    holes.Init();
    EXPECT_EQ(holes.getHoleUp()->Name() + holes.getHoleDown()->Name(), "UpDown");

    const auto hole = game.Spawn("Prefab/EffectEnviroment/Hole");
    // The link starts inactive, so the later check proves that Init switched it on.
    const auto link =
        game.FromJson(R"({"active": false, "NavigationLink": {}})")->Get<engine::NavigationLink>();
    top->Get<HoleGeneratedManager>()->Add(*hole);
    top->Get<NavMeshLinkManager>()->Init({link});
    EXPECT_TRUE(link->IsActive());
    top->Get<HoleGeneratedManager>()->Clear();
    top->Get<NavMeshLinkManager>()->DestroyNavMeshLinks();
    // A frame passes before the references are tested, to let the destruction take effect.
    game.Frame();
    EXPECT_FALSE(hole || link);
}

// Stands at the receiving end of a forwarded collision. Each message overwrites the one before, so
// heard holds the last name only.
class Eavesdropper : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void MyOnCollisionEnter(const std::string& other) { heard = other; }
    std::string heard;
};
// The method is listed here so that it can be found by its name, which is all that the JSON
// objects and scripts have.
DESCRIBE(Eavesdropper, MyOnCollisionEnter)

TEST(Ropes, HangFromTheirHeadAndTellWhatTheyStrike) {
    engine::test::Game game;
    // End and Middle share this text: both are loose bodies with a joint. Head has no joint and is
    // kinematic, so it carries the others.
    const std::string link = R"("SphereCollider": {"radius": 0.2}, "RigidBody": {}, "FixedJoint": {})";
    const auto rope = game.FromJson(
        R"({"at": [0, 5, 0], "Rope": {}, "children": [{"name": "End", )" + link +
        R"(}, {"name": "Middle", )" + link +
        R"(}, {"name": "Head", "SphereCollider": {"radius": 0.2}, "RigidBody": {"kinematic": true}}]})");
    game.Play("call Rope.CreateJoint\nwait 1 seconds");
    EXPECT_EQ(rope->Get<Rope>()->Head->Name(), "Head");
    // A link that was not joined would have fallen by almost 5 in that second.
    EXPECT_NEAR(rope->Find("End")->Position().y, 5, 0.1f);

    game.FromJson(
        R"({"at": [0, 8, 0], "SphereCollider": {}, "RigidBody": {}, "CollisionForwardEvents": {"Target": "Ear"},
        "children": [{"name": "Ear", "Eavesdropper": {}}]})");
    // The ball starts 3 above the rope, a fall of less than 0.8 seconds, so one second is enough
    // for it to strike.
    game.Run(1);
    EXPECT_EQ(engine::FindFirst<Eavesdropper>()->heard, "Head");
}

}  // namespace
