#pragma once

#include "config/config_data_table.h"
#include "config/edge_rows.h"
#include "terms/box_type.h"

namespace Orvale {

// A kind of box with cards, and what it contains. BoxGachaManager computes the content from this row and from
// the player's box level.
struct ConfigBoxDetailRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int baseNumber = 0;   // slows the box's growth with the box level: 2 is half as fast as 1
    std::string boxType;  // the name of a BoxType
    std::string boxName;  // the number of the text with the box's name
    std::string backGroundImage;
    std::string boxImage;
    // The number of cards is about totalRatio times that of the smallest box. A few kinds of boxes, such as
    // prizes of events, contain exactly totalCard cards instead.
    float totalRatio = 0;
    int totalCard = 0;
    int remainBase = 0;  // not used
    // How many cards of these rarities are certain at box level 0. If this number is 0, it stays 0 at higher
    // levels.
    int uncommonBase = 0;
    int rareBase = 0;
    int legendaryBase = 0;
    // The probability of each rarity for all other cards, in per cent.
    float commonRate = 0;
    float uncommonRate = 0;
    float rareRate = 0;
    float legendaryRate = 0;
    int commonMax = 0;  // this column and the next three are not used
    int uncommonMax = 0;
    int rareMax = 0;
    int legendaryMax = 0;
    float realPrice = 0;  // in gold; not in real money, despite the name

    // Not a column: ParseData reads it from boxType.
    Orvale::BoxType BoxType = Orvale::BoxType::NONE;
    void ParseData();
};

// If several rows have the same id or type, the functions return the last of these rows.
class ConfigBoxDetail : public VAzaveziru::GConfigDataTable<ConfigBoxDetailRecord> {
public:
    ConfigBoxDetailRecord* GetRecordById(int id) const;
    ConfigBoxDetailRecord* GetRecordByBoxType(BoxType boxType) const;

private:
    void OnDataLoaded() override;
};

// How many cards the smallest box contains, and how this number grows with the player's box level.
struct ConfigBoxBaseStatsRecord {
    DESCRIBED_RECORD()
    int startAmount = 0;        // the number of cards at level 0
    int totalIncreaseLoop = 0;  // after so many levels, the box contains one more card
    // After so many levels, one more card of the rarity is certain.
    int uncommonIncreaseLoop = 0;
    int rareIncreaseLoop = 0;
    int legendaryIncreaseLoop = 0;
};

// This table has only one row.
class ConfigBoxBaseStats : public VAzaveziru::GConfigDataTable<ConfigBoxBaseStatsRecord> {
public:
    ConfigBoxBaseStatsRecord* GetFirstRecord() const { return FirstRow(*this); }
};

// Opening boxes gives the player experience for his box level. From a level to the next, he needs
//     (level / ceiling) ^ curve * multiply + baseNumer
// points of experience, rounded to a multiple of 5.
struct ConfigBoxLevelRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float ceiling = 0;
    float baseNumer = 0;
    float multiply = 0;
    float curve = 0;
};

// This table has only one row.
class ConfigBoxLevel : public VAzaveziru::GConfigDataTable<ConfigBoxLevelRecord> {
public:
    ConfigBoxLevelRecord* GetFirstConfig() const { return FirstRow(*this); }
};

}  // namespace Orvale
