#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/template.h"

// Copies of templates that are used again and again. Pools are found by name and stand in the active scene.
//
//     SpawnPool::Named("Effects").SpawnFor(2.0f, sparks, position);
namespace engine {

class SpawnPool final : public Component {
    DESCRIBED(Component)
public:
    static SpawnPool& Named(std::string_view name);  // made when there is none

    // A free copy, else a new one, switched on below the pool's object.
    Ref<SceneObject> Spawn(const TemplateRef& original);
    Ref<SceneObject> Spawn(const TemplateRef& original, Vec3 position, const Rotation& turn = {});
    Ref<SceneObject> SpawnFor(float seconds, const TemplateRef& original, Vec3 position,
                              const Rotation& turn = {});

    enum class After { SwitchedOff, StaysActive };
    // Ends the copy's tweens and routines. Nothing happens to one that is not out.
    void GiveBack(SceneObject& copy, After after = After::SwitchedOff);
    // Holds for this use alone: a copy that came back earlier and went out again is left to its new user.
    Subscription GiveBackAfter(float seconds, SceneObject& copy, After after = After::SwitchedOff);
    Subscription GiveBackAfterReal(float seconds, SceneObject& copy);
    void GiveBackAll();
    void Clear();                                         // destroys every copy
    void ClearExcept(const std::set<std::string>& kept);  // by the names of their templates

    bool IsSpawned(const SceneObject& copy) const;
    const std::vector<Ref<SceneObject>>& Spawned() const;  // in the order they went out

private:
    struct Copy {
        Ref<SceneObject> object;
        Ref<Template> original;
        int use = 0;
        bool out = false;
    };
    Copy* Find(const SceneObject& object);
    Ref<SceneObject> HandOut(const TemplateRef& original, const Vec3* position, const Rotation& turn);

    void DropDestroyed() const;
    Copy& FreeCopy(const TemplateRef& original);
    void TakeBack(Copy& copy);
    std::function<void()> ReturnOfThisUse(SceneObject& copy, After after);

    std::unordered_map<std::uint64_t, Copy> copies;  // by the id of their object
    std::map<TemplateRef, std::vector<Ref<SceneObject>>> idle;
    mutable std::vector<Ref<SceneObject>> spawned;
    std::string poolName;
};

}  // namespace engine
