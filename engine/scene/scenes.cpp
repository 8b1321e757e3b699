#include <algorithm>

#include "engine/core/contain.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/data/resources.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"

namespace engine {

struct SceneLoad::State {
    std::string name;
    Scenes::Mode mode;
    Value data;  // the content of the scene's file
    float progress = 0;
    bool mayActivate = true, done = false;
};

namespace {

constexpr float kReadyToActivate = 0.9f;  // the progress at which a scene waits until it may be activated

PerRun<std::vector<std::shared_ptr<SceneLoad::State>>> beingLoaded;

// The build indices of scenes, by which they can be loaded instead of by name.
struct BuildOrder {
    const Value names = Value::ParseJson(Resources::Text("Scenes/BuildOrder").value_or("{}"));
};
PerRun<BuildOrder> buildOrder;

std::string NameOf(int buildIndex) {
    for (const auto& [name, index] : buildOrder->names.AsObject())
        if (index.AsInteger() == buildIndex) return name;
    throw Error("there is no scene with the number " + std::to_string(buildIndex));
}

int IndexOf(std::string_view name) {
    const Value* index = buildOrder->names.Find(name);
    return index ? static_cast<int>(index->AsInteger()) : -1;
}

Value ReadScene(std::string_view name) {
    const auto text = Resources::Text("Scenes/" + std::string(name));
    if (!text) throw Error("there is no scene \"" + std::string(name) + "\"");
    try {
        Value data = Value::ParseJson(*text);
        for (const auto& [key, value] : data.AsObject())
            if (key != "children")
                throw Error("a scene has only \"children\" at its top, not \"" + key + "\"");
        return data;
    } catch (const Error& error) {
        throw Error("Scenes/" + std::string(name) + ": " + error.what());
    }
}

}  // namespace

// Without DESCRIBE, data and scripts can't create objects of this type or use its members by name.
const TypeInfo& Scene::DescribedType() {
    static const TypeInfo type = [] {
        TypeInfo info;
        info.name = info.qualified = "Scene";
        info.base = &Referable::DescribedType();
        info.size = sizeof(Scene);
        return info;
    }();
    return type;
}

bool Scenes::Exists(std::string_view name) {
    return Resources::Text("Scenes/" + std::string(name)).has_value();
}

Ref<Scene> Scenes::CreateEmpty(std::string name) {
    auto* scene = new Scene(std::move(name), /*buildIndex=*/-1);
    scene->buildIndex = IndexOf(scene->name);  // only now, because `name` has been moved into the scene
    World::Current().scenes.push_back(scene);
    return scene;
}

// The objects are made below an inert object, where no hook runs. They become active together when the scene
// is complete, so that each of them finds all others.
Ref<Scene> Scenes::Bring(std::string_view name, const Value& data, Mode mode) {
    World& world = World::Current();
    if (mode == Mode::Single)  // the first scene stays, as it holds the persistent objects
        for (Scene* scene : std::vector<Scene*>(world.scenes.begin() + 1, world.scenes.end())) Unload(*scene);
    const Ref<Scene> scene = CreateEmpty(std::string(name));
    if (mode == Mode::Single || !world.active) {
        world.active = scene;
        Clock::Current().sceneLoadedAt = Clock::Current().now;
    }
    const Ref<SceneObject> holder = SceneObject::CreateInert(std::string(name));
    ReadTree(*holder, data, "Scenes/" + std::string(name));
    const std::vector<SceneObject*> roots(holder->children);
    // SetParent would activate each root at once, before the others are in the scene.
    for (SceneObject* root : roots) {
        root->parent = nullptr;
        root->scene = scene.Get();
        scene->roots.push_back(root);
    }
    holder->children.clear();
    holder->DestroyNow();
    for (SceneObject* root : roots) root->MarkActive();
    for (SceneObject* root : roots) root->BeginComponents();
    return scene;
}

Ref<Scene> Scenes::Load(std::string_view name, Mode mode) { return Bring(name, ReadScene(name), mode); }
Ref<Scene> Scenes::Load(int buildIndex, Mode mode) { return Load(NameOf(buildIndex), mode); }

SceneLoad Scenes::LoadSoon(std::string_view name, Mode mode) {
    SceneLoad load;
    load.state = std::make_shared<SceneLoad::State>();
    load.state->name = name;
    load.state->mode = mode;
    load.state->data = ReadScene(name);
    beingLoaded->push_back(load.state);
    return load;
}
SceneLoad Scenes::LoadSoon(int buildIndex, Mode mode) { return LoadSoon(NameOf(buildIndex), mode); }

void Scenes::ContinueLoading() {
    for (const auto& state : std::vector(*beingLoaded)) {  // a copy, as hooks may load more scenes
        // LoadSoon has already read the file, so the first frame only sets the progress.
        if (state->progress < kReadyToActivate) {
            state->progress = kReadyToActivate;
        } else if (state->mayActivate) {
            state->progress = 1;
            state->done = Contain(/*where=*/nullptr, [&] { Bring(state->name, state->data, state->mode); });
        }
    }
    std::erase_if(*beingLoaded, [](const auto& state) { return state->progress == 1; });
}

float SceneLoad::Progress() const { return state ? state->progress : 0; }
bool SceneLoad::IsDone() const { return state && state->done; }
void SceneLoad::AllowActivation(bool allow) {
    if (state) state->mayActivate = allow;
}

void Scenes::Unload(Scene& scene) {
    World& world = World::Current();
    world.DestroyAll(scene);
    if (scene.IsAbsent()) return;  // a destroy hook of one of its objects has already unloaded the scene
    std::erase(world.scenes, &scene);
    scene.BecomeAbsent();
    world.deadScenes.push_back(&scene);
}

Ref<Scene> Scenes::Active() {
    Ref<Scene>& active = World::Current().active;
    if (!active) {
        const auto loaded = Loaded();
        active = loaded.empty() ? CreateEmpty("Empty") : loaded.front();
    }
    return active;
}
void Scenes::SetActive(Scene& scene) { World::Current().active = scene; }

Ref<Scene> Scenes::Find(std::string_view name) {
    for (const Ref<Scene>& scene : Loaded())
        if (scene->name == name) return scene;
    return {};
}

std::vector<Ref<Scene>> Scenes::Loaded() {
    const auto& scenes = World::Current().scenes;
    return {scenes.begin() + 1, scenes.end()};  // the first scene holds the persistent objects
}

}  // namespace engine
