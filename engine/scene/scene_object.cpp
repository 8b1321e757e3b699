#include "engine/scene/scene_object.h"

#include <algorithm>
#include <unordered_map>

#include "engine/core/contain.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"

namespace engine {

namespace {
// A scale of 0 gives 0, where a division would give infinity.
Vec3 Divided(Vec3 v, Vec3 by) {
    return {by.x == 0 ? 0 : v.x / by.x, by.y == 0 ? 0 : v.y / by.y, by.z == 0 ? 0 : v.z / by.z};
}
}  // namespace

// Without DESCRIBE, data and scripts can't create objects of this type or use its members by name.
const TypeInfo& SceneObject::DescribedType() {
    static const TypeInfo type = [] {
        TypeInfo info;
        info.name = info.qualified = "SceneObject";
        info.base = &Referable::DescribedType();
        info.size = sizeof(SceneObject);
        return info;
    }();
    return type;
}

Ref<SceneObject> SceneObject::Create(std::string name, SceneObject* parent) {
    auto* object = new SceneObject(std::move(name));
    if (parent) {
        object->parent = parent;
        object->layer = parent->layer;
    } else {
        object->scene = Scenes::Active().Get();
    }
    object->Siblings().push_back(object);
    object->UpdateActive();
    return object;
}

Ref<SceneObject> SceneObject::CreateInert(std::string name) {
    auto* object = new SceneObject(std::move(name));
    object->scene = &World::Current().InertScene();
    object->Siblings().push_back(object);
    return object;
}

SceneObject::~SceneObject() {
    for (SceneObject* child : children) delete child;
    for (Component* component : components) delete component;
}

void SceneObject::Destroy() {
    if (!std::exchange(doomed, true)) World::Current().DestroyLater(*this);
}
void SceneObject::DestroyNow() { World::Current().DestroyNow(*this); }

void SceneObject::SetName(std::string next) { name = std::move(next); }

void SceneObject::SetLayer(int next) {
    if (next < 0 || next > 31) throw Error("a layer is a number from 0 to 31, not " + std::to_string(next));
    layer = next;
}
void SceneObject::SetLayerOfAll(int next) {
    SetLayer(next);
    for (SceneObject* child : children) child->SetLayerOfAll(next);
}

std::string SceneObject::Path() const { return parent ? parent->Path() + "/" + name : name; }

// ---- Active or not

void SceneObject::SetActive(bool active) {
    activeSelf = active;
    UpdateActive();
}

void SceneObject::UpdateActive() {
    // A root object can be active in any scene but the one of inert objects.
    const bool active =
        activeSelf && !leaving && (parent ? parent->activeInTree : scene && World::Current().IsLive(*scene));
    if (active && !activeInTree) {
        MarkActive();
        BeginComponents();
    } else if (!active && activeInTree) {
        Deactivate();
    }
}

// Marks the whole tree as active before any hook runs, so that the first hook already finds all objects.
void SceneObject::MarkActive() {
    if (!activeSelf || leaving) return;
    activeInTree = true;
    for (SceneObject* child : children) child->MarkActive();
}

// A hook may switch the object off again, add and remove components, or move children. So the loops run over
// copies of the lists, and `activeInTree` is checked anew each time.
void SceneObject::BeginComponents() {
    if (!activeInTree) return;
    for (Component* component : std::vector(components))
        if (activeInTree) World::Current().Begin(*component);
    for (SceneObject* child : std::vector(children)) child->BeginComponents();
}

void SceneObject::Deactivate() {
    DeactivateAlone();
    for (SceneObject* child : std::vector(children)) child->UpdateActive();
}

void SceneObject::DeactivateAlone() {
    activeInTree = false;
    ++timesOff;
    for (Component* component : std::vector(components)) {
        if (activeInTree) break;  // a hook has switched the object on again
        component->StopAllRoutines();
        World::Current().Disable(*component);
    }
}

// ---- The tree

std::vector<SceneObject*>& SceneObject::Siblings() const {
    if (!parent && !scene) throw Error(name + " has been removed from the tree");
    return parent ? parent->children : scene->roots;
}

void SceneObject::Detach() {
    std::erase(Siblings(), this);
    parent = nullptr;
    scene = nullptr;
}

SceneObject& SceneObject::Root() { return parent ? parent->Root() : *this; }
Scene* SceneObject::InScene() const { return parent ? parent->InScene() : scene; }

SceneObject& SceneObject::Child(int index) const {
    if (index < 0 || index >= ChildCount())
        throw Error(Path() + " has no child " + std::to_string(index) + ", only " +
                    std::to_string(ChildCount()));
    return *children[static_cast<std::size_t>(index)];
}

int SceneObject::PlaceAmongSiblings() const {
    const auto& siblings = Siblings();
    return static_cast<int>(std::ranges::find(siblings, this) - siblings.begin());
}

void SceneObject::SetPlaceAmongSiblings(int index) {
    auto& siblings = Siblings();
    std::erase(siblings, this);
    siblings.insert(siblings.begin() + std::clamp(index, 0, static_cast<int>(siblings.size())), this);
    TreeChanged();
}

void SceneObject::TreeChanged() {
    std::uint64_t& latest = World::Current().treeVersion;
    ++latest;
    Root().treeVersion = latest;
}

bool SceneObject::IsBelow(const SceneObject& other) const {
    for (const SceneObject* object = this; object; object = object->parent)
        if (object == &other) return true;
    return false;
}

void SceneObject::SetParent(SceneObject* next, Keep keep) {
    if (next == parent) return;
    if (leaving) throw Error(Path() + " is being destroyed and can't go elsewhere");
    if (next && next->IsAbsent())
        throw Error(Path() + " can't go below " + next->name + ", which is destroyed");
    if (next && next->IsBelow(*this)) throw Error(Path() + " can't go below itself");
    const Placement before = WorldPlacement();
    Scene* const formerScene = InScene();
    const bool wasInScene = formerScene && World::Current().IsLive(*formerScene);  // not an inert object
    TreeChanged();                                                                 // in the old hierarchy
    std::erase(Siblings(), this);
    parent = next;
    if (next)
        scene = nullptr;
    else  // an object that was inert comes into the active scene
        scene = wasInScene ? formerScene : Scenes::Active().Get();
    Siblings().push_back(this);
    TreeChanged();  // in the new hierarchy
    if (keep == Keep::World) {
        const Vec3 above = parent ? parent->Scale() : Vec3::One();
        local.scale = Divided(before.scale, above);
        SetPlace(before.position, before.turn);
    }
    Moved();
    UpdateActive();
}

void SceneObject::Persist() {
    SceneObject& root = Root();
    Scene* const persistent = World::Current().scenes.front();
    if (root.scene == persistent) return;
    std::erase(root.Siblings(), &root);
    root.scene = persistent;
    persistent->roots.push_back(&root);
}

Ref<SceneObject> SceneObject::Find(std::string_view path) const {
    const SceneObject* object = this;
    while (!path.empty() && object) {
        const std::string_view step = path.substr(0, path.find('/'));
        path.remove_prefix(std::min(step.size() + 1, path.size()));
        if (step.empty() || step == ".") continue;
        if (step == "..") {
            object = object->parent;
            continue;
        }
        const auto child = std::ranges::find(object->children, step, &SceneObject::name);
        object = child == object->children.end() ? nullptr : *child;
    }
    return const_cast<SceneObject*>(object);
}

// ---- Components

Component& SceneObject::Add(const TypeInfo& type) {
    if (!type.create || !type.IsA(Component::DescribedType()))
        throw Error(type.name + " can't be added to an object");
    auto* component = static_cast<Component*>(type.create());
    component->object = this;
    components.push_back(component);
    if (activeInTree) World::Current().Begin(*component);
    return *component;
}

Component* SceneObject::Get(const TypeInfo& type) const {
    for (Component* component : components)
        if (component->IsA(type)) return component;
    return nullptr;
}

Component* SceneObject::GetBelow(const TypeInfo& type, bool withInactive) const {
    if (!withInactive && !activeInTree) return nullptr;
    if (Component* found = Get(type)) return found;
    for (const SceneObject* child : children)
        if (Component* found = child->GetBelow(type, withInactive)) return found;
    return nullptr;
}

Component* SceneObject::GetAbove(const TypeInfo& type) const {
    for (const SceneObject* object = this; object; object = object->parent)
        if (Component* found = object->Get(type)) return found;
    return nullptr;
}

void SceneObject::Call(std::string_view operation, std::initializer_list<Value> arguments) {
    // The loop runs over a copy, because an operation may add or remove components.
    for (Component* component : std::vector<Component*>(components))
        if (component->DynamicType().FindOperation(operation)) component->Call(operation, arguments);
}

// ---- Placement

// World placements are computed only when somebody asks for them. All objects below a stale one are stale as
// well, so moving a stale object again doesn't have to mark them.
const SceneObject::Placement& SceneObject::WorldPlacement() const {
    if (!stale) return world;
    if (parent) {
        const Placement& above = parent->WorldPlacement();
        world.position = above.position + above.turn * (above.scale * local.position);
        world.turn = above.turn * local.turn;
        world.scale = above.scale * local.scale;
    } else {
        world = local;
    }
    stale = false;
    return world;
}

void SceneObject::Moved() {
    if (stale) return;
    stale = true;
    ++placementVersion;
    for (SceneObject* child : children) child->Moved();
}

void SceneObject::SetLocalPosition(Vec3 position) {
    local.position = position;
    Moved();
}
void SceneObject::SetLocalTurn(const Rotation& turn) {
    local.turn = turn;
    Moved();
}
void SceneObject::SetLocalScale(Vec3 scale) {
    local.scale = scale;
    Moved();
}
void SceneObject::SetPosition(Vec3 position) {
    SetLocalPosition(parent ? parent->ToLocal(position) : position);
}
void SceneObject::SetTurn(const Rotation& turn) {
    SetLocalTurn(parent ? (parent->Turn().Inverse() * turn).Normalized() : turn);
}
void SceneObject::SetPlace(Vec3 position, const Rotation& turn) {
    SetPosition(position);
    SetTurn(turn);
}

void SceneObject::LookAt(Vec3 point, Vec3 up) { SetTurn(Rotation::Look(point - Position(), up)); }

Vec3 SceneObject::ToWorld(Vec3 point) const {
    const Placement& place = WorldPlacement();
    return place.position + place.turn * (place.scale * point);
}

Vec3 SceneObject::ToLocal(Vec3 point) const {
    const Placement& place = WorldPlacement();
    const Vec3 turned = place.turn.Inverse() * (point - place.position);
    return Divided(turned, place.scale);
}

// ---- Copies

namespace {

using Copies = std::unordered_map<const Referable*, Referable*>;  // by original

// Gives the new target of a copied reference to `object`: the copy of this object if it was copied as well,
// or else the same object.
Referable* CopyOf(Referable* object, void* copies) {
    const auto& copyOfOriginal = *static_cast<const Copies*>(copies);
    const auto copy = copyOfOriginal.find(object);
    return copy == copyOfOriginal.end() ? object : copy->second;
}

}  // namespace

struct SceneObject::Cloning {
    Copies copies;
    std::vector<std::pair<Component*, const Component*>> components;  // each copy with its original

