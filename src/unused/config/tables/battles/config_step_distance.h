/*
 * Keeps the distance and time of moving clips, one row for a combination of enemy type, clip and
 * pace. Lookups by types go through the combined id and the index on it, so the index must be
 * built first.
 */
#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// These numbers become digits of the row id, so they must stay below 10 and can't be changed
// without changing the data.
DESCRIBED_ENUM(AnimMovingType, int, Walk = 0, Crawl = 1)
DESCRIBED_ENUM(SpeedMovingType, int, Slow = 0, Normal = 1, Fast = 2)

// How far a moving clip takes an enemy, and in which time.
struct StepDistance {
    DESCRIBED_RECORD()
    static constexpr int kHeaderLines = 2;

    // Read from the row, not computed, so it has to agree with the three columns below.
    int id = 0;  // the kind * 100 + animType * 10 + speedType
    int zombieType = 0;
    int animType = 0;
    int speedType = 0;
    float distance = 0;
    float time = 0;
};

class ConfigStepDistance : public VAzaveziru::GConfigDataTable<StepDistance> {
public:
    StepDistance* GetStepDistance(int id) const { return FindRecordByIndex("id", id); }
    StepDistance* GetStepDistancebyTypes(int zombieType, AnimMovingType animType,
                                         SpeedMovingType speedType) const;
    float GetSpeed(int zombieType, AnimMovingType animType, SpeedMovingType speedType) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
