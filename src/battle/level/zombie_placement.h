#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "terms/appearance_type.h"

namespace Orvale {

// A spawn point: how enemies appear here, and where they head first.
class ZombiePlacement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> GetTargetShouldBeGo() const;  // one of `Target`; none: the player
    float GetHalfWidth() const { return Object().Scale().x / 2; }
    float GetHalfLength() const { return Object().Scale().z / 2; }

    void Snap();  // for those who build a place: onto the ground, and enemies face as its object does

    AppearanceType appearanceType = AppearanceType::Normal;
    float zombieRotate = 0;
    std::vector<engine::Ref<engine::SceneObject>> Target;
    bool longRangeAttack = false;
    float fallDownHeight = 5;
    float AppearHeight = 0, AppearJumpDistance = 0, AppearJumpRunHeight = 0;
    bool SkipFalldownStep0 = false;
};

}  // namespace Orvale
