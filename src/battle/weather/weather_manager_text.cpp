// Reads the text of a weather. weather_data.h describes its form.
#include "battle/weather/weather_manager.h"

#include <algorithm>

#include "engine/core/error.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace Orvale {

using engine::Format;

namespace {

using Fields = std::vector<std::string>;

float NumberIn(std::string_view field) {
    const auto number = engine::ParseReal(engine::Trim(field));
    if (!number) throw engine::Error(Format("\"{0}\" is not a number", field));
    return static_cast<float>(*number);
}

int IntegerIn(std::string_view field) {
    const auto number = engine::ParseInt(engine::Trim(field));
    if (!number) throw engine::Error(Format("\"{0}\" is not a whole number", field));
    return static_cast<int>(*number);
}

// Reads "hue_saturation_value": degrees, and two percentages.
engine::Colour ColourIn(std::string_view field) {
    const Fields parts = engine::Split(field, "_");
    if (parts.size() < 3) throw engine::Error(Format("\"{0}\" is not a colour", field));
    const float hue = NumberIn(parts[0]) / 60, saturation = NumberIn(parts[1]) / 100,
                value = NumberIn(parts[2]) / 100;
    // The usual conversion to red, green and blue, whose offsets are 5, 3 and 1.
    const auto channel = [&](float offset) {
        const float k = engine::Repeat(hue + offset, 6);
        return value * (1 - saturation * engine::Clamp01(std::min(k, 4 - k)));
    };
    return {channel(5), channel(3), channel(1), 1};
}

// Splits an item into its fields. The added space makes sure that even an empty item has one field.
Fields FieldsOf(std::string_view item) {
    return engine::Split(WeatherManager::RemoveUnuseChar(item) + " ", ";");
}

}  // namespace

WeatherData WeatherManager::Parse(std::string_view text) {
    WeatherData parsed;
    for (const std::string& part : engine::Split(engine::ToLower(text), "|")) {
        const std::string_view item = engine::Trim(part);
        if (item.empty()) throw engine::Error("an item is empty");
        if (item[0] == WeatherData::FogPrefix) parsed.fogData = HandleFog(item);
        if (item[0] == WeatherData::PrefabPrefix) parsed.prefabData = HandlePrefab(item);
    }
    return parsed;
}

std::string WeatherManager::RemoveUnuseChar(std::string_view item) {
    std::string body(engine::Trim(item));
    body.erase(0, 1);
    std::erase_if(body, [](char sign) { return sign == '(' || sign == ')'; });
    return body;
}

// Fields that the text leaves out at its end keep their default values.
FogData WeatherManager::HandleFog(std::string_view item) {
    using enum WeatherData::FogField;
    const Fields fields = FieldsOf(item);
    FogData fog;
    const auto read = [&](std::size_t place, auto& into, auto parse) {
        if (place < fields.size()) into = parse(fields[place]);
    };
    read(FogColor, fog.FogColor, ColourIn);
    read(FogStart, fog.FogStart, NumberIn);
    read(FogEnd, fog.FogEnd, NumberIn);
    read(FogColorLerp, fog.FogColorLerp, ColourIn);
    read(FogStartLerp, fog.FogStartLerp, NumberIn);
    read(FogEndLerp, fog.FogEndLerp, NumberIn);
    read(FogLerpDuration, fog.FogLerpDuration, NumberIn);
    read(FogLoopCount, fog.FogLoopCount, IntegerIn);
    read(ActiveCutScene, fog.FogActiveCutScene, IntegerIn);
    return fog;
}

PrefabData WeatherManager::HandlePrefab(std::string_view item) {
    using enum WeatherData::PrefabField;
    const Fields fields = FieldsOf(item);
    if (fields.size() <= PrefabClippingPlane) throw engine::Error("a template has five fields");
    const std::string_view name = engine::Trim(fields[PrefabNameIndex]);
    // Only the first word is the template's name. The others describe a preset.
    return {.Name = std::string(name.substr(0, name.find(' '))),
            .FollowRotation = IntegerIn(fields[PrefabFollowRotationIndex]) == 1,
            .RotationY = NumberIn(fields[PrefabRotationY]),
            .FixedLocation = IntegerIn(fields[PrefabFixedLocation]) == 1,
            .ClippingPlane = IntegerIn(fields[PrefabClippingPlane]) == 1};
}

}  // namespace Orvale
