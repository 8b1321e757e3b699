#pragma once

#include "engine/scene/scene_object.h"

namespace Orvale {

class ToolCopyScript : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Gives the target's tree the objects and components that the origin's has and it lacks, by their names.
    void Run();
    engine::Ref<engine::SceneObject> Origin, Target;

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
