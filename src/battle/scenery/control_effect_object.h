#pragma once

#include <cstdint>

#include "battle/bullet_hit.h"
#include "terms/effect_type.h"

namespace Orvale {

class PlayerController;
enum class GunType : int;

// Says what the collider beside it is made of, and shows and sounds the bullets that strike it.
class ControlEffectObject : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void BeHit(PlayerController& player, const BulletHit& hit, GunType gunType, float distance);

    EffectType effectType = EffectType::Wall;

private:
    std::int64_t curFrameCount = 0;
    int numTrail = 0;  // in that frame
};

}  // namespace Orvale
