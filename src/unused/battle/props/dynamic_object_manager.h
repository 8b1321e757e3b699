#pragma once

#include <vector>

#include "core/singleton_mono.h"

namespace Orvale {

// A state to put an object in.
struct DynamicObjectBehavior {
    DESCRIBED_RECORD()
    void UpdateBehavior() const;

    engine::Ref<engine::SceneObject> obj;
    bool isActive = false, isUpdatePosition = false, isUpdateRotation = false, isEnableCollider = false;
    engine::Vec3 Position, Rotation;
};

// Puts a list of objects in their states, all at once.
class DynamicObjectManager : public SingletonMono<DynamicObjectManager> {
    DESCRIBED(SingletonMono)
public:
    void UpdateObjectBehavior();

    std::vector<DynamicObjectBehavior> dynamicObjects;
};

}  // namespace Orvale
