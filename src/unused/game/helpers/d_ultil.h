#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/time.h"
#include "loading/download_manager.h"
#include "unused/game/helpers/delayed_action.h"

namespace Orvale {

// The screens' names for what the language and the engine mostly do by themselves.
namespace DUltil {

using DUtil::GetWaitForSeconds;

template <class T>
std::vector<T> Clone(const std::vector<T>& list) {
    std::vector<T> clones;
    for (const T& item : list) clones.push_back(item.Clone());
    return clones;
}

// Records hold their members by value, so a copy shares nothing.
template <class T>
T DeepClone(const T& record) {
    return record;
}

inline bool IsDoubleClick(float lastClick) { return engine::Time::UnscaledNow() - lastClick < 0.75f; }

}  // namespace DUltil

namespace DUtil {

template <class T>
bool IsDefault(const T& value) {
    return value == T{};
}

// Absent until that bundle has been downloaded.
template <class T>
engine::Ref<T> DownloadAsset(const std::string& url, std::string_view name) {
    const auto bundle = DownloadManager::Instance()->GetBundle(url);
    return bundle ? bundle->Load<T>(name) : nullptr;
}

}  // namespace DUtil

namespace MonoUtil {

template <class T>
engine::Ref<T> GetOrAddComponent(engine::SceneObject& object) {
    return object.GetOrAdd<T>();
}

template <class T>
engine::Ref<T> GetOrAddComponent(engine::Component& beside) {
    return beside.Object().GetOrAdd<T>();
}

}  // namespace MonoUtil

}  // namespace Orvale
