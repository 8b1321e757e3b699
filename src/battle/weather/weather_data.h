#pragma once

#include <cstddef>
#include <optional>
#include <string>

#include "engine/math/colour.h"

namespace Orvale {

// The weather of a battle is written as a text. It has up to two items: a fog, and a template with rain, snow
// or the like.
//
//     f(colour; start; end; colour; start; end; seconds; loops) | p(name; turns; yaw; stays; clips)
//
// - A colour is "hue_saturation_value": degrees, and two percentages.
// - The fog has two states, each with a colour, and with a start and an end in metres. It changes from the
//   first state to the second within `seconds`: once if `loops` is 1, to and fro for ever if `loops` is -1.
//   With other values it stays in its first state.
// - `turns`, `stays` and `clips` are 1 for yes. With `turns` the template turns with the player. With `stays`
//   it doesn't follow him. With `clips` the camera draws nothing behind the fog.

// FogColorLerp, FogStartLerp and FogEndLerp are the second state of the fog.
struct FogData {
    engine::Colour FogColor, FogColorLerp = engine::Colour::Clear();
    float FogStart = 0, FogEnd = 0, FogStartLerp = 0, FogEndLerp = 0, FogLerpDuration = 0;
    int FogLoopCount = 0;
    int FogActiveCutScene = 1;  // an optional ninth field, which has no effect in the game so far
};

// The fields of p(…), in the same order.
struct PrefabData {
    std::string Name;
    bool FollowRotation = false;
    float RotationY = 0;  // degrees
    bool FixedLocation = false;
    bool ClippingPlane = false;  // the camera draws nothing behind the fog, and the fog also covers the sky
};

struct WeatherData {
    // The letter with which each item begins, and the order of its fields.
    static constexpr char FogPrefix = 'f', PrefabPrefix = 'p';
    enum FogField : std::size_t {
        FogColor,
        FogStart,
        FogEnd,
        FogColorLerp,
        FogStartLerp,
        FogEndLerp,
        FogLerpDuration,
        FogLoopCount,
        ActiveCutScene
    };
    enum PrefabField : std::size_t {
        PrefabNameIndex,
        PrefabFollowRotationIndex,
        PrefabRotationY,
        PrefabFixedLocation,
        PrefabClippingPlane
    };

    std::optional<FogData> fogData;
    std::optional<PrefabData> prefabData;
};

}  // namespace Orvale
