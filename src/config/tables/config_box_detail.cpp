#include "config/tables/config_box_detail.h"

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

void ConfigBoxDetail::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

ConfigBoxDetailRecord* ConfigBoxDetail::GetRecordById(int id) const {
    const auto boxes = FindRecordsByIndex("id", id);
    return boxes.empty() ? nullptr : boxes.back();
}

ConfigBoxDetailRecord* ConfigBoxDetail::GetRecordByBoxType(BoxType boxType) const {
    const auto boxes = FindAll([&](const auto& box) { return box.BoxType == boxType; });
    return boxes.empty() ? nullptr : boxes.back();
}

}  // namespace Orvale
