#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_set.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "debug/cheats/fast_play.h"
#include "engine/core/error.h"
#include "engine/data/wall_clock.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "table_rows.h"
#include "terms/damage_type.h"

namespace {

using namespace Orvale;
using engine::DateTime, engine::TimeSpan;
using test::Fill;
using testing::ElementsAre, testing::HasSubstr, testing::ThrowsMessage;

// It is noon on the 15th of June 2024. The player has 100 gold and all two parts of the rifle's skin 2.
class Skins : public testing::Test {
protected:
    Skins() {
        Fill<ItemConfig>(tables.base_configItem, "idItem picName", {"1 Rifle"});
        Fill<WeaponSkinRecord>(tables.configItemSkin, "picName index numOfPart nameID",
                               {"Rifle 0 0 10", "Rifle 1 1 11", "Saw 1 1 21", "Rifle 2 2 12", "Rifle 3 1 13",
                                "Rifle 4 1 14", "Rifle 1 1 15"});
        system->userData->payMoney = 100;
        system->userData->GunSkinData()["Rifle"] = {.GunID = 1, .PartInfo = {{1, 0}, {2, 2}}};
    }

    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    ConfigManager& tables = *ConfigManager::instance();
};

TEST_F(Skins, AreFoundByGunAndIndex) {
    const ConfigWeaponSkin& skins = *tables.configItemSkin();
    EXPECT_EQ(skins.GetSkinNameResourceId("Rifle", 1), 15);  // the later row
    EXPECT_EQ(skins.GetSkinNameResourceId("Rifle", 9), -1);
    EXPECT_EQ(skins.GetSkinRecords("Rifle").at(1)->nameID, 15);
    EXPECT_EQ(skins.GetSkinRecords("Rifle").size(), 5u);
    EXPECT_TRUE(skins.GetSkinRecords("Axe").empty());
    EXPECT_THAT(skins.GetSkinIdWitRuleFilterAsList("Rifle", 3), ElementsAre(0, 1, 2));
}

TEST_F(Skins, AreOwnedWithAllTheirParts) {
    const SkinData& rifle = system->userData->GunSkinData()["Rifle"];
    EXPECT_TRUE(rifle.IsEnable(0));
    EXPECT_FALSE(rifle.IsEnable(1));
    EXPECT_TRUE(rifle.IsEnable(2));
    EXPECT_FALSE(rifle.IsEnable(3));
    EXPECT_FALSE(SkinData{.GunID = 5}.IsEnable(0));
}

TEST_F(Skins, AreOfferedToWhoLacksAndCanPayThem) {
    Fill<SkinForSaleRecord>(
        tables.configSkinForSale, "picName skinIndex price pricetype",
        {"Rifle 1 100 1", "Rifle 2 10 1", "Rifle 3 101 1", "Rifle 4 10 -1", "Saw 1 10 2"});
    const auto indexes = [](const std::vector<WeaponSkinRecord*>& skins) {
        std::vector<int> all;
        for (const WeaponSkinRecord* skin : skins) all.push_back(skin->index);
        return all;
    };
    const ConfigWeaponSkin& skins = *tables.configItemSkin();
    EXPECT_THAT(indexes(skins.GetSkinRecordsForSaleByPicName("Rifle")), ElementsAre(1, 2, 3, 1));
    EXPECT_THAT(indexes(skins.GetSkinRecordsForSaleByPicNameUnownedAndAffordable("Rifle")),
                ElementsAre(1, 1));
    EXPECT_TRUE(skins.GetSkinRecordsForSaleByPicNameUnownedAndAffordable("Saw").empty());
    EXPECT_EQ(tables.configSkinForSale()->count(), 4);  // what is not sold has left the table
}

TEST_F(Skins, AreSoldAsTheirDatesSay) {
    engine::WallClock::Set(DateTime(2024, 6, 15, 12, 0, 0, engine::TimeKind::Utc));
    const auto& server = ServerConfigManager::instance();
    server->currentServerTime = DateTime(2024, 6, 15);
    server->SkinShopSaleOffRate = 30;
    using enum GunSkinSaleStatus;
    const struct {
        int skin;
        std::string group, start, end, available;
        GunSkinSaleStatus status;
        int price;
        double hoursLeft = 0;
    } cases[] = {
        {1, "A", "", "", "", Available, 50},
        {1, "A", "", "", "15/6/2024 12:00", Available, 50},
        {1, "A", "", "", "15/6/2024 18:00", WaitingForAvailable, 50, 6},
        {1, "A", "", "", "2024-08-01", Available, 50},  // no date of this form
        {1, "C", "", "", "", Comingsoon, 50},
        {1, "E", "16/6/2024 00:00", "20/6/2024 00:00", "1/1/2025 00:00", NextEvent, 50, 12},
        {1, "E", "1/6/2024 00:00", "15/6/2024 13:00", "1/1/2025 00:00", InEvent, 50, 1},
        {1, "E", "1/6/2024 00:00", "2/6/2024 00:00", "16/6/2024 12:00", WaitingForAvailable, 50, 24},
        {1, "E", "1/6/2024 00:00", "2/6/2024 00:00", "3/6/2024 00:00", Available, 50},
        {1, "E", "31/12/2023 00:00", "1/1/2024 00:00", "3/6/2024 00:00", Available, 700},  // six months ago
        {1, "E", "30/11/2023 00:00", "1/1/2024 00:00", "3/6/2024 00:00", Available, 50},
        {1, "?", "", "", "", NA, 50},
        {2, "A", "", "", "", UserOwned, 50},
        {9, "A", "", "", "", None, 50},
    };
    for (const auto& c : cases) {
        SkinForSaleRecord sale{.picName = "Rifle", .skinIndex = c.skin, .price = 999, .pricesaleoff = 50};
        sale.group = c.group;
        sale.strtimestart = c.start;
        sale.strtimeend = c.end;
        sale.strtimeforavailable = c.available;
        sale.ParseData();
        EXPECT_EQ(sale.SellStatus(), c.status) << c.group << " " << c.start;
        EXPECT_EQ(sale.SaleOffPrice(), c.price) << c.group << " " << c.start;
        EXPECT_EQ(sale.GetRemainTime().TotalHours(), c.hoursLeft) << c.group << " " << c.start;
    }

    SkinForSaleRecord sale{
        .picName = "Rifle", .skinIndex = 1, .group = "A", .strtimeforavailable = "15/6/2024 12:30"};
    sale.ParseData();
    sale.InitStatus();
    engine::WallClock::Advance(TimeSpan::FromHours(1));
    game.Frame();
    EXPECT_EQ(sale.status, WaitingForAvailable);
}

TEST(SkinCollections, NeedTheSkinsThatTheyName) {
    ConfigSkinCollection table;
    table.LoadFromString("\n1\t0.5\t7\tRifle_1\t\tSaw_2\t\t\t\t\t\n");
    EXPECT_THAT(table.GetConfigById(1)->SkinRequired, ElementsAre("Rifle_1", "Saw_2"));
}

// ---- What skins can do

class SkillsOfSkins : public testing::Test {
protected:
    SkillsOfSkins() {
        Fill<SkillSetRecord>(ConfigManager::instance()->configSkillSet, "skillType", {"MeteorRain"});
    }

