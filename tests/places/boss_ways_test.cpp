#include <set>

#include "battle/level/route_managers.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "tests/places/place_battle.h"

namespace Orvale::test {
namespace {

using engine::Physics, engine::Vec3;

// He goes by them and not by the ground, so nothing else keeps him out of a wreck or a wall.
TEST(BossWays, LeadTheTrollThroughNothing) {
    constexpr float kHalfOfHim = 1.1f, kChest = 1.4f, kStep = 0.02f;
    for (const Place place : {kCity, kJungle, kManor, kHarbour, kRailRoad}) {
        PlaceBattle game{place};
        game.Begin();
        std::set<std::string> met;
        for (const auto& route : TrollRouteManager::instance()->GetRoutes())
            for (float t = 0; t <= 1; t += kStep)
                for (const auto& there :
                     Physics::OverlapSphere(route->GetPositionOnRoute(t) + Vec3::Up() * kChest, kHalfOfHim))
                    if (!there->IsTrigger()) met.insert(there->Object().Name());
        EXPECT_EQ(met, std::set<std::string>()) << "place " << place;
    }
}

}  // namespace
}  // namespace Orvale::test
