#pragma once

#include "engine/scene/component.h"

namespace Orvale {

// A widget that can go back into a pool of AssetManager after use.
class ObjectToPool : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // AssetManager calls GetItem when the widget leaves its pool, and ReleaseItem when the widget comes back.
    // GetItem switches the widget on. `parent` is the object that keeps unused widgets.
    virtual void GetItem(const std::string& key);
    virtual void ReleaseItem(engine::SceneObject& parent);

    virtual void SelfDespawn();  // puts the widget back into its pool; without a pool, it is only hidden
    virtual void StartSelfDespawnAfter(float seconds) { StartRoutine(SelfDespawnAfter(seconds)); }
    virtual engine::Routine<> SelfDespawnAfter(float seconds);

    std::string KeyName;  // the key of the pool; empty for a widget that has never been in one
};

// The same component under another name. No template uses it at present.
class UIObjectToPool : public ObjectToPool {
    DESCRIBED(ObjectToPool)
};

}  // namespace Orvale
