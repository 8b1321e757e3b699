/*
 * Places a few colliders in a fresh game and asks Physics what rays, thick casts and overlaps
 * meet. The expected distances follow from the sizes of the shapes, mostly with the ray along z.
 * Later tests move, scale, disable or take apart what they placed and ask again, some after a
 * frame and some at once, so they also check that the answers keep up with the scene.
 */
#include "engine/physics/physics.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/test/game.h"

using engine::BoxCollider, engine::CapsuleCollider, engine::Collider, engine::LayerMask, engine::MeshCollider,
    engine::Physics, engine::RaycastHit, engine::Ref, engine::Rotation, engine::SphereCollider, engine::Vec3;

namespace {

// The shape keeps its default size. For a box that is 1 on each side, so one placed at z = 10 has
// its front face at 9.5.
template <class T>
Ref<T> Place(engine::test::Game& game, Vec3 position) {
    const Ref<T> collider = game.Add<T>();
    collider->SetPosition(position);
    return collider;
}

}  // namespace

TEST(Physics, ARayTellsWhereItHitEachForm) {
    engine::test::Game game;
    const auto box = Place<BoxCollider>(game, {0, 0, 10});
    const auto sphere = Place<SphereCollider>(game, {5, 0, 10});
    const auto capsule = Place<CapsuleCollider>(game, {10, 0, 10});
    capsule->SetAlong(engine::Axis::X);
    const auto mesh = Place<MeshCollider>(game, {15, 0, 10});
    // Two triangles share the diagonal from the first corner to the third. The rays at {15.5, 0.5}
    // meet the mesh exactly on that diagonal, so a gap between the triangles would show up as a
    // miss.
    mesh->SetMesh({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}, {0, 1, 2, 0, 2, 3});

    // The capsule's ray runs 0.4 beside its centre. Lying along X it is met at the full 9.5;
    // standing upright it would be met only at 10 - sqrt(0.25 - 0.16) = 9.7.
    const struct {
        Ref<Collider> collider;
        Vec3 from;
        float distance;
        Vec3 normal;
    } cases[] = {
        {box, {0.3f, 0.2f, 0}, 9.5f, {0, 0, -1}},   {sphere, {5, 0, 0}, 9.5f, {0, 0, -1}},
        {capsule, {10.4f, 0, 0}, 9.5f, {0, 0, -1}}, {mesh, {15.5f, 0.5f, 0}, 10, {0, 0, -1}},
        {mesh, {15.5f, 0.5f, 20}, 10, {0, 0, 1}},  // from behind
    };
    for (const auto& [collider, from, distance, normal] : cases) {
        // The direction has length 3 on purpose: distances must come out in world units and not in
        // multiples of the direction. The case that starts at z = 20 looks back, and its normal
        // must face the ray.
        const Vec3 direction = from.z > 10 ? Vec3(0, 0, -3) : Vec3(0, 0, 3);
        const auto hit = Physics::Raycast(from, direction);
        ASSERT_TRUE(hit) << collider->DynamicType().name;
        EXPECT_TRUE(hit->collider == collider) << collider->DynamicType().name;
        EXPECT_NEAR(hit->distance, distance, 0.002f) << collider->DynamicType().name;
        EXPECT_LT(engine::Distance(hit->normal, normal), 0.02f) << collider->DynamicType().name;
        EXPECT_LT(engine::Distance(hit->point, from + direction.Normalized() * distance), 0.002f);
    }
    EXPECT_FALSE(Physics::Raycast({0, 5, 0}, {0, 0, 1}));
    // The nearest face is 9.5 away, just beyond this length.
    EXPECT_FALSE(Physics::Raycast({0, 0, 0}, {0, 0, 1}, 9.4f));
}

