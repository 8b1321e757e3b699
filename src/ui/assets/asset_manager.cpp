#include "ui/assets/asset_manager.h"

#include "engine/core/log.h"
#include "game/events/state_events.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(CoreAssetRef, Pref, GUIId)
DESCRIBE(AssetManager, _poolPrefs)

void AssetManager::OnCreate() {
    GameDirector::Events().AddEventHandler<&AssetManager::OnGameStateChange>(this);
}
void AssetManager::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&AssetManager::OnGameStateChange>(this);
}

void AssetManager::OnGameStateChange(const CoreGameStateEvent& event) {
    if (event.State != CoreGameState::Initialzing) return;  // this state begins when the game starts
    _poolObjects.clear();
    // `Pref` is the template. It is empty if the entry names none.
    for (const CoreAssetRef& original : _poolPrefs)
        if (original.Pref) _poolObjects.push_back(LoadAssetAsync<ObjectToPool>(&original));
}

IAssetHandler& AssetManager::HandlerFor(const CoreAssetRef* asset, const engine::TypeInfo& type) {
    if (!asset) throw engine::Error("Cannot load null CoreAssetRef: " + type.name);
    return GameDirector::Instance()->AssetHandler();
}

void AssetManager::LoadPoolObjs(const std::vector<Widget>& originals) {
    _poolObjects.insert(_poolObjects.end(), originals.begin(), originals.end());
}

bool AssetManager::CreateObjectPool(const std::string& key) {
    constexpr int kCapacity = 50;  // the pool reserves memory for so many widgets, but can hold more
    if (ObjectsPools.contains(key)) return true;
    const auto original =
        std::ranges::find_if(_poolObjects, [&](const Widget& each) { return each && each->Name() == key; });
    if (original == _poolObjects.end()) {
        engine::log::Error("AssetManager: there is no pool template \"" + key + "\"");
        return false;
    }
    const auto make = [this, original = *original](const std::string&) {
        return engine::SceneObject::Clone(original->Object(), &Object())->Get<ObjectToPool>();
    };
    // In spite of its name, GetItem returns nothing. It switches on a widget that leaves the pool.
    const auto take = [](const Widget& widget, const std::string& name) { widget->GetItem(name); };
    const auto giveBack = [this](const Widget& widget) { widget->ReleaseItem(Object()); };
    ObjectsPools.try_emplace(key, kCapacity, make, take, giveBack, key);
    return true;
}

AssetManager::Widget AssetManager::GetPoolObject(const std::string& key) {
    return CreateObjectPool(key) ? ObjectsPools.at(key).Get() : nullptr;
}

AssetManager::Widget AssetManager::GetPoolObject(const std::string& key, engine::SceneObject& parent) {
    const Widget widget = GetPoolObject(key);
    if (!widget) return nullptr;
    widget->Object().SetParent(&parent, engine::SceneObject::Keep::Local);
    widget->Object().SetLocalPosition({});
    widget->Object().SetLocalScale(engine::Vec3::One());
    return widget;
}

void AssetManager::ReleasePoolObject(ObjectToPool& widget) {
    const auto pool = ObjectsPools.find(widget.KeyName);
    if (pool == ObjectsPools.end())
        throw engine::Error("there is no pool \"" + widget.KeyName + "\" to take " + widget.Name() + " back");
    pool->second.Release(widget);
}

}  // namespace Orvale
