#pragma once

#include <vector>

#include "effects/beams/electric_arcs.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;

// On a piece that was cut off.
class ElectricEffectDismember final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 3;

    // The points are its top, its middle and its two sides.
    void Init(engine::SceneObject& parentGO, const std::vector<Place>& points, GunController& source);

private:
    void OnFrame() override;
    void OnDisable() override;
};

}  // namespace Orvale
