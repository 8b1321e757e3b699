// The small components that move, light and sequence the objects of a scene.
#include "effects/scenery/enviromen_splash_set_color.h"
#include "effects/scenery/flash_light_color.h"
#include "engine/animation/clip_player.h"
#include "engine/audio/sound_source.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/environment.h"
#include "engine/scene/scene.h"
#include "engine/test/game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "unused/effects/scenery/sef_player_behit_01.h"

namespace Orvale {
namespace {

using engine::Colour, engine::FindFirst, engine::FindObject, engine::ParticleSystem, engine::Vec3,
    engine::test::Game;

// A straight way of 4 units along z, so the z of a follower tells directly how far it has come.
const std::string kWay =
    R"({"name": "Way", "Spline": {}, "children": [{"name": "0"}, {"name": "1", "at": [0, 0, 2]}, {"name": "2", "at": [0, 0, 4]}]})";
// Members without their braces, to be joined with others into one object. The sparks do not start
// by themselves, so whatever fires them is the component under test.
const std::string kSparks = R"("ParticleSystem": {"effect": "Effects/Sparks", "playOnStart": false})";

TEST(Scenery, ThingsMoveAsTheirScriptsSay) {
    // YAnimator follows a sine: 1.5708 * 1 second is a quarter turn, which gives the full offset
    // of 2. The camera rows cross the way in one second, one unit above it, so 2 seconds mean
    // staying at the end, or being back at the start with PingPong, and 1.25 seconds with Default
    // mean a quarter of the next lap. TestSpline is halfway 0.5 seconds after its delay; without
    // loop it is back at the start by 1.5 seconds, and with loop it is halfway through its second
    // run.
    const struct {
        std::string components;  // of an object beside the way
        float seconds;
        Vec3 place;
    } cases[] = {
        {R"("YAnimator": {"yOffset": 2, "speed": 1.5708})", 1, {0, 2, 0}},
        {R"("SplineAnimatorCamera": {"spline": "../Way", "targetOffSet": 0.1})", 0.5f, {0, 1, 2}},
        {R"("SplineAnimatorCamera": {"spline": "../Way", "targetOffSet": 0.1})", 2, {0, 1, 4}},
        {R"("SplineAnimatorCamera": {"spline": "../Way", "wrapMode": "PingPong"})", 2, {0, 1, 0}},
        {R"("SplineAnimatorCamera": {"spline": "../Way", "wrapMode": "Default"})", 1.25f, {0, 1, 1}},
        {R"("at": [2, 0, 2], "SphereCollider": {}, "RigidBody": {"gravity": false}, "SplineAnimatorGravity": {"spline": "../Way"})",
         0.5f,
         {1.67f, 0, 2}},
        {R"("at": [1, 5, 0], "ThuCaiviTri": {"cucBox": "."})", 0.2f, {1, 0.1f, 0}},
        {R"("at": [1, 5, 0], "ThuCaiviTri": {"cucBox": ".", "isOneTime": true})", 0.2f, {1, 5, 0}},
        {R"("RemapExplosionPosition": {"animObjs": ["."], "heightOffset": 2, "time": 0.5})",
         1 / 60.0f,
         {0, 1, 0}},
        {kSparks +
             R"(, "Trail": {}, "TestSpline": {"Spline": "../Way", "Particle": ".", "Trail": ".", "playOnAwake": true, "delay": 1})",
         1.5f,
         {0, 0, 2}},
        {kSparks +
             R"(, "Trail": {}, "TestSpline": {"Spline": "../Way", "Particle": ".", "Trail": ".", "playOnAwake": true})",
         1.5f,
         {}},
        {kSparks +
             R"(, "Trail": {}, "TestSpline": {"Spline": "../Way", "Particle": ".", "Trail": ".", "playOnAwake": true, "loop": true})",
         1.55f,
         {0, 0, 2}},
    };
    for (const auto& [components, seconds, place] : cases) {
        Game game;
        // The thing stands beside the way under one parent, which is what makes the path ../Way
        // work.
        game.FromJson(R"({"children": [)" + kWay + R"(, {"name": "Thing", "Log": {}, )" + components + "}]}");
        game.Run(seconds);
        EXPECT_LT(Distance(FindObject("Thing")->Position(), place), 0.15f) << components;
    }
}

TEST(Scenery, AShakenCameraStaysNearItsPlace) {
    Game game;
    const auto camera = game.FromJson(
        R"({"at": [0, 5, 0], "CameraShake": {"frequency": 3, "amplitudePosition": 0.2, "amplitudeRotation": 0.1}})");
    float farthest = 0;
    for (int frame = 0; frame < 120; ++frame) {
        game.Frame();
        // The lower bound below proves that the camera moves at all. The upper one allows the full
        // 0.2 on three axes at once: 0.2 times the square root of 3 is about 0.346.
        farthest = std::max(farthest, Distance(camera->Position(), Vec3{0, 5, 0}));
        EXPECT_LT(Angle(camera->Turn(), {}), 10);
    }
    EXPECT_GT(farthest, 0.02f);
    EXPECT_LT(farthest, 0.35f);
}

TEST(Scenery, AColourFlickersButNotInThePause) {
    Game game;
    const auto image =
        game.FromJson(R"({"Canvas": {}, "Image": {}, "RandomizeColor": {}})")->Get<engine::Image>();
    for (const float scale : {1.0f, 0.0f}) {
        engine::Time::SetScale(scale);
        // Lets the component set its first colour before the comparison colour is taken.
        game.Frame();
        const Colour before = image->Colour();
        game.Run(0.15f);
        // One check for both rounds: the colour has to differ at normal speed and be the same
        // while time stands still.
        EXPECT_EQ(image->Colour() == before, scale == 0);
    }
}

TEST(Scenery, ALightFollowsItsCurveAfterItsDelay) {
    Game game;
    const auto light =
        game.FromJson(
                R"({"Light": {"strength": 7}, "SC_EF_LightAnim_01": {"LightAnimCurve": "Linear", "DelayLight": 0.5}})")
            ->Get<engine::Light>();
    game.Run(0.5f);
    // Until the delay is over the light keeps its own strength, and only then does the curve take
    // over.
    EXPECT_EQ(light->Strength(), 7);
    game.Run(0.3f);
    EXPECT_NEAR(light->Strength(), 0.76f, 0.06f);
}

TEST(Scenery, ASequenceRunsOnceForEachTrigger) {
    Game game;
    const auto top = game.FromJson(
        R"({"SC_EF_LoadEF_01": {"batAanim": true, "Effect2": "Prefab/Props/Gift", "PosEffect2": "Shelf", "DelayEffect2": 1,
        "DoiTuongDeactive": "Lid"}, "children": [{"name": "Shelf"}, {"name": "Lid"}]})");
    // batAanim is already true in the JSON, but that alone starts nothing: after twice the delay
    // the lid is still there and the shelf is empty.
    game.Run(2);
    EXPECT_TRUE(FindObject("Lid"));
    // The second trigger comes 0.6 seconds after the first. At 1.2 seconds only the first gift,
    // due at 1, has arrived; the second is due at 1.6. The later trigger therefore must not cancel
    // the run in progress.
    for (const int gifts : {0, 1}) {
        game.Play("set SC_EF_LoadEF_01.batAanim true\nwait 0.6 seconds");
        EXPECT_EQ(top->Find("Shelf")->ChildCount(), gifts);
    }
    game.Run(1);
    EXPECT_EQ(top->Find("Shelf")->ChildCount(), 2);
    EXPECT_FALSE(FindObject("Lid"));
}

