#include "ui/assets/object_to_pool.h"

#include "ui/assets/asset_manager.h"
#include "ui/game_director.h"

namespace Orvale {

DESCRIBE(ObjectToPool)
DESCRIBE(UIObjectToPool)

void ObjectToPool::GetItem(const std::string& key) {
    KeyName = key;
    Object().SetActive(true);
}

void ObjectToPool::ReleaseItem(engine::SceneObject& parent) {
    Object().SetActive(false);  // the widget's routines end, too
    Object().SetParent(&parent, engine::SceneObject::Keep::Local);
}

void ObjectToPool::SelfDespawn() {
    const bool isFromPool = !KeyName.empty();
    if (!isFromPool) return Object().SetActive(false);  // such a widget belongs to a screen's template
    if (GameDirector::IsValid()) GameDirector::Instance()->AssetManager()->ReleasePoolObject(*this);
}

engine::Routine<> ObjectToPool::SelfDespawnAfter(float seconds) {
    co_await engine::Seconds(seconds);
    SelfDespawn();
}

}  // namespace Orvale
