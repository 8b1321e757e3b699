#pragma once

#include <string>

#include "engine/math/colour.h"
#include "engine/scene/asset.h"
#include "engine/scene/component.h"

// What a developer can put into a template while he looks for something.
namespace Orvale {

// Logs where its object is at first, and each change.
class DebugObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(DebugType, int, None = 0, Position = 1, Rotation = 2)
    DebugType debugType = DebugType::None;

private:
    void OnFrame() override;
    std::string seen;
};

// Its object is only there with cheats.
class DestroyCheat : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnCreate() override;
};

// Its object is only there while the template is looked at, never in a running game.
class DestroyIfNotEditor : public engine::Component {
    DESCRIBED(engine::Component)
private:
    void OnFrame() override;
};

// A mark, and a place for a breakpoint.
class CheckEnable : public engine::Component {
    DESCRIBED(engine::Component)
};

// A fixed lighting, for a screen that shows a model.
class DefaultRenderSettings : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    std::string Material;  // of the sky
    engine::Colour SubtractiveShadowColor;
    bool Fog = false;
    float AmbientIntensity = 1;
    int DefaultReflectionMode = 0;
    float ReflectionIntensity = 1;
    int AmbientMode = 0;
    engine::Colour AmbientSkyColor, AmbientEquatorColor, AmbientGroundColor;
};

}  // namespace Orvale
