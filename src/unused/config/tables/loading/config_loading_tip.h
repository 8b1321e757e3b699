#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigLoadingTipRecord {
    DESCRIBED_RECORD()
    std::uint8_t ID = 0;
    std::uint8_t Percent = 0;  // its weight; 0 for tips that only some occasions show
    std::uint8_t GunId = 0;
};

// Hints for loading screens. No file comes with it. A table has at least 21 rows: some places have a meaning.
class ConfigLoadingTip : public VAzaveziru::GConfigDataTable<ConfigLoadingTipRecord> {
public:
    static constexpr int kNewMapTip = 15;
    static constexpr int kBossTip = 16;
    static constexpr int kMissionsAhead = 3;  // how early players hear of a boss

    int sumPercent = 0;
    std::vector<std::uint8_t> view;  // the tips already shown

    ConfigLoadingTipRecord* GetConfigLoadingTipByID(std::uint8_t ID) const;
    // A tip for now: each is shown once, then they come by weight. Can be none.
    ConfigLoadingTipRecord* GetRecord();
    ConfigLoadingTipRecord* GetRecordForGunTrial() const { return nullptr; }  // there are none for these

private:
    void OnDataLoaded() override;
    bool IsSkipped(const ConfigLoadingTipRecord* tip) const;

    std::vector<const ConfigLoadingTipRecord*> skipped;
};

}  // namespace Orvale
