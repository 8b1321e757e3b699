/*
 * Hangs a lid on a hinge to check that it stops at its limit and stays at its anchor, and that the
 * joint breaks under too small a force.
 */
#include <gtest/gtest.h>

#include "engine/physics/joint.h"
#include "engine/test/game.h"

namespace {

using namespace engine;

TEST(HingeJoint, SwingsToItsLimitAndBreaksOnlyAboveItsForce) {
    test::Game game;
    const auto lid =
        game.FromJson(R"({"at": [0, 5, 0.5], "BoxCollider": {"size": [1, 0.1, 1]}, "RigidBody": {"mass": 2},
                                       "HingeJoint": {"anchor": [0, 0, -0.5], "low": -45, "high": 45}})");
    const auto hinge = lid->Get<HingeJoint>();
    game.Run(3);
    EXPECT_NEAR(Angle(lid->Forward(), Vec3::Forward()), 45, 3);
    // The anchor lies 0.5 from the centre, at {0, 5, 0}, so that distance must hold at any angle.
    EXPECT_NEAR(Distance(lid->Position(), Vec3{0, 5, 0}), 0.5f, 0.02f);

    hinge->SetBreakForce(200);  // it weighs 20
    game.Run(1);
    EXPECT_FALSE(hinge->IsBroken());
    hinge->SetBreakForce(5);
    game.Run(0.2f);
    EXPECT_TRUE(hinge->IsBroken());
    // A higher limit does not mend a broken hinge: the lid goes on falling.
    hinge->SetBreakForce(200);
    game.Run(1);
    EXPECT_LT(lid->Position().y, 2);
}

}  // namespace
