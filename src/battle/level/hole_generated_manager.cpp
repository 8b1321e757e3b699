#include "battle/level/hole_generated_manager.h"

#include <utility>

namespace Orvale {

DESCRIBE(HoleGeneratedManager)

void HoleGeneratedManager::Add(engine::SceneObject& hole) {
    hole.SetParent(&Object());
    Holes.push_back(hole);
}

void HoleGeneratedManager::Clear() {
    for (const auto& hole : std::exchange(Holes, {}))
        if (hole) hole->Destroy();
}

}  // namespace Orvale
