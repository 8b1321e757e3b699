#include "core/singleton_mono.h"

#include "engine/scene/scene.h"

namespace Orvale::detail {

engine::Component* FindSingleton(const engine::TypeInfo& type, bool makeWhenMissing) {
    engine::Component* found = engine::FindFirst(type);
    if (found || !makeWhenMissing) return found;
    return &engine::SceneObject::Create("[@" + type.name + "]")->Add(type);
}

}  // namespace Orvale::detail
