#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

// The gacha box event: what the box can hold.
namespace Orvale {

struct ConfigELOGachaBoxDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRarity;
    std::string strRewardType;
    int RewardAmount = 0;
    std::string RewardID;  // of a skin, a card and the like
    float ImageScale = 0;

    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    ItemType RewardType = ItemType::NONE;
    void ParseData();

    ConfigELOGachaBoxDetailRecord Clone() const { return *this; }
};

class ConfigELOGachaBoxDetail : public VAzaveziru::GConfigDataTable<ConfigELOGachaBoxDetailRecord> {
public:
    std::vector<ConfigELOGachaBoxDetailRecord*> GetConfigByRarity(Rarity rarity) const;

private:
    void OnDataLoaded() override;
};

struct ConfigELOGachaBoxRateSkinRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string picName;
    float Rate = 0;
};

class ConfigELOGachaBoxRateSkin : public VAzaveziru::GConfigDataTable<ConfigELOGachaBoxRateSkinRecord> {
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
