#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "engine/data/value.h"

// The diamond dealer, an offer that no event brings now. No file comes with it.
namespace Orvale {

struct ConfigDiamondDealerRecord {
    DESCRIBED_RECORD()
    class ConfigDiamondDealer;

    int id = 0;
    std::string curUserType;
    std::string name;
    std::string title1;
    float posX1 = 0;
    float posY1 = 0;
    std::string color1;
    int size1 = 0;
    std::string title2;
    float posX2 = 0;
    float posY2 = 0;
    std::string color2;
    int size2 = 0;
    std::string title3;
    float posX3 = 0;
    float posY3 = 0;
    std::string color3;
    int size3 = 0;
    std::string title4;
    float posX4 = 0;
    float posY4 = 0;
    std::string color4;
    int size4 = 0;
    int nextPromo = 0;
    int userType1 = 0;
    int userType2 = 0;
    std::int64_t lifeTime_ = 0;
    std::int64_t alertTime = 0;
    std::int64_t delayTime = 0;
    int repeat = 0;
    std::string timePerRepeat;
};

class ConfigDiamondDealerRecord::ConfigDiamondDealer
    : public VAzaveziru::GConfigDataTable<ConfigDiamondDealerRecord> {
public:
    ConfigDiamondDealer() : GConfigDataTable("ConfigDiamondDealer") {}

private:
    void OnDataLoaded() override { RebuildIndexField("id"); }
};

// What the dealer offers to players who spend alike.
struct ConfigDiamondDealerEventPack {
    std::string sLtvType;
    std::vector<int> packIds;
    std::vector<std::string> extraValues;
};

class ConfigDiamondDealerRules {
public:
    explicit ConfigDiamondDealerRules(std::string_view rawConfig) { ParseConfig(rawConfig); }

    // {"eventTitle": "…", "packinfos": [{"packIds": "1,2", "extraValue": "a,b", "typeltv": "free"}]}
    // Keeps what it has when the text is no JSON.
    void ParseConfig(std::string_view rawConfig);

    std::vector<ConfigDiamondDealerEventPack>& GetListDiamondDealerEventPack() { return packs; }

    std::string sEvenTitle;

private:
    std::vector<ConfigDiamondDealerEventPack> packs;
};

struct ConfigDiamondDealerPackDetails {
    std::string SKU;
    std::string packName;
    std::string lstRewards;
};

struct ConfigDiamondDealerItem {
    ConfigDiamondDealerItem(int id, std::string_view typeltv, const engine::Value& packDetails);  // logs them
};

class ConfigDiamondDealer {};

}  // namespace Orvale
