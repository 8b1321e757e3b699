#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class PlayerController;
class SpAb;

// The fire ability's bullet. It arrives at once, at the first thing before the camera.
class ControlSkillBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void FireSpAb(SpAb& spAb, PlayerController& playerController);
};

}  // namespace Orvale
