#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/core/referable.h"
#include "engine/scene/component.h"
#include "engine/scene/scene.h"

namespace engine {

// Everything that lives in this run: scenes, and which components have a hook that runs every frame. For the
// engine's own modules; game code uses SceneObject, Component and Scenes.
class World {
public:
    World();
    ~World();
    static World& Current();
    static void EndRun();  // destroys everything, while the rest of the run is still there for the hooks

    void RunSceneStarts();
    void RunFrames();
    void RunLateFrames();
    void RunPhysicsSteps();
    void TellPause(bool paused);
    void TellFocus(bool focused);
    // Carries out the deferred destroys and frees what has left the tree.
    void EndFrame();

    void DestroyLater(Referable& object) { doomed.push_back(&object); }
    void DestroyNow(SceneObject& object);
    void DestroyNow(Component& component);
    void DestroyAll(Scene& scene);

    // The component that has the field in which an address lies.
    Component* OwnerOf(const void* address, const Field*& field) const;
    // Where inert trees stand: never active, in no list of scenes.
    Scene& InertScene() { return *inertScene; }
    bool IsLive(const Scene& scene) const { return &scene != inertScene; }

private:
    friend class Component;
    friend class SceneObject;
    friend class Scenes;
    friend Component* FindFirst(const TypeInfo&, bool);
    friend std::vector<Component*> FindAll(const TypeInfo&, bool);
    friend Ref<SceneObject> FindObject(std::string_view);
    friend std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view);

    // Components that have a hook, in the order in which they run.
    struct HookList {
        std::vector<Component*> components, added;
        void MergeAdded();
        template <class Call>
        void Run(const Call& call);
    };

    void Begin(Component& component);  // its object is active: creation hook, then enabled
    void Enable(Component& component);
    void Disable(Component& component);
    void End(Component& component);  // its last hooks
    bool TellDestroy(SceneObject& object);
    void Forget(SceneObject& object);
    void Remove(SceneObject& object);
    template <class FindRoots>
    void DestroyAll(const FindRoots& findRoots);

    bool staysInert = false;        // what is made now never comes to life
    std::uint64_t treeVersion = 0;  // the latest of any root
    std::vector<Scene*> scenes;     // in the order loaded; the first is for persistent objects
    Scene* inertScene;
    Ref<Scene> active;
    HookList frames, lateFrames, physicsSteps;
    std::vector<Ref<Component>> starts;
    std::vector<Ref<Referable>> doomed;
    std::vector<SceneObject*> deadObjects;
    std::vector<Component*> deadComponents;
    std::vector<Scene*> deadScenes;
};

}  // namespace engine
