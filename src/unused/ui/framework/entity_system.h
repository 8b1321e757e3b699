#pragma once

#include <set>
#include <vector>

#include "engine/core/event.h"
#include "engine/scene/component.h"
#include "ui/framework/systems.h"

namespace PimLibs {

// Makes its object an entity: component systems work on it while it is switched on.
class InjectEntity : public engine::Component {
    DESCRIBED(engine::Component)
public:
    template <class T>
    engine::Ref<T> GetComponent() const {
        return Get<T>();
    }
    template <class T>
    engine::Ref<T> AddComponent() {
        return Object().Add<T>();
    }

    bool IsAlive = false;

private:
    void OnEnable() override { Switch(true); }
    void OnDisable() override { Switch(false); }
    void Switch(bool on);
};
using IEntity = InjectEntity;  // there is no other kind
using Entities = std::set<engine::Ref<IEntity>>;

struct ComponentGroup {
    engine::Ref<IEntity> gameObject;
    std::vector<engine::Ref<engine::Component>> components;
};

struct EntityChanged {
    engine::Ref<IEntity> entity;
    static inline engine::PerRun<engine::Event<const EntityChanged&>> Published;
};
struct EntitiesToSystem {
    Entities entities;
    static inline engine::PerRun<engine::Event<const EntitiesToSystem&>> Published;
};

class EntitySystem;

// Works on all entities that have certain components, once a frame:
//     class Burning : public ComponentSystem<Flame, Health> { void Update(IEntity&, Flame&, Health&)
//     override; };
template <class... Components>
class ComponentSystem;

template <>
class ComponentSystem<> {
public:
    virtual ~ComponentSystem() = default;
    void Setup(EntitySystem& entitySystem);  // joins it, and then:
    virtual void Setup();
    virtual bool IsReady() const { return true; }
    virtual void Process(int frame);

protected:
    virtual void OnAdd(const engine::Ref<IEntity>& entity) { entities.insert(entity); }
    virtual void OnRemove(const engine::Ref<IEntity>& entity) { entities.erase(entity); }
    virtual bool HasGroup(const IEntity& entity) const = 0;
    virtual void OnUpdate(IEntity& entity) = 0;

    Entities entities;
};

template <class First, class... Rest>
class ComponentSystem<First, Rest...> : public ComponentSystem<> {
protected:
    virtual void Update(IEntity& entity, First& first, Rest&... rest) = 0;

private:
    bool HasGroup(const IEntity& entity) const override {
        return entity.GetComponent<First>() && (entity.GetComponent<Rest>() && ...);
    }
    void OnUpdate(IEntity& entity) override {
        Update(entity, *entity.GetComponent<First>(), *entity.GetComponent<Rest>()...);
    }
};

// Tells the component systems once a frame which entities were switched on or off.
class EntitySystem : public SystemOf<EntitySystem> {
public:
    void Setup() override;
    template <class T>
    EntitySystem& Install() {
        ComponentSystem<>& system = *systems.emplace_back(std::make_unique<T>());
        system.Setup(*this);
        return *this;
    }

private:
    Entities entities;  // that have changed
    std::vector<std::unique_ptr<ComponentSystem<>>> systems;
};

}  // namespace PimLibs
