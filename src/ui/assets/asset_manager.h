#pragma once

#include <map>

#include "core/object_pool.h"
#include "ui/assets/asset_handler.h"
#include "ui/assets/object_to_pool.h"

namespace Orvale {

struct CoreGameStateEvent;

// Keeps widgets that are no longer shown, so that they can be used again. The world map takes its icons from
// here. There is one pool for each template in `_poolPrefs`. The key of a pool is the file name of its
// template, such as "WorldMapIconItem".
class AssetManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Widget = engine::Ref<ObjectToPool>;

    // Takes a widget out of its pool, switches it on and puts it below `parent`. If there is no template for
    // this key, the result is null, and the log gets an error.
    Widget GetPoolObject(const std::string& key);
    Widget GetPoolObject(const std::string& key, engine::SceneObject& parent);
    void ReleasePoolObject(ObjectToPool& widget);             // puts the widget back
    bool CreateObjectPool(const std::string& key);            // false if there is no template for this key
    void LoadPoolObjs(const std::vector<Widget>& originals);  // adds widgets that pools can copy

    // In spite of their names, these functions wait for nothing: all templates are in memory already.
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

    std::vector<CoreAssetRef> _poolPrefs;  // the templates for which there are pools
    std::vector<Widget> _poolObjects;      // the widgets inside these templates; the pools copy them
    std::map<std::string, ObjectPool<Widget>> ObjectsPools;
};

}  // namespace Orvale
