#pragma once

#include <unordered_map>

#include "engine/physics/collider.h"

namespace Orvale {

// Caches the component of type T of each object, because searching an object's components is slow. T can also
// be an interface that components implement, such as IHittable. A search without a result is not cached, so a
// component that is added later will be found.
template <class T>
class ComponentCache {
public:
    T* GetComponent(engine::SceneObject& object) {
        engine::Ref<engine::Component>& cached = CacheObj[&object];
        if (!cached) cached = Find(object);
        return dynamic_cast<T*>(cached.Get());
    }
    // Gives the T of the collider's object, or else that of its nearest ancestor with a T.
    T* GetComponent(const engine::Collider& collider) {
        for (engine::SceneObject* object = &collider.Object(); object; object = object->Parent())
            if (T* found = GetComponent(*object)) return found;
        return nullptr;
    }
    // Gives the T of `object` or of its nearest ancestor with a T. The result is cached for `object`, so it
    // stays the same when the object gets another parent.
    T* GetComponentInParent(engine::SceneObject& object) {
        engine::Ref<engine::Component>& cached = CacheObjInParent[&object];
        for (engine::SceneObject* holder = &object; holder && !cached; holder = holder->Parent())
            cached = Find(*holder);
        return dynamic_cast<T*>(cached.Get());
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
