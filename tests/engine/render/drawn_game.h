#pragma once

#include <filesystem>

#include "engine/data/resources.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/test/game.h"

namespace engine::test {

// A game that can be looked at: one camera at the origin sees ahead, in full light without air between. What
// stands there is described like a template. Models/Box is a red box of one metre, Models/Arms has one on
// each of its bones "Left" and "Right".
class DrawnGame : public testing::Test {
protected:
    DrawnGame() {
        WriteFile(files.Path() + "/Models/Box.json",
                  R"({"parts": [{"box": [1, 1, 1], "colour": "#FF0000"}]})");
        WriteFile(files.Path() + "/Models/Arms.json", R"({"parts": [
            {"on": "Left", "box": [1, 1, 1], "colour": "#FF0000"},
            {"on": "Right", "box": [1, 1, 1], "colour": "#FF0000"}]})");
        std::filesystem::copy("assets/Shaders", files.Path() + "/Shaders");
        Resources::SetRoot(files.Path());
        Screen::SetSize({160, 90});
        game.FromJson(R"({"Environment": {"air": {
            "hasFog": false, "moonSize": 0, "stars": 0, "clouds": 0, "vignette": 0,
            "above": {"colour": "#FFFFFF", "strength": 1}, "below": {"colour": "#FFFFFF", "strength": 1}}}})");
        camera =
            game.FromJson(R"({"tag": "MainCamera", "Camera": {"clear": "Colour", "background": "#0000FF"}})")
                ->Get<Camera>();
    }
    ~DrawnGame() override { Resources::SetRoot(""); }

    void Shoot() {
        game.Frame();
        picture = Display::TakeScreenshot();
    }
    // The colour at a point of the last shot, in parts of the screen from its lower left corner.
    Colour At(float x, float y) const {
        const auto column = ToInt<std::size_t>(x * static_cast<float>(picture.width)),
                   row = ToInt<std::size_t>((1 - y) * static_cast<float>(picture.height));
        const std::uint32_t pixel = picture.data.at(row * picture.width + column);
        const auto part = [&](int shift) { return static_cast<float>((pixel >> shift) & 255) / 255; };
        return {part(0), part(8), part(16)};
    }
    bool IsRed(float x, float y = 0.5f) const { return At(x, y).r > 0.3f && At(x, y).b < 0.3f; }

    const TemporaryFolder files;
    Game game;
    Ref<Camera> camera;
    Pixels picture;
};

}  // namespace engine::test
