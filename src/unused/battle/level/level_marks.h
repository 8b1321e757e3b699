#pragma once

#include <string>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Marks that those who build a place may leave in it. They do nothing in a battle.

class StepSupport : public engine::Component {
    DESCRIBED(engine::Component)
};

class GunTrainManager : public engine::Component {
    DESCRIBED(engine::Component)
};

class GetPositionInfo : public engine::Component {
    DESCRIBED(engine::Component)
};

class GetPositionInfoRoute : public engine::Component {
    DESCRIBED(engine::Component)
};

class CrateSpawnPoint : public engine::Component {
    DESCRIBED(engine::Component)
    std::vector<engine::Ref<engine::SceneObject>> SpawnPoint;
};

class DynamicOBRandom : public engine::Component {
    DESCRIBED(engine::Component)
    std::string preFlix = "Pos", path = "Prefab/ObjectDynamicOnScene";
    int count = 0;
};

}  // namespace Orvale
