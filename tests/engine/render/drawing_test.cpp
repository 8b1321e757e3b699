/*
 * Draws small scenes and checks the colours of single points in the finished picture. Most tests
 * build objects from JSON, call Shoot, which passes a frame and keeps its screenshot, and then ask
 * IsRed or At about places given in parts of the screen. A change to an object therefore shows
 * only after the next Shoot. The boxes are red before a blue background, so a point tells whether
 * a box, the background or something else is seen there. Shadows adds a floor and a ground height
 * that its tests can take away.
 */
#include "engine/render/light.h"
#include "engine/render/line.h"
#include "engine/render/render_texture.h"
#include "engine/render/shadow_ground.h"
#include "engine/render/solids.h"
#include "engine/render/sprite.h"
#include "engine/render/stage.h"
#include "engine/render/still_solids.h"
#include "engine/render/world_text.h"
#include "engine/ui/image.h"
#include "tests/engine/render/drawn_game.h"

using engine::Colour, engine::Environment, engine::Light, engine::Material, engine::Ref, engine::SceneObject,
    engine::Solids;

namespace {

using Drawing = engine::test::DrawnGame;

TEST_F(Drawing, CamerasShowTheirLayersInTheirPartOfTheScreen) {
    game.FromJson(R"({"at": [0, 0, 3], "layer": 3, "Solids": {"model": "Models/Box"}})");
    Shoot();
    EXPECT_TRUE(IsRed(0.5f));
    EXPECT_EQ(At(0.1f, 0.5f), Colour::Hex(0x0000FF));

    // The right half shows the same place without the layer, over the first camera's picture.
    const auto second = game.FromJson(R"({"Camera": {"order": 1, "clear": "Colour", "background": "#00FF00",
                                                     "viewport": [0.5, 0, 0.5, 1]}})");
    // The box would otherwise stand at 0.75, the middle of this camera's half. The green at 0.55
    // shows that the second camera clears its own part, while the red at 0.45 is left from the
    // first.
    second->Get<engine::Camera>()->SetLayers(~engine::LayerMask::Of(3));
    Shoot();
    EXPECT_TRUE(IsRed(0.45f));
    EXPECT_EQ(At(0.55f, 0.5f), Colour::Hex(0x00FF00));
    EXPECT_EQ(At(0.75f, 0.5f), Colour::Hex(0x00FF00));
}

TEST_F(Drawing, LampsLightWhatStaysWhenSomethingLargerGoes) {
    engine::StillSolids solids;
    // Arms has two boxes and Box has one, so removing the first model leaves about a third of the
    // corners, well under the half that is checked below.
    solids.Show(1, *engine::Model::Named("Models/Arms"), {});
    solids.Show(2, *engine::Model::Named("Models/Box"), {});
    solids.Update({}, false);
    const std::size_t before = solids.Corners().size();
    const auto brightest = [&] {
        // The largest element of an empty range is undefined, so this may be called only while
        // some solid is shown and after Update has made its corners.
        return std::ranges::max(solids.Corners(), {}, [](const auto& corner) { return corner.light[0]; })
            .light[0];
    };
    const int dim = brightest();
    // The lamp comes and the larger model goes before one and the same Update. The box that stays
    // must be lit even though the corners around it in the list have changed.
    solids.SetLamp(1, {{0, 3, 0}, engine::Vec3::One()});
    solids.Remove(1);
    solids.Update({}, false);
    EXPECT_LT(solids.Corners().size(), before / 2);
    EXPECT_GT(brightest(), dim);
}

TEST_F(Drawing, PicturesHaveTheSizeOfTheScreen) {
    game.FromJson(R"({"at": [0, 0, 3], "Solids": {"model": "Models/Box", "still": true}})");
    Shoot();
    // The size changes between two frames, so whatever was set up for the first picture has to
    // follow it. The box keeps its proportions, which is why 0.4 stays outside it.
    engine::Screen::SetSize({300, 100});
    Shoot();
    EXPECT_EQ(picture.width, 300);
    EXPECT_EQ(picture.height, 100);
    EXPECT_TRUE(IsRed(0.5f) && !IsRed(0.4f));
}

