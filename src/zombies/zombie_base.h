#pragma once

#include <vector>

#include "battle/bullet_hit.h"
#include "zombies/zombie_part_detect_on_hit.h"

namespace Orvale {

// What every enemy is, from the plain walkers to the bosses.
class ZombieBase : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Finds what the shot meets of this enemy, appends it to the shot's hits, and counts it against how much
    // the shot can go through. `blockRaycast` ends the shot here.
    virtual bool IsBulletHit(engine::Vec3 fromPoint, engine::Vec3 toPoint, float radius,
                             std::vector<BulletHit>& bulletHits, int penetrateLimit, bool isArmorPiercing,
                             int& penetrateCount, bool& blockRaycast) = 0;

    engine::Ref<ZombiePartDetectOnHit> headPart, bodyPart;
    std::vector<engine::Ref<ZombiePartDetectOnHit>> listParts;
};

}  // namespace Orvale