TEST(Physics, ALongRayIsAsExactAsAShortOne) {
    engine::test::Game game;
    Place<SphereCollider>(game, {0, 0, 200})->SetRadius(0.1f);
    // Sides below the radius of 0.1 hit and the others miss. At 0.05 the ray enters sqrt(0.01 -
    // 0.0025) = 0.087 before the centre, at about 199.913.
    for (const float side : {0.0f, 0.05f, 0.09f, 0.12f, 0.2f}) {
        const auto hit = Physics::Raycast({side, 0, 0}, {0, 0, 1}, 250);
        ASSERT_EQ(hit.has_value(), side < 0.1f) << side;
        if (hit) EXPECT_NEAR(hit->distance, 200 - std::sqrt(0.01f - side * side), 0.01f) << side;
    }
}

TEST(Physics, AShapeThatStartsInsideHitsAtOnce) {
    engine::test::Game game;
    const auto box = Place<BoxCollider>(game, {});
    // Zero direction and zero length are allowed and must give the same kind of answer as a real
    // cast.
    for (const Vec3 direction : {Vec3(0, 0, 1), Vec3()}) {
        for (const float length : {0.0f, 5.0f}) {
            EXPECT_FALSE(Physics::Raycast({0.2f, 0, 0}, direction, length)) << "but a ray passes";
            // The sphere reaches from 0.7 down to 0.4 and the box ends at 0.5, so they overlap
            // from the start. The distance is then 0, and the normal is the direction reversed,
            // which is zero for a zero direction.
            const auto sphere = Physics::SphereCast({0.7f, 0, 0}, 0.3f, direction, length);
            ASSERT_TRUE(sphere);
            EXPECT_EQ(sphere->distance, 0);
            EXPECT_EQ(sphere->normal, -direction);
        }
    }
    EXPECT_FALSE(Physics::Raycast({0.7f, 0, 0}, {}, 0));
}

TEST(Physics, ThickCastsMeetWhatTheirEdgeMeets) {
    engine::test::Game game;
    const auto box = Place<BoxCollider>(game, {0, 0, 10});
    const auto mesh = Place<MeshCollider>(game, {10, 0, 10});
    mesh->SetMesh({{-1, -1, 0}, {-1, 1, 0}, {1, 1, 0}, {1, -1, 0}}, {0, 1, 2, 0, 2, 3});

    // A thin ray at 0.7 would pass the box, which ends at 0.5. The sphere's centre is 0.2 beside
    // the edge, so it touches when it is sqrt(0.25 - 0.04) = 0.458 before it, at about 9.04.
    const auto sphere = Physics::SphereCast({0.7f, 0, 0}, 0.5f, {0, 0, 1});
    ASSERT_TRUE(sphere);
    EXPECT_GT(sphere->distance, 9.0f);
    EXPECT_LT(sphere->distance, 9.3f);
    EXPECT_LT(engine::Distance(sphere->point, {0.5f, 0, 9.5f}), 0.05f);
    const auto ontoMesh = Physics::SphereCast({10, 0, 0}, 0.5f, {0, 0, 1});
    ASSERT_TRUE(ontoMesh);
    EXPECT_NEAR(ontoMesh->distance, 9.5f, 0.05f);
    EXPECT_LT(engine::Distance(ontoMesh->point, {10, 0, 10}), 0.1f);

    // Lying flat, the plank covers x from 0.2 to 2.2 and meets the box. Turned by 90 degrees it
    // covers 1.1 to 1.3 and passes.
    const Vec3 plank(2, 0.2f, 0.2f);
    EXPECT_TRUE(Physics::BoxCast({1.2f, 0, 0}, plank, {}, {0, 0, 1}));
    EXPECT_FALSE(Physics::BoxCast({1.2f, 0, 0}, plank, Rotation::Euler(0, 0, 90), {0, 0, 1}));
}

