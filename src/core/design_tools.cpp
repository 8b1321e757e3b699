#include "core/design_tools.h"

namespace Orvale {

DESCRIBE(GenerateLevelDesignToolOnOffObjectOnScene, ObjectsWillActive, ObjectsWillInActive, StartGenerate,
         StopGenerate)
DESCRIBE(Explorer)
DESCRIBE(playerMovingPoint, SpawnPoint)

void GenerateLevelDesignToolOnOffObjectOnScene::Show(bool design) {
    for (const auto& object : ObjectsWillActive) object->SetActive(design);
    for (const auto& object : ObjectsWillInActive) object->SetActive(!design);
}

}  // namespace Orvale
