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

// A part of a scene object that gives it looks or behaviour, such as a light, a collider or a gun. Override
// the hooks that you need: the protected operations that begin with "On".
class Component : public Referable {
    DESCRIBED(Referable)
public:
    SceneObject& Object() const { return *object; }
    const std::string& Name() const;
    // The place and the rotation of the object in the world.
    Vec3 Position() const;
    void SetPosition(Vec3 position);
    Rotation Turn() const;
    void SetTurn(const Rotation& turn);

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool enabled);
    // Whether the component is enabled, and its object and all ancestors are active.
    bool IsActive() const;

    // Finds an object by its path from this one, such as "Head/Bulb". "" and "." are this object, ".." is its
    // parent. The result is absent if there is no such object.
    Ref<SceneObject> Find(std::string_view path) const;
    template <class T>
    Ref<T> Find(std::string_view path) const;
    // The first component of this type on the same object.
    template <class T>
    Ref<T> Get() const;

    // Starts a function that can wait (engine/core/routine.h). The routine ends early when the object is
    // switched off or the component is destroyed.
    RoutineHandle StartRoutine(Routine<> routine);
    void StopAllRoutines();

    // Calls an operation by its name. The DESCRIBE list of the component's type has to contain it.
    Value Call(std::string_view operation, std::initializer_list<Value> arguments = {});

    void Destroy();     // destroys only this component, not its object, at the end of the frame
    void DestroyNow();  // does the same before the call returns

protected:
    Component() = default;
    ~Component() override = default;

    virtual void OnCreate() {}      // once, when the object is active for the first time
    virtual void OnEnable() {}      // each time the component becomes active
    virtual void OnSceneStart() {}  // once, before the component's first physics step or frame
    virtual void OnFrame() {}
    virtual void OnLateFrame() {}    // after OnFrame of all components
    virtual void OnPhysicsStep() {}  // every Time::PhysicsStep() seconds of game time
    virtual void OnDisable() {}      // each time the component stops being active
    virtual void OnDestroy() {}      // only if OnCreate was called

    // OnPause is called when the game goes to the background or comes back, and OnFocus when the game's
    // window gets or loses the keyboard.
    virtual void OnPause(bool paused) { (void)paused; }
    virtual void OnFocus(bool focused) { (void)focused; }

    // A collider of this object, or of the RigidBody on it, overlaps `other`. At least one of the two
    // colliders is a trigger, which lets everything through.
    virtual void OnTriggerEnter(Collider& other) { (void)other; }
    virtual void OnTriggerStay(Collider& other) { (void)other; }
    virtual void OnTriggerExit(Collider& other) { (void)other; }
    // A collider of this object, or of the RigidBody on it, touches another one. Neither is a trigger.
    virtual void OnContactEnter(const Contact& contact) { (void)contact; }
    virtual void OnContactStay(const Contact& contact) { (void)contact; }
    virtual void OnContactExit(const Contact& contact) { (void)contact; }

private:
    friend class SceneObject;
    friend class World;
    friend struct ComponentHooks;

    SceneObject* object = nullptr;
    bool enabled = true;
    bool created = false;  // OnCreate was called
    bool running = false;  // OnEnable was called, and OnDisable not since then
    bool started = false;  // the time for OnSceneStart has come
    bool doomed = false;   // Destroy was called, so the component goes at the end of the frame
    bool leaving = false;  // the component is being destroyed
    bool hasRoutines = false;
};

// Other parts of the engine, such as physics, call a component's hooks through this class. An error in a hook
// is logged, and the caller goes on.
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