TEST_F(Drawing, SolidsFollowTheBonesOfTheirNames) {
    const Ref<SceneObject> figure =
        game.FromJson(R"({"at": [0, 0, 4], "Solids": {"model": "Models/Arms"}, "children": [
        {"name": "Body", "children": [{"name": "Left", "at": [-1.5, 0, 0]}, {"name": "Right", "at": [1.5, 0, 0]}]}]})");
    Shoot();
    EXPECT_TRUE(IsRed(0.31f) && !IsRed(0.5f) && IsRed(0.69f));

    // Without an offset the left box moves to the middle, and switching off the right bone takes
    // its box away, although the Solids component itself sits on the parent and stays enabled.
    figure->Find("Body/Left")->SetLocalPosition({});
    figure->Find("Body/Right")->SetActive(false);
    Shoot();
    EXPECT_TRUE(!IsRed(0.31f) && IsRed(0.5f) && !IsRed(0.69f));

    // Clothes are worn on the bones of another object.
    figure->Get<Solids>()->SetEnabled(false);
    const Ref<Solids> clothes = game.FromJson(R"({"Solids": {"model": "Models/Arms"}})")->Get<Solids>();
    clothes->SetSkeleton(figure);
    Shoot();
    EXPECT_TRUE(IsRed(0.5f));
}

TEST_F(Drawing, AnEmissionColourShinesOnTopOfTheSurface) {
    const auto box = game.FromJson(R"({"at": [0, 0, 3], "Solids": {"model": "Models/Box"}})")->Get<Solids>();
    Shoot();
    const Colour plain = At(0.5f, 0.5f);
    // The green part is 192 / 255, about 0.75. The check asks for a rise of just 0.3, and red must
    // not fall, so the colour is added and does not replace the surface.
    box->OwnMaterial().Set("_EmissionColor", Colour::Hex(0x00C000));
    Shoot();
    EXPECT_GT(At(0.5f, 0.5f).g, plain.g + 0.3f);
    EXPECT_GE(At(0.5f, 0.5f).r, plain.r);
}

TEST_F(Drawing, MaterialsAreSharedUntilOneIsOwned) {
    const Ref<Material> shared = engine::Assets::Make<Material>();
    Ref<Solids> left, right;
    for (auto* side : {&left, &right}) {
        *side = game.FromJson(R"({"Solids": {"model": "Models/Box"}})")->Get<Solids>();
        (*side)->SetMaterial(shared);
    }
    left->SetPosition({-1, 0, 3});
    right->SetPosition({1, 0, 3});
    shared->Set("_Color", Colour::Black());
    // From here on the right box has a material of its own. The black set before this line reached
    // both boxes, but the flash colour stays with the right one.
    right->OwnMaterial().Set("_FlashColor", Colour::Hex(0x00FF00));
    Shoot();
    EXPECT_LT(At(0.31f, 0.5f).r + At(0.31f, 0.5f).g, 0.1f);
    EXPECT_GT(At(0.69f, 0.5f).g, 0.5f);

    // White gives the left box its red back, so _Color tints the colour of the model and does not
    // replace it.
    shared->Set("_Color", Colour::White());
    right->OwnMaterial().Set("_DissolveThreshold", 1.0f);
    Shoot();
    EXPECT_TRUE(IsRed(0.31f));
    EXPECT_GT(At(0.69f, 0.5f).b, 0.9f) << "dissolved: the background shows";
    // A value set through OwnMaterial must not leak into the material that others still share.
    EXPECT_FALSE(shared->Has("_DissolveThreshold"));
}

TEST_F(Drawing, ASolidFillsUpByThePropertyThatItsShaderNames) {
    Material& material = game.FromJson(R"({"at": [0, 0, 3], "Solids": {"model": "Models/Box"}})")
                             ->Get<Solids>()
                             ->OwnMaterial();
    material.SetShader(engine::Shader::Named("Filling"));
    // The box is centred at 0.5. At 50 it is full, so both 0.42 and 0.6 are red; at 0, half of the
    // range, the filling ends at the middle and 0.6 is no longer red.
    for (const auto& [value, isAboveShown] : {std::pair{50.0f, true}, {0.0f, false}}) {  // of -50 to 50
        material.Set("_ManualControl", value);
        Shoot();
        EXPECT_TRUE(IsRed(0.5f, 0.42f));
        EXPECT_EQ(IsRed(0.5f, 0.6f), isAboveShown);
    }
}

