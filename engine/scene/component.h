#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/core/describe.h"
#include "engine/core/routine.h"
#include "engine/math/rotation.h"

namespace engine {

class Collider;
class SceneObject;
struct Contact;

// A part of a scene object: everything in the game is one. Override the hooks that you need; only those are
// called.
class Component : public Referable {
    DESCRIBED(Referable)
public:
    SceneObject& Object() const { return *object; }
    const std::string& Name() const;
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Rotation Turn() const;
    void SetTurn(const Rotation& turn);

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    // Enabled, on an object that is active with all its ancestors.
    bool IsActive() const;

    // By "/" path below this object: "" or "." is the object itself, ".." its parent. Absent when missing.
    Ref<SceneObject> Find(std::string_view path) const;
    template <class T>
    Ref<T> Find(std::string_view path) const;
    // On the same object; the first in its order.
    template <class T>
    Ref<T> Get() const;

    RoutineHandle StartRoutine(Routine<> routine);
    void StopAllRoutines();

    // Calls an operation by its described name.
    Value Call(std::string_view operation, std::initializer_list<Value> arguments = {});

    void Destroy();  // this component alone, at the end of the frame
    void DestroyNow();

protected:
    Component() = default;
    ~Component() override = default;

    virtual void OnCreate() {}      // once, when the object is first active
    virtual void OnEnable() {}      // each time it becomes active
    virtual void OnSceneStart() {}  // once, before its first physics step or frame
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}    // after all frames
    virtual void OnPhysicsStep() {}  // Time::PhysicsStep() scaled seconds apart
    virtual void OnDisable() {}
    virtual void OnDestroy() {}  // only if it was created

    virtual void OnPause(bool paused) { (void)paused; }
    virtual void OnFocus(bool focused) { (void)focused; }

    virtual void OnTriggerEnter(Collider& other) { (void)other; }
    virtual void OnTriggerStay(Collider& other) { (void)other; }
    virtual void OnTriggerExit(Collider& other) { (void)other; }
    virtual void OnContactEnter(const Contact& contact) { (void)contact; }
    virtual void OnContactStay(const Contact& contact) { (void)contact; }
    virtual void OnContactExit(const Contact& contact) { (void)contact; }

private:
    friend class SceneObject;
    friend class World;
    friend struct ComponentHooks;

    SceneObject* object = nullptr;
    bool enabled = true;
    bool created = false, running = false, started = false, doomed = false, leaving = false;
    bool hasRoutines = false;
};

// How the engine's modules, such as physics, call hooks. An error inside is logged, and the module goes on.
struct ComponentHooks {
    static void TriggerEnter(Component& component, Collider& other);
    static void TriggerStay(Component& component, Collider& other);
    static void TriggerExit(Component& component, Collider& other);
    static void ContactEnter(Component& component, const Contact& contact);
    static void ContactStay(Component& component, const Contact& contact);
    static void ContactExit(Component& component, const Contact& contact);
};

}  // namespace engine

#include "engine/scene/scene_object.h"  // IWYU pragma: export
