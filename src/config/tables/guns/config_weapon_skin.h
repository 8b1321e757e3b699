#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/i_skin_record.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A skin of a gun, and what it adds to the gun that wears it. Index 0 is the gun's own look.
struct WeaponSkinRecord : ISkinRecord {
    DESCRIBED_RECORD()
    std::string picName;  // of the gun
    int index = 0;
    std::uint16_t indexInShop = 0;
    int nameID = 0;  // of its text
    int hintID = 0;
    std::string detailID;
    std::uint16_t numOfPart = 0;  // that the player must collect to own it
    float goldBonusDailyQuest = 0;
    std::uint16_t clipSizeExt = 0;
    float criticalRateBonus = 0;
    std::uint8_t headShotRate = 0;
    std::string flashEffectColor;
    std::string bulletTrailColor;
    float fireRateBonus = 0;
    float accuracyRateBonus = 0;
    float iceBulletRate = 0;      // chance that a bullet freezes
    std::uint8_t freezeTime = 0;  // seconds
    int headshotCashBonus = 0;
    std::uint8_t buffStarLevel = 0;
    std::uint8_t penetrateBonus = 0;
    float damageBonus = 0;
    float bonusDPS = 0;
    float reloadBonus = 0;
    float cashBonus = 0;
    float bonusDPSPercentage = 0;
    std::string videoBundle;  // with its preview

    std::uint16_t IndexInShop() const override { return indexInShop; }
    int Index() const override { return index; }
    int NameID() const override { return nameID; }
    const std::string& PicName() const override { return picName; }
    int HintID() const override { return hintID; }
    const std::string& DetailID() const override { return detailID; }
    std::uint16_t NumOfPart() const override { return numOfPart; }
};

// All skins, the newest last. Of two rows for one skin the later counts.
class ConfigWeaponSkin : public VAzaveziru::GConfigDataTable<WeaponSkinRecord> {
public:
    engine::OrderedMap<std::string, WeaponSkinRecord*> dicRecords;  // by "AK47_1"

    engine::OrderedMap<int, WeaponSkinRecord*> GetSkinRecords(std::string_view picName) const;  // by index
    WeaponSkinRecord* GetSkinRecord(std::string_view picName, int index) const;
    int GetSkinNameResourceId(std::string_view picName, int index) const;  // -1 for an unknown skin
    // The indexes of a gun's skins, without those among the newest rows of the table.
    std::vector<int> GetSkinIdWitRuleFilterAsList(std::string_view picName, int ignoredDeltaWithNewest) const;

    std::vector<WeaponSkinRecord*> GetSkinRecordsForSaleByPicName(std::string_view picName) const;
    std::vector<WeaponSkinRecord*> GetSkinRecordsForSaleByPicNameUnownedAndAffordable(
        std::string_view picName) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
