#pragma once

#include <vector>

#include "engine/scene/component.h"
#include "terms/appearance_type.h"

namespace Orvale {

// A spawn point. It says how enemies appear here, and where they go first.
class ZombiePlacement : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A random element of `Target`. If `Target` is empty, so is the result, and the enemy goes straight to
    // the player.
    engine::Ref<engine::SceneObject> GetTargetShouldBeGo() const;
    // Half the size of the point's object in metres. Nothing uses these two functions.
    float GetHalfWidth() const { return Object().Scale().x / 2; }
    float GetHalfLength() const { return Object().Scale().z / 2; }

    // For people who build a map: puts the point onto the ground, and lets enemies face as its object does.
    void Snap();

    AppearanceType appearanceType = AppearanceType::Normal;
    float zombieRotate = 0;                                // the yaw of a new enemy, in degrees
    std::vector<engine::Ref<engine::SceneObject>> Target;  // the places to which enemies can go first
    // Meant for enemies that attack from the place where they appear. At present it only keeps the skill
    // ChainLink from pulling them.
    bool longRangeAttack = false;
    float fallDownHeight = 5;  // metres that enemies fall if they appear as limp bodies
    // For enemies that jump down from a roof or fall through a ceiling, in metres. `AppearHeight` is how high
    // above the point they begin, and `AppearJumpDistance` how far they leap. The third value is not used.
    float AppearHeight = 0, AppearJumpDistance = 0, AppearJumpRunHeight = 0;
    // An enemy who comes through a ceiling first sinks into the hole, hangs there, and then falls. If this
    // is set, he leaves out the sinking.
    bool SkipFalldownStep0 = false;
};

}  // namespace Orvale
