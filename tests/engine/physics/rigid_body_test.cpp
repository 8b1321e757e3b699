/*
 * Runs small scenes of balls, boxes and jointed limbs for a while and compares where they end up
 * with what simple mechanics predicts. Physics advances in fixed steps while frames may be longer
 * or shorter, so several tests check that positions seen between steps stay smooth and that
 * changes made by the game are taken over. A component that notes down its trigger and contact
 * calls serves the tests about who is told what, and the tests of joints look at distances and
 * angles between bodies.
 */
#include "engine/physics/rigid_body.h"

#include "engine/core/frame_loop.h"
#include "engine/physics/collider.h"
#include "engine/physics/joint.h"
#include "engine/physics/physics.h"
#include "engine/test/game.h"

using engine::BoxCollider, engine::Collider, engine::ForceMode, engine::LimbJoint, engine::Ref,
    engine::RigidBody, engine::SceneObject, engine::SphereCollider, engine::Vec3;

namespace {

// The slab is 1 thick and its centre lies at -0.5, so its top is at y = 0 and a ball rests at a
// height equal to its radius.
Ref<BoxCollider> Floor(engine::test::Game& game) {
    const auto floor = game.Add<BoxCollider>("Floor");
    floor->SetSize({100, 1, 100});
    floor->SetPosition({0, -0.5f, 0});
    return floor;
}

// Takes no game, yet needs one to be alive, as the object goes into the current scene. The
// collider is there before the body is added.
Ref<RigidBody> Ball(Vec3 position, float radius = 0.5f) {
    const auto object = SceneObject::Create("Ball");
    object->SetPosition(position);
    object->Add<SphereCollider>()->SetRadius(radius);
    return object->Add<RigidBody>();
}

// Writes down what it is told: "enter Ball", "exit Ball".
class Witness final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::vector<std::string> heard;
    // Counts trigger and contact calls together, so a test that reads it should cause just one of
    // the two kinds.
    int stays = 0;

private:
    void OnTriggerEnter(Collider& other) override { heard.push_back("enter " + other.Name()); }
    void OnTriggerStay(Collider&) override { ++stays; }
    void OnTriggerExit(Collider& other) override { heard.push_back("exit " + other.Name()); }
    // Place and normal are overwritten by each new contact and so belong to the latest bump, while
    // the list keeps them all. The place is read during the call, which is what the test about
    // bumping needs.
    void OnContactEnter(const engine::Contact& contact) override {
        heard.push_back("bump " + contact.other.Name());
        at = Position();
        normal = contact.normal;
    }
    void OnContactStay(const engine::Contact&) override { ++stays; }
    void OnContactExit(const engine::Contact& contact) override {
        heard.push_back("leave " + contact.other.Name());
    }

public:
    Vec3 normal, at;
};
DESCRIBE(Witness)

using Heard = std::vector<std::string>;

}  // namespace

TEST(RigidBody, FallsAndComesToRestOnTheFloor) {
    engine::test::Game game;
    const auto floor = Floor(game);
    const auto ball = Ball({0, 5, 0});
    game.Run(0.5f);
    // Half a second of gravity gives 9.81 * 0.5 = 4.9; the margin allows for the fixed steps.
    EXPECT_NEAR(ball->Velocity().y, -9.81f * 0.5f, 0.2f);
    game.Run(5);
    EXPECT_NEAR(ball->Position().y, 0.5f, 0.02f);

    // A body at rest may have been put to sleep, so the removal of its support has to wake it.
    floor->Object().DestroyNow();  // what slept on it falls
    game.Run(0.5f);
    EXPECT_LT(ball->Position().y, -0.5f);
}

TEST(RigidBody, FastThingsDoNotPassThinWalls) {
    engine::test::Game game;
    const auto wall = game.Add<BoxCollider>("Wall");
    // With 50 steps a second the ball goes 2 units in each, far more than the wall's 0.05. Looking
    // only at the places after each step would miss the wall.
    wall->SetSize({10, 10, 0.05f});
    wall->SetPosition({0, 0, 10});
    const auto ball = Ball({0, 0, 0}, 0.1f);
    ball->SetGravity(false);
    ball->SetVelocity({0, 0, 100});
    game.Run(1);
    EXPECT_LT(ball->Position().z, 10);
}

