#pragma once

#include <cstdint>
#include <string>

#include "config/config_data_table.h"

namespace Orvale {

// A pack of money or boosters. Columns whose names begin with iOS, wp8 or nIA are for the store of one
// platform each. The game has no file for this table at present. Only code in src/unused/ reads it, and only
// `typeA` and `idText`.
struct PackConfig {
    DESCRIBED_RECORD()
    std::uint8_t index = 0;
    int value = 0;  // the amount
    int oldValue = 0;
    std::string fakePrice;
    std::uint8_t typeA = 0;  // what the pack contains: 0: cash, 1: gold, from 10 on: boosters
    float Price = 0;
    float newPrice = 0;
    std::uint8_t priceType = 0;  // a PriceType
    std::int16_t paymentType = 0;
    int paymentParam = 0;
    std::int16_t paymentIdx = 0;
    std::int16_t bonus = 0;
    std::string bonusText;
    std::string icon;
    std::uint8_t tagIndex = 0;
    int idText = 0;  // the text id of the name
    int iOSValue = 0;
    float iOSPrice = 0;
    float iOSNewPrice = 0;
    std::int16_t iOSBonus = 0;
    int wp8Value = 0;
    float wp8Price = 0;
    float wp8NewPrice = 0;
    std::int16_t wp8Bonus = 0;
    std::string nIAID;
    int nIAValue = 0;
    int nIAPrice = 0;
    int nIANewPrice = 0;
    std::int16_t nIABonus = 0;
};

class ConfigBasicGamePack : public VAzaveziru::GConfigDataTable<PackConfig> {
public:
    PackConfig* GetConfigByIndex(int index) const { return FindRecordByIndex("index", index); }
    PackConfig* GetConfigByTypeA(int typeA) const { return FindRecordByIndex("typeA", typeA); }

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
