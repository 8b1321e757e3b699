#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "terms/item_type.h"

// Packs of the shop, most of them for real money and for a limited time: when the game offers which pack to
// whom, and what the pack contains.
namespace Orvale {

struct ConfigPromotionPacksItemsRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string sku;  // the pack that contains the item
    std::string str_itemType;
    int amount = 0;
    std::string gunPic;   // which item: the gun "AK47", the skin "AK47_2", or the id of a card or box
    int convertGold = 0;  // gold instead of a gun or skin that the player already has
    int convertCash = 0;  // cash, likewise

    ItemType itemType = ItemType::NONE;  // `str_itemType`, converted by ParseData
    void ParseData() { itemType = engine::ParseEnum<ItemType>(str_itemType); }

    ConfigPromotionPacksItemsRecord Clone() const { return *this; }
};
// These functions read and write the items of packs in saves. A save contains the type of an item twice: as a
// text and as a number.
void ReadValue(ConfigPromotionPacksItemsRecord& item, const engine::Value& value);
engine::Value WriteValue(const ConfigPromotionPacksItemsRecord& item);

class ConfigPromotionPacksItems : public VAzaveziru::GConfigDataTable<ConfigPromotionPacksItemsRecord> {
public:
    std::vector<ConfigPromotionPacksItemsRecord*> GetItemsBySku(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

// What kind of offer a pack is. Most kinds have rules of their own in PromotionSystem. GUN_RECOMMENDATION and
// SKIN_COMBO are about one gun. GUN_COMBO sells skins of the last season of the quest pass.
DESCRIBED_ENUM(PromotionPackType, int, UNDEFINED = 0, PROMO = 1, GUN_RECOMMENDATION = 2, REMOVE_ADS = 3,
               SKIN_COMBO = 4, PIGGYBANK = 5, BATTLE_PASS = 6, GUN_COMBO = 7, EXCLUSIVE = 8)
// How the popup of a pack looks. docs/shop.md lists the formats.
DESCRIBED_ENUM(PromotionPackFormat, int, FORMAT_1, FORMAT_2, FORMAT_3, FORMAT_4, FORMAT_5, FORMAT_6, FORMAT_7,
               FORMAT_8, FORMAT_9, FORMAT_10, FORMAT_11, FORMAT_12, FORMAT_13, FORMAT_14, FORMAT_15,
               FORMAT_16, FORMAT_17)

struct ConfigPromotionPacksRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string sku;          // the pack's name in the platform's store
    int purchaseId = 0;       // a row of ConfigSKU; -1: the pack costs gold instead of real money
    std::string title;        // a text id
    std::string des;          // a text id
    int limitedTime = 0;      // for how many minutes the pack is offered; 0: for ever
    float priceDisplay = 0;   // the price in US dollars, or in gold
    float oldPrice = 0;       // a crossed-out price beside the real one; 0: none
    std::string saleOff;      // a label such as "-80%"
    int missionUnlock = 0;    // the player must have won this mission
    int missionExpire = 0;    // when the player has won this mission, the pack is no longer offered
    int priorityPopUp = 0;    // if several popups are due, the packs with the lowest number are shown
    int layer = 0;            // 0: the pack never has a popup; all other numbers mean the same
    int sessionPlayed = 0;    // unused
    int pacingMission = 0;    // after so many battles, the popup is shown again; 0: not before the next start
    int orderInShop = 0;      // the place in the shop, the lowest first; 0: the shop doesn't list the pack
    std::string userType;     // "free" for players who have never paid, "paid" for the others; empty: for all
    int purchaseProfile = 0;  // how many US dollars the player must have spent
    int playingDate = 0;      // for how many days the player must have played
    std::string strPackFormat;
    bool limitShow = false;  // whether the popup is shown only once
    std::string strPackType;
    std::string gunReccomend;   // the gun that the pack is about
    bool triggerPopUp = false;  // false: the pack never has a popup, as with `layer` 0
    int fromVersion = 0;  // the pack is only for players who first installed this version or a later one

    // ParseData sets these. It converts `strPackFormat` and `strPackType`, and looks up the items.
    std::vector<ConfigPromotionPacksItemsRecord*> items;
    PromotionPackFormat packFormat = PromotionPackFormat::FORMAT_1;
    PromotionPackType packType = PromotionPackType::UNDEFINED;
    void ParseData();

    bool IsForGold() const { return purchaseId == -1; }
};

// Functions with a single result return the first pack that fits, or null. Lists have the order of the file.
// Most functions only search the packs of one PromotionPackType.
class ConfigPromotionPacks : public VAzaveziru::GConfigDataTable<ConfigPromotionPacksRecord> {
    using Record = ConfigPromotionPacksRecord;
    using Type = PromotionPackType;

public:
    Record* GetConfigByID(int id) const { return FindRecordByIndex("id", id); }
    Record* GetConfigBySku(std::string_view sku) const;
    Record* GetConfigPromoPacksBySku(std::string_view sku) const { return Find(Type::PROMO, sku); }
    Record* GetConfigPromoPigguBankBySku(std::string_view sku) const { return Find(Type::PIGGYBANK, sku); }
    Record* GetGunReccomendPacksBySku(std::string_view sku) const {
        return Find(Type::GUN_RECOMMENDATION, sku);
    }
    Record* GetRemoveAdsRecordBySku(std::string_view sku) const { return Find(Type::REMOVE_ADS, sku); }
    Record* GetConfigPromoPacksByPurchaseID(int id) const { return Find(Type::PROMO, id); }
    Record* GetConfigPassByPurchaseId(int id) const { return Find(Type::BATTLE_PASS, id); }
    Record* GetGunReccomendPacksByGunName(std::string_view gun) const {
        return FindForGun(Type::GUN_RECOMMENDATION, gun);
    }
    Record* GetSkinComboByGunName(std::string_view gun) const { return FindForGun(Type::SKIN_COMBO, gun); }
    Record* GetSkinExclusiveRecord() const;  // the pack of the type EXCLUSIVE

    std::vector<Record*> GetAllGunReccomendationRecord() const { return AllOf(Type::GUN_RECOMMENDATION); }
    std::vector<Record*> GetAllPromoRecord() const;  // also passes and packs that remove ads
    std::vector<Record*> GetAllPiggyPromoRecord() const { return AllOf(Type::PIGGYBANK); }
    std::vector<Record*> GetAllSkinComboRecord() const { return AllOf(Type::SKIN_COMBO); }
    std::vector<Record*> GetAllGunComboRecords() const { return AllOf(Type::GUN_COMBO); }

private:
    void OnDataLoaded() override;

    Record* Find(Type type, std::string_view sku) const;
    Record* Find(Type type, int purchaseId) const;
    Record* FindForGun(Type type, std::string_view gun) const;
    std::vector<Record*> AllOf(Type type) const;
};

}  // namespace Orvale
