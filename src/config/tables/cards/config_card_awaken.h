#pragma once

#include <map>

#include "config/config_data_table.h"
#include "terms/card_stat.h"

namespace Orvale {

// At some levels a card awakens. The first awakening gives it a second effect, and each further one makes
// this effect stronger. The row is for one awakening: the effect has up to four values, such as a probability
// and a duration.
struct ConfigCardAwakenRecord {
    DESCRIBED_RECORD()
    int IdCard = 0;
    int LvRequire = 0;        // the card's level
    std::string StrCardStat;  // the name of a CardStat
    int DescriptionID = 0;    // the number of a text with {0} to {3} in the place of the values; 0 for none

    int Desc1 = 0;  // the number of the text that names the value; 0 if there is no such value
    float Value1 = 0;
    std::string UnitValue1;  // "%" or another sign that stands behind the value
    // The same three columns follow for the other values.
    int Desc2 = 0;
    float Value2 = 0;
    std::string UnitValue2;
    int Desc3 = 0;
    float Value3 = 0;
    std::string UnitValue3;
    int Desc4 = 0;
    float Value4 = 0;
    std::string UnitValue4;

    // Not a column: ParseData reads it from StrCardStat.
    Orvale::CardStat CardStat = Orvale::CardStat::FireRate;
    void ParseData();

    std::string Description() const;  // what the effect does, in the player's language
};

// The awakenings of each card are sorted by level.
class ConfigCardAwaken : public VAzaveziru::GConfigDataTable<ConfigCardAwakenRecord> {
public:
    std::map<int, std::vector<ConfigCardAwakenRecord*>> DicCardIDRecords;  // the rows of each IdCard

    // The first awakening of a card, the last one up to this level, and the next one after it. Null if there
    // is none.
    ConfigCardAwakenRecord* GetFirstConfigByCardID(int cardID) const;
    ConfigCardAwakenRecord* GetCurrentConfigByCardIDAndLevel(int cardID, int level) const;
    ConfigCardAwakenRecord* GetNextConfigByCardIDAndLevel(int cardID, int level) const;

    // How often a card of this level has awakened. -1 if the card has no awakenings at all.
    int GetLevelAwakenByCardIDAndLevel(int cardID, int level) const;

private:
    void OnDataLoaded() override;
    const std::vector<ConfigCardAwakenRecord*>& Of(int cardID) const;  // the card's awakenings
};

}  // namespace Orvale
