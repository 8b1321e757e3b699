#pragma once

#include <array>
#include <string>
#include <vector>

#include "engine/scene/scene_object.h"

// Screens without the game behind them, filled with the "sample" of their template: for ./look and
// tests/screens.
namespace Orvale::Look {

struct ScreenShape {
    const char* name;
    engine::Vec2 pixels;
    float notch;  // at both sides
};
inline constexpr std::array kScreenShapes{ScreenShape{"16:9", {1280, 720}, 0},
                                          ScreenShape{"4:3", {960, 720}, 0},
                                          ScreenShape{"19.5:9", {1560, 720}, 60}};
void TakeShape(const ScreenShape& shape);

std::vector<std::string> ShippedLanguages();  // "EN", "DE"
void LoadTextsOf(const std::string& language);

bool IsScreen(const engine::Value& data);
std::vector<std::string> DrawnScreens();                        // but for those still marked "greybox"
std::vector<engine::Value> SamplesOf(const std::string& path);  // at least one, perhaps empty
engine::Ref<engine::SceneObject> ShowSample(const std::string& path, const engine::Value& sample);

}  // namespace Orvale::Look
