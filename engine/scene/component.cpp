#include "engine/scene/component.h"

#include "engine/core/contain.h"
#include "engine/scene/scene_object.h"
#include "engine/scene/world.h"

namespace engine {

DESCRIBE(Component)

const std::string& Component::Name() const { return object->Name(); }
Vec3 Component::Position() const { return object->Position(); }
void Component::SetPosition(Vec3 position) { object->SetPosition(position); }
Rotation Component::Turn() const { return object->Turn(); }
void Component::SetTurn(const Rotation& turn) { object->SetTurn(turn); }

void Component::SetEnabled(bool enable) {
    const bool isChange = enable != enabled;
    enabled = enable;
    // If OnCreate wasn't called yet, World::Begin will look at `enabled` after it.
    if (!isChange || !created || !object->IsActive()) return;
    if (enable)
        World::Current().Enable(*this);
    else
        World::Current().Disable(*this);
}

bool Component::IsActive() const { return enabled && object->IsActive(); }

Ref<SceneObject> Component::Find(std::string_view path) const { return object->Find(path); }

RoutineHandle Component::StartRoutine(Routine<> routine) {
    if (IsAbsent()) throw Error("a routine can't start on a destroyed " + DynamicType().name);
    if (!object->IsActive()) throw Error("a routine can't start on the inactive object " + object->Path());
    hasRoutines = true;
    return Routines::Start(*this, std::move(routine));
}

void Component::StopAllRoutines() {
    if (std::exchange(hasRoutines, false)) Routines::StopAllOf(*this);
}

Value Component::Call(std::string_view operation, std::initializer_list<Value> arguments) {
    return CallOperation(this, DynamicType(), operation, {arguments.begin(), arguments.size()});
}

void Component::Destroy() {
    if (!std::exchange(doomed, true)) World::Current().DestroyLater(*this);
}
void Component::DestroyNow() { World::Current().DestroyNow(*this); }

void ComponentHooks::TriggerEnter(Component& component, Collider& other) {
    Contain(&component, [&] { component.OnTriggerEnter(other); });
}
void ComponentHooks::TriggerStay(Component& component, Collider& other) {
    Contain(&component, [&] { component.OnTriggerStay(other); });
}
void ComponentHooks::TriggerExit(Component& component, Collider& other) {
    Contain(&component, [&] { component.OnTriggerExit(other); });
}
void ComponentHooks::ContactEnter(Component& component, const Contact& contact) {
    Contain(&component, [&] { component.OnContactEnter(contact); });
}
void ComponentHooks::ContactStay(Component& component, const Contact& contact) {
    Contain(&component, [&] { component.OnContactStay(contact); });
}
void ComponentHooks::ContactExit(Component& component, const Contact& contact) {
    Contain(&component, [&] { component.OnContactExit(contact); });
}

}  // namespace engine
