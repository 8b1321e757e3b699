/*
 * Checks how the shop's tables are read and searched, using a few made-up rows for each rule. Rows
 * go into a slot of ConfigManager through Fill when the code finds its table there, or straight
 * into a local table through LoadFromString. The fixture supplies a game with a player whose data
 * the tests change, since several answers depend on purchases, guns, versions or rounds. Many
 * expected values stand for a rule about ties, empty cells or lookups that find nothing, so a
 * changed number here is a changed rule.
 */
#include <gmock/gmock.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_basic_game_pack.h"
#include "config/tables/shop/config_growth_fund.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "config/tables/shop/config_promotion_offer_on_map.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_recommend.h"
#include "config/tables/shop/config_shop_bank_cash_progression.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "config/tables/shop/config_shop_bank_view.h"
#include "config/tables/shop/config_sku.h"
#include "config/tables/shop/config_target_user_offer.h"
#include "config/tables/shop/config_x2_pricing.h"
#include "engine/core/error.h"
#include "engine/data/wall_clock.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/event_statics.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "loading/bundle_util.h"
#include "shop/promotions/promotion_system.h"
#include "table_rows.h"
#include "unused/config/tables/shop/config_diamond_dealer.h"

namespace {

using namespace Orvale;
using engine::Error;
using test::Fill, test::TableText;
using testing::ElementsAre, testing::IsEmpty;

// The order of the members matters, because they are initialised from top to bottom: the system is
// added to the game, and user refers into the system's data. gtest builds a new fixture for each
// test, so changes to user don't carry over through it.
class ShopTables : public testing::Test {
protected:
    engine::test::Game game;
    engine::Ref<DSystem> system = game.Add<DSystem>();
    DataNetworkTransfer::UserData& user = *system->userData;
    ConfigManager& tables = *ConfigManager::instance();

