#pragma once

#include <set>

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;
class ZombieBase;

// A patch of fire on the ground, which some skills of guns leave (PlayerController::UseHellFire). Enemies who
// come near catch fire.
class FlameDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // An enemy takes `fireDamage` when he catches fire. `reach` is the radius of the patch in metres.
    void Init(double fireDamage, float reach, PlayerController& owner) {
        damage = fireDamage;
        range = reach;
        player = owner;
        struck.clear();
    }

private:
    void OnFrame() override;

    double damage = 0;
    float range = 0;  // metres from the middle of the fire to an enemy's feet
    engine::Ref<PlayerController> player;
    // The enemies who were hit already. Burning enemies are left alone anyway, but fireproof enemies never
    // start to burn. Without this list, the fire would hit them again in every frame.
    std::set<engine::Ref<ZombieBase>> struck;
};

}  // namespace Orvale
