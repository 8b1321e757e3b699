// Models, clips and icons also come with downloads, so no number in them may hang the game or eat its memory.
#include "engine/animation/clip.h"
#include "engine/animation/controller.h"
#include "engine/data/resources.h"
#include "engine/render/model.h"
#include "engine/render/paint_atlas.h"
#include "engine/render/picture.h"
#include "engine/test/game.h"

namespace {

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
    ExpectRefusal<engine::Model>(R"({"parts": [{"box": [1, 1, 1], "repeat": [255, 255, 255]}]})", "repeat");
    ExpectRefusal<engine::Model>(R"({"parts": [{"floor": [1, 1], "cells": [255, 255]}]})", "cells");
    ExpectRefusal<engine::Model>(R"({"parts": [{"model": "Wild"}]})", "contains itself");
    ExpectRefusal<engine::Clip>(R"({"length": 1e6})", "length");
    ExpectRefusal<engine::Controller>(R"({"like": "Wild"})", "like itself");
    ExpectRefusal<engine::Controller>(R"({"base": "Wild"})", "its own base");
    ExpectRefusal<engine::Picture>(R"({"shapes": [{"disc": [1e30, 0, 1]}]})", "reach to 4096");
}

TEST(Bounds, TheAtlasHasRoomForALargeScreen) {
    engine::PaintAtlas atlas;
    const auto fill = [&] {
        for (float size = 100; size < 256; size += 4)
            for (const char32_t sign : U"ABDEGHKMNOQRSTUVWX") atlas.GetLetter(sign, {}, size, 0, 0);
    };
    atlas.MakeRoom({3840, 2160});
    fill();
    const int height = atlas.Take().height;
    EXPECT_GT(height, 4096);
    atlas.MakeRoom({3840, 2160});
    fill();
    EXPECT_EQ(atlas.Take().firstRow, height) << "all of it stayed";
}

}  // namespace
