/*
 * Registers the columns of three box tables, and loads and searches the kinds of boxes.
 */
#include "config/tables/cards/config_box_detail.h"

namespace Orvale {

DESCRIBE(ConfigBoxDetailRecord, id, baseNumber, boxType, boxName, backGroundImage, boxImage, totalRatio,
         totalCard, remainBase, uncommonBase, rareBase, legendaryBase, commonRate, uncommonRate, rareRate,
         legendaryRate, commonMax, uncommonMax, rareMax, legendaryMax, realPrice)
DESCRIBE(ConfigBoxBaseStatsRecord, startAmount, totalIncreaseLoop, uncommonIncreaseLoop, rareIncreaseLoop,
         legendaryIncreaseLoop)
DESCRIBE(ConfigBoxLevelRecord, id, ceiling, baseNumer, multiply, curve)
CONFIG_TABLE(ConfigBoxDetail)
CONFIG_TABLE(ConfigBoxBaseStats)
CONFIG_TABLE(ConfigBoxLevel)

void ConfigBoxDetailRecord::ParseData() { BoxType = engine::ParseEnum<Orvale::BoxType>(boxType); }

// The type column is text, and a search by type compares the enumeration value that ParseData
// makes from it. A row that has not been parsed still has the type NONE, so GetRecordByBoxType
// would miss it.
void ConfigBoxDetail::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

ConfigBoxDetailRecord* ConfigBoxDetail::GetRecordById(int id) const {
    return FindLast([&](const auto& box) { return box.id == id; });
}

ConfigBoxDetailRecord* ConfigBoxDetail::GetRecordByBoxType(BoxType boxType) const {
    return FindLast([&](const auto& box) { return box.BoxType == boxType; });
}

}  // namespace Orvale