    const WeaponSkinExtendRecord& Read(const std::string& extend) {
        auto& table = ConfigManager::instance()->configItemSkinExtend.NewTable();
        table.LoadFromString("\nRifle\t3\t" + extend, "Skills");
        return *ConfigManager::instance()->configItemSkinExtend()->GetSkinRecord("Rifle", 3);
    }

    engine::test::Game game;
};

TEST_F(SkillsOfSkins, AreReadByKeyword) {
    const WeaponSkinExtendRecord& skin = Read(
        "toxic:1.5:2||spear:5:3:10|Spear:9:9:9|bus:1:2:3:4|sunshine:7:2.5:3:4|crystal:1:2:3:4:5:6:7:8:9:10:"
        "11|"
        "virusdamage:5:1:2|holo:5:20:1|snt:2:3|unknown:x|hint_us:17|");
    EXPECT_TRUE(skin.hasToxic);
    EXPECT_EQ(skin.toxicDamageRate, 2);  // the later entry
    EXPECT_EQ(skin.toxicTime, 3);
    EXPECT_EQ(skin.SpearRate, 5);  // not of an entry in other letters
    EXPECT_EQ(skin.SpearDelayMin, 10);
    EXPECT_EQ(skin.BusRate, 0);
    EXPECT_EQ(skin.SunShineRate, 7);
    EXPECT_EQ(skin.SunShineCountDown, 4);
    EXPECT_THAT(skin.CrystalTypeRatio, ElementsAre(1, 2, 3, 4, 5, 6, 7));
    EXPECT_EQ(skin.CrystalExistDur, 11);
    EXPECT_THAT(skin.virusDamageRange, ElementsAre(1, 2));
    EXPECT_TRUE(skin.HasHologram && skin.HologramNova);
    EXPECT_EQ(skin.HintUS, 17);
    EXPECT_FALSE(skin.hasSNSkill);
}

TEST_F(SkillsOfSkins, FillInWhatAnEntryLeavesOut) {
    const struct {
        std::string extend;
        float SkinSkills::*field;
        float value;
    } cases[] = {
        {"tornado:1:2:3", &SkinSkills::TornadoStrikeDuration, 5},
        {"tornado:1:2:3:9", &SkinSkills::TornadoStrikeDamageOverTimeRate, 2},  // a lone fourth value
        {"tornado:1:2:3:9:8", &SkinSkills::TornadoStrikeDamageOverTimeRate, 9},
        {"tornado:1:2:3:9:8", &SkinSkills::TornadoStrikeDuration, 5},
        {"tornado:1:2:3:9:8:7", &SkinSkills::TornadoStrikeDuration, 7},
        {"incendiary:1:2:3", &SkinSkills::IncendiaryFireDamageRate, 2},
        {"incendiary:1:2:3", &SkinSkills::IncendiaryFireDuration, 0},
        {"incendiary:1:2:3:4:5|incendiary:1:2:3", &SkinSkills::IncendiaryFireDuration, 5},
        {"ExterminatusPremium:1:2:3:4", &SkinSkills::ExterminatusPremiumFireDuration, 2},
        {"excellentdamage:3", &SkinSkills::excellentDamageCriticalDamageRate, 4},
        {"brutalbeast:1:2", &SkinSkills::BrutalBeastDelayMin, 17},
        {"windWall:1:2:3", &SkinSkills::WindWallFireRateBuff, 0.5f},
    };
    for (const auto& [extend, field, value] : cases) EXPECT_EQ(Read(extend).*field, value) << extend;
}

TEST_F(SkillsOfSkins, OfTheNewerGenerationHaveNamesInAnyLetters) {
    const WeaponSkinExtendRecord& skin = Read("METEORrain:25:3:10|126:7|Block:5|SpookyClown");
    EXPECT_EQ(skin.GetRate(DamageType::MeteorRain), 25);
    EXPECT_EQ(skin.GetDamageRate(DamageType::MeteorRain), 3);
    EXPECT_EQ(skin.GetDelayMin(DamageType::MeteorRain), 10);
    EXPECT_EQ(skin.GetValue(DamageType::MeteorRain, 3), 0);
    EXPECT_EQ(skin.GetRate(DamageType::Prisma), 7);
    EXPECT_EQ(skin.rates.size(), 2u);

    const std::set<DamageType> all = DUtil::GetNewSkillNames();
    EXPECT_GE(all.size(), 92u);
    EXPECT_TRUE(all.contains(DamageType::LimitlessPower));
    EXPECT_FALSE(all.contains(DamageType::BrutalBeast));
}

TEST_F(SkillsOfSkins, NameTheLineOfAnError) {
    const std::pair<std::string, std::string> cases[] = {
        {"spear:5:3", "value 3 is missing"},
        {"spear:5:x:3", "\"x\""},
        {"ghostdmg:1.5:1:1:1", "\"1.5\""},
        {"sunshine:7:2.5:3:256", "\"256\""},
        {"voidcall:1:2:3:4", "value 5 is missing"},
        {"MeteorRain:1:2|MeteorRain:1:2:3", "MeteorRain has only 2 values"},
        {"bundle:Fire|bundle:Ice", "Rifle_3 has two skill bundles"},
    };
    for (const auto& [extend, message] : cases)
        EXPECT_THAT([&] { Read(extend); }, ThrowsMessage<engine::Error>(HasSubstr("Skills:2: " + message)))
            << extend;
}

TEST_F(SkillsOfSkins, TellTheBundlesThatTheyNeed) {
    EXPECT_EQ(Read("bundle:Fire").skillBundleName, "Fire");
    EXPECT_EQ(BundleUtil::weaponSkinHaveSkillBunlde().at("Rifle_3"), "Fire");
    Read("");
    EXPECT_TRUE(BundleUtil::weaponSkinHaveSkillBunlde().empty());
}

TEST_F(SkillsOfSkins, AreSureWithTheCheat) {
    FastPlay::SetIsCheatSkill(true);
    const WeaponSkinExtendRecord& skin =
        Read("spear:1:3:10|MeteorRain:5:3:10|Prisma:1:3:10|snf:4|ghostdmg:5:1:1:1|fruit:1:2:3:4:5:6:7:8");
    EXPECT_EQ(skin.SpearRate, 100);
    EXPECT_EQ(skin.SpearDamageRate, 3);
    EXPECT_EQ(skin.GetRate(DamageType::MeteorRain), 100);
    EXPECT_EQ(skin.GetRate(DamageType::Prisma), 1);
    EXPECT_EQ(skin.fireDamageRate, 4);
    EXPECT_EQ(skin.GhostRate, 100);
    EXPECT_THAT(skin.FruitTypeRatio, ElementsAre(100, 100, 100, 100));
}

}  // namespace
