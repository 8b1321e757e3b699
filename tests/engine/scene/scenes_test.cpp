#include "engine/data/resources.h"
#include "engine/test/game.h"

using engine::Component, engine::Ref, engine::SceneObject, engine::Scenes;
using engine::test::Game;

namespace {

// Calls for another one of its kind when it goes, as managers do that are made by their first use.
class Replaced : public Component {
    DESCRIBED(Component)
    void OnDestroy() override { SceneObject::Create("Replaced")->Add<Replaced>(); }
};
DESCRIBE(Replaced)

class Unloader : public Component {
    DESCRIBED(Component)
    void OnDestroy() override { Scenes::Unload(*Object().InScene()); }
};
DESCRIBE(Unloader)

struct ScenesTest : testing::Test {
    ScenesTest() {
        engine::WriteFile(assets.Path() + "/Scenes/Town.json", R"({"children": [{"name": "House"}]})");
        engine::WriteFile(assets.Path() + "/Scenes/BuildOrder.json", R"({"Town": 3})");
        engine::Resources::SetRoot(assets.Path());
    }
    ~ScenesTest() override { engine::Resources::SetRoot("assets"); }

    const engine::TemporaryFolder assets;
};

}  // namespace

TEST_F(ScenesTest, ASingleOneRemovesAllThatIsNotPersistent) {
    Game game;
    const auto child = SceneObject::Create("Child", SceneObject::Create("Stays").Get());
    child->Persist();
    game.Add<Replaced>();
    Scenes::CreateEmpty("Other");
    const Ref<engine::Scene> town = Scenes::Load(3);
    game.Frame();

    EXPECT_EQ(Scenes::Loaded(), std::vector{town});
    EXPECT_EQ(Scenes::Active(), Scenes::Find("Town"));
    EXPECT_TRUE(engine::FindObject("/Town/House") || engine::FindObject("House"));
    EXPECT_TRUE(engine::FindObject("/Stays/Child"));
    EXPECT_FALSE(engine::FindFirst<Replaced>(true));
}

TEST_F(ScenesTest, AHookMayUnloadTheSceneThatIsGoing) {
    Game game;
    const Ref<engine::Scene> scene = Scenes::Active();
    game.Add<Unloader>();
    Scenes::Unload(*scene);
    game.Frame();
    EXPECT_FALSE(scene);
}

TEST_F(ScenesTest, ActivationCanBeHeldBack) {
    Game game;
    const Ref<engine::Scene> first = Scenes::Active();
    engine::SceneLoad load = Scenes::LoadSoon("Town", Scenes::Mode::Additive);
    load.AllowActivation(false);
    game.Run(0.2f);
    EXPECT_FLOAT_EQ(load.Progress(), 0.9f);
    EXPECT_FALSE(engine::FindObject("House"));
    load.AllowActivation(true);
    game.Frame();
    EXPECT_TRUE(load.IsDone());
    EXPECT_TRUE(engine::FindObject("House"));
    EXPECT_EQ(Scenes::Active(), first);
    EXPECT_THROW(Scenes::LoadSoon("Nowhere"), engine::Error);
}
