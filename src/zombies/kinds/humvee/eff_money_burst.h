#pragma once

#include <deque>
#include <functional>

#include "engine/core/random.h"
#include "engine/scene/template.h"

namespace Orvale {

// A banknote in the air.
class MoneyBurstCash final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::function<void(engine::SceneObject&)> onTouchNotVisibleZone;

private:
    void OnTriggerEnter(engine::Collider& other) override;
};

// Throws banknotes up from its object. They stay where they land, until newer ones need their place.
class Eff_MoneyBurst final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Emit(int customSeed);  // -1: any throw
    void OnHumveeExplode();

    std::deque<engine::Ref<engine::SceneObject>> spawnedMoney;  // the oldest first

private:
    void Recall(engine::SceneObject& bill);

    engine::TemplateRef _moneyModelPrefab;
    float coneAngle = 30;  // degrees from straight up
    float minForce = 0, maxForce = 0, minTorque = 0, maxTorque = 0;
    int limit = 60, explodeLimit = 50;
    engine::Ref<engine::SceneObject> notVisibleZone;  // takes back those that fall behind the car
    engine::RandomSource seeds{1};
};

}  // namespace Orvale
