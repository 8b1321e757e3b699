#include "engine/scene/spawn_pool.h"

#include <algorithm>
#include <map>

#include "engine/core/per_run.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(SpawnPool, poolName)

namespace {
PerRun<std::map<std::string, Ref<SpawnPool>, std::less<>>> pools;
PerRun<Ref<SceneObject>> nursery;  // never active
}  // namespace

SpawnPool& SpawnPool::Named(std::string_view name) {
    Ref<SpawnPool>& known = (*pools)[std::string(name)];
    if (known) return *known;
    for (const Ref<SpawnPool>& placed : FindAll<SpawnPool>())
        if (placed->poolName == name) known = placed;
    if (!known) {
        known = SceneObject::Create(std::string(name))->Add<SpawnPool>();
        known->poolName = name;
    }
    return *known;
}

SpawnPool::Copy* SpawnPool::Find(const SceneObject& object) {
    const auto copy = std::ranges::find(copies, &object, [](const Copy& c) { return c.object.Get(); });
    return copy == copies.end() ? nullptr : &*copy;
}

Ref<SceneObject> SpawnPool::Take(const TemplateRef& original, const Vec3* position, const Rotation& turn) {
    std::erase_if(copies, [](const Copy& copy) { return !copy.object; });
    std::erase_if(spawned, [](const Ref<SceneObject>& object) { return !object; });
    auto copy = std::ranges::find_if(copies, [&](const Copy& c) { return !c.out && c.original == original; });
    if (copy == copies.end()) {
        if (!*nursery) *nursery = SceneObject::CreateInert("New copies");
        copies.push_back({original->Clone(nursery->Get()), original});
        copy = copies.end() - 1;
    }
    copy->out = true;
    ++copy->use;
    const Ref<SceneObject> object = copy->object;
    spawned.push_back(object);

    // Its hooks find it in its place and out of the pool, whether it is new or not.
    const SceneObject& model = original->Content();
    object->SetActive(false);
    object->SetParent(&Object());
    object->SetLocalPosition(model.LocalPosition());
    object->SetLocalTurn(model.LocalTurn());
    object->SetLocalScale(model.LocalScale());
    if (position) object->SetPlace(*position, turn);
    object->SetActive(true);
    return object;
}

Ref<SceneObject> SpawnPool::Spawn(const TemplateRef& original) { return Take(original, nullptr, {}); }
Ref<SceneObject> SpawnPool::Spawn(const TemplateRef& original, Vec3 position, const Rotation& turn) {
    return Take(original, &position, turn);
}
Ref<SceneObject> SpawnPool::SpawnFor(float seconds, const TemplateRef& original, Vec3 position,
                                     const Rotation& turn) {
    const Ref<SceneObject> object = Take(original, &position, turn);
    if (object) GiveBackAfter(seconds, *object);
    return object;
}

void SpawnPool::GiveBack(SceneObject& object, After after) {
    Copy* copy = Find(object);
    if (!copy || !std::exchange(copy->out, false)) return;
    std::erase(spawned, copy->object);
    object.EachBelow(Component::DescribedType(), true, [](Component& part) { part.StopAllRoutines(); });
    Tween::KillAllBelow(object);
    if (after == After::StaysActive) return;
    if (object.Parent() != &Object()) object.SetParent(&Object());
    object.SetActive(false);
}

void SpawnPool::GiveBackAfter(float seconds, SceneObject& object, After after) {
    const Copy* copy = Find(object);
    if (!copy || !copy->out) return;
    Timer::After(
        seconds,
        [this, use = copy->use, object = Ref<SceneObject>(object), after] {
            const Copy* current = object ? Find(*object) : nullptr;
            if (current && current->use == use) GiveBack(*object, after);
        },
        this);
}

void SpawnPool::GiveBackAll() {
    for (const Ref<SceneObject>& object : std::vector(spawned))
        if (object) GiveBack(*object);
}

void SpawnPool::Clear() {
    for (const Copy& copy : std::exchange(copies, {}))
        if (copy.object) copy.object->DestroyNow();
    spawned.clear();
}

bool SpawnPool::IsSpawned(const SceneObject& object) const {
    return std::ranges::find(spawned, &object, [](const auto& ref) { return ref.Get(); }) != spawned.end();
}

}  // namespace engine
