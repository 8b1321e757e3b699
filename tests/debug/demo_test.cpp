#include "debug/demo/demo_street.h"
#include "debug/samples/street_lamp.h"
#include "engine/render/camera.h"
#include "engine/scene/spawn_pool.h"
#include "engine/test/game.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Vec3;

namespace {

class Demo : public ::testing::Test {
protected:
    void Start() {
        engine::Scenes::Load("Demo");
        game.Frame();
        street = engine::FindFirst<DemoStreet>();
    }
    void ShootAt(Vec3 point) { street->Shoot(engine::Camera::Main()->ToScreen(point).XY()); }
    static const std::vector<Ref<SceneObject>>& Walkers() {
        return engine::SpawnPool::Named("Walkers").Spawned();
    }

    engine::test::Game game;
    Ref<DemoStreet> street;
};

}  // namespace

TEST_F(Demo, WalkersComeDownTheStreetAndAreNoticed) {
    Start();
    game.Run(60);
    EXPECT_GT(street->arrived, 3);
    EXPECT_EQ(street->fallen, 0);
}

TEST_F(Demo, AShotHitsThePartThatItPointsAt) {
    Start();
    game.Run(14);
    const Ref<SceneObject> walker = Walkers()[0];
    const Ref<DemoWalker> body = walker->Get<DemoWalker>();
    ShootAt(
        walker->GetBelow<engine::NavigationAgent>()->Find("Root/Pelvis/Spine/Chest")->ToWorld({0, 0.15f, 0}));
    game.Run(0.2f);
    EXPECT_TRUE(body->IsUp());
    ShootAt(walker->Find("Root/Pelvis/Spine/Chest/Neck/Head")->ToWorld({0, 0.18f, 0}));
    EXPECT_FALSE(body->IsUp());
    EXPECT_EQ(street->fallen, 1);
    game.Run(3);
    EXPECT_LT(walker->Find("Root/Pelvis/Spine/Chest/Neck/Head")->Position().y, 0.6f);  // it lies
    game.Run(10);
    EXPECT_TRUE(!walker->IsActive() || body->IsUp());  // somebody else by now
}

TEST_F(Demo, WhoArrivesLungesForward) {
    const Ref<DemoWalker> walker =
        engine::Template::Named("Prefab/Demo/Walker")->Clone(Vec3())->Get<DemoWalker>();
    game.Run(0.5f);
    walker->Attack();
    game.Run(1);
    EXPECT_NEAR(walker->Position().z, 0.8f, 0.05f);
}

TEST_F(Demo, LampsCanBeShotOut) {
    Start();
    const Ref<StreetLamp> lamp = engine::FindFirst<StreetLamp>();
    ShootAt(lamp->Find("Head")->Position());
    EXPECT_FALSE(lamp->IsLit());
}

TEST(DemoTwice, GoesTheSameWayForTheSameSeed) {
    std::vector<Vec3> places[2];
    for (auto& run : places) {
        engine::test::Game game(42);
        engine::Scenes::Load("Demo");
        game.Run(20);
        for (const Ref<SceneObject>& walker : engine::SpawnPool::Named("Walkers").Spawned())
            run.push_back(walker->Find("Root/Pelvis/Spine/Chest/Neck/Head")->Position());
    }
    EXPECT_FALSE(places[0].empty());
    EXPECT_EQ(places[0], places[1]);
}

}  // namespace Orvale
