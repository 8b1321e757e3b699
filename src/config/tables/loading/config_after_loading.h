#pragma once

#include "config/config_data_table.h"

namespace Orvale {

struct ConfigAfterLoadingRecord {
    DESCRIBED_RECORD()
    int BattleInfoID = 0;       // the battle after which the row is shown
    int LoadOutBattleType = 0;  // the panel of the screen, as a value of the enumeration LoadOutBattleType
    int KeyResourceString = 0;  // a text id; 0: no text
    std::string PicName;        // the gun, the skin, or the id of the card or enemy that the panel shows
    std::uint8_t IsRandom = 0;  // 1: also shown after other battles, if they have no row that can be shown
    std::uint8_t IsForce = 0;   // 0: if the player has the item already, the screen shows another one
};

// What the loading screen after a battle shows: a hint, or an item that the player doesn't have yet.
class ConfigAfterLoading : public VAzaveziru::GConfigDataTable<ConfigAfterLoadingRecord> {
public:
    ConfigAfterLoadingRecord* GetConfigAfterLoadingByID(int ID) const;  // `ID` is a BattleInfoID
    // Returns the row to show instead of `record`. This is usually `record` itself. After every fifth battle
    // of the campaign (3, 8, 13 and so on), an offer to play without ads replaces a gun or a skin, if the
    // player still sees ads.
    ConfigAfterLoadingRecord* CheckOverrideConfigInterstitialAd(ConfigAfterLoadingRecord* record) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
