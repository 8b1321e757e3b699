#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// When a pass or an event gives cards as a prize, players with a higher box level get more of them.
struct CardByProgressionGachaBoxRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int boxLevel = 0;          // the row is for the box levels from this one to the next row's
    float cardMultiplier = 0;  // the number of cards is multiplied by this factor
};

// The rows are sorted by boxLevel.
class ConfigCardByProgressionGachaBox : public VAzaveziru::GConfigDataTable<CardByProgressionGachaBoxRecord> {
public:
    // The row for a box level. Null if even the first row is for a higher level. A level below 1 is logged as
    // an error and counts as 1.
    CardByProgressionGachaBoxRecord* GetConfigByBoxLevel(int boxLevel) const;

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

}  // namespace Orvale
