/*
 * Finds the rows that replace chance for a player's first cards and first boxes, by card count, id
 * or kind of box.
 */
#include "config/tables/cards/config_box_gacha_guarantee.h"

namespace Orvale {

DESCRIBE(ConfigBoxGachaGuaranteeRecord, id, cardCount, commonCardId, unCommonCardId, rareCardId,
         legendaryCardId)
DESCRIBE(BoxGuaranteeCardFirstOpenTimesRecord, id, boxType, uncommonGuarantee, rareGuarantee,
         legendaryGuarantee, time)
CONFIG_TABLE(ConfigBoxGachaGuarantee)
CONFIG_TABLE(ConfigBoxGuaranteeCardFirstOpenTimes)

ConfigBoxGachaGuaranteeRecord* ConfigBoxGachaGuarantee::GetRecordByCardCount(int cards) const {
    // The count must match exactly. With rows for 1 and 3, a count of 2 matches neither of them.
    return FindFirst([&](const auto& row) { return row.cardCount == cards; });
}

void BoxGuaranteeCardFirstOpenTimesRecord::ParseData() {
    BoxType = engine::ParseEnum<Orvale::BoxType>(boxType);
}

void ConfigBoxGuaranteeCardFirstOpenTimes::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

BoxGuaranteeCardFirstOpenTimesRecord* ConfigBoxGuaranteeCardFirstOpenTimes::GetRecordById(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

BoxGuaranteeCardFirstOpenTimesRecord* ConfigBoxGuaranteeCardFirstOpenTimes::GetRecordByBoxType(
    BoxType boxType) const {
    // If two rows have the same type, the first one counts, while ConfigBoxDetail takes the last
    // one.
    return FindFirst([&](const auto& row) { return row.BoxType == boxType; });
}

}  // namespace Orvale
