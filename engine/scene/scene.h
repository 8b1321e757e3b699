#pragma once

#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/referable.h"

namespace engine {

class Component;
class SceneObject;
class TypeInfo;
class Value;

// A set of objects that come and go together. Its content is the file assets/Scenes/NAME.json.
class Scene final : public Referable {
public:
    static const TypeInfo& DescribedType();
    const TypeInfo& DynamicType() const override { return DescribedType(); }

    const std::string& Name() const { return name; }
    int BuildIndex() const { return buildIndex; }  // -1 for one that is in no build list
    std::span<SceneObject* const> Roots() const { return roots; }

private:
    friend class SceneObject;
    friend class Scenes;
    friend class World;

    Scene(std::string name, int buildIndex) : name(std::move(name)), buildIndex(buildIndex) {}
    ~Scene() override = default;

    std::string name;
    int buildIndex;
    std::vector<SceneObject*> roots;
};

// A scene on its way in.
class SceneLoad {
public:
    struct State;
    float Progress() const;  // stands at 0.9 while the activation is held back
    bool IsDone() const;
    void AllowActivation(bool allow);

private:
    friend class Scenes;
    std::shared_ptr<State> state;
};

class Scenes {
public:
    enum class Mode { Single, Additive };

    // At once. Single removes everything that is not persistent. Raises an error for an unknown scene.
    static Ref<Scene> Load(std::string_view name, Mode mode = Mode::Single);
    static Ref<Scene> Load(int buildIndex, Mode mode = Mode::Single);
    // Over the next frames. Raises an error for an unknown scene, too.
    static SceneLoad LoadSoon(std::string_view name, Mode mode = Mode::Single);
    static SceneLoad LoadSoon(int buildIndex, Mode mode = Mode::Single);
    static bool Exists(std::string_view name);  // it can be loaded
    static Ref<Scene> CreateEmpty(std::string name);
    static void Unload(Scene& scene);

    static Ref<Scene> Active();  // where new objects land
    static void SetActive(Scene& scene);
    static Ref<Scene> Find(std::string_view name);
    static std::vector<Ref<Scene>> Loaded();  // without the one for persistent objects

    // Driven by the frame loop.
    static void ContinueLoading();

private:
    static Ref<Scene> Bring(std::string_view name, const Value& data, Mode mode);
};

// ---- Look-ups over everything that is loaded, persistent objects included.

Component* FindFirst(const TypeInfo& type, bool withInactive = false);
template <class T>
Ref<T> FindFirst(bool withInactive = false) {
    return static_cast<T*>(FindFirst(T::DescribedType(), withInactive));
}
std::vector<Component*> FindAll(const TypeInfo& type, bool withInactive = false);
template <class T>
std::vector<Ref<T>> FindAll(bool withInactive = false) {
    std::vector<Ref<T>> all;
    for (Component* component : FindAll(T::DescribedType(), withInactive))
        all.push_back(static_cast<T*>(component));
    return all;
}
// Active objects only. A name that starts with "/" is a path from a scene's root.
Ref<SceneObject> FindObject(std::string_view name);
Ref<SceneObject> FindWithTag(std::string_view tag);
std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag);

}  // namespace engine
