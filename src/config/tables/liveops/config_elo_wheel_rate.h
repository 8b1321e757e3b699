#pragma once

#include <string>

#include "config/config_data_table.h"
#include "terms/rarity.h"

// The two wheel events: how likely each rarity is at first.
namespace Orvale {

struct ConfigELOWheelRateRecord {
    DESCRIBED_RECORD()
    int ID = 0;
    std::string strRarity;
    float InitRate = 0;

    Orvale::Rarity Rarity = Orvale::Rarity::Common;
    void ParseData() { Rarity = engine::ParseEnum<Orvale::Rarity>(strRarity); }
};
using ConfigELOLuckyWheelRateRecord = ConfigELOWheelRateRecord;
using ConfigELOWheelOfFortuneRateRecord = ConfigELOWheelRateRecord;

class ConfigELOWheelRate : public VAzaveziru::GConfigDataTable<ConfigELOWheelRateRecord> {
public:
    float GetInitRate(Rarity rarity) const;  // 0 for one that the wheel doesn't have

private:
    void OnDataLoaded() override;
};

class ConfigELOLuckyWheelRate : public ConfigELOWheelRate {};
class ConfigELOWheelOfFortuneRate : public ConfigELOWheelRate {};

}  // namespace Orvale
