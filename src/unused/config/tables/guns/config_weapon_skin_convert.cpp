/*
 * Looks up what weapon skins and consumables convert to, by searching the rows for a picture name,
 * mostly together with a skin index. Names are compared exactly, case included.
 */
#include "unused/config/tables/guns/config_weapon_skin_convert.h"

#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(WeaponSkinToxicRecord, picName, index, damageRate, damageTime)
DESCRIBE(WeaponSkinConvertRecord, picName, index, toGold)
DESCRIBE(ConvertConsumableRecord, picName, skinIndex, type, cashPrice, goldPrice)

WeaponSkinConvertRecord* ConfigWeaponSkinConvert::GetSkinConvertRecord(std::string_view picName,
                                                                       int index) const {
    // One picture has several skins, so the name alone would not settle the row. Null means that
    // this skin has no conversion.
    return FindFirst([&](const auto& row) { return row.picName == picName && row.index == index; });
}

void ConvertConsumableRecord::PrintDebug() const {
    CDebug::LogR(
        engine::Format("==> {0}; {1}; {2}; {3}; {4}", picName, skinIndex, type, cashPrice, goldPrice));
}

ConvertConsumableRecord* ConfigConvertToConsumableItem::GetRecordByPicName(std::string_view picname,
                                                                           int skinindex) const {
    // The first row with both values is taken; a known picture with an unknown skin index still
    // gives null.
    return FindFirst([&](const auto& row) { return row.picName == picname && row.skinIndex == skinindex; });
}

std::vector<ConvertConsumableRecord*> ConfigConvertToConsumableItem::GetRecordsByPicName(
    std::string_view picname) const {
    // Leaves the skin index out to collect all skins of a picture, in a list that is empty for an
    // unknown name.
    return FindAll([&](const auto& row) { return row.picName == picname; });
}

}  // namespace Orvale
