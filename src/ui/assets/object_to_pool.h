#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A widget that AssetManager hands out again and again.
class ObjectToPool : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void GetItem(const std::string& key);
    virtual void ReleaseItem(engine::SceneObject& parent);
    virtual void SelfDespawn();
    virtual void StartSelfDespawnAfter(float seconds) { StartRoutine(SelfDespawnAfter(seconds)); }
    virtual engine::Routine<> SelfDespawnAfter(float seconds);

    std::string KeyName;  // of its pool
};

class UIObjectToPool : public ObjectToPool {
    DESCRIBED(ObjectToPool)
};

}  // namespace Orvale
