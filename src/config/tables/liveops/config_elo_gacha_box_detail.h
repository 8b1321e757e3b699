#pragma once

#include <string>
#include <vector>

#include "config/config_data_table.h"
#include "terms/item_type.h"
#include "terms/rarity.h"

// The gacha box is a live event ("ELO") in which the player opens a box with random rewards. These tables
// tell what the box can contain.
namespace Orvale {

struct ConfigELOGachaBoxDetailRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRarity;
    std::string strRewardType;  // the name of an ItemType
    int RewardAmount = 0;
    std::string RewardID;  // the rarity of a card, or which box or gun; empty for money and the like
    float ImageScale = 0;  // a factor for the size of the picture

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

// A skin that the box can contain. When the box gives a skin, one of the skins that the player does not own
// is chosen from this table.
struct ConfigELOGachaBoxRateSkinRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string picName;  // the skin, and not only its gun: "AK47_3"
    float Rate = 0;       // how likely the skin is, compared to the others
};

class ConfigELOGachaBoxRateSkin : public VAzaveziru::GConfigDataTable<ConfigELOGachaBoxRateSkinRecord> {
    void OnDataLoaded() override { RebuildIndexField("ID"); }
};

}  // namespace Orvale
