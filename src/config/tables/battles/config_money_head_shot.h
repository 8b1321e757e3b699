#pragma once

#include "config/config_data_table.h"

namespace Orvale {

// The cash that the player gets for a headshot. Several names here are misleading: a rank is a level of the
// player, and gold is cash.
struct ConfigMoneyHeadShotRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t fromRank = 0;  // the first level for which the row counts
    std::uint8_t gold = 0;
};

// The rows are sorted by level.
class ConfigMoneyHeadShot : public VAzaveziru::GConfigDataTable<ConfigMoneyHeadShotRecord> {
public:
    // The cash for a headshot at the player's level `rank`. Combos don't matter. 1 if there is no row for the
    // level.
    int GetGoldAtCombo(int rank) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
