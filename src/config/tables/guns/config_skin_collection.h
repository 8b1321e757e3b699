#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Skins that belong together. A player who owns all skins of a collection gets a bonus.
struct ConfigSkinCollectionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    float Bonus = 0;       // a bonus on the player's power, his damage per second: 0.05 is 5 per cent
    int NameLocalize = 0;  // text id of the collection's name
    std::string Skin1, Skin2, Skin3, Skin4, Skin5, Skin6, Skin7, Skin8;  // "AK47_1", or empty

    std::vector<std::string> SkinRequired;  // the eight columns without the empty ones

    void ParseData();
};

class ConfigSkinCollection : public VAzaveziru::GConfigDataTable<ConfigSkinCollectionRecord> {
public:
    ConfigSkinCollectionRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
