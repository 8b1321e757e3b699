/*
 * Checks the step costs between path nodes, then a whole search over a graph of four. The nodes
 * live on the stack and link to each other by plain pointers, so they must outlive the search.
 */
#include "unused/core/paths/node_3d.h"

#include <gtest/gtest.h>

#include <tuple>

namespace Orvale {
namespace {

using engine::Vec3;

TEST(Node3D, ClimbingAndTurningCostExtra) {
    Node3D before, here, next;
    before.Point = {-1, 0, 0};
    here.D = 10;
    next.BonusDistance = 0.5f;
    // The step arrives along x, so going on along z is a turn and adds 10. Climbing adds 20 more,
    // while going down costs nothing extra. Without a previous node there is no turn to charge,
    // only the climb.
    for (const auto& [point, extra, firstExtra] : {std::tuple{Vec3{1, 0, 0}, 0, 0},
                                                   {{0, 0, 1}, 10, 0},
                                                   {{0, 0.2f, 1}, 30, 20},
                                                   {{0, -0.2f, 1}, 0, 0}}) {
        next.Point = point;
        const float way = point.Length() + 0.5f;
        EXPECT_FLOAT_EQ(here.DistanceToNode(&before, next), way + static_cast<float>(extra));
        EXPECT_FLOAT_EQ(here.DistanceToNode(nullptr, next), way + static_cast<float>(firstExtra));
    }
}

TEST(Node3D, TheSearchGoesRoundAHillUnlessThatWayIsTaken) {
    Node3D start, hill, beside, end;
    hill.Point = {1, 0.5f, 0}, beside.Point = {1, 0, 1}, end.Point = {2, 0, 0};
    start.Dependencies = {&hill, &beside};
    hill.Dependencies = beside.Dependencies = {&end};
    const std::vector<Node3D*> all{&start, &hill, &beside, &end};
    // The links must be set before this call, which prepares each node from them.
    for (Node3D* node : all) node->InitChildren();
    AlgorithmFindPath::AStarSystem system;
    system.Init(all);
    // The way over the hill is shorter, but its climb makes the flat detour cheaper. Closing the
    // detour after the first search leaves only the hill, and the same system must then find it
    // without remains of the earlier run.
    for (Node3D* over : {&beside, &hill}) {
        system.FindPath(
            start, end,
            [&](const auto& found) {
                EXPECT_EQ(found.Path, (std::vector{&start, over, &end}));
            },
            [](std::string_view error) { ADD_FAILURE() << error; });
        beside.SetEmpty(false);
    }
}

}  // namespace
}  // namespace Orvale
