#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigMoneyHeadShotRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t fromRank = 0;  // the lowest player level of the row
    std::uint8_t gold = 0;
};

// The bonus for a headshot. Rows are in the order of their levels.
class ConfigMoneyHeadShot : public VAzaveziru::GConfigDataTable<ConfigMoneyHeadShotRecord> {
public:
    int GetGoldAtCombo(int rank) const;  // of a player of this level

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
