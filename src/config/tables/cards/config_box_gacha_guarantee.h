#pragma once

#include "config/config_data_table.h"
#include "terms/box_type.h"

// The cards in boxes are random. These two tables make an exception for the first cards and the first boxes
// of a player.
namespace Orvale {

// The first cards that a player gets from boxes are the same for everybody. With the cardCount 2, for
// example, this row has his second common card, his second uncommon card, and so on. 0 means that the card is
// random.
struct ConfigBoxGachaGuaranteeRecord {
    DESCRIBED_RECORD()
    int id = 0;
    int cardCount = 0;
    int commonCardId = 0;  // ConfigCardRecord::ID, as in the next three
    int unCommonCardId = 0;
    int rareCardId = 0;
    int legendaryCardId = 0;
};

class ConfigBoxGachaGuarantee : public VAzaveziru::GConfigDataTable<ConfigBoxGachaGuaranteeRecord> {
public:
    ConfigBoxGachaGuaranteeRecord* GetRecordByCardCount(int cards) const;
};

// The first boxes of a kind that a player opens have a guarantee: they contain at least these numbers of
// uncommon, rare and legendary cards.
struct BoxGuaranteeCardFirstOpenTimesRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string boxType;  // the name of a BoxType
    int uncommonGuarantee = 0;
    int rareGuarantee = 0;
    int legendaryGuarantee = 0;
    int time = 0;  // how many boxes have this guarantee; not a duration, despite the name

    // Not a column: ParseData reads it from boxType.
    Orvale::BoxType BoxType = Orvale::BoxType::NONE;
    void ParseData();
};

class ConfigBoxGuaranteeCardFirstOpenTimes
    : public VAzaveziru::GConfigDataTable<BoxGuaranteeCardFirstOpenTimesRecord> {
public:
    BoxGuaranteeCardFirstOpenTimesRecord* GetRecordById(int id) const;
    BoxGuaranteeCardFirstOpenTimesRecord* GetRecordByBoxType(BoxType boxType) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
