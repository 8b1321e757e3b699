#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"

namespace Orvale {

// Skins that grant a bonus to who owns them all.
struct ConfigSkinCollectionRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    float Bonus = 0;
    int NameLocalize = 0;                                                // of its text
    std::string Skin1, Skin2, Skin3, Skin4, Skin5, Skin6, Skin7, Skin8;  // "AK47_1", or empty

    std::vector<std::string> SkinRequired;

    void ParseData();
};

class ConfigSkinCollection : public VAzaveziru::GConfigDataTable<ConfigSkinCollectionRecord> {
public:
    ConfigSkinCollectionRecord* GetConfigById(int id) const { return FindRecordByIndex("ID", id); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
