// Models, clips and icons also come with downloads, so no number in them may hang the game or eat its memory.
#include "engine/animation/clip.h"
#include "engine/data/resources.h"
#include "engine/render/model.h"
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
    ExpectRefusal<engine::Clip>(R"({"length": 1e6})", "length");
    ExpectRefusal<engine::Picture>(R"({"shapes": [{"disc": [1e30, 0, 1]}]})", "reach to 4096");
}

}  // namespace