TEST(RigidBody, MovesEvenlyHoweverLongAFrameIs) {
    engine::test::Game game;
    const auto ball = Ball({0, 0, 0});
    ball->SetGravity(false);
    ball->SetVelocity({0, 0, 10});
    game.Run(0.1f);
    // The slower time runs, the more frames fall between two physics steps. The ball must still
    // move by speed times frame time in each frame instead of standing still and then jumping.
    for (const float scale : {1.0f, 0.4f, 0.05f}) {
        engine::Time::SetScale(scale);
        for (int frame = 0; frame < 100; ++frame) {
            const float before = ball->Position().z;
            game.Frame();
            ASSERT_NEAR(ball->Position().z - before, 10 * engine::Time::Delta(), 1e-3f) << scale;
        }
    }
    // What is shown lies one physics step behind the game's time, since a place between two steps
    // can be worked out only when the later one is known.
    EXPECT_NEAR(ball->Position().z, 10 * (engine::Time::Now() - engine::Time::PhysicsStep()), 0.01f);
}

// Also beside a wall, and when it is heavier each time.
TEST(RigidBody, FliesOnWhileItGrows) {
    for (const int rate : {20, 60, 110, 240}) {
        engine::test::Game game;
        const auto still = Ball({-5, 0, 0}), grows = Ball({5, 0, 0});
        const auto wall = game.Add<BoxCollider>("Wall");
        wall->SetSize({1, 20, 100});
        // The wall's near face is at 6.2. The growing ball starts at x = 5 with a radius of 0.5
        // and ends just below 1, so it comes close to the wall but does not touch it.
        wall->SetPosition({6.7f, 0, 0});
        for (const auto& ball : {still, grows}) ball->SetVelocity({0, 8, 8});
        for (int frame = 0; frame < rate; ++frame) {
            const float age = static_cast<float>(frame) / static_cast<float>(rate);
            // Changing scale and mass in each frame must not disturb the flight. The other ball is
            // thrown alike and left alone, so the two have to stay exactly 10 apart.
            grows->Object().SetLocalScale(Vec3::One() * (1 + age));
            grows->SetMass(1 + age);
            engine::FrameLoop::Step(1 / static_cast<float>(rate));
            ASSERT_LT(engine::Distance(grows->Position() - still->Position(), {10, 0, 0}), 0.01f)
                << age << " s at " << rate << " pictures a second";
        }
        // Guards against both balls being stuck, which would also keep their distance.
        EXPECT_GT(still->Position().z, 7);
    }
}

TEST(RigidBody, IsWhereItBumpsWhenItTellsSo) {
    engine::test::Game game;
    const auto wall = game.Add<BoxCollider>("Wall");
    // The wall's face is at 9.5, and the ball's radius of 0.25 puts its centre at 9.25 when they
    // touch. It flies 0.6 in a physics step, so the margin of 0.2 would not accept a place one
    // whole step away.
    wall->SetPosition({0, 0, 10});
    const auto ball = Ball({0, 0, 0}, 0.25f);
    ball->SetGravity(false);
    ball->SetVelocity({0, 0, 30});
    const auto witness = ball->Object().Add<Witness>();
    game.Run(1);
    ASSERT_FALSE(witness->heard.empty());
    EXPECT_NEAR(witness->at.z, 9.25f, 0.2f);
}

TEST(RigidBody, FallsAlsoBelowAnObjectThatMovesInEachFrame) {
    engine::test::Game game;
    const auto free = Ball({5, 0, 0}), carried = Ball({0, 0, 0});
    const auto carrier = SceneObject::Create("Carrier");
    carried->Object().SetParent(&*carrier);
    engine::Time::SetScale(0.3f);
    for (int frame = 0; frame < 100; ++frame) {
        // The parent's move carries the ball along x but must not reset its fall, so it has to
        // sink as far as the free one. The last frame sets x to 0.99.
        carrier->SetPosition({0.01f * static_cast<float>(frame), 0, 0});
        game.Frame();
    }
    EXPECT_LT(free->Position().y, -1);
    EXPECT_NEAR(carried->Position().y, free->Position().y, 0.01f);
    EXPECT_NEAR(carried->Position().x, 0.99f, 0.01f);
}

TEST(RigidBody, GoesWhereTheGamePutsIt) {
    engine::test::Game game;
    const auto ball = Ball({0, 5, 0});
    game.Run(0.2f);
    // A position set from outside wins over the simulated one and is not blended with it: a frame
    // later the ball is there, a little lower from its fall.
    ball->SetPosition({20, 30, 0});
    game.Frame();
    EXPECT_NEAR(ball->Position().x, 20, 0.001f);
    EXPECT_GT(ball->Position().y, 29);

    // A kinematic body takes no notice of impulses, and the speed it had is gone as well.
    ball->SetKinematic(true);
    ball->ApplyForce({0, 100, 0}, ForceMode::Impulse);
    const Vec3 before = ball->Position();
    game.Run(0.5f);
    EXPECT_EQ(ball->Position(), before);
    EXPECT_EQ(ball->Velocity(), Vec3());
}

