#pragma once

#include <string>
#include <vector>

#include "engine/navigation/navigation.h"
#include "engine/scene/component.h"

namespace Orvale {

// Marks and probes that those who build a place may leave in it. They do nothing in a battle.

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

// For a script: call NavMeshDistance.Measure, and print the two distances.
class NavMeshDistance : public engine::Component {
    DESCRIBED(engine::Component)
    void Measure();

    engine::Ref<engine::SceneObject> source, target;
    float directDistance = 0, groundDistance = 0;
};

// Notes on a stand point.
class GetStepInfo : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override;

    int stepIndex = 0;
    float positionX = 0, positionY = 0, positionZ = 0, orientationY = 0, orientationOffsetY = 0;
    float quickTurnL = 0, quickTurnM = 0, quickTurnR = 0;
    engine::Vec2 rotationLimitX, rotationLimitY;
};

}  // namespace Orvale
