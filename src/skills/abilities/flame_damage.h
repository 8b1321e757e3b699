#pragma once

#include <set>

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;
class ZombieBase;

// A patch of hell fire, which sets enemies on fire who come near.
class FlameDamage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(double fireDamage, float reach, PlayerController& owner) {
        damage = fireDamage, range = reach, player = owner;
        struck.clear();
    }

private:
    void OnFrame() override;

    double damage = 0;
    float range = 0;
    engine::Ref<PlayerController> player;
    // Each once: who can't catch fire would be struck in every frame.
    std::set<engine::Ref<ZombieBase>> struck;
};

}  // namespace Orvale
