#include "engine/scene/spawn_pool.h"

#include <algorithm>
#include <bit>

#include "engine/animation/rig.h"
#include "engine/core/per_run.h"
#include "engine/core/timer.h"
#include "engine/core/tween.h"
#include "engine/scene/scene.h"

namespace engine {

DESCRIBE(SpawnPool, poolName)

namespace {
PerRun<std::map<std::string, Ref<SpawnPool>, std::less<>>> pools;
// New copies are made below this inert object, so that their hooks run only when HandOut has placed them.
PerRun<Ref<SceneObject>> newCopies;
}  // namespace

SpawnPool& SpawnPool::Named(std::string_view name) {
    Ref<SpawnPool>& pool = (*pools)[std::string(name)];
    if (pool) return *pool;
    for (const Ref<SpawnPool>& placed : FindAll<SpawnPool>())  // the file of a scene may contain the pool
        if (placed->poolName == name) pool = placed;
    if (!pool) {
        pool = SceneObject::Create(std::string(name))->Add<SpawnPool>();
        pool->poolName = name;
    }
    return *pool;
}

SpawnPool::Copy* SpawnPool::Find(const SceneObject& object) {
    const auto copy = copies.find(object.Id());
    return copy == copies.end() ? nullptr : &copy->second;
}

SpawnPool::Copy& SpawnPool::FreeCopy(const TemplateRef& original) {
    for (auto& waiting = idle[original]; !waiting.empty();) {
        const Ref<SceneObject> object = waiting.back();
        waiting.pop_back();
        if (object) return copies.at(object.Id());
    }
    // Copies that somebody has destroyed are removed from the lists whenever the length of `copies` is a
    // power of two. That is often enough, and costs little.
    if (std::has_single_bit(copies.size())) {
        std::erase_if(copies, [](const auto& entry) { return !entry.second.object; });
        DropDestroyed();
    }
    if (!*newCopies) *newCopies = SceneObject::CreateInert("New copies");
    const Ref<SceneObject> object = original->Clone(newCopies->Get());
    return copies[object.Id()] = {object, original};
}

Ref<SceneObject> SpawnPool::HandOut(const TemplateRef& original, const Vec3* position, const Rotation& turn) {
    Copy& copy = FreeCopy(original);
    copy.out = true;
    ++copy.use;
    const Ref<SceneObject> object = copy.object;
    spawned.push_back(object);

    // The copy is switched on last, so that its hooks already find it in its place and in use.
    const SceneObject& model = original->Content();
    object->SetActive(false);
    object->SetParent(&Object());
    object->SetLocalPosition(model.LocalPosition());
    object->SetLocalTurn(model.LocalTurn());
    object->SetLocalScale(model.LocalScale());
    if (position) object->SetPlace(*position, turn);
    // BonesAtRest remembers the place from which animations move the copy. Now that is the new place.
    if (const auto rest = object->Get<BonesAtRest>()) rest->TakeNewPlace();
    object->SetActive(true);
    return object;
}

Ref<SceneObject> SpawnPool::Spawn(const TemplateRef& original) {
    return HandOut(original, /*position=*/nullptr, /*turn=*/{});
}
Ref<SceneObject> SpawnPool::Spawn(const TemplateRef& original, Vec3 position, const Rotation& turn) {
    return HandOut(original, &position, turn);
}
Ref<SceneObject> SpawnPool::SpawnFor(float seconds, const TemplateRef& original, Vec3 position,
                                     const Rotation& turn) {
    const Ref<SceneObject> object = HandOut(original, &position, turn);
    if (object) GiveBackAfter(seconds, *object);
    return object;
}

void SpawnPool::TakeBack(Copy& copy) {
    copy.out = false;
    idle[copy.original].push_back(copy.object);
    copy.object->EachBelow(Component::DescribedType(), /*withInactive=*/true,
                           [](Component& part) { part.StopAllRoutines(); });
}

void SpawnPool::GiveBack(SceneObject& object, After after) {
    Copy* copy = Find(object);
    if (!copy || !copy->out) return;
    std::erase(spawned, copy->object);
    TakeBack(*copy);
    Tween::KillAllBelow(object);
    if (after == After::StaysActive) return;
    object.SetParent(&Object());
    object.SetActive(false);
}

std::function<void()> SpawnPool::ReturnOfThisUse(SceneObject& object, After after) {
    constexpr int kNotInUse = -1;  // equals no copy's `use`, so nothing is given back
    const Copy* copy = Find(object);
    const int thisUse = copy && copy->out ? copy->use : kNotInUse;
    return [this, use = thisUse, object = Ref<SceneObject>(object), after] {
        const Copy* current = object ? Find(*object) : nullptr;
        if (current && current->use == use) GiveBack(*object, after);
    };
}

Subscription SpawnPool::GiveBackAfter(float seconds, SceneObject& object, After after) {
    return Timer::After(seconds, ReturnOfThisUse(object, after), this);
}

Subscription SpawnPool::GiveBackAfterReal(float seconds, SceneObject& object) {
    return Timer::AfterReal(seconds, ReturnOfThisUse(object, After::SwitchedOff), this);
}

void SpawnPool::GiveBackAll() {
    const std::vector<Ref<SceneObject>> givenBack = std::exchange(spawned, {});
    for (const Ref<SceneObject>& object : givenBack) {
        if (!object) continue;
        TakeBack(*Find(*object));
        object->SetParent(&Object());
    }
    Tween::KillAllBelow(Object());
    for (const Ref<SceneObject>& object : givenBack) {
        // When the copies before this one were switched off, their hooks may have spawned this one again.
        const bool isUsedAgain = object && IsSpawned(*object);
        if (object && !isUsedAgain) object->SetActive(false);
    }
}

void SpawnPool::Clear() { ClearExcept({}); }

void SpawnPool::ClearExcept(const std::set<std::string>& kept) {
    const auto goes = [&](const TemplateRef& original) {
        return !original || !kept.contains(original->Content().Name());
    };
    std::vector<Ref<SceneObject>> leaving;
    for (const auto& [id, copy] : copies)
        if (goes(copy.original)) leaving.push_back(copy.object);
    std::erase_if(copies, [&](const auto& entry) { return goes(entry.second.original); });
    std::erase_if(idle, [&](const auto& entry) { return goes(entry.first); });
    std::erase_if(spawned, [&](const Ref<SceneObject>& object) { return !copies.contains(object.Id()); });
    // `copies` has no fixed order. The destroy hooks need one, so that a battle with the same seed stays the
    // same.
    std::ranges::sort(leaving, {}, &Ref<SceneObject>::Id);
    for (const Ref<SceneObject>& object : leaving)
        if (object) object->DestroyNow();
}

bool SpawnPool::IsSpawned(const SceneObject& object) const {
    const auto copy = copies.find(object.Id());
    return copy != copies.end() && copy->second.out;
}

void SpawnPool::DropDestroyed() const {
    std::erase_if(spawned, [](const Ref<SceneObject>& object) { return !object; });
}

const std::vector<Ref<SceneObject>>& SpawnPool::Spawned() const {
    DropDestroyed();
    return spawned;
}

}  // namespace engine
