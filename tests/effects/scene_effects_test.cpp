/*
 * Tests effects that run in a scene: timelines, lines and trails, digit popups, pipe meshes, hit
 * marks, arrows, fades and texture unloading. Each test makes its own Game, builds objects from
 * JSON, a prefab or the Workbench scene, drives them by direct calls or by short scripts given to
 * Play, and reads the result after a set time. Many cases repeat a round, because an effect that
 * works once may still fail to reset itself. An error that a step is meant to log has to be
 * announced with ExpectError before that step.
 */
#include "effects/par_num_controler.h"
#include "effects/set_ui_effect_uv.h"
#include "effects/timeline_info.h"
#include "engine/render/line.h"
#include "engine/render/trail.h"
#include "engine/render/world_text.h"
#include "engine/test/game.h"
#include "engine/ui/image.h"
#include "skills/in_flight/arrow.h"
#include "unused/effects/pipe_mesh_generator.h"
#include "unused/zombies/cuts/test_script.h"
#include "unused/zombies/cuts/test_script_detail.h"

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
        // The checks fall at 0.8, 1.6 and 2.4 seconds, so only the middle one lies within the
        // window from 1 to 2. By the last one the timeline has ended, and the next round plays it
        // again from the start.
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
        // After the delay of 1 second, 0.55 seconds of travel bring the light about halfway along
        // the 4 units. Another 0.5 seconds end the run and put it back at the start, where it
        // waits for the next delay.
        game.Run(1.55f);
        EXPECT_NEAR(trail->Position().x, 2, 0.5f);
        // More than one mark means that the trail has a tail again, also in the second run after
        // the jump back to the start.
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
    // endPointDistance is a share of the way and not a length: 0.5 of 4 units ends the line at 2.
    EXPECT_EQ(lines[0]->Points(), (std::vector<Vec3>{{}, {2, 0, 0}}));
    // The middle point follows a quadratic curve with weights 0.25, 0.5 and 0.25. Start and
    // midpoint are both at 0, so it lies at 0.25 * 4 = 1. A displacement of 0 removes the jitter
    // and makes the points exact.
    EXPECT_EQ(lines[1]->Points(), (std::vector<Vec3>{{}, {1, 0, 0}, {4, 0, 0}}));
}

