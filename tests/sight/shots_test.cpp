// What one sees is what counts: a shot through a pixel meets what the pixel shows. Rays take the place of
// pixels.
#include <algorithm>
#include <iostream>
#include <map>

#include "battle/gun_hits.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/data/resources.h"
#include "engine/navigation/navigation.h"
#include "engine/physics/collider.h"
#include "engine/scene/template.h"
#include "engine/text/format.h"
#include "terms/d_layer.h"
#include "tests/places/place_battle.h"
#include "tests/support/arena.h"
#include "tests/support/drawn.h"
#include "tests/zombies/row_battle.h"

namespace Orvale::test {
namespace {

using engine::LayerMask, engine::Physics, engine::Vec3;

constexpr float kEye = PlayerController::PlayerStandHeight;

struct Rays {
    int all = 0, wrong = 0;
    void Add(bool isWrong) { ++all, wrong += isWrong; }
    // With no rays at all the share is 0 and not a division by zero. An empty tally thus stays
    // below any limit, which is why the tests in a place also demand a least number of looks or
    // steps.
    float Share() const { return static_cast<float>(wrong) / static_cast<float>(std::max(all, 1)); }
};

// From `eye`, through a grid of so many rows over what has these corners.
std::vector<Vec3> Through(const std::vector<Vec3>& corners, Vec3 eye, int rows) {
    // There has to be at least one corner, and their middle may not lie straight above or below
    // the eye: the cross product with up would vanish and leave no side.
    Vec3 middle;
    for (const Vec3 corner : corners) middle += corner / static_cast<float>(corners.size());
    const Vec3 ahead = (middle - eye).Normalized(), side = Cross(Vec3::Up(), ahead).Normalized(),
               up = Cross(ahead, side);
    // The bounds start the wrong way round, so the first corner sets all four.
    float left = engine::kInfinity, right = -left, low = left, high = -left;
    for (const Vec3 corner : corners) {
        const Vec3 way = corner - eye;
        // Dividing by the depth gives the place on a picture one metre ahead: a corner 2 to the
        // side and 10 ahead lands at 0.2. This needs corners in front of the eye.
        const float x = Dot(way, side) / Dot(way, ahead), y = Dot(way, up) / Dot(way, ahead);
        left = std::min(left, x), right = std::max(right, x);
        low = std::min(low, y), high = std::max(high, y);
    }
    std::vector<Vec3> ways;
    // The middle of each cell, so no ray runs along the very edge. With 20 rows the parts are
    // 0.025, 0.075 and so on up to 0.975.
    const auto part = [&](int i) { return (static_cast<float>(i) + 0.5f) / static_cast<float>(rows); };
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < rows; ++column)
            ways.push_back((ahead + side * engine::Lerp(left, right, part(column)) +
                            up * engine::Lerp(low, high, part(row)))
                               .Normalized());
    return ways;
}

// The table is sorted by falling share and keeps equal ones, so the worst comes first. Shares up
// to a tenth are not printed.
void Print(const std::multimap<float, std::string, std::greater<>>& table) {
    for (const auto& [share, name] : table)
        if (share > 0.1f) std::cout << engine::Format("AIR {0:0} % of ", 100 * share) << name << "\n";
}

// ---- What stands there

TEST(Shots, StopAtWhatIsSeenOfAProp) {
    // A ray is wrong if the drawn shape lies more than this behind the point where the collider
    // stops it, or is not met at all. Stopped at 14 metres, a surface at 14.4 will do and one at
    // 14.6 will not.
    constexpr float kBehind = 0.5f;
    std::multimap<float, std::string, std::greater<>> table;
    engine::test::Game game;
    for (const std::string folder : {"Street", "Jungle", "Manor", "Harbour", "RailRoad", "Winter"})
        for (const std::string& file : engine::Resources::FilesBelow("Prefab/" + folder + "/")) {
            const std::string name = folder + "/" + file.substr(0, file.find('.'));
            const auto prop = engine::Template::Named("Prefab/" + name);
            if (prop->Content().Layer() != engine::Index(DLayer::DynamicObject)) continue;
            const auto thing = prop->Clone();
            game.Frame();
            const Drawn drawn(*thing);
            Rays rays;
            for (const auto& collider : thing->GetAllBelow<engine::Collider>()) {
                if (collider->Object().Layer() != engine::Index(DLayer::DynamicObject)) continue;
                // Two sides and a slanting view, each 15 metres off along the ground. Rays that
                // miss the collider are not counted, since they stop no shot.
                for (const Vec3 eye : {Vec3{0, kEye, -15}, Vec3{15, kEye, 0}, Vec3{9, kEye, 12}})
                    for (const Vec3 way : Through(collider->Triangles(), eye, 20))
                        if (const auto hit = collider->Raycast(eye, way))
                            rays.Add(drawn.DistanceAlong(eye, way) > hit->distance + kBehind);
            }
            table.emplace(rays.Share(), name);
            EXPECT_LT(rays.Share(), 0.33f) << name << " stops shots that pass it";
            thing->DestroyNow();
        }
    Print(table);
}

// ---- Who is there

bool Meets(const ZombieBase& enemy, Vec3 eye, Vec3 way) {
    constexpr float kFar = 60;
    const float radius = GunBattle::Gun().gunConfig->radiusCast;
    DUtil::PhysicsHits alongLine;
    std::vector<BulletHit> hits;
    // The two calls belong together: what the first finds along the line is handed to the second,
    // which gives the parts that are hit. The radius is that of the gun in hand, so the answer
    // depends on what is equipped.
    DUtil::GetZombieColForGun(eye, eye + way * kFar, radius, alongLine);
    DUtil::GetZombiePartColForGun(eye, eye + way * kFar, alongLine, radius, 1, false, hits);
    return std::ranges::any_of(
        hits, [&](const BulletHit& hit) { return hit.hitObject && hit.hitObject->IsBelow(enemy.Object()); });
}

// Those that show him, and of these the ones that miss him.
Rays Seen(const ZombieBase& enemy, const Drawn& place, Vec3 eye, int rows) {
    // Taken anew for each look, because he moves in between. A ray counts only if it meets him
    // before it meets the place, so what hides him takes rays out of the tally instead of making
    // them wrong.
    const Drawn drawn(enemy.Object());
    Rays rays;
    for (const Vec3 way : Through(drawn.Corners(), eye, rows))
        if (const float distance = drawn.DistanceAlong(eye, way);
            distance < engine::kInfinity && distance < place.DistanceAlong(eye, way))
            rays.Add(!Meets(enemy, eye, way));
    return rays;
}

class ShotsInAPlace : public testing::TestWithParam<Place> {
protected:
    // The member game is built from the parameter before this body runs, so the place is there
    // when the enemy is sent and the battle begins.
    ShotsInAPlace() {
        game.Send(1, 0);
        game.Begin();
    }
    PlaceBattle game{GetParam()};
};

TEST_P(ShotsInAPlace, HitWhomOneSees) {
    // Looks that show him with fewer than kEnough of the 256 rays are left out, as a share of so
    // few says little.
    constexpr int kPlaces = 110, kEnough = 15;
    const Drawn place;
    const auto enemy = game.FirstEnemy();
    game.Run(3);
    const float reach = GetParam() == kRailRoad ? 180 : 55;  // to each side
    Rays looks;
    for (const Vec3 feet : {Vec3{}, Vec3{4, 0, 2}})
        for (int i = 0; i < kPlaces; ++i) {
            // The distance grows steadily with i while the angle jumps about. As 37 and 110 share
            // no factor, each i gets an angle of its own: i = 0 gives side -1, i = 1 about -0.33,
            // i = 3 about -0.98.
            const float part = static_cast<float>(i) / kPlaces,
                        side = static_cast<float>(i * 37 % kPlaces) / kPlaces * 2 - 1;
            const Vec3 way =
                engine::Rotation::Euler(0, reach * side, 0) * Vec3::Forward() * engine::Lerp(4, 28, part);
            const auto spot = engine::Navigation::Nearest(feet + way, 0.5f);
            // Where nobody can stand within half a metre, the look is dropped.
            if (!spot) continue;
            game.Hold(*enemy, *spot);
            game.Frame(), game.Frame();
            const Rays rays = Seen(*enemy, place, feet + Vec3::Up() * kEye, 16);
            if (rays.all >= kEnough) looks.Add(rays.Share() > 0.25f);
        }
    std::cout << "AIR before a quarter of him in " << looks.wrong << " of " << looks.all << " looks\n";
    // There are 220 looks at most, and more than 100 have to count, so that dropped ones cannot
    // empty the test. Of 200 looks, 6 may be bad but not 8.
    EXPECT_GT(looks.all, 100);
    EXPECT_LT(looks.Share(), 0.035f);
}

TEST_P(ShotsInAPlace, AreFiredAtThoseWhoStandOnWhatIsSeen) {
    constexpr float kKnee = 0.4f, kSunk = 0.13f;  // sleepers and rails may be stepped on
    const Drawn place;
    Rays steps;
    for (float x = -11.9f; x < 12; x += 0.4f)
        for (float z = 3; z < 34; z += 0.4f) {
            const auto spot = engine::Navigation::Nearest({x, 0, z}, 0.4f);
            if (!spot) continue;
            // The rays start at the knee and not at the ground, so that a surface drawn somewhat
            // above the ground is met too.
            const Vec3 knee = *spot + Vec3::Up() * kKnee;
            const auto ground = Physics::Raycast(knee, -Vec3::Up(), 2, LayerMask::Of(DLayer::Ground));
            const float seen = place.DistanceAlong(knee, -Vec3::Up());
            // Spots without ground or without anything drawn within 2 metres are passed over. With
            // the ground 0.4 below the knee and the picture at 0.25, the gap of 0.15 counts as
            // wrong; a picture that lies too low counts likewise.
            if (ground && seen < 2) steps.Add(std::abs(ground->distance - seen) > kSunk);
        }
    std::cout << "SUNK " << 100 * steps.Share() << " % of " << steps.all << "\n";
    EXPECT_GT(steps.all, 1000);
    EXPECT_LT(steps.Share(), 0.03f);
}

INSTANTIATE_TEST_SUITE_P(All, ShotsInAPlace, testing::Values(kCity, kJungle, kManor, kHarbour, kRailRoad));

TEST(Shots, HitWhatIsSeenOfEachKind) {
    constexpr std::size_t kAtOnce = 30;                        // rows that a battle holds
    constexpr int kWorm = 112, kPiranhas = 114, kShark = 120;  // are out of reach at times
    std::multimap<float, std::string, std::greater<>> table;
    std::vector<int> rows = RowsOfKinds();
    std::erase_if(rows, [](int row) { return row == kWorm || row == kPiranhas || row == kShark; });
    // Each round builds a new arena for up to 30 rows, and the last takes what is left: 70 rows
    // make 30, 30 and 10.
    for (std::size_t first = 0; first < rows.size(); first += kAtOnce) {
        const std::vector<int> some(
            rows.begin() + static_cast<std::ptrdiff_t>(first),
            rows.begin() + static_cast<std::ptrdiff_t>(std::min(first + kAtOnce, rows.size())));
        Arena game(some);
        CheatManager::instance()->SetIsImmortal(true);
        const Drawn place;
        for (const int row : some) {
            const auto enemy = game.Enter(row, 9);
            game.MakeTough(*enemy);
            const std::string name = enemy->Object().Name();
            Rays rays;
            // Four looks half a second apart catch it in different poses. Their rays go into one
            // tally, so a look that shows more of it weighs more.
            for (int look = 0; look < 4; ++look) {
                game.Run(0.5f);
                const Rays now = Seen(*enemy, place, game.Player().Position(), 20);
                rays.all += now.all, rays.wrong += now.wrong;
            }
            table.emplace(rays.Share(), name);
            EXPECT_LT(rays.Share(), 0.3f) << row << ", " << name << ": shots pass what is seen of it";
            // It dies and has a moment to go before the next one enters at the same distance.
            enemy->DeadImmediately();
            game.Run(0.3f);
        }
    }
    Print(table);
}

}  // namespace
}  // namespace Orvale::test
