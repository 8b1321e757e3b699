#pragma once

#include <map>
#include <set>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/template.h"

// A pool keeps copies of templates, such as effects and enemies, so that they can be used again instead of
// being made anew each time. Pools are found by name and belong to the scene that was active when they were
// made.
//
//     SpawnPool::Named("Effects").SpawnFor(2.0f, sparks, position);
namespace engine {

class SpawnPool final : public Component {
    DESCRIBED(Component)
public:
    static SpawnPool& Named(std::string_view name);  // makes the pool if there is none with this name

    // Gives an unused copy, or a new one if all are in use. The copy is active and below the pool's object.
    // Without a position, it has the template's own place. SpawnFor gives the copy back after some seconds.
    Ref<SceneObject> Spawn(const TemplateRef& original);
    Ref<SceneObject> Spawn(const TemplateRef& original, Vec3 position, const Rotation& turn = {});
    Ref<SceneObject> SpawnFor(float seconds, const TemplateRef& original, Vec3 position,
                              const Rotation& turn = {});

    enum class After { SwitchedOff, StaysActive };  // the state of a copy that was given back
    // Lets the pool hand out the copy again, and ends its tweens and routines. Does nothing if the copy is
    // not in use.
    void GiveBack(SceneObject& copy, After after = After::SwitchedOff);
    // Gives the copy back after some seconds, unless the result is disposed before. A copy that was given
    // back and handed out again in the meantime stays in use. Time::Scale has no effect on GiveBackAfterReal.
    Subscription GiveBackAfter(float seconds, SceneObject& copy, After after = After::SwitchedOff);
    Subscription GiveBackAfterReal(float seconds, SceneObject& copy);
    void GiveBackAll();
    void Clear();  // destroys every copy
    // Like Clear, but the copies of some templates stay. `kept` has the names of these templates, without
    // folders.
    void ClearExcept(const std::set<std::string>& kept);

    bool IsSpawned(const SceneObject& copy) const;         // whether the copy is in use
    const std::vector<Ref<SceneObject>>& Spawned() const;  // the copies in use; the latest is the last

private:
    struct Copy {
        Ref<SceneObject> object;
        Ref<Template> original;
        int use = 0;       // how often the copy was handed out, which tells one use from the next
        bool out = false;  // whether the copy is in use
    };
    Copy* Find(const SceneObject& object);
    // Without a position, the copy has the template's own place.
    Ref<SceneObject> HandOut(const TemplateRef& original, const Vec3* position, const Rotation& turn);

    void DropDestroyed() const;                   // removes destroyed copies from `spawned`
    Copy& FreeCopy(const TemplateRef& original);  // a copy that is not in use; makes one if there is none
    void TakeBack(Copy& copy);                    // makes the copy idle, and ends its routines
    // Makes a function that gives the copy back, unless the copy's present use has ended by then.
    std::function<void()> ReturnOfThisUse(SceneObject& copy, After after);

    std::unordered_map<std::uint64_t, Copy> copies;             // by the id of their object
    std::map<TemplateRef, std::vector<Ref<SceneObject>>> idle;  // the copies that are not in use
    mutable std::vector<Ref<SceneObject>> spawned;              // what Spawned() returns
    std::string poolName;  // by which Named finds a pool from the file of a scene
};

}  // namespace engine
