#include "battle/weather/weather_data.h"

#include <array>
#include <cmath>

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::Format;

namespace {

using Fields = std::vector<std::string>;

float NumberIn(std::string_view field) {
    const auto number = engine::ParseReal(engine::Trim(field));
    if (!number) throw engine::Error(Format("\"{0}\" is no number", field));
    return static_cast<float>(*number);
}

engine::Colour ColourIn(std::string_view field) {
    const Fields parts = engine::Split(field, "_");
    if (parts.size() < 3) throw engine::Error(Format("\"{0}\" is no colour", field));
    const float hue = NumberIn(parts[0]) / 60, saturation = NumberIn(parts[1]) / 100,
                value = NumberIn(parts[2]) / 100;
    const auto channel = [&](float offset) {
        const float k = engine::Repeat(hue + offset, 6);
        return value * (1 - saturation * engine::Clamp01(std::min(k, 4 - k)));
    };
    return {channel(5), channel(3), channel(1), 1};
}

FogData HandleFog(const Fields& fields) {
    const auto number = [&](std::size_t i, float missing = 0) {
        return i < fields.size() ? NumberIn(fields[i]) : missing;
    };
    return {.FogColor = ColourIn(fields[0]),
            .FogColorLerp = fields.size() > 3 ? ColourIn(fields[3]) : engine::Colour::Clear(),
            .FogStart = number(1),
            .FogEnd = number(2),
            .FogStartLerp = number(4),
            .FogEndLerp = number(5),
            .FogLerpDuration = number(6),
            .FogLoopCount = engine::ToInt(number(7)),
            .FogActiveCutScene = engine::ToInt(number(8, 1))};
}

PrefabData HandlePrefab(const Fields& fields) {
    if (fields.size() < 5) throw engine::Error("a template has five fields");
    const std::string_view name = engine::Trim(fields[0]);
    return {std::string(name.substr(0, name.find(' '))), NumberIn(fields[1]) == 1, NumberIn(fields[2]),
            NumberIn(fields[3]) == 1, NumberIn(fields[4]) == 1};
}

struct PresetKind {
    std::string_view name, bright, dark;
    bool follows = false, isFixed = true;
    std::array<int, 4> yaws{};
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

// In pairs, each of which turns into the other.
constexpr std::pair<std::string_view, std::string_view> kAuroras[] = {
    {"Bright Cyan", "180_100_50"}, {"Dark Blue", "230_75_25"}, {"Bright Pink", "345_75_50"},
    {"Dark Violet", "280_100_25"}, {"Bright Red", "0_75_75"},  {"Dark Red", "0_100_35"}};

void AddAuroras(std::vector<std::string>& presets) {
    for (std::size_t i = 0; i < std::size(kAuroras); ++i) {
        const auto [name, colour] = kAuroras[i];
        presets.push_back(
            Format("f({0}; -600; 1200; {0}; -50; 100; 30; -1) | p(Aurora {1}; 1; 0; 0; 0)", colour, name));
        presets.push_back(
            Format("f({0}; -600; 1200; {2}; -600; 1200; 60; -1) | p(Aurora {1} Lerp Color; 1; 0; 0; 0)",
                   colour, name, kAuroras[i ^ 1].second));
    }
}

}  // namespace

WeatherData WeatherData::Parse(std::string_view text) {
    WeatherData weather;
    for (const std::string& part : engine::Split(engine::ToLower(text), "|")) {
        const std::string_view item = engine::Trim(part);
        if (item.empty()) throw engine::Error("an item is empty");
        const Fields fields =
            engine::Split(engine::Replace(engine::Replace(item.substr(1), "(", ""), ")", "") + " ", ";");
        if (item[0] == 'f') weather.fogData = HandleFog(fields);
        if (item[0] == 'p') weather.prefabData = HandlePrefab(fields);
    }
    return weather;
}

std::vector<std::string> WeatherData::Presets() {
    std::vector<std::string> presets;
    for (const PresetKind& kind : kPresetKinds) {
        if (kind.name == "Rain") AddAuroras(presets);
        for (int i = 0; i < 4; ++i) {
            const bool isDark = i >= 2, changes = i % 2;
            const std::string name =
                Format("{0} {1}{2}{3}", kind.name, isDark ? "Dark" : "Bright",
                       kind.name == "SnowNoGround" ? " " : "", changes ? " Lerp Color" : "");
            const std::string fog = Format("{0}; -25; 50; {1}; {2}; {3}", isDark ? kind.dark : kind.bright,
                                           isDark != changes ? kind.dark : kind.bright,
                                           isDark ? "-15; 30" : "-35; 70", changes ? "60; 1" : "15; -1");
            presets.push_back(Format("f({0}) | p({1}; {2}; {3}; {4}; 1)", fog, name, int{kind.follows},
                                     kind.yaws[i], int{kind.isFixed}));
        }
    }
    presets.push_back("f(180_50_15; 500; 1000; 270_50_15; 500; 1000; 15; -1) | p(Firework01; 0; 0; 0; 0)");
    presets.push_back("f(40_55_100; -15; 50; 40_55_100; -15; 50; 1; -1) | p(Sand Bright; 0; 0; 0; 1)");
    return presets;
}

}  // namespace Orvale
