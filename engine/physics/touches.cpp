#include "engine/physics/touches.h"

#include <algorithm>

#include "engine/physics/collider.h"
#include "engine/physics/physics.h"
#include "engine/physics/probe.h"
#include "engine/physics/rigid_body.h"
#include "engine/scene/scene_object.h"

// Each step finds all touches anew and compares them with those of the step before. The hooks are code of the
// game, and may switch off or destroy anything. Touches that end during a hook stay in the lists and are
// only marked as over, so a loop over the lists can go on.
namespace engine::physics {

namespace {

void TellComponents(SceneObject& object, bool isTrigger, Phase phase, const Contact& contact) {
    using Hooks = ComponentHooks;
    const std::vector<Component*> components(object.Components().begin(), object.Components().end());
    for (Component* component : components) {
        if (!component->IsActive()) continue;
        if (isTrigger) {
            const auto hook = phase == Phase::Enter  ? Hooks::TriggerEnter
                              : phase == Phase::Stay ? Hooks::TriggerStay
                                                     : Hooks::TriggerExit;
            hook(*component, contact.other);
        } else {
            const auto hook = phase == Phase::Enter  ? Hooks::ContactEnter
                              : phase == Phase::Stay ? Hooks::ContactStay
                                                     : Hooks::ContactExit;
            hook(*component, contact);
        }
    }
}

}  // namespace

void Touches::Update(Simulation& simulation) {
    found.clear();
    FindInTriggers(simulation);
    FindContacts(simulation);
    std::ranges::stable_sort(found, {}, &Touch::Key);
    const auto isSame = [](const Touch& a, const Touch& b) { return a.Key() == b.Key(); };
    // Two colliders can be found more than once, but count as one touch.
    found.erase(std::unique(found.begin(), found.end(), isSame), found.end());

    // Both lists are sorted, so one pass finds the touches that go on. The new entry replaces the old one,
    // and the old one is marked as over, so that TellEnd calls no hooks for it.
    auto next = found.begin();
    for (Touch& before : current) {
        while (next != found.end() && next->Key() < before.Key()) ++next;
        if (next == found.end() || next->Key() != before.Key() || before.isOver) continue;
        for (int side = 0; side < 2; ++side) next->sides[side].hasHeard = before.sides[side].hasHeard;
        before.isOver = true;
    }
    ending.swap(current);
    current.swap(found);
    for (Touch& touch : ending) TellEnd(touch);
    for (Touch& touch : current) Tell(touch);
    ending.clear();
}

void Touches::End(const Collider& collider) {
    for (std::vector<Touch>* list : {&current, &ending})
        for (Touch& touch : *list)
            if (touch.sides[0].collider == &collider || touch.sides[1].collider == &collider) TellEnd(touch);
}

void Touches::Tell(Touch& touch) {
    for (int side = 0; side < 2 && !touch.isOver; ++side) {
        const bool isNew = !touch.sides[side].hasHeard;
        touch.sides[side].hasHeard = true;
        TellSide(touch, side, isNew ? Phase::Enter : Phase::Stay);
    }
}

void Touches::TellEnd(Touch& touch) {
    if (std::exchange(touch.isOver, true)) return;
    for (int side = 0; side < 2; ++side)
        if (touch.sides[side].hasHeard) TellSide(touch, side, Phase::Exit);
}

// Calls the hooks of the components on the collider's object, and of those on the object of its RigidBody.
void Touches::TellSide(const Touch& touch, int side, Phase phase) {
    const Side& self = touch.sides[side];
    const Contact contact{*touch.sides[1 - side].collider, touch.point,
                          side == 0 ? touch.normal : -touch.normal};
    SceneObject& object = self.collider->Object();
    TellComponents(object, touch.isTrigger, phase, contact);
    if (self.carrier && &self.carrier->Object() != &object)
        TellComponents(self.carrier->Object(), touch.isTrigger, phase, contact);
}

void Touches::Add(const SimulatedCollider& a, const SimulatedCollider& b, bool isTrigger, Vec3 point,
                  Vec3 normal) {
    const auto side = [](const SimulatedCollider& solid) {
        return Side{&solid.collider, solid.collider.Id(), solid.body->carrier};
    };
    if (a.collider.Id() < b.collider.Id())
        found.push_back({{side(a), side(b)}, isTrigger, point, normal});
    else
        found.push_back({{side(b), side(a)}, isTrigger, point, -normal});
}

// Colliders of the same RigidBody don't notice each other. Neither do two colliders without a RigidBody, or
// else the ground would be inside every trigger that stands on it.
void Touches::FindInTriggers(Simulation& simulation) {
    for (SimulatedCollider* trigger : simulation.solids) {
        const bool hasForm = trigger->shape->isConvex();  // false for a mesh without points
        if (!trigger->isTrigger || !hasForm) continue;
        const auto& form = static_cast<const btConvexShape&>(*trigger->shape);
        const btTransform& at = trigger->body->rigid.getWorldTransform();
        btVector3 low, high;
        form.getAabb(at, low, high);
        EachNear(simulation.broadphase, low, high, simulation.meets[static_cast<std::size_t>(trigger->layer)],
                 [&](SimulatedCollider& solid, const btTransform& place) {
                     const bool canNotice = trigger->body->carrier != solid.body->carrier;
                     // Two triggers find each other. Only the older one adds the touch.
                     const bool isAddedByOther =
                         solid.isTrigger && solid.collider.Id() < trigger->collider.Id();
                     if (canNotice && !isAddedByOther && physics::IsTouching(form, at, solid, place))
                         Add(*trigger, solid, /*isTrigger=*/true, /*point=*/{}, /*normal=*/{});
                 });
    }
}

void Touches::FindContacts(Simulation& simulation) {
    const auto solidOf = [](const btCollisionObject* object, int part) -> const SimulatedCollider* {
        const Body& body = *static_cast<const Body*>(object->getUserPointer());
        if (!body.compound) return body.solids[0];
        return part < 0 ? nullptr : body.solids[static_cast<std::size_t>(part)];
    };
    for (int i = 0; i < simulation.dispatcher.getNumManifolds(); ++i) {
        const btPersistentManifold& manifold = *simulation.dispatcher.getManifoldByIndexInternal(i);
        if (manifold.getNumContacts() == 0) continue;
        const btManifoldPoint& point = manifold.getContactPoint(0);
        const SimulatedCollider* const a = solidOf(manifold.getBody0(), point.m_index0);
        const SimulatedCollider* const b = solidOf(manifold.getBody1(), point.m_index1);
        // The library foresees the contact of a fast body, but doesn't tell which part of the other body it
        // will hit. The contact is skipped until the part is known, after the next step.
        if (!a || !b) continue;
        Add(*a, *b, /*isTrigger=*/false, FromBullet(point.getPositionWorldOnB()),
            FromBullet(point.m_normalWorldOnB));
    }
}

}  // namespace engine::physics
