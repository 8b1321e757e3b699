#pragma once

#include <string>

#include "config/config_data_table.h"
#include "terms/rarity.h"

// How likely the rewards of a rarity are on the wheels of two live events ("ELO"). The Lucky Wheel and the
// Wheel of Fortune have a table each, with the same columns.
namespace Orvale {

struct ConfigELOWheelRateRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRarity;
    // How likely one reward of this rarity is, compared to all others that are left on the wheel. So the
    // probability of a reward grows when others are won.
    float InitRate = 0;

    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData() { Rarity = engine::ParseEnum<Orvale::Rarity>(strRarity); }
};
using ConfigELOLuckyWheelRateRecord = ConfigELOWheelRateRecord;
using ConfigELOWheelOfFortuneRateRecord = ConfigELOWheelRateRecord;

class ConfigELOWheelRate : public VAzaveziru::GConfigDataTable<ConfigELOWheelRateRecord> {
public:
    float GetInitRate(Rarity rarity) const;  // 0 for a rarity without a row

private:
    void OnDataLoaded() override;
};

class ConfigELOLuckyWheelRate : public ConfigELOWheelRate {};
class ConfigELOWheelOfFortuneRate : public ConfigELOWheelRate {};

}  // namespace Orvale