TEST_F(Drawing, LampsAndFogReachStillAndMovingThings) {
    game.FromJson(R"({"at": [-1, 0, 3], "Solids": {"model": "Models/Box", "still": true}})");
    game.FromJson(R"({"at": [1, 0, 3], "Solids": {"model": "Models/Box"}})");
    const Ref<Light> lamp =
        game.FromJson(R"({"Light": {"colour": "#FFFFFF", "strength": 20}})")->Get<Light>();
    auto& air = engine::FindFirst<Environment>()->air;
    // Hardly any light is left besides the lamp, so the difference between the two shots is the
    // lamp's doing. One box is still and the other is not, because both kinds must be lit.
    air.above.strength = air.below.strength = 0.05f;
    air.key.strength = air.fill.strength = air.rim.strength = 0;
    Shoot();
    const float litStill = At(0.31f, 0.5f).r, litMoving = At(0.69f, 0.5f).r;
    lamp->SetOn(false);
    Shoot();
    EXPECT_GT(litStill, At(0.31f, 0.5f).r + 0.3f);
    EXPECT_GT(litMoving, At(0.69f, 0.5f).r + 0.3f);

    air.hasFog = true;
    air.fogDensity = 100;
    // Both fog colours are the same, so the direction of the moon does not matter. The lamp is off
    // by now, and the green can come only from the fog.
    air.fog = air.fogAtMoon = {Colour::Hex(0x00FF00), 1};
    Shoot();
    EXPECT_GT(At(0.31f, 0.5f).g, 0.5f);
    EXPECT_GT(At(0.69f, 0.5f).g, 0.5f);
}

TEST_F(Drawing, AVeilLiesOverAllButWhatIsNearItsPlace) {
    game.FromJson(R"({"at": [0, 0, 6], "Solids": {"model": "Models/Box"}})");
    game.FromJson(R"({"at": [2, 0, 6], "Solids": {"model": "Models/Box"}})");
    game.FromJson(R"({"at": [-2, 0, 6], "Solids": {"model": "Models/Box", "still": true}})");
    const auto line = game.Add<engine::Line>("Line");
    line->SetPoints({{-1, 2, 6}, {1, 2, 6}});
    line->SetWidth(engine::Curve::Constant(0.5f));
    for (const float amount : {0.0f, 1.0f}) {
        // The corners of the middle box lie 0.87 from the veil's place, within 1. The side boxes
        // begin at 1.5 and the line at 1.75, beyond 1.4, so they are covered in full.
        camera->SetVeil({{0, 0, 6}, 1, 1.4f, amount});
        Shoot();
        EXPECT_TRUE(IsRed(0.5f));
        // These points hit the still box, the moving box and the line. With an amount of 0 their
        // red must reach 0.15, which the blue background would not, so this also proves that the
        // things are there.
        for (const engine::Vec2 far : {engine::Vec2{0.34f, 0.5f}, {0.66f, 0.5f}, {0.5f, 0.79f}})
            EXPECT_EQ(At(far.x, far.y).r < 0.15f, amount == 1) << far.x << ", " << far.y;
    }
}

TEST_F(Drawing, StillThingsComeAndGo) {
    const Ref<SceneObject> left =
        game.FromJson(R"({"at": [-1, 0, 3], "Solids": {"model": "Models/Box", "still": true}})");
    const Ref<SceneObject> right =
        game.FromJson(R"({"at": [1, 0, 3], "Solids": {"model": "Models/Box", "still": true}})");
    Shoot();
    EXPECT_TRUE(IsRed(0.31f) && IsRed(0.69f));
    left->SetActive(false);
    Shoot();
    EXPECT_TRUE(!IsRed(0.31f) && IsRed(0.69f));
    // One thing returns and another goes before the same frame, so neither change may hide the
    // other.
    left->SetActive(true);
    right->Destroy();
    Shoot();
    EXPECT_TRUE(IsRed(0.31f) && !IsRed(0.69f));
    // The old box goes and a new one comes with no frame between them; the new one must not show
    // up in the old place.
    left->Destroy();
    game.FromJson(R"({"at": [0, 0, 3], "Solids": {"model": "Models/Box", "still": true}})");
    Shoot();
    EXPECT_TRUE(!IsRed(0.31f) && IsRed(0.5f) && !IsRed(0.69f));
}

TEST_F(Drawing, ACapturedFrameStaysAsItWas) {
    const auto texture = engine::RenderTexture::Make(64, 64);
    const auto box = game.FromJson(R"({"at": [0, 0, 2], "Solids": {"model": "Models/Box"}})");
    engine::Display::Capture(camera, texture, [] {});
    engine::Display::TakeScreenshot();  // as a window draws, before the frame ends
    // The box is gone before the next frame, so a texture that was drawn again would lose it. The
    // empty shot proves that the red seen later comes from the sprite.
    box->Destroy();
    Shoot();
    EXPECT_FALSE(IsRed(0.5f));

    const auto sprite = game.Add<engine::Sprite>("Capture");
    sprite->SetPicture(texture);
    sprite->SetPosition({0, 0, 2});
    Shoot();
    EXPECT_TRUE(IsRed(0.5f));
}

TEST_F(Drawing, ACameraDrawsIntoAPictureWithItsHoles) {
    const auto texture = engine::RenderTexture::Make(64, 64);
    // Order -1 puts this camera before the main one, so the texture is ready when the sprite shows
    // it. The background has no opacity, which leaves holes around the box.
    const auto portrait =
        game.FromJson(R"({"Camera": {"order": -1, "clear": "Colour", "background": "#00000000"}})");
    portrait->Get<engine::Camera>()->SetTarget(texture);
    portrait->Get<engine::Camera>()->SetLayers(engine::LayerMask::Of(5));
    game.FromJson(R"({"at": [0, 0, 2], "layer": 5, "Solids": {"model": "Models/Box"}})");
    // The main camera skips layer 5, so it sees the box only through the sprite. The blue at 0.5
    // below confirms that the box itself is not drawn there.
    camera->SetLayers(~engine::LayerMask::Of(5));
    const auto sprite = game.Add<engine::Sprite>("Portrait");
    sprite->SetPosition({1, 0, 3});
    sprite->SetSize({1.4f, 1.4f});
    sprite->SetPicture(texture);
    Shoot();
    EXPECT_TRUE(IsRed(0.69f));
    EXPECT_LT(At(0.69f, 0.5f).b, 0.05f) << "the box hides what is behind it";
    EXPECT_EQ(At(0.6f, 0.65f), Colour::Hex(0x0000FF)) << "around the box the background shows";
    EXPECT_EQ(At(0.5f, 0.5f), Colour::Hex(0x0000FF));
}

TEST_F(Drawing, FlatThingsStandInTheWorld) {
    const auto line = game.Add<engine::Line>("Line");
    line->SetPoints({{-1, -0.5f, 3}, {1, -0.5f, 3}});
    line->SetWidth(engine::Curve::Constant(0.5f));
    line->SetColours({Colour::Hex(0xFF0000), Colour::Hex(0xFF0000)});
    const auto text = game.Add<engine::WorldText>("Text");
    text->SetPosition({0, 0.5f, 3});
    text->SetSize(1);
    text->SetColour(Colour::Hex(0xFF0000));
    text->SetText("III");
    Shoot();
    EXPECT_TRUE(IsRed(0.5f, 0.355f));
    int red = 0;
    // About 40 samples cross the text. Three strokes with gaps turn some of them red: none would
    // mean no text, and nearly all would mean a filled block.
    for (float x = 0.4f; x < 0.6f; x += 0.005f) red += IsRed(x, 0.65f);
    EXPECT_GT(red, 3);
    EXPECT_LT(red, 30);

    game.FromJson(R"({"at": [0, 0, 2], "scale": [3, 3, 0.1], "Solids": {"model": "Models/Box"}})");
    // The line turns green, so red at its place can come only from the large box in front of it.
    line->SetColours({Colour::Hex(0x00FF00), Colour::Hex(0x00FF00)});
    Shoot();
    EXPECT_TRUE(IsRed(0.5f, 0.355f)) << "solids before it hide it";
}

TEST_F(Drawing, OneFrameShowsMorePicturesThanTheirTextureHeld) {
    for (const std::string colour : {"FF0000", "00FF00"})
        engine::WriteFile(files.Path() + "/Icons/" + colour + ".json",
                          R"({"shapes": [{"box": [0, 0, 200, 200], "colour": "#)" + colour + R"("}]})");
    engine::Resources::SetRoot(files.Path());
    // One unit of the canvas is one pixel here. The widths run from 512 down to 424, so no two
    // images have the same size, and together they need 2,875,392 pixels. Each image starts 12
    // pixels further right and covers the rest of the one before it.
    constexpr int kCount = 12, kStrip = 12;  // each leaves so many pixels of the one below it
    std::string images;
    for (int i = 0; i < kCount; ++i)
        images += std::string(i ? ", " : "") + R"({"Image": {"picture": "Icons/)" +
                  (i % 2 ? "00FF00" : "FF0000") + R"("}, "Box": {"anchor": "Left", "offset": [)" +
                  std::to_string(i * kStrip) + ", 0], \"size\": [" + std::to_string(512 - 8 * i) + ", 512]}}";
    game.FromJson(R"({"Canvas": {"referenceSize": [160, 90]}, "children": [)" + images + "]}");
    Shoot();
    // Looks at the middle of each strip, from pixel 6 to pixel 138. The colours alternate, so a
    // picture that was lost or swapped for its neighbour is noticed.
    for (int i = 0; i < kCount; ++i) EXPECT_EQ(IsRed((i + 0.5f) * kStrip / 160), i % 2 == 0) << i;
}

class Shadows : public Drawing {
protected:
    // The floor is 0.1 thick around -1.05, so its top lies at -1, the same height that ground
    // gives as the answer for any place.
    Shadows() {
        game.FromJson(
            R"({"at": [0, -1.05, 5], "scale": [20, 0.1, 20], "Solids": {"model": "Models/Box", "still": true}})");
        engine::ShadowGround::Current().heightBelow = [this](engine::Vec3) { return ground; };
    }
    // The height is that of the centre above the floor. At a scale of 0.4 the box reaches 0.2
    // down, so 0.2 stands on the floor and 0.7 hangs half a metre above it.
    Ref<Solids> Box(float height) {
        const auto box = game.FromJson(R"({"scale": 0.4, "Solids": {"model": "Models/Box"}})");
        box->SetPosition({0, height - 1, 4.8f});
        return box->Get<Solids>();
    }
    // Passes a frame, then reads the red of the floor at that distance. ToScreen answers in
    // pixels, and dividing by the screen height of 90 gives the part that At expects.
    float OnFloor(float ahead) {
        Shoot();
        return At(0.5f, camera->ToScreen({0, -1, ahead}).y / 90).r;
    }

    std::optional<float> ground = -1.0f;
};

TEST_F(Shadows, LieOnTheGroundThatTheGameNames) {
    const float bright = OnFloor(4.8f);
    const auto box = Box(0.7f);
    EXPECT_LT(OnFloor(4.8f), bright - 0.05f);
    // An empty answer means that there is no ground, and then no shadow is drawn. The floor at 4.5
    // is compared with the brightness measured at 4.8, so the check allows a small difference.
    ground.reset();
    box->SetPosition({0, -0.3f, 4.5f});
    EXPECT_NEAR(OnFloor(4.5f), bright, 0.03f) << "none";
}

TEST_F(Shadows, LieOnTheGroundOfTheirStageHoweverLowItHangs) {
    // The stage's floor has its top at -50, while the ground named by the game is still -1, far
    // above it. A shadow laid at the game's height would miss this floor.
    const auto stage =
        game.FromJson(R"({"at": [0, -50, 0], "Stage": {"camera": "Eye", "size": [40, 40]}, "children": [
        {"name": "Eye", "at": [0, 3, 0], "turn": [90, 0, 0], "Camera": {}},
        {"at": [0, -0.05, 0], "scale": [9, 0.1, 9], "Solids": {"model": "Models/Box", "castsShadow": false}},
        {"name": "Thing", "at": [0, 1, 0], "scale": 0.4, "Solids": {"model": "Models/Box"}}]})");
    game.FromJson(
            R"({"Canvas": {"referenceSize": [160, 90]}, "children": [{"size": [80, 80], "Image": {}}]})")
        ->GetBelow<engine::Image>()
        ->SetPicture(stage->Get<engine::Stage>()->Texture());
    Shoot();
    const auto shaded = picture.data;
    // The floor casts no shadow itself, so the shadow of Thing is all that this switches off. If
    // the two pictures were equal, there was none before.
    stage->Find("Thing")->Get<Solids>()->SetCastsShadow(false);
    Shoot();
    EXPECT_TRUE(shaded != picture.data);
}

TEST_F(Shadows, OfWhatDissolvesTakeNothingFromOthers) {
    // Both boxes stand at 4.8 and reach forward to 4.6, so this point is open floor half a metre
    // in front of them.
    constexpr float kBeside = 4.1f;
    const float bright = OnFloor(kBeside);
    const auto dissolving = Box(0.2f), whole = Box(0.2f);
    dissolving->OwnMaterial().Set("_DissolveThreshold", 0.99f);
    const float both = OnFloor(kBeside);
    dissolving->SetEnabled(false);
    // The nearly dissolved box must neither deepen the shadow of the whole one nor cut a hole in
    // it, so switching it off changes almost nothing.
    EXPECT_NEAR(both, OnFloor(kBeside), 0.02f);
    // Without this the test would also pass if there were no shadow at all.
    EXPECT_LT(both, bright - 0.1f);
}

}  // namespace