TEST(Scenery, ParticlesAreFiredTurnedAndSorted) {
    Game game;
    // Equal limits take the chance out of the interval, so the sparks are due every 2 seconds.
    const auto particles =
        game.FromJson("{" + kSparks + R"(, "ParticleActivator": {"intervalMin": 2, "intervalMax": 2},
        "ParticleLerpParam": {"rotationSpeed": 100}, "SC_EF_DisWakeUp_01": {}, "SC_EF_ShellEF_01": {"ShellEfect": "."}})")
            ->Get<ParticleSystem>();
    for (int frame = 0; frame < 4; ++frame) game.Frame();
    EXPECT_EQ(particles->SourceRoll(), 40);
    EXPECT_GT(particles->Order(), 0);
    for (int round = 0; round < 2; ++round) {
        game.Run(1.8f);
        // None are alive shortly before the next firing, so the sparks found 0.2 seconds later are
        // new ones; in the second round this also shows that the earlier ones have died.
        EXPECT_EQ(particles->LivingCount(), 0);
        game.Run(0.2f);
        EXPECT_GT(particles->LivingCount(), 0);
    }

    const auto screen = game.FromJson(
        R"({"Canvas": {}, "children": [{"name": "Stars", "CanvasParticles": {}, "UpParticleUI": {}}]})");
    game.Frame();
    EXPECT_EQ(screen->Find<engine::Canvas>("Stars")->Order(), 5);
}

