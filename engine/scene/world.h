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

// Everything that is loaded in this run: the scenes, and the components with a hook that runs every frame.
// Only the engine itself uses this class. The game uses SceneObject, Component and Scenes.
class World {
public:
    World();
    ~World();
    static World& Current();
    // Destroys all objects. This comes first when a run ends, so that their hooks can still use the whole
    // engine.
    static void EndRun();

    void RunSceneStarts();  // calls OnSceneStart of the components that still wait for it
    // These call OnFrame, OnLateFrame and OnPhysicsStep of all active components.
    void RunFrames();
    void RunLateFrames();
    void RunPhysicsSteps();
    // These call OnPause or OnFocus of all active components.
    void TellPause(bool paused);
    void TellFocus(bool focused);
    // Destroys the objects and components for which Destroy was called, and frees the memory of all that were
    // destroyed in this frame.
    void EndFrame();

    // DestroyLater destroys at the end of the frame, the others before the call returns.
    void DestroyLater(Referable& object) { doomed.push_back(&object); }
    void DestroyNow(SceneObject& object);
    void DestroyNow(Component& component);
    void DestroyAll(Scene& scene);  // destroys the objects of the scene, but not the scene itself

    // Finds the component to which an address in memory belongs, and sets `field` to its field there. Errors
    // about absent references name both.
    Component* OwnerOf(const void* address, const Field*& field) const;
    // The scene of inert objects, which are never active. No list of scenes contains it.
    Scene& InertScene() { return *inertScene; }
    // Whether objects in this scene can be active.
    bool IsLive(const Scene& scene) const { return &scene != inertScene; }

private:
    friend class Component;
    friend class SceneObject;
    friend class Scenes;
    friend Component* FindFirst(const TypeInfo&, bool);
    friend std::vector<Component*> FindAll(const TypeInfo&, bool);
    friend Ref<SceneObject> FindObject(std::string_view);
    friend std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view);

    // The components that have a certain hook, in the order in which their hooks run.
    struct HookList {
        std::vector<Component*> components;
        std::vector<Component*> added;  // since the last run, in any order
        void MergeAdded();
        template <class Call>
        void Run(const Call& call);
    };

    // Calls OnCreate, if that has not happened yet, and enables the component. Its object has to be active.
    void Begin(Component& component);
    // These call OnEnable and OnDisable, unless the component is already switched on or off.
    void Enable(Component& component);
    void Disable(Component& component);
    void End(Component& component);         // calls OnDisable and OnDestroy
    bool TellDestroy(SceneObject& object);  // calls the last hooks of the object and all below it
    void Forget(SceneObject& object);       // references to the object and all below it read as absent
    void Remove(SceneObject& object);       // takes the object out of the tree; EndFrame frees its memory
    // Destroys the root objects that `findRoots` lists, until it finds no more.
    template <class FindRoots>
    void DestroyAll(const FindRoots& findRoots);

    bool staysInert = false;        // no hooks are called for the components that are made now
    std::uint64_t treeVersion = 0;  // the latest version of any root object
    std::vector<Scene*> scenes;     // in the order loaded; the first is for persistent objects
    Scene* inertScene;
    Ref<Scene> active;  // the scene to which new objects belong
    HookList frames, lateFrames, physicsSteps;
    std::vector<Ref<Component>> starts;  // components that wait for their OnSceneStart
    std::vector<Ref<Referable>> doomed;  // objects and components that EndFrame destroys
    // These were destroyed, and EndFrame frees their memory.
    std::vector<SceneObject*> deadObjects;
    std::vector<Component*> deadComponents;
    std::vector<Scene*> deadScenes;
};

}  // namespace engine
