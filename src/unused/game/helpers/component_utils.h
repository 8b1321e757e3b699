#pragma once

#include <algorithm>
#include <span>
#include <vector>

#include "engine/core/log.h"
#include "engine/scene/scene.h"
#include "engine/scene/scene_object.h"
#include "game/helpers/c_debug.h"

// Helpers of the in-house library that work on components and elements of any type.
namespace VAzaveziru::Utils {

template <class T>
std::vector<T> AppendArray(std::vector<T> array, T element) {
    array.push_back(std::move(element));
    return array;
}

// As many elements, and each of the first array has an equal one in the second. Repeated ones aren't counted.
template <class T, class Equal>
bool IsArrayTheSameIgnoreOrder(const std::vector<T>& first, const std::vector<T>& second, Equal equal) {
    return first.size() == second.size() && std::ranges::all_of(first, [&](const T& element) {
               return std::ranges::any_of(second, [&](const T& other) { return equal(element, other); });
           });
}

template <class T>
std::vector<engine::Ref<T>> FindObjectsOfType() {
    return engine::FindAll<T>();
}

template <class T>
engine::Ref<T> FindOrAddComponent(engine::SceneObject& object) {
    const engine::Ref<T> component = object.GetOrAdd<T>();
    if (!component)  // it refused to be there
        Orvale::CDebug::LogWarning("FindOrAddComponent: " + T::DescribedType().name +
                                   " component is not found");
    return component;
}

template <class T>
void DestroyComponent(engine::SceneObject& object) {
    if (const engine::Ref<T> component = object.Get<T>()) component->Destroy();
}

// Of the first object with this tag.
template <class T>
engine::Ref<T> GetComponent(std::string_view tag) {
    if (const engine::Ref<engine::SceneObject> object = engine::FindWithTag(tag)) return object->Get<T>();
    engine::log::Info("no object has the tag " + std::string(tag));
    return {};
}

// Of the object itself or its nearest ancestor that has one.
template <class T>
engine::Ref<T> GetComponentInParent(const engine::SceneObject& object) {
    return object.GetAbove<T>();
}
template <class T>
engine::Ref<T> GetComponentInParent(const engine::Component& component) {
    return component.Object().GetAbove<T>();
}

// Of the object and all below it, parents before children.
template <class T>
std::vector<engine::Ref<T>> GetComponentsInChildrenRecursive(const engine::SceneObject& object) {
    return object.GetAllBelow<T>(true);
}

}  // namespace VAzaveziru::Utils
