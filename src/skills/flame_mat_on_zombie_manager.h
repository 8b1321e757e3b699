#pragma once

#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// The flames that stick to enemies. Nothing throws any yet.
class FlameMatOnZombieManager {
public:
    void Update() { std::erase_if(flames, [](const auto& flame) { return !flame || !flame->IsActive(); }); }
    void OnBattleEnd() { flames.clear(); }

private:
    std::vector<engine::Ref<engine::SceneObject>> flames;
};

}  // namespace Orvale
