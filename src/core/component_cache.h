#pragma once

#include <unordered_map>

#include "engine/physics/collider.h"

namespace Orvale {

// Remembers which object has a T, which is a component or something that components are. That one has none is
// not remembered.
template <class T>
class ComponentCache {
public:
    T* GetComponent(engine::SceneObject& object) {
        engine::Ref<engine::Component>& known = CacheObj[&object];
        if (!known) known = Find(object);
        return dynamic_cast<T*>(known.Get());
    }
    T* GetComponent(const engine::Collider& collider) {  // there, or on the nearest ancestor
        for (engine::SceneObject* object = &collider.Object(); object; object = object->Parent())
            if (T* found = GetComponent(*object)) return found;
        return nullptr;
    }
    T* GetComponentInParent(engine::SceneObject& object) {
        engine::Ref<engine::Component>& known = CacheObjInParent[&object];
        for (engine::SceneObject* above = &object; above && !known; above = above->Parent())
            known = Find(*above);
        return dynamic_cast<T*>(known.Get());
    }
    T* GetComponentInParent(const engine::Collider& collider) {
        return GetComponentInParent(collider.Object());
    }

    void Clear() {
        CacheObj.clear();
        CacheObjInParent.clear();
    }

private:
    static engine::Component* Find(const engine::SceneObject& object) {
        for (engine::Component* component : object.Components())
            if (dynamic_cast<T*>(component)) return component;
        return nullptr;
    }

    std::unordered_map<engine::Ref<engine::SceneObject>, engine::Ref<engine::Component>> CacheObj,
        CacheObjInParent;
};

}  // namespace Orvale
