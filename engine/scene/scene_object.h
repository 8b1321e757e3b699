#pragma once

#include <cstdint>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/referable.h"
#include "engine/math/matrix.h"
#include "engine/scene/component.h"

namespace engine {

class Scene;
class Template;

// An object in a scene. It has a place, components, which make it what it is, and other objects below it.
class SceneObject final : public Referable {
public:
    // Makes an object in the active scene, or below a parent.
    static Ref<SceneObject> Create(std::string name, SceneObject* parent = nullptr);
    // Makes an object that is in none of the loaded scenes. Neither this object nor any object below it is
    // ever active. Templates consist of such objects.
    static Ref<SceneObject> CreateInert(std::string name);
    // Copies an object and all objects below it. Only the described fields of components are copied. A field
    // that refers to a part of the original refers to the same part of the copy. The copy is in the active
    // scene or below `parent`, and has the original's local placement, unless a place in the world is given.
    static Ref<SceneObject> Clone(SceneObject& original, SceneObject* parent = nullptr);
    static Ref<SceneObject> Clone(SceneObject& original, Vec3 position, const Rotation& turn,
                                  SceneObject* parent = nullptr);

    static const TypeInfo& DescribedType();
    const TypeInfo& DynamicType() const override { return DescribedType(); }

    void Destroy();     // at the end of the frame; until then the object stays as it is
    void DestroyNow();  // before the call returns

    const std::string& Name() const { return name; }
    void SetName(std::string name);
    const std::string& Tag() const { return tag; }  // a word by which FindWithTag finds the object
    void SetTag(std::string tag) { this->tag = std::move(tag); }
    int Layer() const { return layer; }  // 0 to 31
    void SetLayer(int layer);
    void SetLayerOfAll(int layer);  // sets the layer of this object and of all objects below it
    std::string Path() const;       // the names from the root object down to this one, with "/" between them

    // An object is active if it was switched on itself, and all its ancestors were as well.
    void SetActive(bool active);
    bool IsActiveSelf() const { return activeSelf; }  // what SetActive has set
    bool IsActive() const { return activeInTree; }
    // How often the object has stopped being active. An Animator starts anew when this changes.
    std::uint32_t TimesOff() const { return timesOff; }

    // ---- The tree. Children stay in their order, on which screens and other data rely.
    SceneObject* Parent() const { return parent; }
    SceneObject& Root();
    std::span<SceneObject* const> Children() const { return children; }
    int ChildCount() const { return static_cast<int>(children.size()); }
    SceneObject& Child(int index) const;
    // Changes whenever an object of this hierarchy gets another parent or another place among its siblings.
    std::uint64_t TreeVersion() const { return parent ? parent->TreeVersion() : treeVersion; }
    int PlaceAmongSiblings() const;
    void SetPlaceAmongSiblings(int index);         // too high an index means the last place
    bool IsBelow(const SceneObject& other) const;  // also true for the object itself
    enum class Keep { World, Local };              // the placement that stays the same under the new parent
    void SetParent(SceneObject* parent, Keep keep = Keep::World);  // nullptr makes it a root object
    void Persist();          // keeps the object's whole hierarchy when another scene replaces this one
    Scene* InScene() const;  // the scene that contains the object

    Ref<SceneObject> Find(std::string_view path) const;  // like Component::Find

    // ---- Components
    template <class T>
    Ref<T> Add() {
        return static_cast<T*>(&Add(T::DescribedType()));
    }
    Component& Add(const TypeInfo& type);
    template <class T>
    Ref<T> Get() const {
        return static_cast<T*>(Get(T::DescribedType()));
    }
    template <class T>
    Ref<T> GetOrAdd() {
        if (Component* found = Get(T::DescribedType())) return static_cast<T*>(found);
        return Add<T>();
    }
    template <class T>
    Ref<T> Find(std::string_view path) const {
        const Ref<SceneObject> found = Find(path);
        return found ? found->Get<T>() : Ref<T>();
    }
    // These search this object and all below it, depth first, parents before children.
    template <class T>
    Ref<T> GetBelow(bool withInactive = false) const {
        return static_cast<T*>(GetBelow(T::DescribedType(), withInactive));
    }
    template <class T>
    std::vector<Ref<T>> GetAllBelow(bool withInactive = false) const {
        std::vector<Ref<T>> all;
        EachBelow(T::DescribedType(), withInactive,
                  [&](Component& component) { all.push_back(static_cast<T*>(&component)); });
        return all;
    }
    // Searches only this object.
    template <class T>
    std::vector<Ref<T>> GetAll() const {
        std::vector<Ref<T>> all;
        for (Component* component : components)
            if (component->IsA(T::DescribedType())) all.push_back(static_cast<T*>(component));
        return all;
    }
    // The component of this object, or else of its nearest ancestor that has one.
    template <class T>
    Ref<T> GetAbove() const {
        return static_cast<T*>(GetAbove(T::DescribedType()));
    }
    Component* Get(const TypeInfo& type) const;
    Component* GetBelow(const TypeInfo& type, bool withInactive) const;
    Component* GetAbove(const TypeInfo& type) const;
    std::span<Component* const> Components() const { return components; }

