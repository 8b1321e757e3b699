#pragma once

#include "engine/render/material.h"
#include "engine/scene/component.h"

namespace Orvale {

// Fades a material that the scene draws with to grey and back.
class GrayscaleEffect : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr auto SaturationAmountID = "_SaturationAmount";

    void SmoothTransition(float duration);  // scaled seconds, from what it is now

    engine::Ref<engine::Material> grayscaleMaterial;

private:
    void OnSceneStart() override { Reset(); }
    void OnDisable() override { Reset(); }
    void Reset();
};

}  // namespace Orvale
