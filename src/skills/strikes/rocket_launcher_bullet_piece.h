#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;

// What flies on from a burst rocket. No gun has it yet: it keeps its orders, and hurts nobody.
class RocketLauncherBulletPiece : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Setup(PlayerController&, double pieceDamage, float seconds, bool /*freezeBySkin*/,
               bool /*powerFirstBullet*/) {
        damage = pieceDamage, delay = seconds;
    }

    double damage = 0;
    float delay = 0;
};

}  // namespace Orvale
