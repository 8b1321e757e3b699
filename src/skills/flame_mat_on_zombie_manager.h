#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;

// The flames that stick to enemies. Nothing throws any yet.
class FlameMatOnZombieManager {
public:
    void Update() {
        std::erase_if(flames, [](const auto& flame) { return !flame || !flame->IsActive(); });
    }
    void OnBattleEnd() { flames.clear(); }
    void BurnedRemove(ZombieBase&) {}

private:
    std::vector<engine::Ref<engine::SceneObject>> flames;
};

}  // namespace Orvale