TEST(Physics, QuestionsLookOnTheirLayersAndFindTriggersToo) {
    engine::test::Game game;
    std::vector<Ref<BoxCollider>> boxes;
    // The boxes stand at z = 2, 4, 6 and 8 on layers 0 to 3.
    for (int i = 0; i < 4; ++i) {
        boxes.push_back(Place<BoxCollider>(game, {0, 0, 2.0f * i + 2}));
        boxes.back()->Object().SetLayer(i);  // the third is the one that plain casts ignore
    }
    boxes[3]->SetTrigger(true);

    // Layers 0, 1 and 3 answer, the last of them as a trigger. Naming layer 2 in a mask makes it
    // visible to a ray.
    EXPECT_EQ(Physics::RaycastAll({}, {0, 0, 1}).size(), 3u);
    EXPECT_EQ(Physics::RaycastAll({}, {0, 0, 1}, engine::kInfinity, LayerMask::Of(2, 3)).size(), 2u);
    EXPECT_TRUE(Physics::Raycast({}, {0, 0, 1}, engine::kInfinity, LayerMask::Of(3))->collider == boxes[3]);
    // The gap between the second and third box runs from 4.5 to 5.5, so a radius of 0.6 touches
    // both and 0.4 neither. An overlap without a mask does find layer 2.
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 5}, 0.6f).size(), 2u);
    EXPECT_EQ(Physics::OverlapSphere({0, 0, 5}, 0.4f).size(), 0u);
    EXPECT_EQ(Physics::OverlapBox({0, 0, 5}, {1, 1, 8}, {}, LayerMask::Of(0, 3)).size(), 2u);

    // The count returned is what was written, not what was there: the array sets the limit, 2 of 3
    // hits here and 1 of 4 colliders below.
    RaycastHit room[2];
    EXPECT_EQ(Physics::RaycastInto(room, {}, {0, 0, 1}), 2);
    Ref<Collider> few[1];
    EXPECT_EQ(Physics::OverlapBoxInto(few, {0, 0, 5}, {1, 1, 8}), 1);

    // Disabled and destroyed colliders drop out without a frame in between, which leaves the
    // trigger.
    boxes[0]->SetEnabled(false);
    boxes[1]->Object().DestroyNow();
    EXPECT_EQ(Physics::RaycastAll({}, {0, 0, 1}).size(), 1u);
}

TEST(Physics, CollidersFollowTheirObjectsAndTheirFields) {
    engine::test::Game game;
    const auto parent = engine::SceneObject::Create("Parent");
    const auto box = engine::SceneObject::Create("Child", parent.Get())->Add<BoxCollider>();
    EXPECT_TRUE(Physics::Raycast({0, 0, -5}, {0, 0, 1}));

    parent->SetPosition({10, 0, 0});
    Physics::CatchUp();
    EXPECT_FALSE(Physics::Raycast({0, 0, -5}, {0, 0, 1}));
    EXPECT_NEAR(Physics::Raycast({10, 0, -5}, {0, 0, 1})->distance, 4.5f, 0.001f);

    // The scale also stretches size and centre. The depth of 4 puts the front at -2, 3 from the
    // ray's start; a size of 0.5 becomes 2 and gives 4; a centre of 0.5 moves it by 2 and gives 6.
    parent->SetLocalScale({1, 1, 4});
    game.Frame();
    EXPECT_NEAR(Physics::Raycast({10, 0, -5}, {0, 0, 1})->distance, 3, 0.001f);
    box->SetSize({1, 1, 0.5f});
    EXPECT_NEAR(Physics::Raycast({10, 0, -5}, {0, 0, 1})->distance, 4, 0.001f);
    box->SetCentre({0, 0, 0.5f});
    EXPECT_NEAR(Physics::Raycast({10, 0, -5}, {0, 0, 1})->distance, 6, 0.001f);
    box->Object().SetLayer(7);
    game.Frame();
    EXPECT_FALSE(Physics::Raycast({10, 0, -5}, {0, 0, 1}, 20, ~LayerMask::Of(7)));
}

TEST(Physics, OneColliderCanBeAskedAlone) {
    engine::test::Game game;
    const auto near = Place<BoxCollider>(game, {0, 0, 2}), far = Place<BoxCollider>(game, {0, 0, 4});
    // The nearer box stands in the way but is not asked, so the distance is that of the far one: 4
    // - 0.5.
    const auto hit = far->Raycast({}, {0, 0, 1});
    ASSERT_TRUE(hit);
    EXPECT_TRUE(hit->collider == far);
    EXPECT_NEAR(hit->distance, 3.5f, 0.001f);
    EXPECT_FALSE(near->Raycast({}, {0, 0, 1}, 1.4f));
    near->SetPosition({0, 0, 1});
    EXPECT_TRUE(near->Raycast({}, {0, 0, 1}, 1.4f));
    near->SetEnabled(false);
    EXPECT_FALSE(near->Raycast({}, {0, 0, 1}));
}

