#pragma once

#include <cstddef>
#include <optional>
#include <string>

#include "engine/math/colour.h"

namespace Orvale {

// The weather of a battle is a text of items, a fog and a template, each of which may be missing:
//
//     f(colour; start; end; colour; start; end; seconds; loops) | p(name; turns; yaw; stays; clips)
//
// A colour is hue_saturation_value. The fog goes from its first state to the second: once with loops 1, to
// and fro with -1. The template may turn with the player.

struct FogData {
    engine::Colour FogColor, FogColorLerp = engine::Colour::Clear();
    float FogStart = 0, FogEnd = 0, FogStartLerp = 0, FogEndLerp = 0, FogLerpDuration = 0;
    int FogLoopCount = 0, FogActiveCutScene = 1;
};

struct PrefabData {
    std::string Name;
    bool FollowRotation = false;
    float RotationY = 0;
    bool FixedLocation = false;
    bool ClippingPlane = false;  // nothing is drawn behind the fog, which also fills the sky
};

struct WeatherData {
    // The letters of the items, and the places of their fields.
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
