#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "config/tables/guns/config_upgrade_dps.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_weapon_sale_iap.h"
#include "engine/data/resources.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "table_rows.h"
#include "terms/gun_id.h"
#include "terms/skill_type.h"
#include "unused/config/tables/guns/config_promote_weapon.h"

namespace {

using namespace Orvale;
using test::Fill, test::TableText;
using testing::Each, testing::ElementsAre, testing::UnorderedElementsAre;

class Guns : public testing::Test {
protected:
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    ConfigManager& tables = *ConfigManager::instance();

    ConfigWeapon& Load(std::string_view columns, std::initializer_list<std::string_view> rows) {
        Fill<ItemConfig>(tables.base_configItem, columns, rows);
        return *tables.configItem();
    }
};

TEST_F(Guns, AreRecommendedByLevel) {
    const ConfigWeapon& guns = Load("idItem levelUnlock picName", {"3 -1 Bow", "4 1 Knife", "5 6 Rifle",
                                                                   "6 4 Pistol", "7 4 Copy", "8 9 Saw"});
    const struct {
        int level;
        std::string unlocked, recommended;
    } cases[] = {{-1, "", ""},           {0, "", ""},           {1, "", "Pistol"}, {3, "Pistol", "Pistol"},
                 {4, "", "Rifle"},       {5, "Rifle", "Rifle"}, {8, "Saw", "Saw"}, {9, "", "Saw"},
                 {2147483647, "", "Saw"}};
    for (const auto& [level, unlocked, recommended] : cases) {
        int id = -5;
        EXPECT_EQ(guns.GetNextNameGunpicGunUnlock(level, id), unlocked) << level;
        EXPECT_EQ(id == 0, unlocked.empty()) << level;
        EXPECT_EQ(guns.GetNextNameGunpicGunRecommend(level, id), recommended) << level;
        EXPECT_EQ(id == 0, recommended.empty()) << level;
    }
    EXPECT_EQ(guns.GetConfigByName("rifle"), nullptr);
    EXPECT_EQ(guns.GetConfigByName("rifle", true)->idItem, 5);
}

// Guns 1 to 6 stand in line, gun 9 is a crossbow; each has one row of stats, with its id as its dps.
TEST_F(Guns, AreFoundNearEachOther) {
    const ConfigWeapon& guns = Load("idItem levelUnlock", {"1 1", "2 1", "3 1", "9 -1", "4 1", "5 1", "6 1"});
    Fill<UpgradeWeaponRecord>(tables.configUpgradeItem, "idItem dps",
                              {"1 1", "2 2", "3 3", "4 4", "5 5", "6 6", "9 9"});
    constexpr int kNone = ConfigWeapon::kNoOtherGun;
    const struct {
        int gun, other;
        bool onlyWeaker;
        std::vector<int> found;
    } cases[] = {
        {3, 0, false, {1, 2, 3, 4}},   // the crossbow takes a place, but is never chosen
        {3, 2, false, {1, 3, 4}},      //
        {3, kNone, false, {2, 3, 4}},  // never the first
        {3, 0, true, {1, 2}},          //
        {5, 0, false, {4, 5}},         // never the last
        {1, 0, true, {1}},             // none is weaker
        {1, 1, true, {2}},             //
    };
    for (const auto& [gun, other, onlyWeaker, expected] : cases) {
        std::set<int> found;
        for (int i = 0; i < 200; ++i) {
            const auto [id, stats] = guns.GetGunNearGun(gun, other, 5, 1, onlyWeaker, false);
            EXPECT_EQ(stats->idItem, id);
            found.insert(id);
        }
        EXPECT_THAT(found, testing::ElementsAreArray(expected)) << gun << " without " << other;
    }

    // Nobody does as little damage.
    EXPECT_EQ(guns.GetGunNearGun(3, 1, 0.1f, 0, false, false).first, 3);
    EXPECT_EQ(guns.GetGunNearGun(3, 3, 0.1f, 0, false, false).first, 2);
    EXPECT_EQ(guns.GetGunNearGun(2, 2, 0.1f, 0, false, false).first, 1);
}

TEST_F(Guns, HoldMoreWithASkin) {
    const ConfigWeapon& guns = Load("idItem picName maxCLIP", {"1 Rifle 30", "2 Saw 7"});
    Fill<WeaponSkinRecord>(tables.configItemSkin, "picName index clipSizeExt", {"Rifle 0 99", "Rifle 1 5"});
    auto& skins = system->userData->GunSkinData();
    const auto clip = [&](int skin) {
        skins["Rifle"].CurrentIndex = skin;
        return guns.GetConfigByID(1)->clipSize();
    };
    EXPECT_EQ(clip(0), 30);
    EXPECT_EQ(clip(1), 35);
    EXPECT_EQ(clip(2), 30);
    EXPECT_EQ(guns.GetConfigByID(2)->clipSize(), 7);
}

TEST_F(Guns, CostLessForSomePlayers) {
    Load("idItem levelUnlock picName", {"1 1 Knife", "2 1 Rifle", "3 1 Saw"});
    const struct {
        std::string condition;
        bool poor, poorWithSaw, payer, payerWithSaw;
    } cases[] = {
        {"default", false, false, false, false},
        {"paid:true", false, false, true, true},
        {"paid:false", true, true, false, false},
        {"!paid:true", true, true, false, false},
        {"!paid", true, true, true, true},
        {"paid", false, false, false, false},
        {"havegunormore:Rifle", false, true, false, true},
        {"!havegunormore:Rifle", true, false, true, false},
        {"havegunormore:Axe", false, false, false, false},
        {"havegunormore", false, false, false, false},
        {"paid:true&havegunormore:Rifle", false, false, false, true},
        {"paid:true|havegunormore:Rifle", false, true, true, true},
        {"other&paid:true|paid:true", false, false, false, false},  // "&" binds all
        {"other", false, false, false, false},
    };
    for (const auto& c : cases) {
        const auto passes = [&](int purchases, int gun) {
            system->userData->purchasedCount = purchases;
            system->userData->inventory = {{gun, 1}};
            return ConfigWeaponSaleIAP::PassCondition(c.condition);
        };
        EXPECT_EQ(passes(0, 1), c.poor) << c.condition;
        EXPECT_EQ(passes(0, 3), c.poorWithSaw) << c.condition;
        EXPECT_EQ(passes(1, 1), c.payer) << c.condition;
        EXPECT_EQ(passes(1, 3), c.payerWithSaw) << c.condition;
    }

    Fill<WeaponSaleIAPRecord>(tables.configWeaponSaleIAP, "idItem price packid condition",
                              {"2 9.5 20 default", "2 4.5 21 paid:true", "3 7 30 default"});
    const auto sale = tables.configWeaponSaleIAP()->GetWeaponIAPSale(2);
    EXPECT_TRUE(sale->isSaleOff);
    EXPECT_EQ(sale->price, 4.5f);
    EXPECT_EQ(sale->OrginalPrice, 9.5f);
    EXPECT_EQ(sale->packid, 21);
    EXPECT_EQ(sale->orginalpackid, 20);
    EXPECT_FALSE(tables.configWeaponSaleIAP()->GetWeaponIAPSale(3)->isSaleOff);
    EXPECT_FALSE(tables.configWeaponSaleIAP()->GetWeaponIAPSale(4));
}

TEST_F(Guns, HaveOneRowForAllLevels) {
    ConfigUpgradeWeapon stats;
    stats.LoadFromString(TableText<UpgradeWeaponRecord>(
        "idItem level dps", {"3 1 80", "3 7 90", "3 4 110", "3 2 111", "4 9 100"}));
    EXPECT_EQ(stats.GetConfigByIdLevel(3, 50), stats.records[0]);
    EXPECT_EQ(stats.GetConfigByIdLevel(0, 1), nullptr);
    EXPECT_EQ(stats.GetConfigByIdLevel(-1, 1), nullptr);
    EXPECT_EQ(stats.GetMaxLevelByIdConfig(3), 7);
    EXPECT_EQ(stats.GetMaxLevelByIdConfig(5), 0);

    std::set<float> near, weaker;
    for (int i = 0; i < 100; ++i) {
        near.insert(stats.GetLevelNearDPS(3, 100, 0.1f, false)->dps);
        weaker.insert(stats.GetLevelNearDPS(3, 100, 0.1f, true)->dps);
    }
    EXPECT_THAT(near, ElementsAre(90, 110));
    EXPECT_THAT(weaker, ElementsAre(80, 90));
    EXPECT_EQ(stats.GetLevelNearDPS(4, 50, 0.1f, false), nullptr);
}

TEST(PromotedGuns, CostFragments) {
    ConfigPromoteWeapon table;
    table.LoadFromString("\n3\t50\n6\t120\n-1\t40");
    EXPECT_EQ(table.GetMaxLevel(), 6);
    const std::pair<int, int> cases[] = {{3, 50}, {6, 120}, {7, 120}, {12, 200}, {3, 50}};
    for (const auto& [level, price] : cases)
        EXPECT_EQ(table.GetPromoteFragmentByLevel(level), price) << level;
    const int formula[] = {10, 30, 60, 100, 150};
    for (int i = 0; i < 5; ++i)
        EXPECT_EQ(ConfigPromoteWeapon::GetPromoteFragmentByLevelV2(i + 1), formula[i]);
}

TEST(GunAnimations, ArePlacedByTheirColumns) {
    ConfigWeaponAnim table;
    table.LoadFromString("\n// a comment" + TableText<GunConfigRecord>("id hpY hrX gsZ", {"7 2 90 0.5"}));
    const GunConfigRecord& gun = *table.GetConfigGunByID(7);
    EXPECT_EQ(gun.hlocalPosition, engine::Vec3(0, 2, 0));
    EXPECT_EQ(gun.hlocalRotation, engine::Rotation::AngleAxis(90, {1, 0, 0}));
    EXPECT_EQ(gun.glocalRotation, engine::Rotation());
    EXPECT_EQ(gun.glocalScale, engine::Vec3(0, 0, 0.5f));
}

TEST(SpecialAbilities, FormATree) {
    ConfigSkillSpAb table;
    table.LoadFromString(
        TableText<SkillSpAbConfig>("skillId tree branch leaf level isDefault",
                                   {"1 1 1 1 1 1", "2 1 1 1 2 0", "3 1 2 1 1 1", "4 1 1 1 2 1"}));
    EXPECT_EQ(table.GetFireSpAb(1, 1, 1, 2)->skillId, 4);
    EXPECT_EQ(table.GetFireSpAb(1, 1, 1, 3), nullptr);
    EXPECT_EQ(table.GetFireSpAb("9_9_9", 1), nullptr);
    EXPECT_EQ(table.GetSpAbDefaultGraph().size(), 2u);
    EXPECT_EQ(table.GetSpAbDefaultData(), "1_1_1:1;1_2_1:1;1_1_1:2;");

    ConfigSkillSpAbEff effects;
    effects.LoadFromString(TableText<SkillSpAbEffConfig>("Type Folder Step1 Step3", {"2 Ice/ Cloud -"}));
    EXPECT_EQ(effects.GetSkillSpAbEff(Skill_Type::Ice, StepSkill::Step1), "Ice/Cloud");
    EXPECT_EQ(effects.GetSkillSpAbEff(Skill_Type::Ice, StepSkill::Step3), "");
    EXPECT_EQ(effects.GetSkillSpAbEff(Skill_Type::Ice, StepSkill::None), "");
    EXPECT_EQ(effects.GetSkillSpAbEff(Skill_Type::Fire, StepSkill::Step1), "");
}

// What code takes for granted of the guns that ship.
TEST(ShippedGuns, CanBeHeldAndFired) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    std::vector<int> defaults;
    const std::string shop = *engine::Resources::Text("UI/Screen_WeaponShop/Screen_WeaponShop");
    for (const ItemConfig* gun : *tables.configItem()) {
        SCOPED_TRACE(gun->picName);
        EXPECT_THAT(shop, testing::HasSubstr(engine::Format(
                              R"("name": "{0}", "use": "UI/Screen_WeaponShop/GunInfo")", gun->picName)));
        EXPECT_EQ(gun->picName, engine::ToText(static_cast<GUNID>(gun->idItem)));
        if (gun->isDefault) defaults.push_back(gun->isDefault);

        const UpgradeWeaponRecord& stats = *tables.configUpgradeItem()->GetConfigByIdLevel(gun->idItem, 1);
        EXPECT_EQ(stats.maxClip, gun->maxCLIP);
        EXPECT_GE(stats.penetrateLimit, 1);
        EXPECT_GT(stats.bulletCount * stats.fireRate * stats.dps, 0);
        const GunConfigRecord& animation = *tables.configWeaponAnim()->GetConfigGunByID(gun->idItem);
        EXPECT_TRUE(stats.canHoldBtnToFire || animation.handShootIdle != "None");
    }
    EXPECT_THAT(defaults, ElementsAre(1, 2));

    const ConfigUpgradeDPS& levels = *tables.configUpgradeDPS();
    const int last = 30 * static_cast<int>(DescribedEnum(GUNID{}).members.size());
    for (int level = 2; level <= last + 1; ++level) {
        ASSERT_GT(levels.GetConfigByLevel(level)->dps, levels.GetConfigByLevel(level - 1)->dps);
        ASSERT_GE(levels.GetConfigByLevel(level)->price, levels.GetConfigByLevel(level - 1)->price);
    }
}

}  // namespace
