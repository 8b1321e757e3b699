/*
 * Draws the same rifle onto a small sheet twice, in its own colours and in those of a material,
 * and compares how many pixels pass a colour test.
 */
#include "engine/render/model_picture.h"

#include "engine/render/material.h"
#include "engine/test/game.h"

namespace {

using namespace engine;

int CountOf(const std::vector<Colour>& picture, bool (*isMeant)(const Colour&)) {
    return static_cast<int>(std::ranges::count_if(picture, isMeant));
}

std::vector<Colour> Drawn(const ModelDrawing& drawing) {
    // The sheet begins clear, so a pixel with alpha 0 is one that nothing was drawn on.
    std::vector<Colour> paper(128 * 64, Colour::Clear());
    // These have to be kept in step with the sheet: 64 and 32 are half of its width and height.
    drawing.Draw(paper, 128, 64, {64, 32}, {64, 0}, {0, 32});
    return paper;
}

TEST(ModelPicture, ShowsTheModelInAMaterialsColours) {
    test::Game game;
    SceneObject& rifle = Template::Named("Prefab/Hands/Rifle")->Content();
    const Ref<Material> green = Assets::Make<Material>();
    green->Set("body", Colour{0, 1, 0});
    // Green has to be more than twice the red, which leaves out white and grey.
    const auto isGreen = [](const Colour& c) { return c.g > 0.3f && c.r < c.g / 2; };
    const Rotation side = Rotation::Euler(0, 90, 0);

    const std::vector<Colour> own = Drawn(ModelDrawing(rifle, nullptr, side, false));
    const std::vector<Colour> skin = Drawn(ModelDrawing(rifle, green.Get(), side, false));
    EXPECT_EQ(CountOf(own, isGreen), 0);
    EXPECT_GT(CountOf(skin, isGreen), 100);
    EXPECT_EQ(own.front().a, 0);
    // 800 of the sheet's 8192 pixels, while its first corner stays clear.
    EXPECT_GT(CountOf(own, [](const Colour& c) { return c.a == 1; }), 800) << "it is as large as it fits";
}

}  // namespace
