/*
 * Checks that a picture drawn at a smaller scale still fills the window, and how wanted frame
 * rates become whole refreshes of a screen. The first two tests write the shared
 * Display::Settings() and look at what follows from it. The last one passes its numbers straight
 * to RefreshesPerFrame and needs no game.
 */
#include "engine/render/solids.h"
#include "tests/engine/render/drawn_game.h"

using engine::Display;

namespace {

class Settings : public engine::test::DrawnGame {};

TEST_F(Settings, ASmallerPictureCoversTheWholeWindow) {
    game.FromJson(R"({"at": [0, 0, 3], "Solids": {"model": "Models/Box"}})");
    // The camera fills the left half, so 0.25 is its middle, 0.45 still its background, and 0.55
    // lies outside it.
    camera->SetViewport({0, 0, 0.5f, 1});
    Shoot();
    const engine::Pixels sharp = picture;
    for (const int quality : {0, 1, 2}) {
        Display::Settings() = {.pictureScale = 0.5f, .quality = quality};
        Shoot();
        EXPECT_EQ(picture.width, sharp.width);
        EXPECT_EQ(picture.height, sharp.height);
        EXPECT_TRUE(IsRed(0.25f));
        EXPECT_GT(At(0.45f, 0.5f).b, 0.9f);
        EXPECT_LT(At(0.55f, 0.5f).b, 0.5f);
    }
    // Shows that the scale had an effect at all; the checks above would also hold for an unscaled
    // picture.
    EXPECT_NE(picture.data, sharp.data);
}

TEST_F(Settings, FramesComeInStepWithTheScreen) {
    const struct {
        int rate;
        bool waits;
        double frames;  // of a 60 Hz screen, for a frame
    } cases[] = {{0, true, 1},   {60, true, 1},    {30, true, 2},  {25, true, 2},
                 {200, true, 1}, {0, false, 0.25}, {30, false, 2}, {120, false, 0.5}};
    // While waiting, a rate of 25 would need 60 / 25 = 2.4 refreshes and gets 2. Without waiting,
    // a rate of 0 still leaves a shortest frame of a quarter refresh, 240 frames a second.
    for (const auto& [rate, waits, frames] : cases) {
        Display::Settings() = {.frameRate = rate, .waitsForScreen = waits};
        EXPECT_NEAR(Display::ShortestFrame() * 60, frames, 0.07) << rate << " " << waits;
    }
}

TEST(Screens, ShowNoFewerFramesThanWanted) {
    // 165 / 60 = 2.75 goes down to 2, which shows 82.5 frames a second. 119 / 60 = 1.98 counts as
    // 2 all the same, since 59.5 is near enough to 60.
    const struct {
        int screen, wanted, refreshes;
    } cases[] = {{59, 60, 1},  {60, 60, 1},  {75, 60, 1},  {90, 60, 1},  {100, 60, 1}, {119, 60, 2},
                 {120, 60, 2}, {144, 60, 2}, {165, 60, 2}, {240, 60, 4}, {50, 60, 1},  {60, 30, 2},
                 {59, 30, 2},  {90, 30, 3},  {165, 30, 5}, {144, 0, 1}};
    for (const auto& [screen, wanted, refreshes] : cases)
        EXPECT_EQ(Display::RefreshesPerFrame(screen, wanted), refreshes) << screen << " Hz, " << wanted;
}

}  // namespace
