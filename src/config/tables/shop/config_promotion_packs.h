#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "terms/item_type.h"

// Packs that are sold for a while, for real money: what makes each come up, and what is in it.
namespace Orvale {

struct ConfigPromotionPacksItemsRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string sku;  // of the pack
    std::string str_itemType;
    int amount = 0;
    std::string gunPic;  // of a gun, "AK47", or of its skin, "AK47_2"
    int convertGold = 0;
    int convertCash = 0;

    ItemType itemType = ItemType::NONE;
    void ParseData() { itemType = engine::ParseEnum<ItemType>(str_itemType); }

    ConfigPromotionPacksItemsRecord Clone() const { return *this; }
};
// Saved packs hold the item's type twice: as a text and as a number.
void ReadValue(ConfigPromotionPacksItemsRecord& item, const engine::Value& value);
engine::Value WriteValue(const ConfigPromotionPacksItemsRecord& item);

class ConfigPromotionPacksItems : public VAzaveziru::GConfigDataTable<ConfigPromotionPacksItemsRecord> {
public:
    std::vector<ConfigPromotionPacksItemsRecord*> GetItemsBySku(std::string_view sku) const;

private:
    void OnDataLoaded() override;
};

DESCRIBED_ENUM(PromotionPackType, int, UNDEFINED = 0, PROMO = 1, GUN_RECOMMENDATION = 2, REMOVE_ADS = 3,
               SKIN_COMBO = 4, PIGGYBANK = 5, BATTLE_PASS = 6, GUN_COMBO = 7, EXCLUSIVE = 8)
DESCRIBED_ENUM(PromotionPackFormat, int, FORMAT_1, FORMAT_2, FORMAT_3, FORMAT_4, FORMAT_5, FORMAT_6, FORMAT_7,
               FORMAT_8, FORMAT_9, FORMAT_10, FORMAT_11, FORMAT_12, FORMAT_13, FORMAT_14, FORMAT_15,
               FORMAT_16, FORMAT_17)

struct ConfigPromotionPacksRecord {
    DESCRIBED_RECORD()
    int id = 0;
    std::string sku;
    int purchaseId = 0;  // of its product in ConfigSKU; -1: sold for gold
    std::string title;   // number of a text, as the next one
    std::string des;
    int limitedTime = 0;  // minutes; 0: for good
    float priceDisplay = 0;
    float oldPrice = 0;  // struck out beside the price; 0 without one
    std::string saleOff;
    int missionUnlock = 0;
    int missionExpire = 0;
    int priorityPopUp = 0;
    int layer = 0;
    int sessionPlayed = 0;
    int pacingMission = 0;
    int orderInShop = 0;
    std::string userType;     // "free" and "paid" players only
    int purchaseProfile = 0;  // what the player must have spent
    int playingDate = 0;      // days played
    std::string strPackFormat;
    bool limitShow = false;
    std::string strPackType;
    std::string gunReccomend;  // the gun that a pack is about
    bool triggerPopUp = false;
    int fromVersion = 0;  // players who first installed an older one don't get it

    std::vector<ConfigPromotionPacksItemsRecord*> items;
    PromotionPackFormat packFormat = PromotionPackFormat::FORMAT_1;
    PromotionPackType packType = PromotionPackType::UNDEFINED;
    void ParseData();

    bool IsForGold() const { return purchaseId == -1; }  // priceDisplay is in gold
};

// Finders give the first fitting pack, or none; lists keep the order of the file.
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
    Record* GetSkinExclusiveRecord() const;

    std::vector<Record*> GetAllGunReccomendationRecord() const { return AllOf(Type::GUN_RECOMMENDATION); }
    std::vector<Record*> GetAllPromoRecord() const;  // with passes and packs that remove ads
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