TEST(RigidBody, TheFourForceModesDifferInMassAndTime) {
    engine::test::Game game;
    const float step = engine::Time::PhysicsStep();
    const struct {
        ForceMode mode;
        float speed;
    } cases[] = {{ForceMode::Force, 8 * step / 4},
                 {ForceMode::Acceleration, 8 * step},
                 {ForceMode::Impulse, 8 / 4.0f},
                 {ForceMode::VelocityChange, 8}};
    for (const auto& [mode, speed] : cases) {
        const auto ball = Ball({0, 0, 0});
        ball->SetGravity(false);
        ball->SetMass(4);
        ball->ApplyForce({8, 0, 0}, mode);
        // Several steps pass here, so a force that went on acting after its first step would give
        // too high a speed.
        game.Run(0.1f);
        EXPECT_NEAR(ball->Velocity().x, speed, 0.001f) << ToText(mode);
        ball->ApplyTorque({0, 1, 0}, mode);
        game.Run(0.1f);
        EXPECT_GT(ball->Spin().y, 0) << ToText(mode);
        ball->Object().DestroyNow();
    }
}

TEST(RigidBody, ExplosionsPushLessFartherAway) {
    engine::test::Game game;
    const auto near = Ball({1, 0, 0}), far = Ball({3, 0, 0}), outside = Ball({9, 0, 0});
    for (const auto& ball : {near, far, outside}) {
        ball->SetGravity(false);
        // The centre is the origin and the radius 5: two balls lie inside it and the one at 9
        // outside. The speeds are read without a frame in between, so an impulse must show at
        // once.
        ball->ApplyExplosion({}, 10, 5, 0, ForceMode::Impulse);
    }
    EXPECT_GT(near->Velocity().x, far->Velocity().x * 1.5f);
    EXPECT_GT(far->Velocity().x, 0);
    EXPECT_EQ(outside->Velocity(), Vec3());
    // With a radius of 0 the push does not fade with distance. The centre lies straight below the
    // ball, so the whole 10 goes upward.
    near->ApplyExplosion({1, -1, 0}, 10, 0, 1, ForceMode::VelocityChange);
    EXPECT_NEAR(near->Velocity().y, 10, 0.01f);
}

TEST(RigidBody, DragAndFrozenTurnHold) {
    engine::test::Game game;
    const auto ball = Ball({});
    ball->SetGravity(false);
    ball->SetDrag(1);
    ball->SetTurnFrozen(true);
    ball->SetVelocity({10, 0, 0});
    // Pushing half a unit above the centre would set the ball turning if its turn were not frozen.
    // The push goes along z and leaves the speed along x alone.
    ball->ApplyForceAt({0, 0.5f, 0}, {0, 0, 50}, ForceMode::Impulse);
    game.Run(1);
    // Drag takes a share of the speed in each step: 10 * 0.98^50 is about 3.6 after one second.
    EXPECT_NEAR(ball->Velocity().x, 10 * std::pow(1 - engine::Time::PhysicsStep(), 50), 0.15f);
    EXPECT_EQ(ball->Turn(), engine::Rotation());
}

TEST(Triggers, TellWhoComesStaysAndGoes) {
    engine::test::Game game;
    const auto zone = game.Add<BoxCollider>("Zone");
    zone->SetTrigger(true);
    const auto witness = zone->Object().Add<Witness>();
    const auto floor = Floor(game);  // without a RigidBody: no news
    const auto walker = Ball({5, 0, 0});
    walker->SetKinematic(true);
    const auto other = walker->Object().Add<Witness>();

    game.Run(0.1f);
    EXPECT_EQ(witness->heard, Heard());
    // The zone reaches 0.5 and the ball's radius is 0.5, so they overlap when the centres are less
    // than 1 apart. A kinematic body counts as a visitor too, and both sides are told.
    walker->SetPosition({0.9f, 0, 0});
    game.Run(0.2f);
    EXPECT_EQ(witness->heard, Heard({"enter Ball"}));
    EXPECT_EQ(other->heard, Heard({"enter Zone"}));
    EXPECT_EQ(witness->stays, 9);  // ten steps, the first of which is the entry
    walker->SetPosition({5, 0, 0});
    game.Run(0.1f);
    EXPECT_EQ(witness->heard, Heard({"enter Ball", "exit Ball"}));
    EXPECT_EQ(other->heard, Heard({"enter Zone", "exit Zone"}));
}

