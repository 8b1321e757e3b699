#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "terms/appearance_type.h"

namespace Orvale {

// A spawn point. It says how enemies appear here, and where they go first.
class ZombiePlacement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::SceneObject> GetTargetShouldBeGo() const;  // random; empty for the player
    float GetHalfWidth() const { return Object().Scale().x / 2; }
    float GetHalfLength() const { return Object().Scale().z / 2; }

    // For people who build a map: puts the point onto the ground, and lets enemies face as its object does.
    void Snap();

    AppearanceType appearanceType = AppearanceType::Normal;
    float zombieRotate = 0;  // the yaw of a new enemy, in degrees
    std::vector<engine::Ref<engine::SceneObject>> Target;
    bool longRangeAttack = false;  // enemies attack as soon as they have appeared
    float fallDownHeight = 5;      // metres
    // For enemies that jump down from a roof or fall through a ceiling: how high above the point they begin,
    // and how far and how high they leap, in metres.
    float AppearHeight = 0, AppearJumpDistance = 0, AppearJumpRunHeight = 0;
    bool SkipFalldownStep0 = false;  // enemies begin their fall without first sinking into the hole
};

}  // namespace Orvale
