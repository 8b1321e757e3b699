/*
 * Walks the origin's tree and looks up each object's name in the target's tree. An object without
 * a namesake is cloned in below those that bear its parent's name; one that has a namesake passes
 * on the component types missing there.
 */
#include "unused/debug/tool_copy_script.h"

#include <algorithm>

#include "engine/core/log.h"

namespace Orvale {

DESCRIBE(ToolCopyScript, Origin, Target, Run)

namespace {

using Objects = std::vector<engine::SceneObject*>;

void CollectTree(engine::SceneObject& top, Objects& all) {
    all.push_back(&top);
    for (engine::SceneObject* child : top.Children()) CollectTree(*child, all);
}

Objects NamedBelow(engine::SceneObject& top, const std::string& name) {
    Objects all;
    CollectTree(top, all);
    std::erase_if(all, [&](const auto* object) { return object->Name() != name; });
    return all;
}

}  // namespace

void ToolCopyScript::Run() {
    Objects originals;
    CollectTree(*Origin, originals);
    for (engine::SceneObject* original : originals) {
        // Searched anew for each original, so that clones added earlier in the walk are found as
        // well.
        const Objects twins = NamedBelow(*Target, original->Name());
        if (twins.empty()) {
            engine::log::Error(original->Name());
            if (!original->Parent()) continue;
            for (engine::SceneObject* parent : NamedBelow(*Target, original->Parent()->Name()))
                engine::SceneObject::Clone(*original, parent)->SetName(original->Name());
            continue;
        }
        // Just the first namesake in walk order is compared and filled. Types must match exactly,
        // so a component of a derived type does not stand in for its base.
        for (const engine::Component* component : original->Components()) {
            const auto isAlike = [&](const auto* other) {
                return &other->DynamicType() == &component->DynamicType();
            };
            if (std::ranges::none_of(twins.front()->Components(), isAlike))
                CopyComponent<engine::Component>(*component, *twins.front());
        }
    }
}

}  // namespace Orvale