TEST(SceneEffects, DigitPopupsShowEveryPlace) {
    // Position n of the string is how often digit n appears. For 12500 that is two zeros and one
    // each of 1, 2 and 5; for -75 it is a 5, a 7 and two zeros, and the minus sign changes no
    // count.
    for (const auto& [value, counts] : {std::pair{-75, "2000010100"}, {12'500, "2110010000"}}) {
        // A new Game for each value keeps particles of the previous number out of the count.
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
    // Held by reference, so the checks after UpdatePipeExample see the new corners only because
    // the update works on this same mesh.
    const engine::Mesh& mesh = pipe->Get<engine::Solids>()->Shown()->InRegions();
    EXPECT_EQ(mesh.triangles.size(), 8u * 8 * 2 * 3);
    // The centre line is a flat circle of radius 2. Flattening a corner and stretching it to
    // length 2 gives the nearest point on that circle, and the distance to it is the pipe's
    // radius, 0.5.
    for (const auto& corner : mesh.vertices)
        EXPECT_NEAR(Distance(corner.position, corner.position.Flat().Normalized() * 2), 0.5f, 0.001f);
    // A copy, since the corner itself changes with the update.
    const Vec3 before = mesh.vertices[0].position;
    game.Play("call PipeMeshGenerator.UpdatePipeExample");
    EXPECT_GT(mesh.vertices[0].position.x, before.x + 0.3f);
    game.ExpectError("does not match");
    // Two points cannot move a pipe that was built from another number of them; the call logs an
    // error.
    pipe->UpdatePipeMesh({{}, {}});
}

TEST(SceneEffects, APipeNeedsTwoPointsAndThreeCorners) {
    Game game;
    engine::Ref<PipeMeshGenerator> keeper;
    // Straight up, almost straight up and then sharply back down: directions for which the
    // sideways axes of a ring are hard to choose.
    const std::vector<Vec3> upright{{}, {0, 1, 0}, {0.01f, 2, 0}, {0, -1, 0}};
    game.ExpectError("at least 2 points");
    PipeMeshGenerator::GeneratePipeMesh({{}}, 1, 3, nullptr, keeper);
    game.ExpectError("at least 3");
    PipeMeshGenerator::GeneratePipeMesh(upright, 1, 2, nullptr, keeper);
    const auto pipe = PipeMeshGenerator::GeneratePipeMesh(upright, 1, 3, nullptr, keeper);
    // The mesh comes back as the return value, while the keeper that was passed in stays empty.
    EXPECT_FALSE(keeper);
    // 4 points times 3 sides with 2 triangles each, and 3 indices for each triangle, make 72.
    EXPECT_EQ(pipe->InRegions().triangles.size(), 4u * 6 * 3);
    EXPECT_NEAR(pipe->InRegions().vertices[0].position.Length(), 1, 0.001f);
}

TEST(SceneEffects, TheRigsHolesGoWithTheBodiesThatWereClicked) {
    Game game;
    engine::Scenes::Load("Workbench");
    // The first tap lies near a corner of the screen and meets no body; only the second adds an
    // entry to listHistPos, which is why its size must be 1.
    game.Play("wait 1 frames\ntap 0.95 0.95\ntap 0.5 0.45");
    TestScript& rig = *engine::FindFirst<TestScript>();
    // A reference to the live list, so the same name shows the mask that the later tap creates.
    const auto& masks = engine::FindFirst<TestScriptDetail>()->listTexture;
    ASSERT_EQ(rig.listHistPos.size(), 1u);
    EXPECT_FALSE(masks[0]);
    const auto centre = engine::FindObject("/Cap/Centre"), rim = engine::FindObject("/Cap/Ring1");
    EXPECT_LT(Distance(centre->Position(), rig.listHistPos[0]), 0.03f);

    // The hole is tied to the body that was hit: moving that body 3 to the left has to carry the
    // cap's centre along, with its ring still 0.04 to 0.1 away.
    engine::FindObject("/Near")->SetPosition({-3, 0, -1.4f});
    game.Frame();
    EXPECT_NEAR(centre->Position().x, rig.listHistPos[0].x - 3, 0.05f);
    EXPECT_NEAR(Distance(rim->Position(), centre->Position()), 0.07f, 0.03f);
    EXPECT_EQ(rig.UpdateHitPoints(rim), rim->Position());
    // Without its cached hit a point can no longer be followed, so the next update logs an error
    // and returns the origin.
    rig.ClearCache(rim);
    game.ExpectError("No hit cache");
    EXPECT_EQ(rig.UpdateHitPoints(rim), Vec3{});
    game.ExpectError("No SkinnedMeshRenderer");
    EXPECT_THROW(TestScript::ProcessHit({}), engine::Error);

    // Near is out of the way now, so the same tap meets Far. Only this body has its hits written
    // to the first mask, which was still empty after the tap on Near.
    engine::FindObject("/Far")->SetPosition({0, 0, -1.4f});
    game.Play("tap 0.5 0.45");
    ASSERT_TRUE(masks[0]);
    EXPECT_EQ(masks[0]->size(), 1u);
}

TEST(SceneEffects, AnArrowSticksInWhatItMeetsForAWhile) {
    Game game;
    engine::Scenes::Load("Workbench");
    game.Play("wait 1 frames\ncall Arrow.Launch");
    game.Run(1.5f);
    const auto stuck = engine::FindAll<ArrowInEnv>();
    ASSERT_EQ(stuck.size(), 1u);
    EXPECT_LT(Distance(stuck[0]->Position(), engine::FindObject("/Target")->Position()), 1.5f);
    // The stuck arrow is a separate ArrowInEnv with a limited life, gone 5 seconds later.
    game.Run(5);
    EXPECT_TRUE(engine::FindAll<ArrowInEnv>().empty());
}

TEST(SceneEffects, AnObjectHidesAfterEachRoundOfItsClip) {
    Game game;
    engine::Scenes::Load("Workbench");
    int changes = 0;
    for (int frame = 0, wasShown = 1; frame < 500; ++frame) {
        game.Frame();
        const bool isShown = static_cast<bool>(engine::FindObject("/Hat"));
        // Stores the new state while comparing it with the old one, so each switch counts once.
        // Three changes mean hidden, shown and hidden again, which takes more than one round of
        // the clip.
        changes += std::exchange(wasShown, isShown) != isShown;
    }
    EXPECT_GE(changes, 3);
}

TEST(SceneEffects, ATimelinePlaysPartsOfClipsOneAfterTheOther) {
    Game game;
    const auto timeline =
        game.FromJson(R"({"ClipPlayer": {}, "TimelineInfo": {"trackInfos": [{"animator": ".",
        "endTime": 3, "animInfo": [{"animationClip": "Animation/Sample/Trot", "duration": 0.1},
        {"animationClip": "Animation/Walker/Shamble", "clipIn": 0.2, "duration": 0.3, "animLoop": true}]}]}})")
            ->Get<TimelineInfo>();
    // Looks the state up anew at each call, because it no longer exists once the timeline is
    // disabled.
    const auto shown = [&] { return timeline->Get<engine::ClipPlayer>()->Find("Timeline"); };
    timeline->Play();
    game.Frame();
    EXPECT_EQ(shown()->clip->Path(), "Animation/Sample/Trot");
    game.Frame();
    EXPECT_EQ(shown()->clip->Path(), "Animation/Walker/Shamble");
    // The second clip starts at 0.2 and lasts 0.3, so its time stays between 0.2 and 0.5, give or
    // take a little. A loop that went back to 0 instead of clipIn would fall below the lower bound
    // of 0.19.
    for (int frame = 0; frame < 60; ++frame, game.Frame()) ASSERT_NEAR(shown()->time, 0.36f, 0.17f);

    timeline->Restore();
    game.Run(0.2f);
    // Restore both rewinds and stops: 0.2 seconds later the time is still 0.
    EXPECT_EQ(shown()->time, 0);
    EXPECT_FALSE(timeline->IsPlaying());
    timeline->SetEnabled(false);
    EXPECT_FALSE(shown());
}

