#pragma once

#include "config/config_data_table.h"
#include "config/edge_rows.h"
#include "terms/box_type.h"

namespace Orvale {

struct ConfigBoxDetailRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int baseNumber = 0;
    std::string boxType;
    std::string boxName;
    std::string backGroundImage;
    std::string boxImage;
    float totalRatio = 0;
    int totalCard = 0;
    int remainBase = 0;
    int uncommonBase = 0;
    int rareBase = 0;
    int legendaryBase = 0;
    float commonRate = 0;
    float uncommonRate = 0;
    float rareRate = 0;
    float legendaryRate = 0;
    int commonMax = 0;
    int uncommonMax = 0;
    int rareMax = 0;
    int legendaryMax = 0;
    float realPrice = 0;

    Orvale::BoxType BoxType = Orvale::BoxType::NONE;
    void ParseData();
};

// The boxes and what they hold. Of rows for the same box, the last one counts.
class ConfigBoxDetail : public VAzaveziru::GConfigDataTable<ConfigBoxDetailRecord> {
public:
    ConfigBoxDetailRecord* GetRecordById(int id) const;
    ConfigBoxDetailRecord* GetRecordByBoxType(BoxType boxType) const;

private:
    void OnDataLoaded() override;
};

struct ConfigBoxBaseStatsRecord {
    DESCRIBED_RECORD()
    int startAmount = 0;
    int totalIncreaseLoop = 0;
    int uncommonIncreaseLoop = 0;
    int rareIncreaseLoop = 0;
    int legendaryIncreaseLoop = 0;
};

// How many cards boxes hold, and how that grows: one row.
class ConfigBoxBaseStats : public VAzaveziru::GConfigDataTable<ConfigBoxBaseStatsRecord> {
public:
    ConfigBoxBaseStatsRecord* GetFirstRecord() const { return FirstRow(*this); }
};

struct ConfigBoxLevelRecord {
    DESCRIBED_RECORD()
    int id = 0;
    float ceiling = 0;
    float baseNumer = 0;
    float multiply = 0;
    float curve = 0;
};

// The curve by which boxes rise in level: one row.
class ConfigBoxLevel : public VAzaveziru::GConfigDataTable<ConfigBoxLevelRecord> {
public:
    ConfigBoxLevelRecord* GetFirstConfig() const { return FirstRow(*this); }
};

}  // namespace Orvale
