#pragma once

#include "engine/scene/scene.h"

namespace Orvale {

class GunController;

// The arrow of the crossbow.
class Arrow {
public:
    static void RemoveAllArrowInEnv(engine::SceneObject& /*parent*/) {}  // nothing shoots arrows yet
    static void CreateArrow(GunController&, engine::SceneObject& /*arrow*/, engine::Vec3,
                            engine::SceneObject& /*on*/, float /*scale*/) {}
    static void RemoveAllArrow(engine::SceneObject& /*on*/) {}

    // Everything of a kind in all loaded scenes, with what outlives them.
    template <class T>
    static std::vector<engine::Ref<T>> FindObjectsOfTypeAll(bool includeInactive) {
        return engine::FindAll<T>(includeInactive);
    }
};

}  // namespace Orvale
