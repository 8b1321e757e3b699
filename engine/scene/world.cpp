#include "engine/scene/world.h"

#include <algorithm>

#include "engine/core/contain.h"
#include "engine/scene/scene_object.h"

// Destroying has two steps. First the object's last hooks run, it leaves the tree, and all references to it
// read as absent. Its memory is freed at the end of the frame, when none of its operations can still be
// running.
namespace engine {

namespace {

PerRun<World> world;

int FrameOrder(const Component* component) { return component->DynamicType().frameOrder; }

// Among components with the same frame order, the older one runs first.
bool RunsBefore(const Component* a, const Component* b) {
    return std::pair(FrameOrder(a), a->Id()) < std::pair(FrameOrder(b), b->Id());
}

}  // namespace

World& World::Current() { return *world; }

World::World() : inertScene(new Scene("", /*buildIndex=*/-1)) {
    scenes.push_back(new Scene("Persistent", /*buildIndex=*/-1));
}

void World::EndRun() {
    if (!world.Exists()) return;
    world->DestroyAll([] {
        std::vector<SceneObject*> roots;  // the roots of the latest scene first, persistent objects last
        for (const Scene* scene : world->scenes)
            roots.insert(roots.begin(), scene->roots.begin(), scene->roots.end());
        return roots;
    });
    world->EndFrame();
}

World::~World() {
    for (SceneObject* root : std::vector<SceneObject*>(inertScene->roots)) DestroyNow(*root);
    EndFrame();
    for (Scene* scene : scenes) delete scene;
    delete inertScene;
}

// ---- Hooks that run every frame

void World::HookList::MergeAdded() {
    if (added.empty()) return;
    std::ranges::sort(added, RunsBefore);
    const auto middle = static_cast<std::ptrdiff_t>(components.size());
    components.insert(components.end(), added.begin(), added.end());
    // The list is in order already unless an added component has to run before an older one.
    if (middle > 0 && RunsBefore(components[middle], components[middle - 1]))
        std::inplace_merge(components.begin(), components.begin() + middle, components.end(), RunsBefore);
    added.clear();
}

template <class Call>
void World::HookList::Run(const Call& call) {
    MergeAdded();
    for (Component* component : components)
        if (component->running && component->started) Contain(component, [&] { call(*component); });
}

void World::RunFrames() {
    frames.Run([](Component& component) { component.OnFrame(); });
}
void World::RunLateFrames() {
    // Objects that were made during this frame are drawn at its end. They need their OnLateFrame before that,
    // and OnSceneStart has to come first.
    RunSceneStarts();
    lateFrames.Run([](Component& component) { component.OnLateFrame(); });
}
void World::RunPhysicsSteps() {
    physicsSteps.Run([](Component& component) { component.OnPhysicsStep(); });
}

void World::RunSceneStarts() {
    for (std::size_t i = 0; i < starts.size(); ++i) {  // `starts` grows when a hook makes more components
        Component* component = starts[i].Get();
        // A component that isn't running now comes into the list again when it is enabled.
        if (!component || !component->running || component->started) continue;
        component->started = true;
        if (component->DynamicType().hooks.sceneStart) Contain(component, [&] { component->OnSceneStart(); });
    }
    starts.clear();
}

void World::TellPause(bool paused) {
    for (Component* component : FindAll(Component::DescribedType()))
        if (!component->IsAbsent()) Contain(component, [&] { component->OnPause(paused); });
}
void World::TellFocus(bool focused) {
    for (Component* component : FindAll(Component::DescribedType()))
        if (!component->IsAbsent()) Contain(component, [&] { component->OnFocus(focused); });
}

// ---- The life of a component

void World::Begin(Component& component) {
    if (component.leaving || staysInert) return;
    if (!std::exchange(component.created, true)) {
        const Hooks& hooks = component.DynamicType().hooks;
        if (hooks.frame) frames.added.push_back(&component);
        if (hooks.lateFrame) lateFrames.added.push_back(&component);
        if (hooks.physicsStep) physicsSteps.added.push_back(&component);
        Contain(&component, [&] { component.OnCreate(); });
    }
    // OnCreate may have switched off the component or its object.
    if (component.enabled && component.object->activeInTree) Enable(component);
}

void World::Enable(Component& component) {
    if (component.leaving) return;
    if (std::exchange(component.running, true)) return;
    if (!component.started) starts.push_back(&component);
    Contain(&component, [&] { component.OnEnable(); });
}

void World::Disable(Component& component) {
    if (!std::exchange(component.running, false)) return;
    Contain(&component, [&] { component.OnDisable(); });
}

// ---- Destroying

void World::DestroyNow(SceneObject& object) {
    if (object.leaving) return;
    // A hook may put more objects below this one, so TellDestroy is repeated until it finds no hook to call.
    bool hasCalledHooks = true;
    while (hasCalledHooks) hasCalledHooks = TellDestroy(object);
    if (!object.IsAbsent()) Remove(object);  // absent if a hook has destroyed an ancestor as well
}

// Parents come before their children, so a hook can save a child by giving it another parent. The result is
// false if the hooks of all objects had already been called.
bool World::TellDestroy(SceneObject& object) {
    bool hasCalledHooks = !std::exchange(object.leaving, true);
    if (hasCalledHooks) {
        if (object.activeInTree) object.DeactivateAlone();
        for (Component* component : std::vector(object.components)) End(*component);
    }
    for (SceneObject* child : std::vector(object.children)) {
        if (child->parent != &object) continue;  // an earlier hook has saved the child
        if (child->activeInTree) child->DeactivateAlone();
        const bool isSaved = child->parent != &object;  // by a hook that ran just now
        if (!isSaved)
            hasCalledHooks |= TellDestroy(*child);
        else  // only the child itself was switched off, so the objects below it have to follow
            for (SceneObject* below : std::vector(child->children)) below->UpdateActive();
    }
    return hasCalledHooks;
}

void World::End(Component& component) {
    if (std::exchange(component.leaving, true)) return;
    Disable(component);
    if (component.created) Contain(&component, [&] { component.OnDestroy(); });
}

void World::Remove(SceneObject& object) {
    object.Detach();
    Forget(object);
    deadObjects.push_back(&object);
}

// A destroy hook may make new objects: if the hook uses a manager that is gone already, the manager is made
// again. So the loop goes on until `findRoots` finds no more objects. After some rounds, hooks of new objects
// are no longer called, because they could make more objects for ever.
template <class FindRoots>
void World::DestroyAll(const FindRoots& findRoots) {
    constexpr int kRoundsWithHooks = 10;
    int round = 0;
    for (std::vector<SceneObject*> roots = findRoots(); !roots.empty(); roots = findRoots()) {
        ++round;
        staysInert = round > kRoundsWithHooks;
        for (SceneObject* root : roots) {
            DestroyNow(*root);
            // If a destroy hook of this root has called DestroyAll, DestroyNow does nothing.
            if (!root->IsAbsent()) Remove(*root);
        }
    }
    staysInert = false;
}

void World::DestroyAll(Scene& scene) {
    DestroyAll([&] { return scene.roots; });
}

void World::Forget(SceneObject& object) {
    for (Component* component : object.components) {
        component->StopAllRoutines();
        component->BecomeAbsent();
    }
    object.BecomeAbsent();
    for (SceneObject* child : object.children) Forget(*child);
}

void World::DestroyNow(Component& component) {
    if (component.leaving) return;
    End(component);
    if (component.IsAbsent()) return;  // a hook of the component has destroyed its object
    component.StopAllRoutines();
    std::erase(component.object->components, &component);
    component.BecomeAbsent();
    deadComponents.push_back(&component);
}

void World::EndFrame() {
    for (std::size_t i = 0; i < doomed.size(); ++i) {  // `doomed` grows when a hook destroys more objects
        if (const auto object = doomed[i].As<SceneObject>())
            DestroyNow(*object);
        else if (const auto component = doomed[i].As<Component>())
            DestroyNow(*component);
    }
    doomed.clear();
    if (deadObjects.empty() && deadComponents.empty() && deadScenes.empty()) return;

    for (HookList* list : {&frames, &lateFrames, &physicsSteps}) {
        list->MergeAdded();
        std::erase_if(list->components, [](const Component* component) { return component->IsAbsent(); });
    }
    for (SceneObject* object : std::exchange(deadObjects, {})) delete object;
    for (Component* component : std::exchange(deadComponents, {})) delete component;
    for (Scene* scene : std::exchange(deadScenes, {})) delete scene;
}

// ---- Searching

Component* World::OwnerOf(const void* address, const Field*& found) const {
    found = nullptr;
    const auto search = [&](const auto& self, SceneObject& object) -> Component* {
        for (Component* component : object.components) {
            component->DynamicType().EachField([&](const Field& field) {
                if (!field.staticAddress && field.type->holds(field.In(component), address)) found = &field;
            });
            if (found) return component;
        }
        for (SceneObject* child : object.children)
            if (Component* owner = self(self, *child)) return owner;
        return nullptr;
    };
    for (const Scene* scene : scenes)
        for (SceneObject* root : scene->roots)
            if (Component* owner = search(search, *root)) return owner;
    return nullptr;
}

Component* FindFirst(const TypeInfo& type, bool withInactive) {
    for (const Scene* scene : World::Current().scenes)
        for (const SceneObject* root : scene->Roots())
            if (Component* found = root->GetBelow(type, withInactive)) return found;
    return nullptr;
}

std::vector<Component*> FindAll(const TypeInfo& type, bool withInactive) {
    std::vector<Component*> all;
    for (const Scene* scene : World::Current().scenes)
        for (const SceneObject* root : scene->Roots())
            root->EachBelow(type, withInactive, [&](Component& component) { all.push_back(&component); });
    return all;
}

namespace {

// The first active object that `fits`, parents before children.
template <class Fits>
SceneObject* SearchBelow(SceneObject& object, const Fits& fits) {
    if (!object.IsActive()) return nullptr;
    if (fits(object)) return &object;
    for (SceneObject* child : object.Children())
        if (SceneObject* found = SearchBelow(*child, fits)) return found;
    return nullptr;
}

}  // namespace

Ref<SceneObject> FindObject(std::string_view name) {
    const bool isPath = name.starts_with('/');
    if (isPath) name.remove_prefix(1);
    const std::string_view first = name.substr(0, name.find('/'));
    for (const Scene* scene : World::Current().scenes)
        for (SceneObject* root : scene->Roots()) {
            if (isPath) {
                if (root->Name() != first || !root->IsActive()) continue;
                const Ref<SceneObject> found = first.size() == name.size()
                                                   ? Ref<SceneObject>(root)
                                                   : root->Find(name.substr(first.size() + 1));
                if (found && found->IsActive()) return found;
            } else if (SceneObject* found =
                           SearchBelow(*root, [&](SceneObject& o) { return o.Name() == name; })) {
                return found;
            }
        }
    return {};
}

std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag) {
    std::vector<Ref<SceneObject>> all;
    const auto search = [&](const auto& self, SceneObject& object) -> void {
        if (!object.IsActive()) return;
        if (object.Tag() == tag) all.push_back(&object);
        for (SceneObject* child : object.Children()) self(self, *child);
    };
    for (const Scene* scene : World::Current().scenes)
        for (SceneObject* root : scene->Roots()) search(search, *root);
    return all;
}

Ref<SceneObject> FindWithTag(std::string_view tag) {
    const auto all = FindAllWithTag(tag);
    return all.empty() ? Ref<SceneObject>() : all.front();
}

}  // namespace engine
