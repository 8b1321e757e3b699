#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

// Shows screens without the rest of the game, for ./look and tests/screens. In place of the game's values, a
// screen gets those that its template has as "sample" (docs/ui.md).
namespace Orvale::Look {

// The shape of a device's screen.
struct ScreenShape {
    const char* name;
    engine::Vec2 pixels;
    float notch;  // pixels at the left and right edge that can be covered
};
inline constexpr std::array kScreenShapes{ScreenShape{"16:9", {1280, 720}, 0},
                                          ScreenShape{"4:3", {960, 720}, 0},
                                          ScreenShape{"19.5:9", {1560, 720}, 60}};
void TakeShape(const ScreenShape& shape);  // gives the game's screen this shape

std::vector<std::string> ShippedLanguages();    // codes such as "EN" and "DE"
void LoadTextsOf(const std::string& language);  // screens then show their texts in this language

bool IsScreen(const engine::Value& data);  // whether a file with this content is a screen
// The paths of all screens, except those that are still without a design (marked "greybox").
std::vector<std::string> DrawnScreens();
// The samples of a screen. If it has none, there is one empty sample, which shows the screen as it is.
std::vector<engine::Value> SamplesOf(const std::string& path);
// Shows the screen with a sample. The caller destroys the returned object.
engine::Ref<engine::SceneObject> ShowSample(const std::string& path, const engine::Value& sample);

}  // namespace Orvale::Look
