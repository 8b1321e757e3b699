#pragma once

#include "engine/scene/scene_object.h"

namespace PimLibs::UI {

// Wraps a scene object. Some functions of the framework take and return objects in this form.
struct ViewObject {
    engine::Ref<engine::SceneObject> Object;

    const engine::Ref<engine::SceneObject>& GetObject() const { return Object; }
    bool CompareViewObject(const ViewObject* other) const { return other && other->Object == Object; }
};

}  // namespace PimLibs::UI
