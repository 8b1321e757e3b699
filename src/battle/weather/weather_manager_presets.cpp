// Weathers from which people who write a mission can choose. In a battle, some keys write a preset to the
// log, from where it can be copied into the mission's row.
#include "battle/weather/weather_manager.h"

#include <array>

#include "engine/core/log.h"
#include "engine/input/input.h"
#include "engine/text/format.h"

namespace Orvale {

using engine::Format;

namespace {

// Keys that jump to a preset, by its number in configStrings: the first preset with leaves, fireflies, an
// aurora, rain, snow and fireworks.
constexpr std::pair<std::string_view, int> kPresetKeys[] = {{"2", 4},  {"3", 8},  {"4", 12},
                                                            {"5", 24}, {"6", 44}, {"7", 80}};

// Each kind has four presets: bright, bright that turns dark, dark, and dark that turns bright. A colour is
// "hue_saturation_value".
struct PresetKind {
    std::string_view name, bright, dark;  // the template, and the colours of its fog
    // Whether the template turns with the player, and whether it stays in place instead of following him.
    bool follows = false, isFixed = true;
    std::array<int, 4> yaws{};  // the yaw of the template in each of the four presets
};

constexpr PresetKind kPresetKinds[] = {
    {"Ash", "10_50_75", "15_100_35", false, false, {214, 157, 38, 68}},
    {"Leaf", "120_25_50", "45_50_15", false, false, {259, 181, 326, 2}},
    {"Firefly", "0_50_75", "0_100_15", true, false},
    {"Rain", "200_35_75", "220_25_25", true, false},
    {"RainTrain", "160_25_50", "240_50_15"},
    {"RainHarbor", "160_25_50", "260_75_15"},
    {"RainMall1", "330_15_75", "150_35_25"},
    {"RainMall2", "330_15_75", "150_35_25"},
    {"Snow", "190_25_75", "240_50_25", true, false},
    {"SnowNoGround", "190_25_75", "240_50_25", true, false},
    {"SnowPrison", "160_25_75", "220_75_20"},
    {"SnowHospital", "180_25_75", "240_75_20"},
    {"SnowTrain", "270_15_75", "330_35_25"},
    {"SnowBiolab", "200_25_50", "330_100_15"},
    {"SnowHarbor", "250_20_100", "200_50_25"},
    {"SnowMall1", "100_15_75", "140_35_15"},
    {"SnowMall2", "100_15_75", "140_35_15"},
};

// The colours are in pairs. Each colour has two presets. In the second one the fog changes into the other
// colour of the pair.
constexpr std::pair<std::string_view, std::string_view> kAuroras[] = {
    {"Bright Cyan", "180_100_50"}, {"Dark Blue", "230_75_25"}, {"Bright Pink", "345_75_50"},
    {"Dark Violet", "280_100_25"}, {"Bright Red", "0_75_75"},  {"Dark Red", "0_100_35"}};

// weather_data.h explains the texts. Only the first word of a name is the template. The others tell people
// what the preset looks like.
void AddAuroras(std::vector<std::string>& presets) {
    for (std::size_t i = 0; i < std::size(kAuroras); ++i) {
        const auto [name, colour] = kAuroras[i];
        const std::string_view otherColour = kAuroras[i ^ 1].second;  // 0 and 1 are a pair, then 2 and 3 …
        presets.push_back(
            Format("f({0}; -600; 1200; {0}; -50; 100; 30; -1) | p(Aurora {1}; 1; 0; 0; 0)", colour, name));
        presets.push_back(
            Format("f({0}; -600; 1200; {2}; -600; 1200; 60; -1) | p(Aurora {1} Lerp Color; 1; 0; 0; 0)",
                   colour, name, otherColour));
    }
}

}  // namespace

std::vector<std::string> WeatherManager::configStrings() {
    std::vector<std::string> presets;
    for (const PresetKind& kind : kPresetKinds) {
        // The auroras come before the rain. The numbers in kPresetKeys depend on this order.
        if (kind.name == "Rain") AddAuroras(presets);
        for (int i = 0; i < 4; ++i) {
            // A preset that changes ends with the other brightness.
            const bool isDark = i >= 2, changes = i % 2, endsDark = isDark != changes;
            // The additional blank in the names of SnowNoGround changes nothing.
            const std::string name =
                Format("{0} {1}{2}{3}", kind.name, isDark ? "Dark" : "Bright",
                       kind.name == "SnowNoGround" ? " " : "", changes ? " Lerp Color" : "");
            // A fog that changes its colour does so once, within a minute. The others only grow thinner and
            // denser for ever, 15 seconds each way.
            const std::string fog = Format("{0}; -25; 50; {1}; {2}; {3}", isDark ? kind.dark : kind.bright,
                                           endsDark ? kind.dark : kind.bright, isDark ? "-15; 30" : "-35; 70",
                                           changes ? "60; 1" : "15; -1");
            presets.push_back(Format("f({0}) | p({1}; {2}; {3}; {4}; 1)", fog, name, int{kind.follows},
                                     kind.yaws[i], int{kind.isFixed}));
        }
    }
    presets.push_back("f(180_50_15; 500; 1000; 270_50_15; 500; 1000; 15; -1) | p(Firework01; 0; 0; 0; 0)");
    presets.push_back("f(40_55_100; -15; 50; 40_55_100; -15; 50; 1; -1) | p(Sand Bright; 0; 0; 0; 1)");
    return presets;
}

void WeatherManager::ReadPreviewKeys() {
    using engine::Input;
    std::optional<int> chosen;
    // `nextConfig` is the preset that was logged last.
    if (Input::KeyPressed("-")) chosen = nextConfig - 1;
    if (Input::KeyPressed("=")) chosen = nextConfig + 1;
    for (const auto& [key, preset] : kPresetKeys)
        if (Input::KeyPressed(key)) chosen = preset;
    if (!chosen) return;
    const std::vector<std::string> presets = configStrings();
    const int count = static_cast<int>(presets.size());
    nextConfig = (*chosen + count) % count;
    // The log counts the presets from 1.
    engine::log::Info(Format("{0}: {1}", nextConfig + 1, presets[nextConfig]));
}

}  // namespace Orvale