// The ball overlaps the zone from the start. Its end comes without any movement, so the exit
// cannot be noticed by distance and has to follow from the collider's disappearance.
TEST(Triggers, TellWhenOneSideDisappears) {
    engine::test::Game game;
    const struct {
        const char* way;
        void (*end)(SceneObject& object);
    } cases[] = {
        {"destroyed", [](SceneObject& object) { object.Destroy(); }},
        {"destroyed now", [](SceneObject& object) { object.DestroyNow(); }},
        {"switched off", [](SceneObject& object) { object.SetActive(false); }},
        {"disabled", [](SceneObject& object) { object.Get<Collider>()->SetEnabled(false); }},
        {"another layer", [](SceneObject& object) { object.Get<Collider>()->SetTrigger(true); }},
    };
    for (const auto& [way, end] : cases) {
        const auto zone = game.Add<BoxCollider>("Zone");
        zone->SetTrigger(true);
        const auto witness = zone->Object().Add<Witness>();
        const auto ball = Ball({});
        ball->SetKinematic(true);
        game.Run(0.1f);
        ASSERT_EQ(witness->heard, Heard({"enter Ball"})) << way;
        end(ball->Object());
        game.Run(0.1f);
        if (std::string(way) != "another layer")
            EXPECT_EQ(witness->heard, Heard({"enter Ball", "exit Ball"})) << way;
        zone->Object().DestroyNow();
        // In the cases that destroy it the reference has become empty, so it must be tested before
        // use. What is left is removed so that the next case hears of one ball only.
        if (ball) ball->Object().DestroyNow();
    }
}

TEST(Contacts, TellBothSidesAndTheRigidBodyAbove) {
    engine::test::Game game;
    const auto floor = Floor(game);
    const auto below = floor->Object().Add<Witness>();
    // The foot's underside starts 0.1 above the floor, so the figure drops onto it. The floor
    // hears the name of the part that touched it, while the object with the RigidBody hears on
    // behalf of its parts.
    const auto thing = game.FromJson(R"({ "at": [0, 0.6, 0], "RigidBody": {}, "Witness": {}, "children": [
        { "name": "Foot", "BoxCollider": {} }, { "name": "Head", "at": [0, 1, 0], "BoxCollider": {} } ] })");
    game.Run(1);
    EXPECT_EQ(below->heard, Heard({"bump Foot"}));
    EXPECT_EQ(thing->Get<Witness>()->heard, Heard({"bump Floor"}));
    // The normal points from the other side towards the one who is told, here up from the floor.
    EXPECT_LT(engine::Distance(thing->Get<Witness>()->normal, Vec3::Up()), 0.01f);
    // A second has 50 steps, of which the short fall takes a few.
    EXPECT_GT(below->stays, 30);
    thing->SetPosition({0, 50, 0});
    game.Run(0.1f);
    EXPECT_EQ(below->heard, Heard({"bump Foot", "leave Foot"}));
}

TEST(Contacts, NameThePartsOfTwoFiguresThatMeet) {
    engine::test::Game game;
    constexpr const char* kFigure = R"({ "RigidBody": { "gravity": false }, "Witness": {}, "children": [
        { "name": "Left", "at": [-1, 0, 0], "BoxCollider": {} }, { "name": "Right", "at": [1, 0, 0], "BoxCollider": {} } ] })";
    const auto still = game.FromJson(kFigure), comes = game.FromJson(kFigure);
    comes->SetPosition({2.2f, 2, 0});  // its left part falls on the other's right one
    comes->Get<RigidBody>()->SetVelocity({0, -3, 0});
    // The parts are 1 apart and close at 3 a second, so they meet after a third of a second. Each
    // figure is told the name of the other's part and not of its own.
    game.Run(0.5f);
    ASSERT_FALSE(still->Get<Witness>()->heard.empty());
    EXPECT_EQ(still->Get<Witness>()->heard[0], "bump Left");
    EXPECT_EQ(comes->Get<Witness>()->heard[0], "bump Right");
}

