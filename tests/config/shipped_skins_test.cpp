/*
 * Checks the weapon skins that the game ships against the other tables and bundles they depend on.
 * A skin is known by its picture name and number, joined as "Magnum_12", and that name leads to
 * its bundle, its sprite and material, its sale and its line of text. The tests walk the real
 * tables through ConfigManager, so a new row is checked without a change here.
 */
#include <gmock/gmock.h>

#include <set>
#include <string>

#include "config/config_manager.h"
#include "config/tables/guns/config_skin_collection.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/guns/config_weapon_skin_extend.h"
#include "config/tables/loading/config_streaming_assets_bundles.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "debug/look/screen_samples.h"
#include "engine/data/content_bundle.h"
#include "engine/render/material.h"
#include "engine/test/game.h"
#include "engine/text/format.h"
#include "guns/gun_skin_manager.h"
#include "loading/bundle_util.h"
#include "terms/gun_id.h"
#include "terms/price_type.h"

namespace {

using namespace Orvale;

// Their shots seek a target or burst beside it, and so chance says whether they hit a head.
const std::set<std::string> kRollsHeadShots = {"AC12", "FlameThrower", "MGL", "RocketLauncher"};

class ShippedSkins : public testing::Test {
protected:
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
};

TEST_F(ShippedSkins, ComeWithTheGameAndCanBeHad) {
    for (const WeaponSkinRecord* skin : *tables.configItemSkin()) {
        // Number 0 is the plain look and has no suffix in the names of bundles and materials.
        const std::string suffix = skin->index > 0 ? engine::Format("_{0}", skin->index) : "";
        const std::string name = skin->picName + suffix;
        SCOPED_TRACE(name);
        EXPECT_TRUE(tables.ConfigStreamingAssetsBundles()->GetConfigById(name));
        const auto bundle = engine::ContentBundle::BuiltIn(name + ".qzobj");
        ASSERT_TRUE(bundle);
        EXPECT_TRUE(BundleUtil::LoadSkinSprite(bundle, name));
        // A gun without an entry skips this check. An entry may list several materials with
        // semicolons between; only the first is loaded, and without a semicolon find gives npos
        // and substr keeps the whole text.
        if (const std::string* materials = GunInfos::gunMaterialDefine.Find(skin->picName))
            EXPECT_TRUE(bundle->Load<engine::Material>(materials->substr(0, materials->find(';')) + suffix));
        // A bonus may have at most three decimals: 0.125 gives 125, while 0.1255 gives 125.5 and
        // fails.
        const double thousandths = skin->bonusDPSPercentage * 1000.0;
        EXPECT_NEAR(thousandths, std::round(thousandths), 0.001) << "the rating rounds after each skin";
        // The plain look needs no sale, so the checks below are for numbered skins only.
        if (skin->index == 0) continue;

        const SkinForSaleRecord* sale =
            tables.configSkinForSale()->GetRecordByPicName(skin->picName, skin->index);
        ASSERT_TRUE(sale);
        EXPECT_GT(sale->pricesaleoff, 0);
        // A chance to freeze needs a time to freeze for, and the other way round.
        EXPECT_EQ(skin->iceBulletRate > 0, skin->freezeTime > 0);
        EXPECT_TRUE(skin->headShotRate == 0 || kRollsHeadShots.contains(skin->picName))
            << "its shots go where the player aims";
    }
}

TEST_F(ShippedSkins, HaveTheSkillThatTheirRowNamesAndALineWithItsNumbers) {
    // The lines are put together from these texts, so they must be loaded first.
    Look::LoadTextsOf("EN");
    for (const WeaponSkinExtendRecord* row : *tables.configItemSkinExtend()) {
        SCOPED_TRACE(row->picName + "_" + std::to_string(row->index));
        EXPECT_THAT(row->unknownSkills, testing::IsEmpty());
        const std::string line = GunSkinManager::GetSkinDetailUGUI(row->picName, row->index);
        EXPECT_THAT(line, testing::HasSubstr(" "));
        // These are the traces of a line filled in badly: a doubled percent sign, a placeholder
        // left open, a negative number.
        for (const char* wrong : {"%%", "{", " -"})
            EXPECT_THAT(line, testing::Not(testing::HasSubstr(wrong)));
    }
    const std::string frozen = GunSkinManager::GetSkinDetailUGUI("Magnum", 12);
    EXPECT_THAT(frozen, testing::HasSubstr("15% of its bullets freeze")) << "not what its skill does";
}

TEST_F(ShippedSkins, OneCollectionNeedsNoGold) {
    // Tells whether a skin is sold for gold, and checks on the way that it is on sale at all. A
    // name that is not in the table makes at() throw.
    const auto costsGold = [&](const std::string& name) {
        const WeaponSkinRecord& skin = *tables.configItemSkin()->dicRecords.at(name);
        const SkinForSaleRecord& sale =
            *tables.configSkinForSale()->GetRecordByPicName(skin.picName, skin.index);
        EXPECT_EQ(sale.group, "A") << name << " can't be had yet";
        return sale.pricetype == engine::Index(PriceType::PriceTypePay);
    };
    int withoutGold = 0;
    for (const ConfigSkinCollectionRecord* collection : *tables.ConfigSkinCollection())
        withoutGold += std::ranges::count_if(collection->SkinRequired, costsGold) == 0;
    EXPECT_GE(withoutGold, 1);
}

}  // namespace