TEST(Scenery, TheMarkOfABlowKeepsItsLastSideForAnUnknownOne) {
    Game game;
    const auto mark =
        game.FromJson("{" + kSparks +
                      R"(, "SEF_PlayerBehit_01": {"MainPar": ".", "MainParO": ".", "pos2": [1, 0, 0]}})")
            ->Get<SEF_PlayerBehit_01>();
    mark->Play(1);
    game.Run(1);
    // 7 stands for no known side, so the mark stays at pos2, where Play(1) put it, but the sparks
    // are still fired.
    game.Play("set SEF_PlayerBehit_01.ParType 7\nset SEF_PlayerBehit_01.testPar true\nwait 2 frames");
    EXPECT_EQ(mark->Position(), (Vec3{1, 0, 0}));
    EXPECT_EQ(mark->Get<ParticleSystem>()->Size().x, 1.2f);
    EXPECT_GT(mark->Get<ParticleSystem>()->LivingCount(), 0);
}

TEST(Scenery, FireworksSoundAsTheyRise) {
    Game game;
    const auto rocket = game.FromJson(
        "{" + kSparks +
        R"(, "SoundSource": {}, "FireworksParticleSoundSystem": {"startSound": "Sound/World/Whistle", "maxPitch": 0.7}})");
    // The component needs a frame to start before it can notice particles being born.
    game.Frame();
    rocket->Get<ParticleSystem>()->Emit(2);
    // The pitch is drawn by chance, here between 0.5 and the maxPitch of 0.7.
    EXPECT_NEAR(rocket->Get<engine::SoundSource>()->Pitch(), 0.6f, 0.1f);
    // The second object has no particle system, which must lead to a logged error and not to a
    // crash in the frame that follows.
    game.ExpectError("Missing ParticleSystem!");
    game.FromJson(R"({"FireworksParticleSoundSystem": {}})");
    game.Frame();
}

TEST(Scenery, AFlashTakesASkinsColourOrOneOfItsPalette) {
    Game game;
    const auto flash = game.FromJson(
        "{" + kSparks +
        R"(, "Light": {}, "FlashLightColor": {"FlashLight": ".", "FlashColor": ["#FF0000", "#0000FF"]},
        "EnviromenSplashSetColor": {"ParticlesColor": [{"SplashParticle": ".", "Color1": ["#FF0000"]}]}})");
    const Colour orange{1, 128 / 255.0f, 0, 1}, red{1, 0, 0, 1}, blue{0, 0, 1, 1};
    // Four numbers from 0 to 255 form a colour that both components accept. With three the splash
    // still takes it, but the light falls back to its palette, where index 1 is blue. Empty text
    // sends both to their own colours, and the red there also shows that nothing is left of the
    // orange from the rows before.
    for (const auto& [data, index, splash, light] : {std::tuple{"255:128:0:255", 0u, orange, orange},
                                                     {"255:128:0", 1u, orange, blue},
                                                     {"", 0u, red, red}}) {
        flash->Get<EnviromenSplashSetColor>()->SetColor(data, index);
        flash->Get<FlashLightColor>()->SetColor(data, index);
        EXPECT_EQ(flash->Get<ParticleSystem>()->StartColour(), splash) << data;
        EXPECT_EQ(flash->Get<engine::Light>()->GetColour(), light) << data;
    }
}

