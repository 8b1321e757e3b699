// Models, clips and icons also come with downloads, so no number in them may hang the game or eat its memory.
#include "engine/animation/clip.h"
#include "engine/animation/controller.h"
#include "engine/data/resources.h"
#include "engine/render/model.h"
#include "engine/render/paint_atlas.h"
#include "engine/render/picture.h"
#include "engine/test/game.h"

namespace {

// The refused file is itself called Wild, so JSON that names "Wild" points back at the very file
// being loaded. The inner block ends the game while its folder still exists; then the root is
// cleared, and the folder goes last.
template <class Asset>
void ExpectRefusal(std::string_view json, const std::string& message) {
    const engine::TemporaryFolder files;
    engine::WriteFile(files.Path() + "/Wild.json", json);
    engine::Resources::SetRoot(files.Path());
    {
        engine::test::Game game;
        game.ExpectError(message);
        EXPECT_FALSE(engine::Assets::Load<Asset>("Wild")) << json;
    }
    engine::Resources::SetRoot("");
}

TEST(Bounds, NumbersBeyondThemAreRefusedByName) {
    // A few characters can ask for very much: 255 repeats along three axes would make 16,581,375
    // boxes.
    ExpectRefusal<engine::Model>(R"({"parts": [{"box": [1, 1, 1], "repeat": [255, 255, 255]}]})", "repeat");
    ExpectRefusal<engine::Model>(R"({"parts": [{"floor": [1, 1], "cells": [255, 255]}]})", "cells");
    ExpectRefusal<engine::Model>(R"({"parts": [{"shell": [1, 1, 1]}]})", "outline");
    ExpectRefusal<engine::Model>(R"({"parts": [{"model": "Wild"}]})", "contains itself");
    ExpectRefusal<engine::Clip>(R"({"length": 1e6})", "length");
    ExpectRefusal<engine::Controller>(R"({"like": "Wild"})", "names itself in");
    ExpectRefusal<engine::Controller>(R"({"base": "Wild"})", "its own base");
    ExpectRefusal<engine::Picture>(R"({"shapes": [{"disc": [1e30, 0, 1]}]})", "between -4096 and 4096");
}

TEST(Bounds, TheAtlasHasRoomForALargeScreen) {
    engine::PaintAtlas atlas;
    // Asks for 18 letters at 39 sizes (100, 104, up to 252), 702 different pictures in one frame.
    // The second round gets an empty list only if the first TakeChanged emptied it and no letter
    // had to be drawn again.
    const auto fill = [&] {
        atlas.BeginFrame({3840, 2160});
        for (float size = 100; size < 256; size += 4)
            for (const char32_t sign : U"ABDEGHKMNOQRSTUVWX") atlas.GetLetter(sign, {}, size, 0, 0);
        return atlas.TakeChanged().size();
    };
    EXPECT_GT(fill(), 0u);
    EXPECT_EQ(fill(), 0u) << "all of it stayed";
}

// With the empty edge around them.
std::vector<std::uint32_t> PixelsOf(const engine::PaintAtlas& atlas, const engine::PaintAtlas::Patch& patch) {
    std::vector<std::uint32_t> pixels;
    // Reads one row and one column more on either side, so a patch of 10 by 20 gives 22 rows of 12
    // pixels. A neighbour drawn over the edge then shows up in a comparison.
    for (float y = -1; y <= patch.height; ++y) {
        const auto* row = atlas.Pixels() + static_cast<int>(patch.y + y) * engine::PaintAtlas::kWidth;
        pixels.insert(pixels.end(), row + static_cast<int>(patch.x) - 1,
                      row + static_cast<int>(patch.x + patch.width) + 1);
    }
    return pixels;
}

TEST(Bounds, TheAtlasGrowsWhenOneFrameShowsMoreThanItHolds) {
    engine::PaintAtlas atlas;
    atlas.BeginFrame({1280, 720});
    const engine::PaintAtlas::Patch letter = atlas.GetLetter(U'A', {}, 200, 0, 0).patch;
    const auto drawn = PixelsOf(atlas, letter);
    const int height = atlas.Height();
    // Asks for corners of 501, 502 and so on, up to 500 + corners, and returns the patch of the
    // last. Each step is another size, so it cannot reuse the patch of the step before.
    const auto lastOf = [&](int corners) {
        for (int i = 1; i < corners; ++i) atlas.GetCorner({500 + static_cast<float>(i)});
        return atlas.GetCorner({500 + static_cast<float>(corners)});
    };
    EXPECT_GT(lastOf(24).width, 0);
    EXPECT_GT(atlas.Height(), height);
    EXPECT_EQ(PixelsOf(atlas, letter), drawn) << "what stood there keeps its place";

    EXPECT_EQ(lastOf(200).width, 0) << "no texture has room for that";
    EXPECT_EQ(PixelsOf(atlas, letter), drawn);
    atlas.BeginFrame({1280, 720});
    // The corner of 700 is the one just refused with a width of 0, so a refusal lasts no longer
    // than its frame.
    EXPECT_GT(atlas.GetCorner({700}).width, 0) << "the next frame has room again";
}

TEST(Bounds, WhatTheAtlasShowsStaysWhileFarMoreThanItHoldsPassesBy) {
    engine::PaintAtlas atlas;
    // Asks for the letter anew at each call, because its patch may have moved since.
    const auto pixelsOfA = [&] { return PixelsOf(atlas, atlas.GetLetter(U'A', {}, 200, 0, 0).patch); };
    atlas.BeginFrame({1280, 720});
    const auto drawn = pixelsOfA();
    const float once = atlas.GetLetter(U'A', {}, 200, 0, 0).patch.y;
    bool hasMoved = false;
    // 600 frames with 8 other letters each make 4,800 requests, while A is wanted in each frame
    // and must survive them.
    for (float size = 100; size < 250; size += 0.25f) {
        atlas.BeginFrame({1280, 720});
        for (const char32_t sign : U"MNOQWXYZ") atlas.GetLetter(sign, {}, size, 0, 0);
        ASSERT_EQ(pixelsOfA(), drawn) << size;
        hasMoved |= atlas.GetLetter(U'A', {}, 200, 0, 0).patch.y != once;
    }
    // Without this the test would also pass on an atlas that never had to rearrange anything.
    EXPECT_TRUE(hasMoved);
}

}  // namespace