TEST(Contacts, NameThePartThatSomethingFastHits) {
    engine::test::Game game;
    const auto figure = game.FromJson(R"({ "RigidBody": { "kinematic": true }, "Witness": {}, "children": [
        { "name": "Left", "at": [-1, 0, 0], "BoxCollider": {} }, { "name": "Right", "at": [1, 0, 0], "BoxCollider": {} } ] })");
    const auto ball = Ball({1, 0, -10}, 0.1f);
    const auto witness = ball->Object().Add<Witness>();
    // This is 1.6 units in a step, more than the box's depth of 1, so the contact is found on the
    // way between two places. It must still name the right one of the two parts on the body.
    ball->SetVelocity({0, 0, 80});
    game.Run(0.5f);
    ASSERT_FALSE(witness->heard.empty());
    EXPECT_EQ(witness->heard[0], "bump Right");
    EXPECT_EQ(figure->Get<Witness>()->heard[0], "bump Ball");
}

TEST(Contacts, HappenOnlyBetweenLayersThatMeet) {
    engine::test::Game game;
    // Whether two layers meet is a matter of the pair: the same floor lets the limb fall through
    // and holds the ball that kept its default layer.
    Floor(game)->Object().SetLayer(engine::LayerNamed("Player"));
    const auto limb = Ball({0, 1, 0}), other = Ball({5, 1, 0});
    limb->Object().SetLayer(engine::LayerNamed("Bip"));
    game.Run(2);
    EXPECT_LT(limb->Position().y, -1);
    EXPECT_NEAR(other->Position().y, 0.5f, 0.02f);
}

TEST(Joints, AChainOfLimbsHangsTogetherAndKeepsItsLimits) {
    engine::test::Game game;
    Ref<RigidBody> above;
    std::vector<Ref<RigidBody>> limbs;
    for (int i = 0; i < 4; ++i) {
        const auto object = SceneObject::Create("Limb", above ? &above->Object() : nullptr);
        object->SetLocalPosition({i ? 0.5f : 0.0f, 0, 0});
        const auto form = object->Add<engine::CapsuleCollider>();
        form->SetAlong(engine::Axis::X);
        form->SetSize(0.08f, 0.45f);
        form->SetCentre({0.25f, 0, 0});
        limbs.push_back(object->Add<RigidBody>());
        const auto joint = object->Add<LimbJoint>();
        joint->SetAxes({}, Vec3::Right(), Vec3::Forward());
        joint->SetLimits(-10, 10, i == 0 ? 180 : 30, 5);
        // The first limb has nothing above it; connected to an empty reference, it is held at its
        // place in the world.
        joint->Connect(above);
        above = limbs.back();
    }
    game.Run(6);
    EXPECT_LT(engine::Distance(limbs[0]->Position(), {}), 0.02f);
    for (int i = 1; i < 4; ++i) {
        // The joint holds if a limb's origin still lies on the end of the one above.
        EXPECT_LT(engine::Distance(limbs[i]->Position(), limbs[i - 1]->Object().ToWorld({0.5f, 0, 0})), 0.02f)
            << i;
        // The limit is 30 degrees; the rest is room for the joint to give a little.
        EXPECT_LT(Angle(limbs[i]->Turn(), limbs[i - 1]->Turn()), 36) << i;
    }
    // Hanging straight down, the last origin would be 3 * 0.5 = 1.5 below the first.
    EXPECT_LT(limbs[3]->Position().y, -1.3f);
}

TEST(Joints, AKneeBendsBackOnly) {
    engine::test::Game game;
    const auto thigh = Ball({0, 2, 0}, 0.1f);
    thigh->SetKinematic(true);
    // The limits allow -80 to 0 degrees about x, so the same push must bend the knee fully in one
    // direction and hardly at all in the other.
    for (const float push : {-4.0f, 4.0f}) {
        const auto shin =
            game.FromJson(R"({ "at": [0, 2, 0], "RigidBody": { "gravity": false, "turnDrag": 1 },
            "CapsuleCollider": { "centre": [0, -0.22, 0], "radius": 0.08, "height": 0.44 } })")
                ->Get<RigidBody>();
        const auto joint = shin->Object().Add<LimbJoint>();
        joint->SetAxes({}, Vec3::Right(), Vec3::Forward());
        joint->SetLimits(-80, 0, 0, 0);
        joint->Connect(thigh);
        // The push acts 0.4 below the joint at y = 2, which makes it turn the shin.
        shin->ApplyForceAt({0, 1.6f, 0}, {0, 0, push}, ForceMode::VelocityChange);
        // The shin may swing back from its limit, so the largest angle on the way is kept, not the
        // last one.
        float farthest = 0;
        for (int i = 0; i < 60; ++i) {
            game.Frame();
            farthest = std::max(farthest, Angle(shin->Turn(), {}));
        }
        EXPECT_NEAR(farthest, push < 0 ? 80 : 0, 8) << push;
        shin->Object().DestroyNow();
    }
}

