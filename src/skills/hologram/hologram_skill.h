#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// The device that brings in a double of the player. No gun has it yet: it only keeps its orders.
class HologramSkill : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(PlayerController& player, float seconds, float pause, bool nova) {
        owner = &player, activeTime = seconds, cooldown = pause, hasNova = nova;
    }

    PlayerController* owner = nullptr;
    float activeTime = 0, cooldown = 0;
    bool hasNova = false;
};

}  // namespace Orvale