    // Calls the operation of this name on each component that has one.
    void Call(std::string_view operation, std::initializer_list<Value> arguments = {});
    template <class Argument>
    void Call(std::string_view operation, Argument argument) {
        Call(operation, {Value(argument)});
    }

    // ---- Placement in the world
    Vec3 Position() const { return WorldPlacement().position; }
    Rotation Turn() const { return WorldPlacement().turn; }
    Vec3 Scale() const { return WorldPlacement().scale; }  // the object's own times that of all ancestors
    void SetPosition(Vec3 position);
    void SetTurn(const Rotation& turn);
    void SetPlace(Vec3 position, const Rotation& turn);
    Vec3 Angles() const { return Turn().EulerAngles(); }
    void SetAngles(Vec3 degrees) { SetTurn(Rotation::Euler(degrees)); }

    // The placement relative to the parent.
    Vec3 LocalPosition() const { return local.position; }
    Rotation LocalTurn() const { return local.turn; }
    Vec3 LocalScale() const { return local.scale; }
    Vec3 LocalAngles() const { return local.turn.EulerAngles(); }
    void SetLocalPosition(Vec3 position);
    void SetLocalTurn(const Rotation& turn);
    void SetLocalScale(Vec3 scale);
    void SetLocalAngles(Vec3 degrees) { SetLocalTurn(Rotation::Euler(degrees)); }

    Vec3 Forward() const { return Turn().Forward(); }
    Vec3 Right() const { return Turn().Right(); }
    Vec3 Up() const { return Turn().Up(); }
    void LookAt(Vec3 point, Vec3 up = Vec3::Up());  // turns Forward() towards the point
    // These convert between the object's own space and the world. Directions are turned, but not scaled.
    Vec3 ToWorld(Vec3 localPoint) const;
    Vec3 ToLocal(Vec3 worldPoint) const;
    Vec3 DirectionToWorld(Vec3 localDirection) const { return Turn() * localDirection; }
    Vec3 DirectionToLocal(Vec3 worldDirection) const { return Turn().Inverse() * worldDirection; }
    Matrix ToWorldMatrix() const { return Matrix::Place(Position(), Turn(), Scale()); }
    // Changes when the object, or an ancestor, is moved. Several moves count as one until somebody reads the
    // world placement again.
    std::uint32_t PlacementVersion() const { return placementVersion; }

    // The template from which this object was cloned. Absent for objects made in code, and for objects below
    // the top of a clone, unless they come from a template of their own.
    const Ref<Template>& Original() const { return original; }

    // Calls `action` for each component of this type on the object and on all objects below it.
    template <class Action>
    void EachBelow(const TypeInfo& type, bool withInactive, const Action& action) const {
        if (!withInactive && !activeInTree) return;
        // The loops use indices, because `action` may add components and objects.
        for (std::size_t i = 0; i < components.size(); ++i)
            if (components[i]->IsA(type)) action(*components[i]);
        for (std::size_t i = 0; i < children.size(); ++i) children[i]->EachBelow(type, withInactive, action);
    }

private:
    friend class Component;
    friend class Scene;
    friend class Scenes;
    friend class Template;
    friend class World;

    struct Placement {
        Vec3 position;
        Rotation turn;
        Vec3 scale = Vec3::One();
    };

    explicit SceneObject(std::string name) : name(std::move(name)) {}
    ~SceneObject() override;

    struct Cloning;
    static Ref<SceneObject> CloneInto(const SceneObject& original, SceneObject* parent,
                                      const Placement& place);
    const Placement& WorldPlacement() const;
    void Moved();  // marks the world placement as outdated, for this object and all below it
    // An object is switched on in two steps: MarkActive sets `activeInTree` for the object and all below it,
    // and BeginComponents then calls the hooks.
    void MarkActive();
    void BeginComponents();
    void Deactivate();                            // switches off this object and all below it
    void DeactivateAlone();                       // only for this object
    void UpdateActive();                          // after a change that may switch the object on or off
    std::vector<SceneObject*>& Siblings() const;  // contains the object itself
    void TreeChanged();                           // gives the hierarchy a new TreeVersion
    void Detach();                                // takes the object away from its parent or scene

    std::string name, tag;
    int layer = 0;
    bool activeSelf = true, activeInTree = false;
    bool doomed = false;        // Destroy was called, so the object goes at the end of the frame
    bool leaving = false;       // the object is being destroyed
    mutable bool stale = true;  // `world` has to be computed anew
    std::uint32_t timesOff = 0;
    std::uint32_t placementVersion = 1;
    std::uint64_t treeVersion = 0;  // only kept up to date in a root object
    SceneObject* parent = nullptr;
    Scene* scene = nullptr;  // only set in a root object
    Placement local;
    mutable Placement world;
    std::vector<SceneObject*> children;
    std::vector<Component*> components;
    Ref<Template> original;
};

template <class T>
Ref<T> Component::Find(std::string_view path) const {
    return Object().Find<T>(path);
}
template <class T>
Ref<T> Component::Get() const {
    return Object().Get<T>();
}

}  // namespace engine
