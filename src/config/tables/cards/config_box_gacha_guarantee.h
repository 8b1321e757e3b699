#pragma once

#include "config/config_data_table.h"
#include "terms/box_type.h"

// What boxes hold for certain.
namespace Orvale {

struct ConfigBoxGachaGuaranteeRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int cardCount = 0;  // n: the player's n-th card of each rarity is this one
    int commonCardId = 0;
    int unCommonCardId = 0;
    int rareCardId = 0;
    int legendaryCardId = 0;
};

class ConfigBoxGachaGuarantee : public VAzaveziru::GConfigDataTable<ConfigBoxGachaGuaranteeRecord> {
public:
    ConfigBoxGachaGuaranteeRecord* GetRecordByCardCount(int cards) const;
};

struct BoxGuaranteeCardFirstOpenTimesRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string boxType;
    int uncommonGuarantee = 0;
    int rareGuarantee = 0;
    int legendaryGuarantee = 0;
    int time = 0;

    Orvale::BoxType BoxType = Orvale::BoxType::NONE;
    void ParseData();
};

// What is sure to be in the first few boxes of a kind that the player opens.
class ConfigBoxGuaranteeCardFirstOpenTimes
    : public VAzaveziru::GConfigDataTable<BoxGuaranteeCardFirstOpenTimesRecord> {
public:
    BoxGuaranteeCardFirstOpenTimesRecord* GetRecordById(int id) const;
    BoxGuaranteeCardFirstOpenTimesRecord* GetRecordByBoxType(BoxType boxType) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
