#pragma once

#include <vector>

#include "effects/beams/electric_arcs.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

class GunController;

// The electric arcs on a part of an enemy's body that was cut off.
class ElectricEffectDismember final : public ElectricArcs {
    DESCRIBED(ElectricArcs)
public:
    static constexpr float ActiveTime = 3;  // seconds

    // `points` are the top, the middle, the right end and the left end of the part.
    void Init(engine::SceneObject& parentGO, const std::vector<Place>& points, GunController& source);

private:
    void OnFrame() override;
    void OnDisable() override;
};

}  // namespace Orvale