TEST(SceneEffects, ColoursBlendWithinTheirEnds) {
    Game game;
    const auto both = game.FromJson(R"({"Canvas": {}, "children": [
        {"Image": {}, "FadeAnimColor": {"image": ".", "startColor": "#FF0000", "endColor": "#00FF00"}},
        {"WorldText": {}, "TextAnimColor": {"textMesh": ".", "startColor": "#FF0000", "endColor": "#00FF00"}}]})");
    // Red has no green and the end colour has all of it, so the green part equals the blend. 1.5
    // and -0.2 are held at the ends, 1 and 0.
    for (const auto& [blend, green] : {std::pair{"1.5", 1.0f}, {"0.25", 0.25f}, {"-0.2", 0.0f}}) {
        for (const std::string type : {"FadeAnimColor", "TextAnimColor"})
            game.Play("set " + type + ".blend " + blend + "\nwait 1 frames");
        EXPECT_EQ(both->GetBelow<engine::Image>()->Colour().g, green);
        EXPECT_EQ(both->GetBelow<engine::WorldText>()->Colour().g, green);
    }
}

TEST(SceneEffects, AnImageFadesAnewEachTimeThatItIsShown) {
    Game game;
    const auto image =
        game.FromJson(R"({"Canvas": {}, "children": [{"Image": {}, "FadingImage": {"image": "."}}]})")
            ->GetBelow<engine::Image>();
    // 0.866 is the square root of 1 - 0.5 * 0.5, which fits a quarter circle halfway through two
    // seconds. The third round repeats the first to show that a finished fade starts over.
    for (const float seconds : {1.0f, 2.1f, 1.0f}) {
        game.Run(seconds);
        EXPECT_NEAR(image->Colour().a, seconds < 2 ? 0.866f : 0, 0.02f);
        image->SetActive(false);
        // Hiding restores full opacity at once, so the next showing does not begin with a faded
        // image.
        EXPECT_EQ(image->Colour().a, 1);
        image->SetActive(true);
    }
}

TEST(SceneEffects, AnIntroPlaysTheClipOfEachNewIndexOnce) {
    Game game;
    const auto player = game.FromJson(R"({"ClipPlayer": {}, "IntroPlayAnimations": {"animation": ".",
        "anims": ["Animation/Sample/Trot", "Animation/Walker/Shamble"]}})")
                            ->Get<engine::ClipPlayer>();
    game.Frame();
    EXPECT_TRUE(player->IsPlaying("Trot"));
    game.Play("set IntroPlayAnimations.playingIndex 1\nwait 2 frames");
    EXPECT_TRUE(player->IsPlaying("Shamble"));
    player->Stop();
    // Two ways to stay silent are tried in a row: the index stays at 1 after the stop, then
    // becomes 2, which is past the end of the two clips.
    game.Play("wait 2 frames\nset IntroPlayAnimations.playingIndex 2\nwait 2 frames");
    EXPECT_FALSE(player->IsPlaying());
}

