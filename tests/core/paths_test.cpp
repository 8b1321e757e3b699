/*
 * Checks paths and the maths behind them: routes, jump curves, throws, zigzags over walkable
 * ground, point layouts and chance. Route, throw and parabola movers are stepped by game time and
 * stop themselves at the end, by switching off or by clearing a flag, which the tests look for.
 * PathThrough builds the object trees that serve as paths. Tolerances are used for much of what is
 * sampled or moved by frames.
 */
#include "core/paths/catmull_rom.h"
#include "core/paths/moving_on_d_route.h"
#include "core/paths/nav_mesh_util.h"
#include "core/paths/oblique_throwing.h"
#include "core/paths/parabol_utils.h"
#include "core/paths/zig_zag_path_helper.h"
#include "core/util/easing.h"
#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/navigation/navigation_surface.h"
#include "engine/physics/collider.h"
#include "engine/test/game.h"
#include "unused/core/paths/parabol_motion.h"

namespace Orvale {

using engine::Ref, engine::Rotation, engine::SceneObject, engine::Vec3;

namespace {

// Makes one child for each point, in the order given, because routes and flights read their points
// from the children of the root.
Ref<SceneObject> PathThrough(const std::vector<Vec3>& points) {
    const Ref<SceneObject> root = SceneObject::Create("Path");
    for (std::size_t i = 0; i < points.size(); ++i)
        SceneObject::Create("P" + std::to_string(i), root.Get())->SetPosition(points[i]);
    return root;
}

}  // namespace

TEST(DRoute, IsSampledAndWalked) {
    engine::test::Game game;
    const Ref<SceneObject> path = PathThrough({{0, 0, 0}, {0, 0, 4}, {0, 0, 16}});
    const Ref<DRoute> route = path->Add<DRoute>();
    EXPECT_THROW(route->GetPositionOnRoute(0), engine::Error);
    route->CalculateSegments();
    EXPECT_NEAR(route->GetLength(), 16, 0.01f);
    // Halfway by points would be the middle one at z = 4, but halfway along the length of 16 is z
    // = 8.
    EXPECT_NEAR(route->GetPositionOnRoute(0.5f).z, 8, 0.05f);  // in proportion to the length
    EXPECT_EQ(route->GetPositionOnRoute(5), Vec3(0, 0, 16));
    EXPECT_EQ(route->GetOrientationOnRoute(0.3f), Rotation());

    const Ref<MovingOnDRoute> mover = game.Add<MovingOnDRoute>("Mover");
    int finished = 0;
    mover->Route = route;
    // 16 units at speed 8 take 2 seconds, so the first run ends halfway and the second, at 2.1 in
    // total, passes the end.
    mover->Speed = 8;
    mover->OnFinishedDRoute = [&] { ++finished; };
    game.Run(1);
    EXPECT_NEAR(mover->Position().z, 8, 0.2f);
    game.Run(1.1f);
    EXPECT_EQ(finished, 1);
    EXPECT_FALSE(mover->IsEnabled());
}

TEST(CatmullRom, RunsFromTheSecondPointToTheThird) {
    const CatmullRomCurve jump =
        JumpingCurveFactory::GetJumpCurve({0, 0, 1}, {0, 0, 0}, {0, 0, 5}, 0.5f, false, true);
    EXPECT_EQ(jump.GetPoint(0), Vec3(0, 0, 0));
    EXPECT_EQ(jump.GetPoint(1), Vec3(0, 0, 5));
    EXPECT_GT(jump.GetPoint(0.5f).y, 0.1f);
    // The curve runs from p1 to p2, and p0 only shapes it: lying below the start, it makes p2 - p0
    // = (0, 4, 6) point upwards, so the jump leaves the ground.
    EXPECT_EQ(jump.p0, Vec3(0, -4, -1));
    // Both ends count, so 0.25 gives 5 points and 0.2 gives 6. Adding 0.1f ten times comes to
    // slightly more than 1, which is why that step has 10 and not 11.
    for (const auto& [interval, count] : {std::pair(0.25f, 5), std::pair(0.1f, 10), std::pair(0.2f, 6)})
        EXPECT_EQ(std::ssize(JumpingCurveFactory::GetJumpPointsFromCurve(jump, interval)), count) << interval;
    EXPECT_THROW(JumpingCurveFactory::GetJumpPointsFromCurve(jump, 0), engine::Error);

    const std::vector<Vec3> points{{0, 0, 0}, {0, 0, 1}, {0, 0, 2}, {0, 0, 3}, {0, 0, 4}};
    EXPECT_EQ(CatmullRomSpline(points, 0.5f).GetAllCurves().size(), 2u);
    EXPECT_TRUE(CatmullRomSpline({}, 0.5f).GetAllCurves().empty());
}

TEST(ObliqueThrowing, FliesAndLands) {
    engine::test::Game game;
    const Ref<SceneObject> bottle = SceneObject::Create("Bottle");
    const Ref<SceneObject> arc = SceneObject::Create("Arc", bottle.Get());
    for (int i = 0; i < 5; ++i) SceneObject::Create("Node", arc.Get());
    const Ref<ObliqueThrowing> thrown = bottle->Add<ObliqueThrowing>();
    thrown->spline = arc->Add<engine::Spline>();
    thrown->Play({0, 1, 0}, {0, 1, 10});
    // The numbers fit a pull of 10: a flight of sqrt(2) seconds rises 10 * 2 / 8 = 2.5 above the
    // start at y = 1, so its middle is at 3.5, and it sets off upwards at about 7.07.
    EXPECT_NEAR(thrown->timeJump, std::sqrt(2.0f), 1e-4);
    EXPECT_NEAR(thrown->CalculateJumpTo(0.5f).y, 3.5f, 1e-3);
    EXPECT_GT(thrown->GetCurrentVelocity().y, 6);
    thrown->MyUpdate(-1);
    EXPECT_EQ(thrown->counter, 0);
    game.Run(1.5f);
    EXPECT_EQ(bottle->Position(), Vec3(0, 1, 10));
    EXPECT_FALSE(thrown->IsEnabled());
    // A throw onto its own start has no distance to cover, and it must end within a frame at that
    // point.
    thrown->Play({1, 2, 3}, {1, 2, 3});
    game.Frame();
    EXPECT_EQ(bottle->Position(), Vec3(1, 2, 3));
    EXPECT_FALSE(thrown->IsEnabled());
    thrown->Despawn();
    EXPECT_EQ(arc->Parent(), bottle.Get());
}

TEST(ParabolMotion, FliesThroughItsPoints) {
    engine::test::Game game;
    const Ref<ParabolMotion> motion = game.Add<ParabolMotion>("Bird");
    motion->ParabolaRoot = PathThrough({{0, 0, 0}, {0, 3, 4}, {0, 0, 8}, {0, 2, 12}, {0, 0, 16}});
    // The first two stretches go 3 up or down and 4 along, 5 units each, so at speed 5 the top
    // comes after 1 second and z = 8 after 2.
    motion->Speed = 5;
    game.Frame();
    EXPECT_NEAR(motion->GetPositionAtTime(1).y, 3, 1e-3);
    EXPECT_NEAR(motion->getHighestPoint(0).y, 3, 1e-3);
    game.Run(2);
    EXPECT_NEAR(motion->Position().z, 8, 0.2f);
    game.Run(3);
    EXPECT_NEAR(motion->Position().z, 16, 0.2f);
    EXPECT_FALSE(motion->Animation);

    // The middle and end points share x = 200, where no parabola fits, yet the result must stay
    // finite.
    EXPECT_TRUE(std::isfinite(ParabolMotion::Parabola2D({0, 0}, {200, 3}, {200, 0}).a));
    motion->Animation = true;  // without a flight
    game.Frame();
    EXPECT_FALSE(motion->Animation);

    game.ExpectError("ParabolaRoot needs odd number of points");
    game.Add<ParabolMotion>("Lame")->ParabolaRoot = PathThrough({{}, {0, 1, 1}});
    game.Frame();
    // Time isn't clamped to 1: 4 * 3 * (1.2 - 1.44) = -2.88, below the start.
    EXPECT_NEAR(ParabolUtils::Parabola(Vec3(), {0, 0, 2}, 3, 1.2f).y, -2.88f, 1e-4);
}

TEST(ZigZagPath, WeavesAlongTheGround) {
    engine::test::Game game;
    const Ref<SceneObject> ground = SceneObject::Create("Ground");
    ground->Add<engine::BoxCollider>()->SetSize({40, 1, 40});
    ground->SetPosition({0, -0.5f, 0});
    ground->Add<engine::NavigationSurface>();
    const Ref<SceneObject> deer = SceneObject::Create("Deer");
    const Ref<ZigZagPathHelper> helper = deer->Add<ZigZagPathHelper>();
    helper->navMeshAgent = deer->Add<engine::NavigationAgent>();
    game.Frame();

    EXPECT_EQ(helper->GetNextZigZagPoint(), deer->Position());
    helper->GenZigZagPath({0, 0, 10});
    ASSERT_EQ(helper->GetZigZagPath().size(), 5u);
    const float aside[] = {1, -1, 1};
    for (int i = 0; i < 3; ++i) {
        const Vec3 point = helper->GetNextZigZagPoint();
        // Sideways 1 and forward 1.732 make a step of 2 at 30 degrees, added to marks 2.5 apart.
        EXPECT_NEAR(point.x, aside[i], 0.05f);
        EXPECT_NEAR(point.z, 2.5f * static_cast<float>(i + 1) + 1.732f, 0.05f);
    }
    helper->GetNextZigZagPoint();
    EXPECT_NEAR(helper->GetNextZigZagPoint().z, 10, 0.05f);
    EXPECT_EQ(NavMeshUtil::ImproveNavMeshPathCorners({{}, {0, 0, 0.009f}, {0, 0, 0.0201f}}).size(), 2u);

    const Vec3 place = engine::Navigation::Nearest({}, 1).value();
    Vec3 forward{0, 0.5f, 1}, axis{0, 0.894f, 0.447f};
    NavMeshUtil::CalculateForwardAndAxis(forward, axis, place, {});
    EXPECT_EQ(forward, Vec3::Forward());
    EXPECT_NEAR(Dot(forward, axis), 0, 1e-5);
    EXPECT_GT(axis.y, 0.99f);
    NavMeshUtil::CalculateForwardAndAxis(forward, axis, place + Vec3::Up(), {});
    EXPECT_EQ(forward, Vec3::Forward());  // in the air nothing changes
}

TEST(Geometry, LaysPointsOut) {
    // Outer and inner corners alternate, so an odd number of points gives nothing.
    EXPECT_TRUE(DUtil::GetStarPoints({}, {0, 0, 1}, 2, 1, 5).empty());
    EXPECT_NEAR(Distance(DUtil::GetStarPoints({}, {0, 0, 5}, 2, 1, 4)[1], Vec3(0, 0, 5)), 1, 1e-5);
    EXPECT_NEAR(Distance(DUtil::GetSquareCorners({}, {0, 10, 0}, 3)[2], Vec3(0, 10, 0)), 3, 1e-5);
    // A single point goes straight ahead, as there are no gaps to share the angle among.
    EXPECT_EQ(DUtil::GetFanPoints({}, 2, {0, 0, 1}, 90, 1)[0], Vec3(0, 0, 2));
    const auto fan = DUtil::GetFanPoints({}, 2, {0, 0, 1}, 180, 3);
    EXPECT_EQ(fan[0], Vec3(-2, 0, 0));
    EXPECT_EQ(fan[2], Vec3(2, 0, 0));
    // In an odd row the middle place comes last; an even row has none, so its points lie half a
    // gap from the centre.
    const auto row = DUtil::PositionWithSameDistance({}, {0, 0, 1}, 3, 2);
    EXPECT_EQ(row[0], Vec3(-2, 0, 0));
    EXPECT_EQ(row[2], Vec3());
    EXPECT_EQ(DUtil::PositionWithSameDistance({}, {0, 0, 1}, 2, 2)[1], Vec3(1, 0, 0));
    EXPECT_EQ(DUtil::CalMidPointLeft({}, {0, 0, 2.1f}, 1), Vec3(-1, 0, 1));

    const std::vector<Vec3> path{{}, {0, 0, 2}, {0, 0, 5}};
    EXPECT_EQ(DUtil::GetPathWithDistance(path, 3).back(), Vec3(0, 0, 3));
    EXPECT_EQ(DUtil::GetPathWithDistance(path, 0).size(), 2u);
    EXPECT_EQ(DUtil::GetPathWithDistance(path, 99), path);
}

TEST(Geometry, ChanceLeavesTheSharedSourceAlone) {
    engine::test::Game game;
    engine::Random::Seed(7);
    const auto next = engine::Random::Bits();
    engine::Random::Seed(7);
    // Two calls with seed 3 give one result, and the shared source must stay where seed 7 put it.
    EXPECT_EQ(DUtil::RandomPosition(3, 1, 2), DUtil::RandomPosition(3, 1, 2));
    EXPECT_EQ(engine::Random::Bits(), next);
    for (int i = 0; i < 50; ++i) EXPECT_LE(Angle(DUtil::RandomVectorInCone({0, 1, 0}, 60), Vec3::Up()), 60);
    EXPECT_EQ(DUtil::RandomVectorInCone({0, 1, 0}, -1), Vec3::Up());

    EXPECT_EQ(DUtil::GetRandomWeight({0, 0, 1}), 2);
    EXPECT_THROW(DUtil::GetRandomWeight({}), engine::Error);
    EXPECT_FLOAT_EQ(DUtil::RemapClamp(9, 0, 1, 5, 2), 2);
    EXPECT_FLOAT_EQ(DUtil::easeInOutQuadPingPong(0.5f), 1);
    EXPECT_FLOAT_EQ(DUtil::easeInOutQuad(2, 1, 4, 2), 5);
    EXPECT_FLOAT_EQ(DUtil::easeInOutSinePingPong(1, 1, 4, 2), 3);
}

}  // namespace Orvale