    // Copies the tree without its components' fields. CopyAllFields comes after this, when every part to
    // which a field can refer has its copy.
    SceneObject* Copy(const SceneObject& from) {
        auto* to = new SceneObject(from.name);
        copies.emplace(&from, to);
        to->tag = from.tag;
        to->layer = from.layer;
        to->activeSelf = from.activeSelf;
        to->local = from.local;
        to->original = from.original;
        to->components.reserve(from.components.size());
        for (const Component* component : from.components) {
            auto* copy = static_cast<Component*>(component->DynamicType().create());
            copy->object = to;
            copy->enabled = component->enabled;
            to->components.push_back(copy);
            copies.emplace(component, copy);
            components.emplace_back(copy, component);
        }
        to->children.reserve(from.children.size());
        for (const SceneObject* child : from.children) {
            SceneObject* copy = Copy(*child);
            copy->parent = to;
            to->children.push_back(copy);
        }
        return to;
    }

    void CopyAllFields() {
        for (const auto& [copy, component] : components) {
            const TypeInfo& type = component->DynamicType();
            CopyFields(copy, component, type);
            detail::RedirectFields(copy, type, CopyOf, &copies);  // calls CopyOf for each reference
        }
    }
};

Ref<SceneObject> SceneObject::CloneInto(const SceneObject& original, SceneObject* parent,
                                        const Placement& place) {
    Cloning cloning;
    SceneObject* copy = cloning.Copy(original);
    cloning.CopyAllFields();
    copy->local = place;
    copy->parent = parent;
    if (!parent) copy->scene = Scenes::Active().Get();
    copy->Siblings().push_back(copy);
    const Ref<SceneObject> result = copy;
    copy->UpdateActive();
    return result;
}

Ref<SceneObject> SceneObject::Clone(SceneObject& original, SceneObject* parent) {
    return CloneInto(original, parent, original.local);
}

Ref<SceneObject> SceneObject::Clone(SceneObject& original, Vec3 position, const Rotation& turn,
                                    SceneObject* parent) {
    Placement place = original.local;
    place.position = parent ? parent->ToLocal(position) : position;
    place.turn = parent ? (parent->Turn().Inverse() * turn).Normalized() : turn;
    return CloneInto(original, parent, place);
}

}  // namespace engine
