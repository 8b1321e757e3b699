#pragma once

#include <map>

#include "core/object_pool.h"
#include "ui/assets/asset_handler.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

struct CoreGameStateEvent;

// Keeps the widgets of lists for their next use, in one pool for each template of `_poolPrefs`. A pool's key
// is the name of its template's file.
class AssetManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Widget = engine::Ref<ObjectToPool>;

    // Switched on. An unknown key is an error in the log, and gives none.
    Widget GetPoolObject(const std::string& key);
    Widget GetPoolObject(const std::string& key, engine::SceneObject& parent);
    void ReleasePoolObject(ObjectToPool& widget);
    bool CreateObjectPool(const std::string& key);  // false without such a template
    void LoadPoolObjs(const std::vector<Widget>& originals);

    // Templates lie in memory, so these are done when they return.
    template <class T>
    static engine::Ref<T> LoadAssetAsync(const CoreAssetRef* asset) {
        return static_cast<T*>(HandlerFor(asset, T::DescribedType()).LoadAsset(T::DescribedType(), *asset));
    }
    template <class T>
    static engine::Ref<T> InstantiateAsync(const CoreAssetRef* asset, engine::SceneObject* parent) {
        IAssetHandler& handler = HandlerFor(asset, T::DescribedType());
        return static_cast<T*>(handler.Instantiate(T::DescribedType(), *asset, parent));
    }

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnGameStateChange(const CoreGameStateEvent& event);
    static IAssetHandler& HandlerFor(const CoreAssetRef* asset, const engine::TypeInfo& type);

    std::vector<CoreAssetRef> _poolPrefs;
    std::vector<Widget> _poolObjects;
    std::map<std::string, ObjectPool<Widget>> ObjectsPools;
};

}  // namespace Orvale
