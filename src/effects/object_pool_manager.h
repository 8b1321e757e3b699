#pragma once

#include <deque>
#include <map>
#include <string>

#include "core/singleton_behaviour.h"

namespace Orvale {

// Keeps objects that are not needed at the moment and hands them out again, the oldest first. Objects of the
// same kind share a key, for example the name of a limb. The game keeps limbs that were cut off here, their
// bones, and the caps on their wounds.
class ObjectPoolManager final : public SingletonBehaviour<ObjectPoolManager> {
    DESCRIBED(SingletonBehaviour)
public:
    // Takes an object out and switches it on. The result is absent if none is kept under the key.
    engine::Ref<engine::SceneObject> Get(const std::string& key);
    void Add(const std::string& key, engine::SceneObject& go);  // switches the object off and keeps it

    // A second list: one object for each key, which stays here and serves as the original for copies.
    void SetOriginalGameObject(const std::string& key, engine::SceneObject& originalGameObject);
    engine::Ref<engine::SceneObject> GetOriginalGameObject(const std::string& key) const;

    // Starts the download of the bundle "XRay", which contains the bones and wounds of enemies. If the bundle
    // is there already, it stays loaded from now on; otherwise this function has to be called again later.
    static void RequestLoadXrayBundle();

private:
    std::map<std::string, engine::Ref<engine::SceneObject>> _dictPrefab;        // the originals
    std::map<std::string, std::deque<engine::Ref<engine::SceneObject>>> _dict;  // the objects for Get
};

}  // namespace Orvale
