#include <gtest/gtest.h>

#include "effects/vines/mesh_manager.h"
#include "engine/animation/spline.h"
#include "engine/render/solids.h"
#include "engine/test/game.h"
#include "zombies/bosses/my_branch2.h"

namespace {

using namespace Orvale;
using engine::Vec3;

struct Vines : testing::Test {
    engine::test::Game game;
    engine::Ref<engine::Spline> way = engine::SceneObject::Create("Way")->Add<engine::Spline>();
    engine::Ref<MyBranch2> arm = game.Spawn<MyBranch2>("Prefab/Effect/Vines");
    std::vector<int> arrivals;

    Vines() {
        for (const Vec3 at : {Vec3(0, 1, 4), Vec3(2, 3, 8), Vec3(0, 1, 12)}) {
            const auto node = engine::SceneObject::Create("Node", &way->Object());
            node->SetPosition(at);
            way->nodes.push_back(node);
        }
        arm->FinishedMove.Add([this](int hand) { arrivals.push_back(hand); });
        arm->Init(1, 0, 1, way, {0, 1, 0}, {0, 1, 16});
        game.Frame();
    }
    Branch& First() const { return *arm->Branches().front(); }
    const engine::Mesh& Shown() const { return First().Get<engine::Solids>()->Shown()->InRegions(); }
    float Length() const {
        float farthest = 0;
        for (const auto& corner : Shown().vertices) farthest = std::max(farthest, corner.position.z);
        return farthest;
    }
};

TEST_F(Vines, GrowToTheEndTellItOnceAndRetreat) {
    EXPECT_EQ(Shown().vertices.size(), 160u);
    EXPECT_EQ(Shown().triangles.size(), 912u);
    arm->BeginMove(1);
    game.Frame();
    EXPECT_LT(Length(), 4);
    const float start = arm->SimulateMovingPoint().z;
    game.Run(0.75f);
    EXPECT_GT(arm->SimulateMovingPoint().z, start + 3);
    EXPECT_TRUE(arrivals.empty());
    game.Run(0.8f);
    EXPECT_EQ(arrivals, std::vector{1});
    EXPECT_FALSE(arm->IsMoving());
    game.Run(0.5f);  // back at four times the speed
    EXPECT_LT(Length(), 4);
    EXPECT_FALSE(First().StartAnimate());
}

TEST_F(Vines, AreBuiltOnceAndCanBeDrivenBack) {
    arm->Init(7, 0, 1, way, {}, {50, 0, 0});
    arm->BeginMove(1);
    game.Run(0.7f);
    const float reached = Length();
    arm->CancelMove();
    game.Run(0.3f);
    EXPECT_LT(Length(), reached);
    EXPECT_TRUE(arrivals.empty());
    arm->BeginMove(3);
    game.Run(0.6f);
    EXPECT_EQ(arrivals, std::vector{1});
}

TEST_F(Vines, AreListedOnceHoweverOftenTheyGrow) {
    for (int i = 0; i < 3; ++i) {
        arm->BeginMove(4);
        game.Run(1);
    }
    const auto& groups = MeshManager::instance()->meshGroupRenderers;
    ASSERT_EQ(groups.size(), 1u);
    const MeshGroup& group = groups.begin()->second->meshGroup;
    EXPECT_EQ(group.materialName, "Materials/Vine");
    EXPECT_EQ(group.meshes.size(), arm->Branches().size());
    First().Object().DestroyNow();
    EXPECT_EQ(group.meshes.size(), arm->Branches().size() - 1);

    const auto merged = groups.begin()->second;
    MeshManager::instance()->combineAll();
    EXPECT_EQ(merged->Get<engine::Solids>()->Shown()->InRegions().vertices.size(),
              160 * (arm->Branches().size() - 1));
    game.Frame();
    EXPECT_FALSE(arm->Branches().back());
}

}  // namespace
