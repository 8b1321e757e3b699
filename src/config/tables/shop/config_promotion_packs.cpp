/*
 * Turns the rows of packs and of their items into linked records and searches them. Both tables
 * index their rows by id after loading, and ParseData converts the text columns to enums. A pack's
 * ParseData also collects its items by sku, so the items table has to hold its rows first. The
 * searches by type compare packType, which is UNDEFINED until ParseData has run.
 */
#include "config/tables/shop/config_promotion_packs.h"

#include "config/config_manager.h"

namespace Orvale {

DESCRIBE(ConfigPromotionPacksItemsRecord, id, sku, str_itemType, amount, gunPic, convertGold, convertCash)
// In a pair such as (limitedTime, "0"), the text is the value of an empty cell. 999999999 stands for "never".
DESCRIBE(ConfigPromotionPacksRecord, id, sku, purchaseId, title, des, (limitedTime, "0"), priceDisplay,
         (oldPrice, "0.0"), saleOff, missionUnlock, (missionExpire, "999999999"), priorityPopUp, layer,
         (sessionPlayed, "0"), (pacingMission, "999999999"), orderInShop, userType, purchaseProfile,
         (playingDate, "0"), strPackFormat, limitShow, strPackType, gunReccomend, triggerPopUp,
         (fromVersion, "0"))
CONFIG_TABLE(ConfigPromotionPacksItems)
CONFIG_TABLE(ConfigPromotionPacks)

// ---- Items

// The number in "itemType" is ignored, because ParseData computes the type from the text.
void ReadValue(ConfigPromotionPacksItemsRecord& item, const engine::Value& value) {
    // The copy is needed because `value` is const, and the itemType column has to go before
    // ReadFields sees the row.
    engine::Value columns = value;
    std::erase_if(columns.AsObject(), [](const auto& member) { return member.first == "itemType"; });
    engine::ReadFields(&item, ConfigPromotionPacksItemsRecord::DescribedType(), columns);
    item.ParseData();
}

engine::Value WriteValue(const ConfigPromotionPacksItemsRecord& item) {
    engine::Value saved = engine::WriteFields(&item, ConfigPromotionPacksItemsRecord::DescribedType());
    // itemType isn't in the DESCRIBE list, so WriteFields leaves it out and it is added here as a
    // number.
    saved["itemType"] = engine::Index(item.itemType);
    return saved;
}

void ConfigPromotionPacksItems::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

std::vector<ConfigPromotionPacksItemsRecord*> ConfigPromotionPacksItems::GetItemsBySku(
    std::string_view sku) const {
    return FindAll([&](const auto& item) { return item.sku == sku; });
}

// ---- Packs

void ConfigPromotionPacksRecord::ParseData() {
    packFormat = engine::ParseEnum<PromotionPackFormat>(strPackFormat);
    packType = engine::ParseEnum<PromotionPackType>(strPackType);
    // These are pointers to records of the items table, not copies. A pack without items gets an
    // empty list.
    items = ConfigManager::instance()->configPromotionPacksItems()->GetItemsBySku(sku);
}

void ConfigPromotionPacks::OnDataLoaded() {
    RebuildIndexField("id");
    ParseRecords();
}

ConfigPromotionPacksRecord* ConfigPromotionPacks::GetConfigBySku(std::string_view sku) const {
    return FindFirst([&](const auto& pack) { return pack.sku == sku; });
}

ConfigPromotionPacksRecord* ConfigPromotionPacks::GetSkinExclusiveRecord() const {
    return FindFirst([](const auto& pack) { return pack.packType == Type::EXCLUSIVE; });
}

std::vector<ConfigPromotionPacksRecord*> ConfigPromotionPacks::GetAllPromoRecord() const {
    return FindAll([](const auto& pack) {
        return pack.packType == Type::PROMO || pack.packType == Type::REMOVE_ADS ||
               pack.packType == Type::BATTLE_PASS;
    });
}

// Both have to fit: a sku that only a PIGGYBANK pack has gives null for PROMO, while
// GetConfigBySku finds it.
ConfigPromotionPacksRecord* ConfigPromotionPacks::Find(Type type, std::string_view sku) const {
    return FindFirst([&](const auto& pack) { return pack.packType == type && pack.sku == sku; });
}

// Packs for gold share the purchaseId -1, so a search for -1 gives only the first of them within
// the type.
ConfigPromotionPacksRecord* ConfigPromotionPacks::Find(Type type, int purchaseId) const {
    return FindFirst(
        [&](const auto& pack) { return pack.packType == type && pack.purchaseId == purchaseId; });
}

// An empty `gun` matches the first pack of the type whose gunReccomend is empty.
ConfigPromotionPacksRecord* ConfigPromotionPacks::FindForGun(Type type, std::string_view gun) const {
    return FindFirst([&](const auto& pack) { return pack.packType == type && pack.gunReccomend == gun; });
}

std::vector<ConfigPromotionPacksRecord*> ConfigPromotionPacks::AllOf(Type type) const {
    return FindAll([&](const auto& pack) { return pack.packType == type; });
}

}  // namespace Orvale