TEST(Joints, LimbsBuiltInCodeCanBeFrozenAndTakenApart) {
    engine::test::Game game;
    Floor(game);
    const auto chest = Ball({0, 3, 0}, 0.2f);
    const auto arm = SceneObject::Create("Arm", &chest->Object());
    arm->SetLocalPosition({0.4f, 0, 0});
    arm->Add<SphereCollider>()->SetRadius(0.1f);
    // The joint is added before the arm has a body, the reverse of the chain above; both orders
    // have to work.
    const auto joint = arm->Add<LimbJoint>();
    const auto armBody = arm->Add<RigidBody>();
    joint->SetAxes({}, Vec3::Right(), Vec3::Forward());
    joint->SetLimits(-70, 10, 50, 0);
    joint->Connect(chest);
    game.Run(0.2f);

    // Limits of zero hold the arm at its present angle to the chest. The largest possible mass
    // must not upset the sums: the pair still falls and comes to rest with the chest's radius of
    // 0.2 above the floor.
    joint->SetLimits(0, 0, 0, 0);
    for (const auto& body : {chest, armBody}) {
        body->SetMass(std::numeric_limits<float>::max());
        body->SetTurnDrag(10000);
    }
    game.Run(2);
    EXPECT_NEAR(chest->Position().y, 0.2f, 0.05f);
    EXPECT_LT(Angle(arm->Turn(), chest->Turn()), 2);

    // With its own body and joint gone, the arm's collider counts for the nearest body above, so
    // the arm follows the chest to y = 5.
    armBody->DestroyNow();
    joint->DestroyNow();
    chest->SetPosition({0, 5, 0});
    chest->SetKinematic(true);
    game.Run(0.1f);
    EXPECT_NEAR(arm->Position().y, 5, 0.3f);  // a part of the chest again
}

TEST(Joints, TemplatesNameTheOtherBodyByItsPath) {
    engine::test::Game game;
    // The path ".." leads from the board to its parent. Both children have bodies of their own,
    // but only the board is joined, so it stays at 3 - 0.5 while the loose one falls.
    const auto sign = game.FromJson(R"({ "at": [0, 3, 0], "RigidBody": { "kinematic": true }, "children": [
        { "name": "Board", "at": [0, -0.5, 0], "layer": "DynamicObject", "BoxCollider": { "size": [1, 0.5, 0.1] },
          "RigidBody": { "mass": 4, "drag": 0.1, "freezeTurn": true },
          "FixedJoint": { "connected": ".." } },
        { "name": "Loose", "at": [3, 0, 0], "SphereCollider": { "radius": 0.2 }, "RigidBody": {} } ] })");
    game.Run(1);
    EXPECT_NEAR(sign->Find("Board")->Position().y, 2.5f, 0.01f);
    EXPECT_LT(sign->Find("Loose")->Position().y, 0);
    // The board is moved by 0.1 together with the sign and must settle at 2.6.
    sign->SetPosition({0, 3.1f, 0});
    game.Run(0.5f);
    EXPECT_NEAR(sign->Find("Board")->Position().y, 2.6f, 0.02f);
}

TEST(Physics, TheSameSceneEndsTheSameWay) {
    // Builds its own game in each call, so nothing can pass from the first run to the second.
    const auto play = [] {
        engine::test::Game game;
        Floor(game);
        std::vector<Ref<RigidBody>> balls;
        // The radii grow from 0.3 to 0.69 and the places are shifted sideways in turns of 3 and 5,
        // so the balls strike each other off centre and scatter. A small difference in one contact
        // would grow into different places.
        for (int i = 0; i < 40; ++i)
            balls.push_back(Ball({0.3f * (i % 3), 1.0f + i, 0.2f * (i % 5)}, 0.3f + 0.01f * i));
        game.Run(5);
        std::vector<float> places;
        for (const auto& ball : balls) places.insert(places.end(), {ball->Position().x, ball->Position().y});
        return places;
    };
    // Compared without a margin: the two runs must agree to the last bit.
    EXPECT_EQ(play(), play());
}