    // The values of a row are separated by spaces and follow the columns named here: id, sku,
    // price, format, kind. Tests that need other columns call Fill themselves.
    void AddPacks(std::initializer_list<std::string_view> rows) {
        Fill<ConfigPromotionPacksRecord>(tables._configPromotionPacks,
                                         "id sku priceDisplay strPackFormat strPackType", rows);
    }
};

TEST_F(ShopTables, ProductsHaveAPriceBeforeTheStoreTellsOne) {
    AddPacks({"1 pack 4.99 format_1 promo", "2 small 0.99 FORMAT_17 Promo"});
    // A "-" leaves the cell empty, which for a price is a case of its own beside 0. The spelling
    // of Consumable varies on purpose, as does that of the packs' formats and kinds above.
    Fill<ConfigSKURecord>(tables.configSKU, "id sku ProductType DefaultPrice",
                          {"7 pack Consumable 300", "8 small consumable -", "9 own Subscription 250",
                           "10 event Consumable 0", "11 unknown Consumable -"});
    *EventStatics::staticSellingIapInfos = {{.iap = "event", .price = 1.99f}, {.iap = "own", .price = 9}};
    // The cases show which price comes first. The pack's 4.99 beats the 300 of "pack", the 250 of
    // "own" beats the event's 9, and "event" with a default of 0 gets the event's 1.99. The 498
    // fits cents that are cut off and not rounded: the float nearest to 4.99 lies just below it.
    // Without any price the answer is 0.
    const std::pair<const char*, int> cases[] = {{"pack", 498},  {"small", 99},  {"own", 250},
                                                 {"event", 199}, {"unknown", 0}, {"missing", 0}};
    for (const auto& [sku, price] : cases) EXPECT_EQ(tables.configSKU()->GetDefaultPrice(sku), price) << sku;
    EXPECT_EQ(tables.configSKU()->GetProductType("own"), ProductType::Subscription);
    EXPECT_EQ(tables.configSKU()->GetProductType("missing"), ProductType::Unknown);
    // An id without a row gives an empty text and no error.
    EXPECT_EQ(tables.configSKU()->GetSKUByID(12), "");
}

// An item holds only the id of a product, so the store's name for it is looked up in configSKU.
// That table has to be filled first.
TEST_F(ShopTables, ItemsAreFoundByTheStoresId) {
    Fill<ConfigSKURecord>(tables.configSKU, "id sku", {"7 cash.small", "8 cash.big"});
    ConfigShopBankItem items;
    items.LoadFromString(
        TableText<ConfigShopBankItemRecord>("id purchaseId isShow", {"1 7 0", "2 9 1", "3 7 1"}));
    // Items 1 and 3 both sell product 7. The first is found, although it is hidden.
    EXPECT_EQ(items.GetConfigBySku("cash.small")->id, 1);
    // "cash.big" is a product that no item sells, and "cash.huge" is no product at all. Both give
    // null.
    EXPECT_EQ(items.GetConfigBySku("cash.big"), nullptr);
    EXPECT_EQ(items.GetConfigBySku("cash.huge"), nullptr);
    // The list leaves out the hidden item 1 and keeps 2 and 3, even though item 2 names a product
    // that isn't there.
    EXPECT_EQ(items.list_ConfigShopbankGoldCashItemRecord.size(), 2u);
    EXPECT_EQ(items.GetConfigByIndex(2)->id, 3);
    EXPECT_EQ(items.GetConfigByIndex(3), nullptr);
}

// The step with the highest mission that isn't above the player's is taken: 75 lies between 50 and
// 100 and gets 50, and 100 itself already gets 100. A mission below the first step gets the first
// one, not null.
TEST_F(ShopTables, PacksOfCashGrowWithTheMissions) {
    ConfigShopBankCashProgression steps;
    steps.LoadFromString("header\n0\t1\n50\t2\n100\t3\n");
    const std::pair<int, int> cases[] = {{75, 50}, {100, 100}, {49, 0}, {-1, 0}};
    for (const auto& [mission, from] : cases)
        EXPECT_EQ(steps.GetConfigById(mission, false)->MaxMissionID, from) << mission;
    // Has to come after the cases above, since the state lasts for the rest of the test. During
    // this event mission 100 falls back to the first step, unless the second argument is true.
    game.Add<EventShortTimeController>()->CurMyState = EventShortTimeController::MyState::InSpecialSpaceEvent;
    EXPECT_EQ(steps.GetConfigById(100, false)->MaxMissionID, 0);
    EXPECT_EQ(steps.GetConfigById(100, true)->MaxMissionID, 100);
}

TEST_F(ShopTables, SectionsNeedBundlesEvenWhenHidden) {
    ConfigShopBankView view;
    view.LoadFromString(TableText<ConfigShopBankViewRecord>(
        "id itemType isShow requiredBundleName",
        {"1 Box 1 a;b", "2 BOX 0 ;c;", "3 vip 0 d", "4 cash 1 -", "5 CASH 1 -"}));
    // Collects the bundles of both rows for boxes, the hidden one included, in the order of the
    // rows. The empty parts of ";c;" are dropped.
    EXPECT_THAT(view.GetRequiredBundleNames(ShopBankCategoryType::BOX), ElementsAre("a", "b", "c"));
    // Here only rows that are shown count. Of the two for cash the later one, 5, is found, and for
    // the hidden VIP section a blank record with id 0 comes back.
    EXPECT_EQ(view.GetRecordByType(ShopBankCategoryType::BOX).id, 1);
    EXPECT_EQ(view.GetRecordByType(ShopBankCategoryType::CASH).id, 5);
    EXPECT_EQ(view.GetRecordByType(ShopBankCategoryType::VIP).id, 0);
}

TEST_F(ShopTables, PromotionPacksAreFoundByKind) {
    Fill<ConfigPromotionPacksItemsRecord>(tables._configPromotionPacksItems, "id sku str_itemType",
                                          {"1 gun WEAPON", "2 gold gold", "3 gun Weapon_Skin"});
    AddPacks({"1 gun 1 FORMAT_2 GUN_RECOMMENDATION", "2 gun 2 FORMAT_1 promo", "3 ads 1 FORMAT_1 REMOVE_ADS",
              "4 pig 1 FORMAT_1 PIGGYBANK", "5 pass 1 FORMAT_1 BATTLE_PASS"});
    const ConfigPromotionPacks& packs = *tables.configPromotionPacks();
    // Packs 1 and 2 share a sku. The plain search gives the first row of whatever kind, and the
    // search for promo packs passes over it to row 2. For a piggy bank there is none by that sku,
    // hence null.
    EXPECT_EQ(packs.GetConfigBySku("gun")->id, 1);
    EXPECT_EQ(packs.GetConfigPromoPacksBySku("gun")->id, 2);
    EXPECT_EQ(packs.GetConfigPromoPigguBankBySku("gun"), nullptr);
    EXPECT_EQ(packs.GetAllPromoRecord().size(), 3u);
    // A pack gets the items that share its sku, in the order of their rows: items 1 and 3 for
    // "gun". Pack 4 has none and gets an empty list.
    EXPECT_EQ(packs.GetConfigByID(1)->items.size(), 2u);
    EXPECT_EQ(packs.GetConfigByID(1)->items.back()->itemType, ItemType::WEAPON_SKIN);
    EXPECT_THAT(packs.GetConfigByID(4)->items, IsEmpty());
    // The row differs from pack 1 only in its kind. An unknown kind is an error while loading and
    // isn't passed over.
    EXPECT_THROW(AddPacks({"1 gun 1 FORMAT_2 FREE"}), Error);
}

TEST_F(ShopTables, EmptyCellsOfPromotionPacksHaveAMeaning) {
    Fill<ConfigPromotionPacksRecord>(tables._configPromotionPacks,
                                     "id missionExpire pacingMission oldPrice strPackFormat strPackType",
                                     {"1 - - - FORMAT_1 PROMO"});
    const ConfigPromotionPacksRecord& pack = *tables.configPromotionPacks()->GetConfigByID(1);
    // An empty cell isn't 0 here. Code that compares missions with these two columns gets a very
    // large number, while an empty oldPrice does become 0.
    EXPECT_EQ(pack.missionExpire, 999999999);
    EXPECT_EQ(pack.pacingMission, 999999999);
    EXPECT_EQ(pack.oldPrice, 0);
}

// Which rows count depends on the version that the player installed first.
TEST_F(ShopTables, NewerPlayersGetOtherPromotionPacks) {
    const auto packs = [](const char* row) {
        return TableText<ConfigPromotionPacksRecord>("id sku strPackFormat strPackType", {row});
    };
    const auto items = [](const char* row) {
        return TableText<ConfigPromotionPacksItemsRecord>("id sku str_itemType amount", {row});
    };
    // The bundle is set before the tables are first asked for, because they are loaded at that
    // moment. Fill wouldn't do, as the choice between the plain tables and the Override ones is
    // part of loading.
    BundleUtil::binaryController() = std::make_shared<engine::ContentBundle>(
        "Test.qzobj",
        engine::ContentBundle::BytesByName{{"ConfigPromotionPacks", packs("5 old FORMAT_1 PROMO")},
                                           {"ConfigPromotionPacksOverride", packs("5 new FORMAT_1 PROMO")},
                                           {"ConfigPromotionPacksItems", items("1 new GOLD 10")},
                                           {"ConfigPromotionPacksItemsOverride", items("1 new GOLD 20")}});
    user.newUserVersion = 72;
    EXPECT_EQ(tables.configPromotionPacks()->GetConfigByID(5)->sku, "old");
    // Loaded tables are kept, so a new version alone changes nothing. Both must go, or the next
    // call would still answer with rows chosen for version 72.
    tables._configPromotionPacks.Drop();
    tables._configPromotionPacksItems.Drop();

    // 73 is the first version here that gets the Override rows. They take the place of rows with
    // the same id: pack 5 is now "new", and "old" is gone.
    user.newUserVersion = 73;
    const ConfigPromotionPacks& newer = *tables.configPromotionPacks();
    EXPECT_EQ(newer.GetConfigBySku("old"), nullptr);
    EXPECT_EQ(newer.GetConfigByID(5), newer.GetConfigBySku("new"));
    EXPECT_EQ(newer.GetConfigByID(5)->items.front()->amount, 20);
    // Item 1 is in both tables of items but counts once, with the 20 of the Override row.
    EXPECT_EQ(tables.configPromotionPacksItems()->GetItemsBySku("new").size(), 1u);
}

TEST_F(ShopTables, OffersOnTheMapComeByPriority) {
    ConfigPromotionOfferOnMap offers;
    offers.LoadFromString("header\na\t3\nb\t1\nc\t2\nd\t1\n");
    std::vector<std::string> order;
    for (const auto* offer : offers) order.push_back(offer->Sku);
    // The lower number comes first. "b" and "d" both have 1 and keep the order of their rows, so
    // the sort must be stable.
    EXPECT_THAT(order, ElementsAre("b", "d", "c", "a"));
}

TEST_F(ShopTables, OffersForAKindOfPlayer) {
    engine::WallClock::Set({2024, 5, 10, 12});
    // Three days and one hour before the clock set above, so install_day is 3. The cases with 3
    // and 4 test both sides of that limit.
    user.firstStartTime = engine::DateTime(2024, 5, 7, 11).Ticks();
    user.purchasedCount = 2;
    // Two purchases for 5.98 make an average of 2.99, which is above 2.5 but not above 2.99.
    user.purchasedMoney = 5.98f;
    const std::pair<const char*, bool> conditions[] = {{"install_day>=3&average_paid_amout>2.5", true},
                                                       {"install_day>=3&average_paid_amout>2.99", false},
                                                       {"install_day>3", false},
                                                       {"install_day<=3", true},
                                                       {"install_day=3", true},
                                                       {"install_day<4", true},
                                                       {"last_purchased_day=0", true},
                                                       {"install_day>=3&", false},
                                                       {"install_day>=soon", false},
                                                       {"install_day", false},
                                                       {"rank>3", false},
                                                       {"", false}};
    // Parts joined by "&" must all hold. A condition that can't be understood is false and doesn't
    // throw: an empty part after "&", a value that is no number, a missing operator, an unknown
    // name or no text at all.
    for (const auto& [condition, holds] : conditions)
        EXPECT_EQ(ConfigTargetUserOfferTrigger::IsValidCondition(condition), holds) << condition;

    ConfigTargetUserOfferTrigger offers;
    const char* const holds = "install_day>0";
    // Loads the same table anew with each call. The second call below gets 0, so the rows of the
    // first one must be gone by then.
    const auto offerOf = [&](std::initializer_list<std::string> rows) {
        std::string text = "header\n";
        for (const std::string& row : rows) text += "1\t" + row + "\n";
        offers.LoadFromString(text);
        return offers.GetPackidOffer();
    };
    // What the rows have in common: the condition, which holds as install_day is 3, and the tab
    // before the pack's id.
    const std::string end = std::string("\t") + holds + "\t";
    // The player has paid, so row 2 is out, and rows 1 and 5 are for one platform each. Row 4
    // wins, also over row 3 with "all" in both cells, and its capitals make no difference.
    EXPECT_EQ(offerOf({"ios\tpaid" + end + "1", "all\tfree" + end + "2", "all\tall" + end + "3",
                       "All\tPAID" + end + "4", "android\tpaid" + end + "5"}),
              4);
    // 0 means that there is no offer.
    EXPECT_EQ(offerOf({"windows\tpaid" + end + "1"}), 0);
}

TEST_F(ShopTables, TheBestOwnedGunDecidesWhichGunIsOffered) {
    Fill<ItemConfig>(tables.base_configItem, "idItem levelUnlock picName",
                     {"1 1 Pistol", "2 1 Rifle", "3 5 Later", "4 1 Cannon"});
    ConfigOfferBaseOnGun offers;
    offers.LoadFromString("header\nPistol\tRifle\nRifle\tCannon\nLater\tPistol\n");
    EXPECT_EQ(offers.GetGunOfferBaseOnGunOwned(), "");
    // The player owns Pistol, Rifle and Later. "Cannon" is what the row of Rifle offers, so Later,
    // which unlocks at level 5, doesn't decide although it comes last.
    for (const int gun : {1, 2, 3}) user.Inventory()[gun] = 1;
    EXPECT_EQ(offers.GetGunOfferBaseOnGunOwned(), "Cannon");
    // Now Cannon is the best gun and has no row. The answer is empty and doesn't fall back to the
    // row of Rifle.
    user.Inventory()[4] = 1;
    EXPECT_EQ(offers.GetGunOfferBaseOnGunOwned(), "");
}

TEST_F(ShopTables, RecommendationsFollowEachOther) {
    ConfigRecommend offers;
    offers.LoadFromString(
        TableText<RecommendRecord>("id curUserType nextPromo", {"10 1 11", "11 2 12", "12 2 10"}));
    // Positions count from 0. If the row there is for this type of user, its nextPromo is the
    // answer: position 1 is row 11, which leads to 12. If it isn't, or the position lies outside
    // the table, the first row for the type is taken, so position 9 gives type 2 row 11. A type
    // without rows gets -1.
    const struct {
        int position, userType, next;
    } cases[] = {{1, 2, 12}, {0, 2, 11}, {0, 1, 11}, {2, 1, 10}, {1, 3, -1}, {9, 2, 11}, {-1, 1, 10}};
    for (const auto& [position, userType, next] : cases)
        EXPECT_EQ(offers.GetNextPromoID(position, userType), next) << position << " " << userType;
    // One past the last row gives 0 here, not the -1 of a missing next offer.
    EXPECT_EQ(offers.GetIDbyIndex(3), 0);
}

TEST_F(ShopTables, RecommendationsLiveAsLongAsTheirRoundSays) {
    // Filled under the name ending in _FUser but read through configRecommend_Starter(), which
    // picks this table for the fixture's player.
    Fill<RecommendRecord>(tables.configRecommend_Starter_FUser, "id lifeTime_ repeat timePerRepeat",
                          {"1 900 5 100;200;300"});
    RecommendRecord& offer = *tables.configRecommend_Starter()->GetConfigById(1);
    EXPECT_EQ(offer.lifeTime(), 900);
    // Round 1 takes the first time in the list. Past the end of the list the last one stays, so
    // rounds 5 and 6 both get 300. Round 1 comes last because the checks below go on from its 100.
    const std::pair<int, int> rounds[] = {{2, 200}, {5, 300}, {6, 300}, {1, 100}};
    for (const auto& [round, time] : rounds) {
        user.SetCurPromoRepeat(round);
        EXPECT_EQ(offer.lifeTime(), time) << round;
    }
    offer.timePerRepeat = "400";  // counts from the next round on
    EXPECT_EQ(offer.lifeTime(), 100);
    // The same round set again is enough to have the times read anew.
    user.SetCurPromoRepeat(1);
    EXPECT_EQ(offer.lifeTime(), 400);
}

TEST_F(ShopTables, RetiredPacksAreOnlyFoundByTheirProduct) {
    ConfigRecommendPack packs;
    packs.LoadFromString(
        TableText<RecommendPackRecord>("index promoType purchaseId", {"1 4 5", "1 4 6", "2 4 71", "3 5 7"}));
    // Three rows have type 4, but two of them share index 1 and form one pack, so there are two
    // packs.
    EXPECT_EQ(packs.GetListConfigByType(4).size(), 2u);
    EXPECT_EQ(packs.GetNumOfPack(4), 2);
    EXPECT_EQ(packs.GetPackIndexByPurchaseID(71), 2);
    // -1 means that no pack has this product. The purchase ids are matched, not the indices.
    EXPECT_EQ(packs.GetPackIndexByPurchaseID(72), -1);
}

TEST_F(ShopTables, ThePiggyBankShowsAtSomeSteps) {
    Fill<ConfigPiggyBankRecord>(tables.configPiggyBankInfo, "PigLevel strShowingSteps ShowingStepDistance",
                                {"1 3|6|9 5", "2 3|6|9 0"});
    ConfigPiggyBankRecord& level = *tables.configPiggyBankInfo()->GetPiggyBankInfoByLevel(1);
    // Step 5 is one of those that show below. Here it doesn't yet, as there is no unlocked pack
    // for the piggy bank.
    EXPECT_FALSE(level.CanShowPiggy(5));
    AddPacks({"1 pig 1 FORMAT_1 PIGGYBANK"});
    // Looking up the key is enough to add it, which marks the pack as unlocked.
    PromotionSystem::instance()->Dic_PromoPacksUnlocked()["pig"];

    // One character for each step, the first for step 1, so a failure shows the whole pattern at
    // once. It shows at steps 4 to 8 and sells at 6 to 10. After that both come at step 15, five
    // steps on from 10, as the distance says.
    std::string shows, sells;
    for (int step = 1; step <= 16; ++step) {
        shows += level.CanShowPiggy(step) ? 'x' : '.';
        sells += level.CanPurchasePiggyBank(step) ? 'x' : '.';
    }
    EXPECT_EQ(shows, "...xxxxx.x....x.");
    EXPECT_EQ(sells, ".....xxxxx....x.");
    // A level above the last row gets the last row, here that of level 2.
    const ConfigPiggyBankRecord& last = *tables.configPiggyBankInfo()->GetPiggyBankInfoByLevel(7);
    EXPECT_EQ(last.PigLevel, 2);
    // Level 2 has a distance of 0, and the answer must be a plain no. Taking a remainder by that
    // distance would be undefined.
    EXPECT_FALSE(last.CanPurchasePiggyBank(10));
}

TEST_F(ShopTables, SomeOffersMayHaveNoRows) {
    ConfigGrowthFund fund;
    ConfigX2Pricing doubled;
    // A table with nothing but its header loads without an error, and searches in it then find
    // nothing.
    fund.LoadFromString("header\n");
    doubled.LoadFromString("header\n");
    EXPECT_EQ(fund.GetRecordById(1), nullptr);
    EXPECT_FALSE(doubled.IsContainSku("gold.big"));
    fund.LoadFromString("header\n1\t5\t100\tgold\t0\t\n2\t10\t250\tgold\t0\t\n");
    doubled.LoadFromString("header\ngold.big\n");
    EXPECT_EQ(fund.GetRecordById(2)->mission, 10);
    // The sum of the third column, 100 + 250.
    EXPECT_EQ(fund.GetTotalReward(), 350);
    EXPECT_TRUE(doubled.IsContainSku("gold.big"));
}

TEST_F(ShopTables, BasicPacksHaveDefaults) {
    ConfigBasicGamePack packs;
    packs.LoadFromString(TableText<PackConfig>("index typeA idText nIAID", {"1 30 - -"}));
    EXPECT_EQ(packs.GetConfigByTypeA(30)->idText, 0);
    // The empty cell becomes the text "0" and not an empty text, so a check for emptiness wouldn't
    // notice it.
    EXPECT_EQ(packs.GetConfigByTypeA(30)->nIAID, "0");
}

TEST_F(ShopTables, DealersHaveRules) {
    ConfigDiamondDealerRules rules(
        R"({"eventTitle": "Sale", "packinfos": [{"packIds": "1,2", "extraValue": "a,b", "typeltv": "free"}]})");
    ASSERT_EQ(rules.GetListDiamondDealerEventPack().size(), 1u);
    EXPECT_THAT(rules.GetListDiamondDealerEventPack()[0].packIds, ElementsAre(1, 2));
    // Text that is empty or isn't JSON is ignored and leaves the rules as they were, so the title
    // of the first ones is still there.
    for (const char* nothing : {"", "no json"}) rules.ParseConfig(nothing);
    EXPECT_EQ(rules.sEvenTitle, "Sale");
    // Proper JSON with a bad list of ids is an error, unlike text that isn't JSON: the empty part
    // between the commas is no number.
    EXPECT_THROW(rules.ParseConfig(R"({"packinfos": [{"packIds": "1,,2"}]})"), Error);
    ConfigDiamondDealerRecord::ConfigDiamondDealer dealers;
    dealers.LoadFromString(TableText<ConfigDiamondDealerRecord>("id", {"3"}));
    EXPECT_EQ(dealers.FindRecordByIndex("id", 3)->id, 3);
}

}  // namespace
