#pragma once

#include <deque>
#include <functional>

#include "engine/core/random.h"
#include "engine/scene/template.h"

namespace Orvale {

// A banknote that the armoured car loses. Behind the car, where the player can't see it, an invisible zone
// lies on the ground. A banknote that falls into this zone reports this, and is taken away.
class MoneyBurstCash final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    std::function<void(engine::SceneObject&)> onTouchNotVisibleZone;  // gets the banknote's object

private:
    void OnTriggerEnter(engine::Collider& other) override;
};

// Throws banknotes up into the air. They stay where they land, until there are too many: then the oldest
// vanish.
class Eff_MoneyBurst final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Emit(int customSeed);  // throws a banknote; the same seed gives the same throw, and -1 a random one
    void OnHumveeExplode();     // throws many banknotes at once

    std::deque<engine::Ref<engine::SceneObject>> spawnedMoney;  // the oldest first

private:
    void Recall(engine::SceneObject& bill);  // takes a banknote away, so that it can be thrown again

    engine::TemplateRef _moneyModelPrefab;
    float coneAngle = 30;                             // degrees from straight up
    float minForce = 0, maxForce = 0;                 // a larger force throws a banknote higher
    float minTorque = 0, maxTorque = 0;               // a larger torque makes a banknote spin faster
    int limit = 60;                                   // there are always fewer banknotes than this
    int explodeLimit = 50;                            // the number of banknotes after the explosion
    engine::Ref<engine::SceneObject> notVisibleZone;  // the zone that MoneyBurstCash describes
    engine::RandomSource seeds{1};                    // for random throws
};

}  // namespace Orvale
