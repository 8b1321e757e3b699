#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/i_skin_record.h"
#include "engine/core/ordered_map.h"

namespace Orvale {

// A skin of a gun, and its bonuses. The row with index 0 is no skin, but the look of the gun itself. Some
// bonuses help every player who owns the skin, and all others help only while the gun wears the skin. In
// columns of type float, 0.1 is a bonus of 10 per cent, unless the comment says "this much more": such a
// column is a fixed amount.
struct WeaponSkinRecord : ISkinRecord {
    DESCRIBED_RECORD()
    std::string picName;            // the gun, such as "AK47"
    int index = 0;                  // the number of the skin among those of the gun
    std::uint16_t indexInShop = 0;  // the skin's position in the shop
    int nameID = 0;                 // text id of the name
    int hintID = 0;                 // text id of a hint, which no screen shows
    std::string detailID;  // the lines of the description, each with a colour and a text id: "FFCB45:5306"
    std::uint16_t numOfPart = 0;    // how many parts the player must collect to own the skin
    float goldBonusDailyQuest = 0;  // for owners: this much more gold for each daily quest
    std::uint16_t clipSizeExt = 0;  // more bullets in a clip
    float criticalRateBonus = 0;    // makes critical hits more frequent
    std::uint8_t headShotRate = 0;  // the probability that a hit counts as a headshot, in per cent
    std::string flashEffectColor;   // colours of the muzzle flash, joined by "|"; each shot has one of them
    std::string bulletTrailColor;   // colours of the bullets' trails; empty for the usual colour
    float fireRateBonus = 0;
    float accuracyRateBonus = 0;      // makes the spread of the shots narrower
    float iceBulletRate = 0;          // the probability that a hit freezes the enemy
    std::uint8_t freezeTime = 0;      // how many seconds the enemy stays frozen
    int headshotCashBonus = 0;        // how much more cash each headshot brings
    std::uint8_t buffStarLevel = 0;   // nothing uses this
    std::uint8_t penetrateBonus = 0;  // how many more enemies a bullet can hit
    float damageBonus = 0;            // more damage of this gun
    float bonusDPS = 0;               // for owners: this much more power; 0 for all skins at present
    float reloadBonus = 0;            // makes reloading faster
    float cashBonus = 0;              // for owners: more cash
    float bonusDPSPercentage = 0;     // for owners: more power of all guns
    std::string videoBundle;          // the bundle with the skin's video; empty if there is none

    std::uint16_t IndexInShop() const override { return indexInShop; }
    int Index() const override { return index; }
    int NameID() const override { return nameID; }
    const std::string& PicName() const override { return picName; }
    int HintID() const override { return hintID; }
    const std::string& DetailID() const override { return detailID; }
    std::uint16_t NumOfPart() const override { return numOfPart; }
};

// All skins, the newest last. If a skin has two rows, the later one counts.
class ConfigWeaponSkin : public VAzaveziru::GConfigDataTable<WeaponSkinRecord> {
public:
    engine::OrderedMap<std::string, WeaponSkinRecord*> dicRecords;  // by gun and index: "AK47_1"

    // The gun's skins by index, together with the look of the gun itself (index 0).
    engine::OrderedMap<int, WeaponSkinRecord*> GetSkinRecords(std::string_view picName) const;
    WeaponSkinRecord* GetSkinRecord(std::string_view picName, int index) const;
    int GetSkinNameResourceId(std::string_view picName, int index) const;  // -1 for an unknown skin
    // The indexes of a gun's skins, without the newest ones: the last `ignoredDeltaWithNewest` rows of the
    // table are left out.
    std::vector<int> GetSkinIdWitRuleFilterAsList(std::string_view picName, int ignoredDeltaWithNewest) const;

    // All skins of the gun that are sold, also those that the player owns.
    std::vector<WeaponSkinRecord*> GetSkinRecordsForSaleByPicName(std::string_view picName) const;
    // The skins for sale that the player does not own yet, and for which he has enough gold.
    std::vector<WeaponSkinRecord*> GetSkinRecordsForSaleByPicNameUnownedAndAffordable(
        std::string_view picName) const;

private:
    void OnDataLoaded() override;
};

}  // namespace Orvale
