/*
 * Tools for building scenes: one switches two lists of objects in opposite directions, another
 * renames the children of its object. The remaining types only carry data or mark a place.
 */
#include "unused/core/design_tools.h"

namespace Orvale {

DESCRIBE(GenerateLevelDesignToolOnOffObjectOnScene, ObjectsWillActive, ObjectsWillInActive, StartGenerate,
         StopGenerate)
DESCRIBE(Explorer)
DESCRIBE(RescaleByScreen43)
DESCRIBE(DTransformChildUtil, SetChildren)
DESCRIBE(playerMovingPoint, SpawnPoint)

void GenerateLevelDesignToolOnOffObjectOnScene::Show(bool design) {
    for (const auto& object : ObjectsWillActive) object->SetActive(design);
    // Runs second, so an object in both lists ends up inactive for the design look and active
    // otherwise.
    for (const auto& object : ObjectsWillInActive) object->SetActive(!design);
}

void DTransformChildUtil::SetChildren(std::string n) {
    for (engine::SceneObject* child : Object().Children()) child->SetName(n);
}

}  // namespace Orvale
