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

// A set of objects that are loaded and removed together. They are described in assets/Scenes/NAME.json.
class Scene final : public Referable {
public:
    static const TypeInfo& DescribedType();
    const TypeInfo& DynamicType() const override { return DescribedType(); }

    const std::string& Name() const { return name; }
    // The scene's number in assets/Scenes/BuildOrder.json; -1 if that file doesn't list the scene.
    int BuildIndex() const { return buildIndex; }
    std::span<SceneObject* const> Roots() const { return roots; }  // the objects without a parent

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

// The progress of a scene that Scenes::LoadSoon loads.
class SceneLoad {
public:
    struct State;
    // From 0 to 1. Stays at 0.9 until activation is allowed.
    float Progress() const;
    bool IsDone() const;  // stays false if an error has ended the loading
    // Activation makes the scene's objects and calls their hooks. AllowActivation(false) puts this off
    // until it is allowed again.
    void AllowActivation(bool allow);

private:
    friend class Scenes;
    std::shared_ptr<State> state;
};

class Scenes {
public:
    // Single first removes all scenes that are loaded, except for persistent objects. Additive keeps them.
    enum class Mode { Single, Additive };

    // Loads a scene before the call returns. Raises an error for an unknown scene.
    static Ref<Scene> Load(std::string_view name, Mode mode = Mode::Single);
    static Ref<Scene> Load(int buildIndex, Mode mode = Mode::Single);
    // Loads a scene during the next frames. Raises an error for an unknown scene.
    static SceneLoad LoadSoon(std::string_view name, Mode mode = Mode::Single);
    static SceneLoad LoadSoon(int buildIndex, Mode mode = Mode::Single);
    static bool Exists(std::string_view name);  // whether there is a file for the scene
    static Ref<Scene> CreateEmpty(std::string name);
    static void Unload(Scene& scene);  // destroys the scene's objects as well

    static Ref<Scene> Active();  // the scene to which new objects belong
    static void SetActive(Scene& scene);
    static Ref<Scene> Find(std::string_view name);
    static std::vector<Ref<Scene>> Loaded();  // without the scene that holds the persistent objects

    static void ContinueLoading();  // for the frame loop, which calls this in each frame

private:
    // Makes the scene and its objects from the data of its file.
    static Ref<Scene> Bring(std::string_view name, const Value& data, Mode mode);
};

// ---- These search all loaded scenes and the persistent objects.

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
// These find active objects only. A name that starts with "/" is a path from the top of a scene.
Ref<SceneObject> FindObject(std::string_view name);
Ref<SceneObject> FindWithTag(std::string_view tag);
std::vector<Ref<SceneObject>> FindAllWithTag(std::string_view tag);

}  // namespace engine
