#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Keeps objects at a part of an offset from their parents: an animation moves them all by that one number.
class MoveObjects : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void MoveObjectsWithOffset();

private:
    void OnLateFrame() override { MoveObjectsWithOffset(); }

    std::vector<engine::Ref<engine::SceneObject>> objectsToMove;
    engine::Vec3 offset;
    float offsetTime = 1;  // the part
};

}  // namespace Orvale
