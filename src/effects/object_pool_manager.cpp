#include "effects/object_pool_manager.h"

#include "engine/core/per_run.h"
#include "loading/download_manager.h"

namespace Orvale {

DESCRIBE(ObjectPoolManager)

namespace {
engine::PerRun<std::shared_ptr<const engine::ContentBundle>> xrayBundle;
}

engine::Ref<engine::SceneObject> ObjectPoolManager::Get(const std::string& key) {
    const auto parked = _dict.find(key);
    while (parked != _dict.end() && !parked->second.empty()) {
        const engine::Ref<engine::SceneObject> object = parked->second.front();
        parked->second.pop_front();
        if (!object) continue;
        object->SetActive(true);
        return object;
    }
    return {};
}

void ObjectPoolManager::Add(const std::string& key, engine::SceneObject& go) {
    go.SetParent(&Object());
    go.SetActive(false);
    _dict[key].push_back(go);
}

void ObjectPoolManager::SetOriginalGameObject(const std::string& key,
                                              engine::SceneObject& originalGameObject) {
    _dictPrefab[key] = originalGameObject;
    originalGameObject.SetParent(&Object());
}

engine::Ref<engine::SceneObject> ObjectPoolManager::GetOriginalGameObject(const std::string& key) const {
    const auto found = _dictPrefab.find(key);
    return found == _dictPrefab.end() ? nullptr : found->second;
}

void ObjectPoolManager::RequestLoadXrayBundle() {
    if (*xrayBundle) return;
    DownloadManager::Instance()->StartDownload("XRay.qzobj");
    *xrayBundle = DownloadManager::Instance()->GetBundle("XRay.qzobj");
}

}  // namespace Orvale
