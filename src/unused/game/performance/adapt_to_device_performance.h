#pragma once

#include "engine/scene/component.h"
#include "terms/performance_type.h"

namespace Orvale {

// Something that does less on a weak device in a way of its own.
class IPerformanceAdaptAction : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void AdaptPerformance() = 0;
};

// Changes its object on devices of one kind, when a battle begins.
class AdaptToDevicePerformance : public engine::Component {
    DESCRIBED(engine::Component)
public:
    DESCRIBED_NESTED_ENUM(PerformanceAdaptType, int, Disable = 0, Destroy = 1, ChangeMaterial = 2,
                          ReduceLOD = 3, SelfAction = 4)

    void UpdateByPerformance();

private:
    void OnCreate() override;
    void OnDestroy() override;

    // ChangeMaterial and ReduceLOD leave everything as it is.
    PerformanceAdaptType adaptType = PerformanceAdaptType::Disable;
    PerformanceType targetPerformanceType = PerformanceType::LOW;
    engine::Ref<engine::SceneObject> TargetObject;  // has the action of SelfAction
};

}  // namespace Orvale