TEST(SceneEffects, APicturesCornersLearnWhereTheyLieInIt) {
    Game game;
    const auto effect =
        game.FromJson(
                R"({"Canvas": {}, "children": [{"size": [200, 100], "Image": {}, "SetUIEffectUV": {}}]})")
            ->GetBelow<SetUIEffectUV>();
    game.Frame();
    effect->material = engine::Assets::Make<engine::Material>();
    // Three corners of the 200 by 100 picture, whose texture covers only part of an atlas: u from
    // 0.25 to 0.5 and v from 0.5 to 1.
    SetUIEffectUV::Vertex quad[] = {
        {{-100, -50}, {0.25f, 0.5f}, {}}, {{-100, 50}, {0.25f, 1}, {}}, {{100, 50}, {0.5f, 1}, {}}};
    effect->ModifyMesh(quad);
    // Red and green carry the place within the picture, from 0 at the lower left to 1 at the upper
    // right, whatever part of the atlas is used.
    EXPECT_EQ(quad[0].colour, (engine::Colour{0, 0, 0, 1}));
    EXPECT_EQ(quad[2].colour, (engine::Colour{1, 1, 0, 1}));
    // The scale is one over the covered part, 1 / 0.25 = 4 and 1 / 0.5 = 2, followed by the corner
    // where that part begins.
    EXPECT_EQ(effect->material->Vector("_CustomTextureTransform"), (engine::Vec4{4, 2, 0.25f, 0.5f}));
    // Two values share one number, 12 bits each with the first one low. 2 is held at 1 and gives
    // 4095; 0.5 * 4095 is cut down to 2047.
    EXPECT_EQ(SetUIEffectUV::UVToFloat(2, 0.5f), 4095 + 2047 * 4096);
    // Here the first value takes the high place, in steps of a hundredth: 0.5 becomes 50 and 1
    // becomes 100.
    EXPECT_EQ(SetUIEffectUV::UVToFloat_128(0.5f, 1), 50 * 128 + 100);
    EXPECT_EQ(SetUIEffectUV::UVToFloat_128_(-1, 1), 255 * 256);
}

TEST(SceneEffects, ASequenceThatShrinksVanishesWithItsFirstEffect) {
    Game game;
    const auto sequence =
        game.FromJson(R"({"SC_EF_LoadEF_01": {"shrinks": true, "Effect1": "Prefab/Effect/Aura",
        "PosEffect1": "Spot", "DelayEffect1": 0.5}, "children": [{"name": "Spot"}]})");
    game.Play("wait 1 frames\nset SC_EF_LoadEF_01.batAanim true\nwait 0.4 seconds");
    // 0.4 seconds is still within the delay of 0.5, so nothing has shrunk yet.
    EXPECT_EQ(sequence->LocalScale().x, 1);
    game.Run(2);
    EXPECT_EQ(sequence->LocalScale().x, 0.0001f);
    // The effect is attached to Spot even though its parent has shrunk to almost nothing.
    EXPECT_EQ(sequence->Child(0).ChildCount(), 1);
}

TEST(SceneEffects, TheMapsPicturesAreLetGoAfterASecondAndCanComeBack) {
    Game game;
    game.FromJson(R"({"BoTextureDu": {"mapsMaterial": ["Materials/Cloth"],
        "mapNeedReload": [{"texturePath": "Icons/Star", "fromMaterial": "Materials/Cloth"}]}})");
    // Loads the material by path at each check, so it sees the shared asset that BoTextureDu
    // changes.
    const auto hasPicture = [] {
        return bool(engine::Assets::Load<engine::Material>("Materials/Cloth")->Texture("_MainTex"));
    };
    // The picture is put in first, so that its absence after 1.1 seconds can only come from the
    // unloading.
    game.Play("call BoTextureDu.reloadTextureWhenNeed\ncall BoTextureDu.boTexture1\nwait 0.9 seconds");
    EXPECT_TRUE(hasPicture());
    game.Run(0.2f);
    EXPECT_FALSE(hasPicture());
    game.Play("call BoTextureDu.reloadTextureWhenNeed\nset BoTextureDu.enableUnload false");
    // With unloading off the same call changes nothing, even after twice the time. The check also
    // proves that the reload brought the picture back.
    game.Play("call BoTextureDu.boTexture1\nwait 2 seconds");
    EXPECT_TRUE(hasPicture());
}

}  // namespace
}  // namespace Orvale
