#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

struct ToolCopyScript {
    // Gives another object a component of the same kind with the same fields; absent when that is no T.
    template <class T>
    static engine::Ref<T> CopyComponent(const engine::Component& component,
                                        engine::SceneObject& destination) {
        const engine::TypeInfo& type = component.DynamicType();
        engine::Component& copy = destination.Add(type);
        engine::CopyFields(&copy, &component, type);
        return engine::Ref<engine::Component>(copy).template As<T>();
    }
};

}  // namespace Orvale