TEST(Scenery, GustsAndCalmsTakeTurns) {
    Game game;
    game.Spawn("bundles/EnvironmentFx/weathersnow");
    // Times count from the start of the game, not from the previous row. The third wait ends at 13
    // seconds or later although IsRandom was already seen at 5, so it must have been false in
    // between.
    for (const auto& [state, from, to] :
         {std::tuple{"IsRandom", 5.0f, 5.1f}, {"TurnFrequence", 8.0f, 8.2f}, {"IsRandom", 13.0f, 17.3f}}) {
        game.Play(std::string("wait until Enviroment_Snow.") + state);
        EXPECT_GE(engine::Time::Now(), from);
        EXPECT_LE(engine::Time::Now(), to);
    }
}

TEST(Scenery, CloudsSetOutOneAfterTheOtherAndAreReplaced) {
    Game game;
    const auto sky = game.FromJson(R"({"Canvas": {}, "children": [{"use": "Prefab/UI/BigMap/Clouds"}]})");
    const auto clouds = FindObject("Container");
    game.Play("wait 1 frames\ncall Enviroment_Cloud.TopUp");
    // At 9, 18 and 27 seconds one more cloud has passed x = -1449, so they set out one by one and
    // not together.
    for (const int moving : {1, 2, 3}) {
        game.Run(9);
        EXPECT_EQ(std::ranges::count_if(clouds->Children(),
                                        [](const auto* cloud) { return cloud->LocalPosition().x > -1449; }),
                  moving);
    }
    // After 90 seconds in all, the clouds have crossed and are removed, which leaves room for
    // TopUp to create three new ones at once.
    game.Run(63);
    EXPECT_EQ(clouds->ChildCount(), 0);
    game.Play("call Enviroment_Cloud.TopUp");
    EXPECT_EQ(clouds->ChildCount(), 3);
}

TEST(Scenery, TheSkyFollowsTheFogOnlyWhenThatChanges) {
    Game game;
    game.FromJson(R"({"SkyboxFogController": {"skyboxColor": "#000000", "skyboxBlend": 200}})");
    engine::Air& air = engine::Environment::Changeable();
    air.fogEnd = 500;
    game.Frame();
    EXPECT_NEAR(air.fogFill, 0.5f, 0.01f);
    // A value set by hand as a marker: if the component worked again while the fog is unchanged,
    // it would overwrite the 0. Even a direct ApplyTint has to leave it alone.
    air.fogFill = 0;
    game.Play("wait 1 frames\ncall SkyboxFogController.ApplyTint");
    EXPECT_EQ(air.fogFill, 0);
    EXPECT_EQ(air.skyMiddle.colour, air.fog.colour);
}

TEST(Scenery, TheBlurLastsWhileItIsOn) {
    Game game;
    const auto camera =
        game.FromJson(R"({"Camera": {}, "GD_IE_RadialBlurFilter": {}})")->Get<engine::Camera>();
    game.Frame();
    EXPECT_EQ(camera->RadialBlur(), (engine::Vec2{1, 2.2f}));
    // The blur is kept by the camera and not by the filter, so the filter has to clear it when it
    // is switched off, or it would remain.
    camera->Object().SetActive(false);
    EXPECT_EQ(camera->RadialBlur(), engine::Vec2{});
}

}  // namespace
}  // namespace Orvale
