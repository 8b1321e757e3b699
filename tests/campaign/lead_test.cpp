// The power that a mission asks for means something: whoever spends what he wins, and opens the boxes that
// are free, has a little more.
#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_weapon.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "tests/cards/luck.h"

namespace Orvale::test {
namespace {

constexpr int kTutorialLevel = 10;

class Shopper : public LuckyGame {
public:
    Shopper() { user.GunLevel() = kTutorialLevel; }

    void Win(const BattleConfig& battle) {
        forLevels += 0.75 * battle.gamemoney;
        forGuns += 0.25 * battle.gamemoney;
        while (NextGun()->price <= forGuns) {
            forGuns -= NextGun()->price;
            DSystem::instance()->InventoryUpdate(NextGun()->idItem, user.GunLevel(), true);
        }
        for (; guns.CanUpgradeGun() && NextLevel() <= forLevels; ++user.GunLevel()) forLevels -= NextLevel();
    }
    void OpenBox() {
        BoxGachaManager::OpenAtOnce(BoxGachaManager::NextBoxFromStock());
        const auto cards = Cards().DicActiveCard();
        for (const auto& [id, card] : cards)
            while (Cards().CanUpgrade(id)) Cards().UpgradeCard(id);
    }
    double Power() const { return guns.GetFirePowerUI(); }

private:
    const ItemConfig* NextGun() const {
        return ConfigManager::instance()->configItem()->FindFirst(
            [&](const ItemConfig& gun) { return !user.Inventory().contains(gun.idItem); });
    }
    double NextLevel() const {
        return ConfigManager::instance()->configUpgradeDPS()->GetConfigByLevel(user.GunLevel() + 1)->price;
    }

    GunSystem& guns = *GunSystem::instance();
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    double forLevels = 0, forGuns = 0;
};

TEST(Lead, WhoSpendsWhatHeWinsHasTwiceThePowerAtFirstAndHalfAsMuchAgainLater) {
    constexpr int kFirstBox = 6, kMissionsPerBox = 5;
    Shopper player;
    for (int mission = 2; mission <= 80; ++mission) {
        const BattleConfig& battle =
            *ConfigManager::instance()->configBattle()->GetConfigByID(mission, MissionType::Normal);
        if (mission == kFirstBox) player.OpenBox();
        if (mission >= kFirstBox && (mission - kFirstBox) % kMissionsPerBox == 0) player.OpenBox();
        const double lead = player.Power() / DSystem::instance()->GetPowerSuggest(&battle);
        EXPECT_GT(lead, 1.15) << mission;
        EXPECT_LT(lead, mission < 20 ? 3 : 1.85) << mission;
        player.Win(battle);
    }
}

}  // namespace
}  // namespace Orvale::test