TEST(Physics, AFigureOfManyCollidersMovesAsOne) {
    engine::test::Game game;
    // The colliders sit on children and the one RigidBody on the root, so both shapes belong to
    // that body.
    const auto figure = game.FromJson(R"({ "RigidBody": { "kinematic": true }, "children": [
        { "name": "Head", "at": [0, 2, 0], "SphereCollider": { "radius": 0.2 } },
        { "name": "Chest", "at": [0, 1, 0], "CapsuleCollider": { "radius": 0.3, "height": 1 } } ] })");
    const auto head = figure->Find<SphereCollider>("Head");
    figure->SetPlace({5, 0, 0}, Rotation::Euler(0, 90, 0));
    game.Frame();
    EXPECT_TRUE(Physics::Raycast({5, 2, -5}, {0, 0, 1})->collider == head);
    EXPECT_TRUE(head->Body() == figure->Get<engine::RigidBody>());

    // The figure is turned by 90 degrees, so a step of 1 along its own z goes along the world's x:
    // the head is now at {6, 2, 0}, and its front is 4.8 from the ray's start.
    head->Object().SetLocalPosition({0, 2, 1});  // an animated bone
    game.Frame();
    EXPECT_NEAR(Physics::Raycast({6, 2, -5}, {0, 0, 1})->distance, 4.8f, 0.001f);
    EXPECT_FALSE(Physics::Raycast({5, 2, -5}, {0, 0, 1}));

    // Without a parent the head keeps its place in the world and has no body, while the chest
    // still goes along to x = 50.
    head->Object().SetParent(nullptr);  // comes off
    figure->SetPosition({50, 0, 0});
    game.Frame();
    EXPECT_FALSE(head->Body());
    EXPECT_TRUE(Physics::Raycast({6, 2, -5}, {0, 0, 1}));
    EXPECT_TRUE(Physics::Raycast({50, 1, -5}, {0, 0, 1}));
}

TEST(Physics, AFigureMayLoseItsHeadInMotion) {
    engine::test::Game game;
    const auto figure =
        game.FromJson(R"({ "RigidBody": { "kinematic": true }, "BoxCollider": {}, "children": [
        { "name": "Head", "at": [0, 2, 0], "SphereCollider": {} } ] })");
    EXPECT_TRUE(Physics::Raycast({0, 2, -5}, Vec3::Forward()));
    game.Frame();
    figure->SetPosition({3, 0, 0});
    // A scale of zero leaves the head without any extent. It must vanish from the answers while
    // the box on the same body is still found in its new place.
    figure->Find("Head")->SetLocalScale({});
    EXPECT_TRUE(Physics::Raycast({3, 0, -5}, Vec3::Forward()));
    EXPECT_FALSE(Physics::Raycast({3, 2.1f, -5}, Vec3::Forward()));
}

TEST(Physics, TrianglesLookOutward) {
    engine::test::Game game;
    const auto box = Place<BoxCollider>(game, {1, 2, 3});
    box->SetSize({2, 4, 6});
    const std::vector<Vec3> corners = box->Triangles();
    // Six faces of two triangles with three corners each.
    ASSERT_EQ(corners.size(), 36u);
    // Each triangle spans a tetrahedron with the origin, whose signed volume is a · (b × c) / 6.
    // With every triangle facing outward the sum is 2 * 4 * 6 = 48 wherever the box stands; one
    // that faced inward would count with the wrong sign.
    float volume = 0;
    for (std::size_t i = 0; i < corners.size(); i += 3)
        volume += Dot(corners[i], Cross(corners[i + 1], corners[i + 2])) / 6;
    EXPECT_NEAR(volume, 48, 0.1f);
}
