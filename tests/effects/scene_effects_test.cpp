#include "effects/par_num_controler.h"
#include "effects/timeline_info.h"
#include "effects/unused/pipe_mesh_generator.h"
#include "engine/render/camera.h"
#include "engine/render/line.h"
#include "engine/render/trail.h"
#include "engine/test/game.h"
#include "zombies/cuts/unused/hole_rigs.h"

namespace Orvale {
namespace {

using engine::Vec3, engine::test::Game;

TEST(SceneEffects, ATimelineSwitchesObjectsWithinTheirWindows) {
    Game game;
    const auto timeline =
        game.FromJson(
                R"({"TimelineInfo": {"trackInfos": [{"gameObject": "Lamp", "startTime": 1, "endTime": 2}]},
        "children": [{"name": "Lamp"}]})")
            ->Get<TimelineInfo>();
    for (int round = 0; round < 2; ++round) {
        timeline->Play();
        for (const bool isOn : {false, true, false}) {
            game.Run(0.8f);
            EXPECT_EQ(bool(engine::FindObject("Lamp")), isOn);
        }
        EXPECT_FALSE(timeline->IsPlaying());
    }
}

TEST(SceneEffects, ALightAlongAnEdgeKeepsItsTailInEveryRun) {
    Game game;
    const auto edge = game.FromJson(
        R"({"BorderFx": {"Spline": "Way", "Particle": "Spark", "Trail": "Spark", "Delay": 1}, "children": [
        {"name": "Way", "Spline": {}, "children": [{"name": "0"}, {"name": "1", "at": [2, 0, 0]}, {"name": "2", "at": [4, 0, 0]}]},
        {"name": "Spark", "ParticleSystem": {"effect": "Effects/Sparks"}, "Trail": {"seconds": 0.3}}]})");
    const auto trail = edge->GetBelow<engine::Trail>();
    for (int round = 0; round < 2; ++round) {
        game.Run(1.55f);
        EXPECT_NEAR(trail->Position().x, 2, 0.5f);
        EXPECT_GT(trail->MarkCount(), 1);
        game.Run(0.5f);
        EXPECT_EQ(trail->Position().x, 0);
    }
}

TEST(SceneEffects, LinesRunBetweenTheirPoints) {
    Game game;
    const auto lines = game.FromJson(R"({"children": [{"name": "A"}, {"name": "B", "at": [4, 0, 0]},
        {"Line": {}, "LineController": {"startPoint": "../A", "endPoint": "../B", "endPointDistance": 0.5}},
        {"Line": {}, "LightningEffect": {"startPoint": "../A", "midPoint": "../A", "endPoint": "../B", "numPoints": 3, "displacement": 0}}]})")
                           ->GetAllBelow<engine::Line>();
    game.Run(0.2f);
    EXPECT_EQ(lines[0]->Points(), (std::vector<Vec3>{{}, {2, 0, 0}}));
    EXPECT_EQ(lines[1]->Points(), (std::vector<Vec3>{{}, {1, 0, 0}, {4, 0, 0}}));
}

TEST(SceneEffects, DigitPopupsShowEveryPlace) {
    for (const auto& [value, counts] : {std::pair{-75, "2000010100"}, {12'500, "2110010000"}}) {
        Game game;
        const auto popups = game.Spawn<ParNumControler>("Prefab/Battle/DigitPopups");
        popups->Play(ePopup::SubGold, value, EquipmentType::None);
        std::string shown;
        for (int digit = 0; digit < 10; ++digit)
            shown +=
                std::to_string(popups->Find<engine::ParticleSystem>(std::to_string(digit))->LivingCount());
        EXPECT_EQ(shown, counts);
    }
}

TEST(SceneEffects, APipeClosesAndMovesWithItsPoints) {
    Game game;
    const auto pipe = game.Add<PipeMeshGenerator>();
    game.Play("call PipeMeshGenerator.GeneratePipeExample");
    const engine::Mesh& mesh = pipe->Get<engine::Solids>()->Shown()->InRegions();
    EXPECT_EQ(mesh.triangles.size(), 8u * 8 * 2 * 3);
    for (const auto& corner : mesh.vertices)
        EXPECT_NEAR(Distance(corner.position, corner.position.Flat().Normalized() * 2), 0.5f, 0.001f);
    const Vec3 before = mesh.vertices[0].position;
    game.Play("call PipeMeshGenerator.UpdatePipeExample");
    EXPECT_GT(mesh.vertices[0].position.x, before.x + 0.3f);
    game.ExpectError("does not match");
    pipe->UpdatePipeMesh({{}, {}});
}

TEST(SceneEffects, TheRigsPunchAHoleWhereABodyIsClicked) {
    Game game;
    const auto rigs = game.FromJson(
        R"({"TestScript": {"renderer": "Near", "holeCap": "Cap"}, "TestScriptDetail": {"listRenderer": ["Far", "Near"]}, "children": [
        {"name": "Eye", "at": [0.03, 0.05, 0], "Camera": {}}, {"name": "Cap", "template": "bundles/XRay/Mesh_MeatRing_01", "active": false},
        {"name": "Near", "at": [0, 0, 2], "Solids": {"model": "Models/Props/Carton"}}, {"name": "Far", "at": [0, 0, 4], "Solids": {"model": "Models/Props/Carton"}}]})");
    game.Play("wait 1 frames\ntap 0.95 0.95\ntap 0.5 0.5");
    EXPECT_EQ(rigs->Get<TestScript>()->listHistPos.size(), 1u);
    EXPECT_TRUE(engine::FindObject("Cap"));
    const auto& masks = rigs->Get<TestScriptDetail>()->listTexture;
    EXPECT_TRUE(!masks[0] && masks[1]);
}

}  // namespace
}  // namespace Orvale
