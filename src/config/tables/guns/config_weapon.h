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

// A gun as shops and screens know it. The numbers it fires with are in ConfigUpgradeWeapon.
struct ItemConfig : IItemConfig {
    DESCRIBED_RECORD()
    int idItem = 0;                // a GUNID
    std::uint16_t idName = 0;      // of its text
    std::int16_t levelUnlock = 0;  // the player's: 1 for all regular guns, -1 for crossbows
    int unlockByMission = 0;       // what the text of a locked gun names
    int unlockByOnwedGun = 0;
    std::string picName;  // also what skins, bundles and saved files call it by
    float dpsWeight = 0;
    std::uint16_t maxACC = 0;
    std::uint16_t maxCLIP = 0;  // bullets, without a skin
    std::uint16_t range = 0;
    std::uint16_t stability = 0;
    std::uint16_t zoomSight = 0;
    std::uint16_t recoil = 0;
    bool shootType = false;
    int price = 0;
    std::uint8_t priceType = 0;  // a PriceType
    std::uint16_t priceSale = 0;
    std::uint8_t isDefault = 0;  // 1 and 2: what new players hold first and second
    std::uint16_t idDes = 0;     // of its text
    std::uint16_t priceUnlock = 0;
    std::uint8_t priceTypeUnlock = 0;
    int timeReload = 0;  // milliseconds
    int powerRate = 0;   // thousandths
    int goldSkinTotalPieces = 0;
    float buffFireRate = 0;  // what owning the gun adds to all guns
    float buffClipSize = 0;
    float buffReloadSpeed = 0;

    int IdName() const override { return idName; }
    const std::string& PicName() const override { return picName; }
    int IdItem() const override { return idItem; }

    std::uint16_t clipSize() const;  // with the skin that the player has put on it
    bool IsBrokenThor() const { return GUNID{idItem} == GUNID::BrokenThor; }
};

// All guns, the weakest first.
class ConfigWeapon : public VAzaveziru::GConfigDataTable<ItemConfig> {
public:
    ConfigWeapon() : GConfigDataTable("ConfigItem") {}

    ItemConfig* GetConfigByID(int idItem) const;
    ItemConfig* GetConfigByName(std::string_view picName, bool ignoreUpper = false) const;
    const std::vector<ItemConfig*>& GetAllConfig() const { return records; }
    std::vector<ItemConfig*> GetAllConfigDefault() const;
    std::vector<ItemConfig*> GetAllGunAvailable(bool crossbow) const;

    int GetLevelUnlockByID(int idItem) const;        // -1 for an unknown gun
    std::string GetPicNameFromID(int idItem) const;  // empty for an unknown gun
    bool IsValidPicName(std::string_view picName) const;
    int GetMaxLevelUnlock() const;

    // The gun that the next level unlocks; without one, `id` is 0 and the name empty.
    std::string GetNextNameGunpicGunUnlock(int level, int& id) const;
    // The same, but looks on until a level unlocks one, and names the last gun when there is none left.
    std::string GetNextNameGunpicGunRecommend(int level, int& id) const;

    // A gun that stands up to two places from `gunid` in the line-up, by chance, with its stats at about
    // `dps`. `otherGunId` is never taken. Without a match: `gunid` itself, or a starter when it is the other
    // gun.
    static constexpr int kNoOtherGun = std::numeric_limits<int>::min();
    std::pair<int, UpgradeWeaponRecord*> GetGunNearGun(int gunid, int otherGunId, float dps, float torelance,
                                                       bool onlyWeakerGun, bool onlyWeakerLv) const;

private:
    void OnDataLoaded() override;
    std::vector<int> GunsNear(int gunid, int otherGunId, bool onlyWeaker) const;
};

}  // namespace Orvale
