/*
 * Packs an enemy type, a clip and a pace into one row id, and turns the row found into a speed.
 */
#include "unused/config/tables/battles/config_step_distance.h"

namespace Orvale {

DESCRIBE(StepDistance, id, zombieType, animType, speedType, distance, time)

StepDistance* ConfigStepDistance::GetStepDistancebyTypes(int zombieType, AnimMovingType animType,
                                                         SpeedMovingType speedType) const {
    // Type 12 crawling fast has the id 12 * 100 + 1 * 10 + 2 = 1212.
    return GetStepDistance(zombieType * 100 + engine::Index(animType) * 10 + engine::Index(speedType));
}

float ConfigStepDistance::GetSpeed(int zombieType, AnimMovingType animType, SpeedMovingType speedType) const {
    const StepDistance* step = GetStepDistancebyTypes(zombieType, animType, speedType);
    // A distance of 3 in a time of 2 gives 1.5; without a row the speed is 0.
    return step ? step->distance / step->time : 0;
}

}  // namespace Orvale
