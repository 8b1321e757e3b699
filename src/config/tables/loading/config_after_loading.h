#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigAfterLoadingRecord {
    DESCRIBED_RECORD()
    int BattleInfoID = 0;
    int LoadOutBattleType = 0;  // which panel is shown
    int KeyResourceString = 0;  // its text
    std::string PicName;
    std::uint8_t IsRandom = 0;  // 1: takes part in the rotation after battles without a row
    std::uint8_t IsForce = 0;   // 1: also shows an item that the player has
};

// What the screen after a battle shows: a hint, or an item to look forward to.
class ConfigAfterLoading : public VAzaveziru::GConfigDataTable<ConfigAfterLoadingRecord> {
public:
    ConfigAfterLoadingRecord* GetConfigAfterLoadingByID(int ID) const;
    // After some battles the offer to play without ads takes the place of an item, as long as there are ads.
    ConfigAfterLoadingRecord* CheckOverrideConfigInterstitialAd(ConfigAfterLoadingRecord* record) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
