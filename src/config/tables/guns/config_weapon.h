#pragma once

#include <cstdint>
#include <limits>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "config/config_data_table.h"
#include "config/tables/guns/i_item_config.h"
#include "terms/gun_id.h"

namespace Orvale {

struct UpgradeWeaponRecord;

// A gun as the shop and other screens show it. How it shoots is in ConfigUpgradeWeapon. Nothing reads the
// columns without a comment.
struct ItemConfig : IItemConfig {
    DESCRIBED_RECORD()
    int idItem = 0;                // a GUNID
    std::uint16_t idName = 0;      // text id of the name
    std::int16_t levelUnlock = 0;  // the player level that unlocks the gun; -1 marks a crossbow
    int unlockByMission = 0;
    int unlockByOnwedGun = 0;
    std::string picName;  // the gun's name in saved files, bundles and the tables of skins: "AK47"
    float dpsWeight = 0;
    std::uint16_t maxACC = 0;
    std::uint16_t maxCLIP = 0;  // bullets in a clip, without a skin
    std::uint16_t range = 0;
    std::uint16_t stability = 0;
    std::uint16_t zoomSight = 0;
    std::uint16_t recoil = 0;
    bool shootType = false;
    int price = 0;                // the price of the gun
    std::uint8_t priceType = 0;   // a PriceType
    std::uint16_t priceSale = 0;  // replaces `priceUnlock` while the gun is on sale
    std::uint8_t isDefault = 0;   // 1 for the first gun of new players, 2 for their second, 0 for all others
    std::uint16_t idDes = 0;      // text id of the description
    std::uint16_t priceUnlock = 0;     // a second price, usually in gold; the player can pay either
    std::uint8_t priceTypeUnlock = 0;  // a PriceType
    int timeReload = 0;                // milliseconds
    int powerRate = 0;                 // a factor for GetWeaponPower, in thousandths
    int goldSkinTotalPieces = 0;
    // A player who owns the gun has these bonuses with all his guns. 0.03 is 3 per cent.
    float buffFireRate = 0;
    float buffClipSize = 0;
    float buffReloadSpeed = 0;

    int IdName() const override { return idName; }
    const std::string& PicName() const override { return picName; }
    int IdItem() const override { return idItem; }

    std::uint16_t clipSize() const;  // `maxCLIP` and what the gun's present skin adds
    bool IsBrokenThor() const { return GUNID{idItem} == GUNID::BrokenThor; }
};

// All guns, the weakest first.
class ConfigWeapon : public VAzaveziru::GConfigDataTable<ItemConfig> {
public:
    // The constructor's argument only appears in error messages.
    ConfigWeapon() : GConfigDataTable("ConfigItem") {}

    ItemConfig* GetConfigByID(int idItem) const;
    // With `ignoreUpper`, capital letters don't matter.
    ItemConfig* GetConfigByName(std::string_view picName, bool ignoreUpper = false) const;
    const std::vector<ItemConfig*>& GetAllConfig() const { return records; }
    std::vector<ItemConfig*> GetAllConfigDefault() const;  // the guns of new players
    // The guns that every player can get from level 1 on. With `crossbow`, the crossbows as well.
    std::vector<ItemConfig*> GetAllGunAvailable(bool crossbow) const;

    int GetLevelUnlockByID(int idItem) const;             // -1 for a crossbow or an unknown gun
    std::string GetPicNameFromID(int idItem) const;       // empty for an unknown gun
    bool IsValidPicName(std::string_view picName) const;  // whether a gun has this name
    int GetMaxLevelUnlock() const;                        // the highest `levelUnlock` of all guns

    // Both return the `picName` of a gun, and write its id to `id`. The first finds the gun that the level
    // after `level` unlocks. If that level unlocks no gun, the name is empty and `id` is 0.
    std::string GetNextNameGunpicGunUnlock(int level, int& id) const;
    // The second finds the next gun that any higher level unlocks. If no higher level unlocks a gun, this is
    // the gun with the highest `levelUnlock`.
    std::string GetNextNameGunpicGunRecommend(int level, int& id) const;

    // Chooses a random gun for a computer-controlled partner in the squad raid, and returns its id and stats.
    // - The gun is at most two rows away from `gunid`. With `onlyWeakerGun` it is no stronger than `gunid`.
    // - Its `dps` in ConfigUpgradeWeapon is about the given one. A `torelance` of 0.15 allows 15 per cent
    //   more or less. With `onlyWeakerLv` the value must be lower by at least this much.
    // - It is never `otherGunId`, the gun that the partner has already.
    // If no gun fits, the partner gets `gunid`. If `gunid` is his other gun, he gets the M1911 or the MP5.
    static constexpr int kNoOtherGun = std::numeric_limits<int>::min();
    std::pair<int, UpgradeWeaponRecord*> GetGunNearGun(int gunid, int otherGunId, float dps, float torelance,
                                                       bool onlyWeakerGun, bool onlyWeakerLv) const;

private:
    void OnDataLoaded() override;
    // The guns from which GetGunNearGun chooses.
    std::vector<int> GunsNear(int gunid, int otherGunId, bool onlyWeaker) const;
};

}  // namespace Orvale
