/*
 * Loads an animated figure and checks its limbs, first as targets for rays and then as bodies that
 * fall. Going limp hands the pose to physics; switching the figure off and on again ends that and
 * brings the animated pose back. The fall is repeated on the same figure, so anything left over
 * from one round would show in the next.
 */
#include "engine/physics/ragdoll.h"

#include "engine/animation/animator.h"
#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/scene/spawn_pool.h"
#include "engine/test/game.h"

using engine::Physics, engine::Ragdoll, engine::Ref, engine::RigidBody, engine::SceneObject, engine::Vec3;

namespace {

// The figure is the child of a plain root object, so that it can be built from its template; the
// child is what callers get.
Ref<SceneObject> Walker(engine::test::Game& game, Vec3 position = {}) {
    const auto figure =
        game.FromJson(R"({ "children": [ { "name": "Walker", "template": "Prefab/Street/Skeleton",
        "Animator": { "controller": "Animation/Walker/Walker" } } ] })")
            ->Find("Walker");
    figure->SetPosition(position);
    return figure;
}

void AddFloor(engine::test::Game& game) {
    const auto floor = game.Add<engine::BoxCollider>("Floor");
    floor->SetSize({100, 1, 100});
    floor->SetPosition({0, -0.5f, 0});
}

}  // namespace

TEST(Ragdoll, ARayHitsTheLimbThatItPointsAt) {
    engine::test::Game game;
    const auto figure = Walker(game);
    game.Frame();
    const struct {
        // The rays start in front of the figure, at z = 3, and look along -z.
        const char* bone;
        Vec3 from;
    } cases[] = {{"Head", {0, 1.95f, 3}}, {"Chest", {0, 1.5f, 3}}, {"ThighL", {-0.115f, 0.75f, 3}}};
    for (const auto& [bone, from] : cases) {
        const auto hit = Physics::Raycast(from, {0, 0, -1});
        ASSERT_TRUE(hit) << bone;
        EXPECT_EQ(hit->collider->Name(), bone);
    }
}

TEST(Ragdoll, AFigureFallsAsOnePieceAndComesBackWhole) {
    engine::test::Game game;
    AddFloor(game);
    const auto figure = Walker(game);
    const auto ragdoll = figure->Get<Ragdoll>();
    const auto hips = figure->Find("Root/Pelvis");
    game.Run(0.5f);
    // Taken after half a second of animation. The hips are compared with it later with a margin of
    // 0.1, since the animation does not hold them still.
    const Vec3 standing = hips->Position();

    for (int times = 0; times < 3; ++times) {
        ragdoll->GoLimp();
        // The push tips the figure over; without it the limbs might sink down where they stand.
        figure->Find<RigidBody>("Root/Pelvis/Spine/Chest")
            ->ApplyForce({0, 0, -60}, engine::ForceMode::Impulse);
        game.Run(4);
        std::vector<Ref<RigidBody>> bodies = figure->GetAllBelow<RigidBody>();
        EXPECT_EQ(bodies.size(), 12u);
        for (const auto& body : bodies) {
            // Each body must lie low, must not have sunk through the floor and must have nearly
            // come to rest. A limb that was still upright or trembling would fail one of these.
            EXPECT_LT(body->Position().y, 0.6f) << body->Name();
            EXPECT_GT(body->Position().y, -0.02f) << body->Name();
            EXPECT_LT(body->Velocity().Length(), 0.3f) << body->Name();
        }

        figure->SetActive(false);  // as a pool does
        figure->SetActive(true);
        game.Frame();
        EXPECT_FALSE(ragdoll->IsLimp());
        EXPECT_LT(engine::Distance(hips->Position(), standing), 0.1f);
    }
}
