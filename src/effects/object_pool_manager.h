#pragma once

#include <deque>
#include <map>
#include <string>

#include "core/singleton_behaviour.h"

namespace Orvale {

// Parks objects under a key and hands them out again, oldest first: loose limbs, bones, caps.
class ObjectPoolManager final : public SingletonBehaviour<ObjectPoolManager> {
    DESCRIBED(SingletonBehaviour)
public:
    engine::Ref<engine::SceneObject> Get(const std::string& key);  // switched on; absent when there is none
    void Add(const std::string& key, engine::SceneObject& go);

    void SetOriginalGameObject(const std::string& key, engine::SceneObject& originalGameObject);
    engine::Ref<engine::SceneObject> GetOriginalGameObject(const std::string& key) const;

    // Starts the download, and takes the bundle if it is there already. May be called again.
    static void RequestLoadXrayBundle();

private:
    std::map<std::string, engine::Ref<engine::SceneObject>> _dictPrefab;
    std::map<std::string, std::deque<engine::Ref<engine::SceneObject>>> _dict;
};

}  // namespace Orvale
