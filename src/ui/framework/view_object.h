#pragma once

#include "engine/scene/scene_object.h"

namespace PimLibs::UI {

// A scene object as the framework hands it around.
struct ViewObject {
    engine::Ref<engine::SceneObject> Object;

    const engine::Ref<engine::SceneObject>& GetObject() const { return Object; }
    bool CompareViewObject(const ViewObject* other) const { return other && other->Object == Object; }
};

}  // namespace PimLibs::UI
