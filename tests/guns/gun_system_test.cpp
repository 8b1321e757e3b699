#include "guns/gun_system.h"

#include "../config/table_rows.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_rank_up.h"
#include "engine/data/settings_store.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "meta/power/power_calculate.h"

namespace Orvale {
namespace {

struct GunPower : testing::Test {
    engine::test::Game game;
    DataNetworkTransfer::UserData& record = *game.Add<DSystem>()->userData;
    GunSystem& guns = *GunSystem::instance();

    GunPower() {
        ConfigManager& tables = *ConfigManager::instance();
        test::Fill<UpgradeDPSRecord>(tables.configUpgradeDPS, "level dps price", {"1 100 0", "2 200 50"});
        test::Fill<ConfigRankUpRecord>(tables.configRankUp, "id range powerIncrease", {"1 1 0.5"});
        test::Fill<WeaponSkinRecord>(tables.configItemSkin, "picName index bonusDPSPercentage",
                                     {"AK47 0 0.25", "M249 0 0.5"});
        record.Inventory() = {{10, 1}};
        record.GunLevel() = 1;
    }
};

TEST_F(GunPower, FollowsLevelsAndCountsEachGunOnceAlsoAfterARestart) {
    EXPECT_DOUBLE_EQ(guns.GetFirePowerUI(), 125);
    record.GunLevel() = 2;
    record.rankLevel = 2;
    EXPECT_DOUBLE_EQ(guns.GetRankPowerCurrent(), 250);
    for (const int gun : {10, 11, 11}) guns.powerCalculate().AddNewGun(gun);
    EXPECT_DOUBLE_EQ(guns.GetFirePower(), 450 * 1.75);
    guns.SavePower();
    guns.ReCalculatePower();
    EXPECT_DOUBLE_EQ(guns.GetFirePowerUI(), 450 * 1.75);
}

TEST_F(GunPower, IsCountedAnewWhenWhatIsStoredIsDamaged) {
    engine::SettingsStore::SetText(PowerCalculate::PREF_KEY, R"({"BaseRankPower": "much"})");
    EXPECT_DOUBLE_EQ(guns.GetFirePowerUI(), 125);
}

TEST_F(GunPower, IsTheDamageOfASecondWithReloadsAndCriticals) {
    test::Fill<UpgradeWeaponRecord>(ConfigManager::instance()->configUpgradeItem,
                                    "idItem maxClip fireRate bulletCount fatalPercent dps",
                                    {"10 11 100 2 25 1"});
    const double cycle = 1 + guns.GetReloadTime(10);
    EXPECT_NEAR(guns.GetGunDamage(10) * 11 * 2 * 1.25 / cycle, 125, 0.01);
    EXPECT_EQ(guns.GetGunDamage(99), 0);
}

TEST_F(GunPower, EachGunAllowsTenUpgrades) {
    record.Inventory() = {{10, 1}, {11, 1}, {20, 1}};
    record.GunLevel() = 29;
    EXPECT_TRUE(guns.CanUpgradeGun());
    record.GunLevel() = 30;
    EXPECT_FALSE(guns.CanUpgradeGun());
    EXPECT_EQ(guns.GetNextLevelToUpgrade(), 40);
    EXPECT_EQ(guns.GetGunUpgradeProgress(), "30/30");
}

TEST(PowerCalculate, PoolsGrowInSteps) {
    EXPECT_NEAR(PowerCalculate::PoolFactor(0.1f, 0.25), 1.2705, 1e-5);
    EXPECT_NEAR(PowerCalculate::PoolFactor(0.1f, 0.3), 1.331, 1e-5);
    EXPECT_EQ(PowerCalculate::PoolFactor(0, 0.5), 1.5);
}

}  // namespace
}  // namespace Orvale
