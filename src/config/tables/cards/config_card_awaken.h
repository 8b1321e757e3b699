#pragma once

#include <map>

#include "config/config_data_table.h"
#include "terms/card_stat.h"

namespace Orvale {

// A level at which a card does more, with up to four effects.
struct ConfigCardAwakenRecord {
    DESCRIBED_RECORD()
    int IdCard = 0;
    int LvRequire = 0;
    std::string StrCardStat;
    int DescriptionID = 0;

    int Desc1 = 0;  // the text beside the value
    float Value1 = 0;
    std::string UnitValue1;
    int Desc2 = 0;
    float Value2 = 0;
    std::string UnitValue2;
    int Desc3 = 0;
    float Value3 = 0;
    std::string UnitValue3;
    int Desc4 = 0;
    float Value4 = 0;
    std::string UnitValue4;

    Orvale::CardStat CardStat = Orvale::CardStat::FireRate;
    void ParseData();

    std::string Description() const;
};

// The awakenings of each card, from the lowest level up.
class ConfigCardAwaken : public VAzaveziru::GConfigDataTable<ConfigCardAwakenRecord> {
public:
    std::map<int, std::vector<ConfigCardAwakenRecord*>> DicCardIDRecords;  // by card

    ConfigCardAwakenRecord* GetFirstConfigByCardID(int cardID) const;
    ConfigCardAwakenRecord* GetCurrentConfigByCardIDAndLevel(int cardID, int level) const;
    ConfigCardAwakenRecord* GetNextConfigByCardIDAndLevel(int cardID, int level) const;

    // How often the card has awakened; -1 for one that never does.
    int GetLevelAwakenByCardIDAndLevel(int cardID, int level) const;

private:
    void OnDataLoaded() override;
    const std::vector<ConfigCardAwakenRecord*>& Of(int cardID) const;
};

}  // namespace Orvale
