#include "engine/scene/bones.h"

namespace engine {

SceneObject* FindBone(SceneObject& above, std::string_view name, bool withInactive) {
    if (name == ".") return &above;
    for (SceneObject* child : above.Children()) {
        if (!withInactive && !child->IsActiveSelf()) continue;
        if (child->Name() == name) return child;
        if (SceneObject* found = FindBone(*child, name, withInactive)) return found;
    }
    return nullptr;
}

}  // namespace engine
