/*
 * Finds the skins of a gun and works out which of them the player can buy. Loading prepares two
 * ways in: an index by gun for all its rows, and `dicRecords` for a single skin. The sales methods
 * join the rows with ConfigSkinForSale, and the stricter one then removes skins by what the player
 * owns and how much gold he has. The results point to the table's own records, not to copies.
 */
#include "config/tables/guns/config_weapon_skin.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "terms/price_type.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(WeaponSkinRecord, picName, index, (indexInShop, "0"), (nameID, "0"), (hintID, "0"), detailID,
         (numOfPart, "0"), (goldBonusDailyQuest, "0"), (clipSizeExt, "0"), (criticalRateBonus, "0"),
         (headShotRate, "0"), flashEffectColor, bulletTrailColor, (fireRateBonus, "0"),
         (accuracyRateBonus, "0"), (iceBulletRate, "0"), (freezeTime, "0"), (headshotCashBonus, "0"),
         (buffStarLevel, "0"), (penetrateBonus, "0"), (damageBonus, "0"), (bonusDPS, "0"), (reloadBonus, "0"),
         (cashBonus, "0"), (bonusDPSPercentage, "0"), videoBundle)
CONFIG_TABLE(ConfigWeaponSkin)

void ConfigWeaponSkin::OnDataLoaded() {
    RebuildIndexField("picName");
    // The rows are taken in table order, so a later row with the same gun and index replaces the
    // earlier one. GetSkinRecord must build its key in exactly this form.
    for (WeaponSkinRecord* skin : records)
        dicRecords[skin->picName + "_" + std::to_string(skin->index)] = skin;
}

engine::OrderedMap<int, WeaponSkinRecord*> ConfigWeaponSkin::GetSkinRecords(std::string_view picName) const {
    engine::OrderedMap<int, WeaponSkinRecord*> skins;
    // Rows with a negative index are left out here, though GetSkinRecord still finds them.
    for (WeaponSkinRecord* skin : FindRecordsByIndex("picName", picName))
        if (skin->index >= 0) skins[skin->index] = skin;
    return skins;
}

WeaponSkinRecord* ConfigWeaponSkin::GetSkinRecord(std::string_view picName, int index) const {
    // Find gives the address of the stored pointer, or null for an unknown key, hence the check
    // before it is followed.
    WeaponSkinRecord* const* skin = dicRecords.Find(std::string(picName) + "_" + std::to_string(index));
    return skin ? *skin : nullptr;
}

int ConfigWeaponSkin::GetSkinNameResourceId(std::string_view picName, int index) const {
    const WeaponSkinRecord* skin = GetSkinRecord(picName, index);
    return skin ? skin->nameID : -1;
}

std::vector<int> ConfigWeaponSkin::GetSkinIdWitRuleFilterAsList(std::string_view picName,
                                                                int ignoredDeltaWithNewest) const {
    std::vector<int> indexes;
    // A negative `ignoredDeltaWithNewest` leaves out nothing.
    const int last = std::min(count() - ignoredDeltaWithNewest, count());
    // With 100 rows and a delta of 10, `last` is 90 and rows 0 to 89 are searched. A delta above
    // the number of rows makes `last` negative, and the list stays empty.
    for (int i = 0; i < last; ++i)
        if (records[i]->picName == picName) indexes.push_back(records[i]->index);
    return indexes;
}

// ---- Sales

std::vector<WeaponSkinRecord*> ConfigWeaponSkin::GetSkinRecordsForSaleByPicName(
    std::string_view picName) const {
    ConfigSkinForSale& sales = *ConfigManager::instance()->configSkinForSale();
    return FindAll([&](const WeaponSkinRecord& skin) {
        // Index 0 is the gun's own look, so it never counts as a skin for sale.
        const bool isSkinOfGun = skin.index > 0 && skin.picName == picName;
        if (!isSkinOfGun) return false;
        const SkinForSaleRecord* sale = sales.GetRecordByPicName(picName, skin.index);
        return sale && sale->pricetype >= 0;  // a negative type marks a skin that is not sold
    });
}

std::vector<WeaponSkinRecord*> ConfigWeaponSkin::GetSkinRecordsForSaleByPicNameUnownedAndAffordable(
    std::string_view picName) const {
    ConfigSkinForSale& sales = *ConfigManager::instance()->configSkinForSale();
    DataNetworkTransfer::UserData& user = *GameHub::instance()->userData;
    // Null if there is no entry for this gun; then none of its skins counts as owned.
    const SkinData* owned = user.GunSkinData().Find(picName);

    std::vector<WeaponSkinRecord*> skins = GetSkinRecordsForSaleByPicName(picName);
    std::erase_if(skins, [&](const WeaponSkinRecord* skin) {
        // This row exists, because `skins` contains only skins that have one.
        const SkinForSaleRecord& sale = *sales.GetRecordByPicName(picName, skin->index);
        const bool isOwned = owned && owned->IsEnable(skin->index);
        const bool costsGold = sale.pricetype == engine::Index(PriceType::PriceTypePay);
        // A price equal to the player's gold is still affordable: with 500 gold, a skin for 500
        // stays and one for 501 goes.
        return isOwned || !costsGold || sale.price > user.payMoney;  // the player's gold
    });
    return skins;
}

}  // namespace Orvale
