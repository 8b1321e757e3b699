/*
 * Searches a tree level by level for a name, and makes copies of a tree that are stripped of
 * unwanted components.
 */
#include "engine/scene/tree_tools.h"

namespace engine {

SceneObject* FindNearestBelow(const SceneObject& above, std::string_view name) {
    std::vector<SceneObject*> waiting(above.Children().begin(), above.Children().end());
    // The index stays valid while `waiting` grows. Children go to the end, so with A/Lamp/Head and
    // B/Head, B's Head is found first.
    for (std::size_t i = 0; i < waiting.size(); ++i) {
        SceneObject* object = waiting[i];
        if (object->Name() == name) return object;
        for (SceneObject* child : object->Children()) waiting.push_back(child);
    }
    return nullptr;
}

Ref<SceneObject> BareCopy(SceneObject& original, const std::function<bool(const Component&)>& keeps) {
    // Without the inert parent, the copy would become active before its unwanted components are
    // gone.
    const Ref<SceneObject> copy = SceneObject::Clone(original, SceneObject::CreateInert("Bare").Get());
    for (const Ref<Component>& component : copy->GetAllBelow<Component>(/*withInactive=*/true))
        if (!keeps(*component)) component->DestroyNow();
    return copy;
}

}  // namespace engine
