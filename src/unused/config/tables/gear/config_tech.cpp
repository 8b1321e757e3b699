/*
 * Answers questions about tech modules by going through the rows, so no index has to be built
 * first. Lookups differ in what a miss means: most give null or an empty list, the random choice
 * gives id 1, and the conversion prices fall back to the table's last row.
 */
#include "unused/config/tables/gear/config_tech.h"

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(TechTypeRecord, id, slot, name, nameid, icon)
DESCRIBE(TechShopRecord, id, rare, priceintoken)
DESCRIBE(TechFusionRecord, rare, star, pricegold)
DESCRIBE(TechEffectRecord, techid, rare, effType, effStrId, color, firstParam, secondParam, thirdParam)
DESCRIBE(TechEffectBaseOnStarRecord, effType, rare, star, value)
DESCRIBE(ModuleBoxRecord, id, boxname, price, tokenreturn, freefirsttime, freeinhours, bonusbuyx10,
         bonusvipitem)
DESCRIBE(ModuleConvertPriceRecord, itemid, picname, price, convert, frommission, tomission, drop)

TechTypeRecord* ConfigTechType::GetRecordById(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

TechTypeRecord* ConfigTechType::GetRecordByIcon(std::string_view icon) const {
    return FindFirst([&](const auto& row) { return row.icon == icon; });
}

std::vector<TechTypeRecord*> ConfigTechType::GetRecordsBySlot(int slot) const {
    return FindAll([&](const auto& row) { return row.slot == slot; });
}

// Draws the slot first and then a kind within it, so slots are equally likely however many kinds
// they have.
int ConfigTechType::RandomTechInMaxSlot(int maxslot, bool randomslot) const {
    // Slot 0 counts as slot 1.
    int slot = maxslot == 0 ? 1 : maxslot;
    // Range leaves out its upper end, hence the + 1: a maxslot of 3 draws 1, 2 or 3.
    if (randomslot) slot = engine::Random::Range(1, slot + 1);
    const std::vector<TechTypeRecord*> kinds = GetRecordsBySlot(slot);
    // Only the chosen slot is tried. If it has no kinds the answer is 1, even when a lower slot
    // has some.
    return kinds.empty() ? 1 : kinds[engine::Random::Range(0, static_cast<int>(kinds.size()))]->id;
}

// A module has a price for each rarity, so both columns are needed to pick the row.
TechShopRecord* ConfigTechShop::GetRecordById(int id, int rare) const {
    return FindFirst([&](const auto& row) { return row.id == id && row.rare == rare; });
}

TechFusionRecord* ConfigTechFusion::GetRecordById(int rare, int star) const {
    return FindFirst([&](const auto& row) { return row.rare == rare && row.star == star; });
}

// A module of one rarity can have several effects, one per row, so all of them are returned.
std::vector<TechEffectRecord*> ConfigTechEffect::GetRecordById(int techid, int rare) const {
    return FindAll([&](const auto& row) { return row.techid == techid && row.rare == rare; });
}

// The value depends on all three columns together; there is no fallback to a lower star or rarity.
TechEffectBaseOnStarRecord* ConfigTechEffectBaseOnStar::GetRecordById(std::string_view effType, int rare,
                                                                      int star) const {
    return FindFirst(
        [&](const auto& row) { return row.effType == effType && row.rare == rare && row.star == star; });
}

ModuleBoxRecord* ConfigModuleBox::GetRecordById(int id) const {
    return FindFirst([&](const auto& row) { return row.id == id; });
}

// Null only when the table is empty, since an unknown id gets the last row. A caller that must
// know whether the module has a row of its own should compare itemid.
ModuleConvertPriceRecord* ConfigModuleConvertPrice::GetRecordById(int id) const {
    auto* module = FindFirst([&](const auto& row) { return row.itemid == id; });
    return module ? module : Last();
}

ModuleConvertPriceRecord* ConfigModuleConvertPrice::GetRecordByPicName(std::string_view picname) const {
    auto* module = FindFirst([&](const auto& row) { return row.picname == picname; });
    return module ? module : Last();
}

// Both ends belong to the range: a row from 10 to 20 fits battles 10 and 20, but not 21. The last
// row is no fallback here and counts only if its own range fits.
std::vector<ModuleConvertPriceRecord*> ConfigModuleConvertPrice::GetModuleDropByMission(int battleid) const {
    return FindAll([&](const auto& row) { return row.frommission <= battleid && battleid <= row.tomission; });
}

}  // namespace Orvale
