/*
 * Brings switched entities to the component systems in one batch a frame. A switch raises
 * EntityChanged, EntitySystem collects the entities, and EntitiesToSystem lets each system update
 * its own set.
 */
#include "unused/ui/framework/entity_system.h"

#include "engine/core/time.h"
#include "engine/core/timer.h"

namespace PimLibs {

DESCRIBE(InjectEntity, IsAlive)

void InjectEntity::Switch(bool on) {
    IsAlive = on;
    EntityChanged::Published->Raise({this});
}

void EntitySystem::Setup() {
    // Being a set, this holds an entity once however often it is switched within a frame.
    EntityChanged::Published->Add([this](const EntityChanged& change) { entities.insert(change.entity); });
    engine::Timer::EveryFrame([this] {
        // The set is emptied before the event is raised, so changes made by its handlers wait for
        // the next batch.
        if (!entities.empty()) EntitiesToSystem::Published->Raise({std::exchange(entities, {})});
    });
}

void ComponentSystem<>::Setup(EntitySystem&) {
    EntitiesToSystem::Published->Add([this](const EntitiesToSystem& changed) {
        for (const engine::Ref<IEntity>& entity : changed.entities) {
            const bool belongs = entity && entity->IsAlive && HasGroup(*entity);
            // Acts only when membership differs, so repeated news of an entity adds or removes
            // nothing twice.
            if (belongs != entities.contains(entity)) belongs ? OnAdd(entity) : OnRemove(entity);
        }
    });
    Setup();
}

void ComponentSystem<>::Setup() {
    engine::Timer::EveryFrame([this] { Process(static_cast<int>(engine::Time::Frame())); });
}

void ComponentSystem<>::Process(int) {
    for (const engine::Ref<IEntity>& entity : entities)
        if (entity && HasGroup(*entity)) OnUpdate(*entity);  // what it lost meanwhile is noticed later
}

}  // namespace PimLibs
