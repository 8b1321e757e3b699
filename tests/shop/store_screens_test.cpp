// The store's page, the pages of packs, and the other screens that offer something.
#include <gtest/gtest.h>

#include <algorithm>
#include <cctype>
#include <set>

#include "config/config_manager.h"
#include "config/tables/shop/config_promotion_offer_on_map.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "config/tables/shop/config_shop_bank_item.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/text.h"
#include "game/helpers/numbers.h"
#include "game/server_config_manager.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/boxes/combo_card_box_system.h"
#include "shop/bank/shop_bank_view.h"
#include "shop/gold_exchange.h"
#include "shop/map_offers/offer_icon_group.h"
#include "shop/packs/popup_promotion_packs.h"
#include "shop/packs/promotion_packs_content_item.h"
#include "tests/config/table_rows.h"
#include "tests/modes/modes_game.h"
#include "tests/shop/at_the_store.h"
#include "ui/parts/item_reward.h"
#include "ui/parts/tool_tip.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/ui_state.h"

namespace Orvale::test {
namespace {

using engine::SceneObject;
using Page = engine::Ref<PromotionPacksContentItem>;

// The tests here play the store as a player would, with taps and waits, and then compare what the
// screens say with the tables and the player's money. The two static helpers go through
// ShopBankView::Instance, so the store has to be open before they are used.
struct StoreScreens : AtTheStore {
    // The page is cloned under a canvas of its own, so a test can give it one pack after another
    // without the popup that normally holds the pages.
    Page NewPage() {
        const auto canvas = game.FromJson(R"({"Canvas": {}})");
        return engine::Template::Named("UI/Packs/Pack")
            ->Clone(canvas.Get())
            ->Get<PromotionPacksContentItem>();
    }
    // The result is dereferenced unchecked, so the name must exist below the store's view. Hidden
    // objects are found as well, which the tests of hidden blocks depend on.
    static const SceneObject& Cell(std::string_view name) {
        return *engine::FindNearestBelow(ShopBankView::Instance->Object(), name);
    }
    static void HideOnServer(const std::string& blocks) {
        // Setting the list does not redraw a page that is already open; the render after it makes
        // the change visible.
        ShopBankView::SetHideCategories(blocks);
        ShopBankView::Instance->Render(nullptr);
    }
};

// ---- The page

// YES may open under the pointer.
TEST_F(StoreScreens, ADoubleClickAsksAndDoesNotAnswer) {
    // The question may come up anywhere over the row, so three rows are tapped at five heights
    // each. One of these points would hit YES if the second tap were let through.
    ShopBankView::Open(ShopBankCategoryType::EXCHANGE);
    game.Run(1);
    for (int row = 0; row < 3; ++row) {
        const std::string name = "Item_EXCHANGE_" + std::to_string(row);
        const auto area = Cell(name).Get<engine::Box>()->AreaOnScreen();
        for (const float height : {0.1f, 0.3f, 0.5f, 0.7f, 0.9f}) {
            // The height runs from the bottom edge at 0 to the top at 1; 0.1 and 0.9 keep the
            // pointer inside the row.
            engine::Input::Move(0, {area.Centre().x, engine::Lerp(area.Bottom(), area.Top(), height)});
            game.TapAgain();
            // This is the tap that must not count as an answer. It falls on the same point before
            // the half second in which the box settles.
            game.TapAgain();
            game.Run(0.5f);
            EXPECT_EQ(Gold(), kGoldAtFirst) << name << " at " << height;
            // Without the box there would be no No to tap, and the remaining points would be tried
            // in a wrong state.
            ASSERT_TRUE(DMessageBox::instance()->IsMessageBoxShowing());
            // Declining closes the box, so that the next height starts again from the plain store.
            game.Play("tap No\nwait 0.5 seconds");
        }
    }
}

TEST_F(StoreScreens, TheStoreShowsItsTablesAndATapBuys) {
    ShopBankView::Open(ShopBankCategoryType::GOLD);
    game.Run(1);
    EXPECT_EQ(ShopBankView::Instance->SelectedCategory(), ShopBankCategoryType::GOLD);
    ConfigManager& tables = *ConfigManager::instance();
    const std::pair<const char*, const ConfigShopBankItem*> blocks[] = {
        {"CASH", tables.configShopBankCashItem()},
        {"GOLD", tables.configShopBankGoldItem()},
        {"EXCHANGE", tables.configShopBankExchangeItem()}};
    // The tables are walked until GetConfigByIndex gives null, so rows added to them later are
    // tested without a change here.
    for (const auto& [block, goods] : blocks)
        for (int i = 0; const auto* item = goods->GetConfigByIndex(i); ++i) {
            // The table itself tells the kind of goods. Gold is shown as the value in its row,
            // while the other two blocks show an amount of cash that GoldExchange works out.
            const bool isGold = goods == tables.configShopBankGoldItem();
            const std::string name = engine::Format("Item_{0}_{1}", block, i);
            EXPECT_TRUE(Shows(Cell(name), DUtil::FormatNumberWithComma(isGold ? item->itemValue
                                                                              : GoldExchange::CashOf(*item))))
                << name;
        }
    // The mark of the doubled first purchase is on the first pack of gold and not on the second.
    const std::string doubled = DUtil::GetString(102513);
    EXPECT_TRUE(Shows(Cell("Item_GOLD_0"), doubled));
    EXPECT_FALSE(Shows(Cell("Item_GOLD_1"), doubled));
    game.Play("tap Item_GOLD_0\nwait 3 seconds");
    // The first purchase brings the pack twice. The mark is gone afterwards, so the store does not
    // promise the doubling again.
    EXPECT_EQ(Gold(), kGoldAtFirst + 2 * kPackOfGold);
    EXPECT_FALSE(Shows(Cell("Item_GOLD_0"), doubled));
}

TEST_F(StoreScreens, APopupThatClosesOverTheStoreLeavesHimWhereHeWas) {
    ShopBankView::Open(ShopBankCategoryType::BOX);
    // The level's popup opens over the store and back closes only the popup. The block chosen
    // before must survive that, and not be set back to the first one.
    game.Play("wait 1 seconds\ntap btnLevelInfo\nwait 1 seconds\nback\nwait 1 seconds");
    EXPECT_EQ(ShopBankView::Instance->SelectedCategory(), ShopBankCategoryType::BOX);
    // This back leaves the store itself. Opening it with NONE then leads to the offers and not to
    // the boxes he saw last.
    game.Play("back\nwait 1 seconds");
    ShopBankView::Open(ShopBankCategoryType::NONE);
    game.Run(1);
    EXPECT_EQ(ShopBankView::Instance->SelectedCategory(), ShopBankCategoryType::OFFER);
}

TEST_F(StoreScreens, WhoBuysGoldForHisNameComesBackToIt) {
    DSystem::instance()->userData->playerName = "Anna";
    // Without gold the button that pays for the new name cannot do so and leads to the store
    // instead.
    DSystem::instance()->userData->payMoney = 0;
    game.Play("tap settingBtn\nwait 1 seconds");
    GUIManager::instance()->ShowView<Popup_ChangeNameView>();
    game.Play("wait 0.5 seconds\ntap inputName\ntype Berta\ntap btnChangeByGold\nwait 1 seconds");
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_ShopBankView>());
    // One step back leaves the store and uncovers the popup that sent him there; it was kept alive
    // all the while. A second step closes the popup, so neither is left behind or opened twice.
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(GUIManager::instance()->IsCurrentView<Screen_ShopBankView>());
    ASSERT_TRUE(Popup_ChangeNameView::Live());
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(Popup_ChangeNameView::Live());
}

TEST_F(StoreScreens, ABlockWithoutGoodsIsLeftOut) {
    ConfigManager& tables = *ConfigManager::instance();
    // The manager hands its tables out as const, hence the cast. They are emptied before the store
    // opens because the page builds its blocks from them.
    for (auto* goods : {tables.configShopBankCashItem(), tables.configShopBankGoldItem(),
                        tables.configShopBankExchangeItem(), tables.configShopBankBoxItem(),
                        tables.configGrowthFundPackItem()})
        const_cast<ConfigShopBankItem*>(goods)->records.clear();
    // Gold is asked for although it has no goods now. The store must still open, with that block
    // left out like the others.
    ShopBankView::Open(ShopBankCategoryType::GOLD);
    game.Run(1);
    EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_ShopBankView>());
    for (const char* block : {"CASH", "GOLD", "EXCHANGE", "BOX", "GROWTH"})
        EXPECT_FALSE(Cell("Category_" + std::string(block)).IsActive()) << block;
}

TEST_F(StoreScreens, TheServerHidesBlocksAndTheirButtons) {
    ShopBankView::Open(ShopBankCategoryType::OFFER);
    game.Run(1);
    // The visible names are joined into one text, each followed by a space, so a failure shows at
    // a glance which of the four is wrong.
    const auto shown = [] {
        std::string names;
        for (const char* name : {"Row_CASH_0", "Row_GOLD_0", "Category_CASH", "Category_GOLD"})
            names += Cell(name).IsActive() ? std::string(name) + " " : "";
        return names;
    };
    EXPECT_EQ(shown(), "Row_CASH_0 Row_GOLD_0 Category_CASH Category_GOLD ");
    // Entries are separated by a bar and are not all names of blocks. After these two the category
    // CASH and the row of gold are gone, while the row of cash and the category GOLD stay: a block
    // and its button are hidden independently.
    HideOnServer("CASH|28043");
    EXPECT_EQ(shown(), "Row_CASH_0 Category_GOLD ");
    // Clearing the list has to bring everything back in the open store, without closing it first.
    HideOnServer("");
    EXPECT_EQ(shown(), "Row_CASH_0 Row_GOLD_0 Category_CASH Category_GOLD ");
}

// ---- Packs

int NumberOn(const SceneObject& object, std::string_view name) {
    // A label that is missing or switched off promises nothing, so it counts as 0 and the sums can
    // be taken without asking which labels a format has.
    const SceneObject* label = engine::FindNearestBelow(object, name);
    if (!label || !label->IsActive()) return 0;
    // Only the digits are kept, so 1,200 is read as 1200 and a sign or a word around the number
    // does no harm. Two numbers in one label would run together.
    std::string digits;
    // isdigit is undefined for negative values, and the bytes of letters outside ASCII can be
    // negative as char.
    for (const char letter : label->Get<engine::Label>()->Text())
        if (std::isdigit(static_cast<unsigned char>(letter))) digits += letter;
    // Text without a digit cannot be parsed and counts as 0 too.
    return engine::ParseInt(digits).value_or(0);
}

std::string NameOfGun(const std::string& gun) {
    // A skin is written as the gun and a number: AK47_2 is skin 2 of AK47. A bare AK47 is taken as
    // skin 0, the gun itself. Whatever follows the underscore must be a number, since value()
    // throws otherwise.
    const auto parts = engine::Split(gun, "_");
    return DUtil::GetString(
        GunSkinManager::GetNameID(parts[0], parts.size() > 1 ? engine::ParseInt(parts[1]).value() : 0));
}

// One form for both sides of the comparison, what a page promises and what the purchase gives.
// Money is added up and the guns lie in a set, so neither the order nor a gun named twice makes a
// difference.
struct Goods {
    int gold = 0, cash = 0, boxes = 0;
    std::set<std::string> guns;

    // Compared as text, so a failure prints both sides in full. With 150 gold and nothing else it
    // reads "150 gold, 0 cash, 0 boxes, ".
    std::string ToText() const {
        return engine::Format("{0} gold, {1} cash, {2} boxes, ", gold, cash, boxes) +
               engine::Join(std::vector(guns.begin(), guns.end()), ", ");
    }
};

std::string PromisedBy(const PromotionPacksContentItem& page) {
    Goods goods;
    // Everything is read from the labels and not from the table, because the point is what the
    // player sees. The name of the label must be spelled as it is in the scene.
    for (const auto& money : page.Object().GetAllBelow<ItemReward>()) {
        const int amount = NumberOn(money->Object(), "txt_RewardAmound");
        if (money->itemData.rewardType == RewardType::Gold) goods.gold += amount;
        if (money->itemData.rewardType == RewardType::Cash) goods.cash += amount;
    }
    const auto items = Promotions().GetListPackItems(page.Current_SKU());
    // One weapon or skin among the items is enough to make this a pack of guns. That decides below
    // whether the text in a slot is taken as a gun's name.
    const bool isOfGuns = std::ranges::any_of(items, [](const auto& item) {
        return item.itemType == ItemType::WEAPON || item.itemType == ItemType::WEAPON_SKIN;
    });
    for (const auto& slot : page.Format()->Slots()) {
        if (!slot->Object().IsActive()) continue;
        // A gun he already has is replaced by gold, and its slot then shows a value. The gold is
        // added and the name is not, or the page would seem to promise both.
        const int inItsPlace = NumberOn(slot->Object(), "txt_GoldValue");
        goods.gold += inItsPlace;
        // The pack of the piggy bank writes its amount of gold into the label that holds a gun's
        // name elsewhere.
        if (page.Pack()->packType == PromotionPackType::PIGGYBANK)
            goods.gold += NumberOn(slot->Object(), "txtGunName");
        // In packs without guns the slots are known by their pictures, so each visible slot must
        // have one. A failure is recorded here and the count goes on.
        if (!isOfGuns) EXPECT_TRUE(slot->imgGun->ShownPicture()) << page.Current_SKU();
        if (isOfGuns && inItsPlace == 0) goods.guns.insert(slot->txtGunName->Text());
    }
    for (const char* box : {"txt_upperBoxCount", "txt_premiumBoxCount", "txt_ultraBoxCount"})
        goods.boxes += NumberOn(page.Object(), box);
    return goods.ToText();
}

std::string GivenFor(const std::string& sku) {
    // Boxes are not among the rewards returned; they are queued to be opened. The queue may still
    // hold those of earlier packs, so only its growth is counted.
    const std::size_t boxes = ComboCardBoxSystem::OpeningBoxes().size();
    Goods goods;
    // This really applies the purchase: money, guns and boxes are his afterwards. The page has to
    // be read before this is called.
    for (const PurchaseRewardResult& reward : PaymentController::ApplyPurchase(sku)) {
        if (reward.Type == PurchaseRewardType::Gold) goods.gold += reward.Value;
        if (reward.Type == PurchaseRewardType::Cash) goods.cash += reward.Value;
        // The id is turned into the name a player reads, since the page offers nothing else to
        // compare with.
        if (!reward.Id.empty()) goods.guns.insert(NameOfGun(reward.Id));
    }
    goods.boxes = static_cast<int>(ComboCardBoxSystem::OpeningBoxes().size() - boxes);
    return goods.ToText();
}

// He owns half of one, and what the packs before it have brought.
TEST_F(StoreScreens, APageShowsWhatItsPackGives) {
    game.Run(1);
    DSystem& player = *DSystem::instance();
    // With these two skins his already, a pack that contains them has to show gold for them and
    // pay the same gold.
    player.UnlockGunSkinOnly("XM1014", 22, false);
    player.UnlockGunSkinOnly("M3S90", 22, false);
    const Page page = NewPage();
    for (const ConfigPromotionPacksRecord* pack : *ConfigManager::instance()->configPromotionPacks()) {
        // Restoring purchases has a row in the table but is not a pack and has no page.
        if (pack->purchaseId == PaymentController::RESTORE_PURCHASE_ID) continue;
        // Each pack is bought for real, so what the one before it left must be undone first:
        // removed ads, owned packs and the box pack that is sold once a day. Otherwise later pages
        // would be hidden or give less, depending on the order of the table.
        Promotions().ClearAllRemoveAdsPurchase();
        Promotions().Lst_PromoSkuOwned().clear();
        ComboCardBoxSystem::BoughtComboCardBoxPackToday.Set(false);
        // The bank is filled again before the page is made, because its pack pays what has been
        // saved up.
        player.userData->piggyBank_CurStep = 9;
        // Init can switch the page off for a pack that is not to be shown. As the same page is
        // used again, it must be switched on before the next one.
        page->Object().SetActive(true);
        page->Init(pack->sku, TradeFeature::ShopIAP);
        // Of the packs that recommend a gun, only the one for the current recommendation may be
        // seen.
        const bool isOtherGun = pack->packType == PromotionPackType::GUN_RECOMMENDATION &&
                                pack->sku != Promotions().GetCurrentGunRecPromoSku();
        const bool isEmpty =
            Promotions().GetListPackItems(*pack).empty();  // passes say themselves what they give
        EXPECT_EQ(page->Object().IsActive(), !isOtherGun && !isEmpty) << pack->sku;
        if (!page->Object().IsActive()) continue;
        // The promise is read before the purchase, for afterwards he owns the guns and the page
        // would speak of gold instead.
        const std::string promised = PromisedBy(*page);
        EXPECT_EQ(GivenFor(pack->sku), promised) << pack->sku;
    }
}

// The events and passes bring packs in these formats.
TEST_F(StoreScreens, FormatsWithoutAPackHaveTheirPages) {
    ConfigManager& tables = *ConfigManager::instance();
    // Each row has the format, the kind of item, the gun and the text to be found. The rows with
    // gold look for the amount, 150, the others for the name of the skin.
    const std::tuple<const char*, const char*, const char*, std::string> cases[] = {
        {"FORMAT_10", "WEAPON_SKIN", "AK47_2", NameOfGun("AK47_2")},
        {"FORMAT_13", "GOLD", "-", "150"},
        {"FORMAT_16", "WEAPON_SKIN", "AK47_2", NameOfGun("AK47_2")},
        {"FORMAT_17", "GOLD", "-", "150"}};
    const Page page = NewPage();
    for (const auto& [format, item, gun, text] : cases) {
        // The first case makes the row "1 new WEAPON_SKIN 150 AK47_2". Items and pack are joined
        // by the sku, so it is new in both tables, and both are filled before Init reads them.
        Fill<ConfigPromotionPacksItemsRecord>(tables._configPromotionPacksItems,
                                              "id sku str_itemType amount gunPic",
                                              {engine::Format("1 new {0} 150 {1}", item, gun)});
        Fill<ConfigPromotionPacksRecord>(tables._configPromotionPacks,
                                         "id sku purchaseId title priceDisplay strPackFormat strPackType",
                                         {engine::Format("1 new 1 28105 4.5 {0} PROMO", format)});
        page->Init("new", TradeFeature::ShopIAP);
        EXPECT_TRUE(page->Object().IsActive());
        EXPECT_TRUE(Shows(page->Object(), text)) << format;
        // The table has 4.5 and the page must show it as money, with the sign and two decimals.
        EXPECT_TRUE(Shows(page->Object(), "$4.50")) << format;
    }
}

TEST_F(StoreScreens, ATappedPrizeSaysWhatItIsUntilTheNextTouch) {
    game.Run(1);
    Promotions().ForceShowPopUp(Promotions().NextDealOfTheDay());
    // The prize is addressed by its path, since Touch alone could be that of another prize.
    game.Play("wait 2 seconds\ntap Money1/Touch\nwait 1 seconds");
    EXPECT_TRUE(ToolTip::Instance()->IsActive());
    // The next touch need not hit the explanation itself, and two frames are enough for it to
    // close.
    game.Play("tap 0.5 0.05\nwait 2 frames");
    EXPECT_FALSE(ToolTip::Instance()->IsActive());
}

// A click on one of the card's own buttons pressed what lay behind it.
TEST(PackOfSkins, HasCardsThatExplainThemselvesAndCloseWithTheNextTap) {
    RealGame game("store");
    game.GoToMap();
    game.Run(1);
    Promotions().ForceShowPopUp(Sku("promo.destruction"));
    game.Run(2);
    // Asked anew each time, because the one explanation is shared by all slots.
    const auto card = [] { return ToolTip::Instance()->IsActive(); };
    for (const char* slot : {"Slot1", "Slot2", "Slot3", "Slot4"}) {
        // The slot is part of the path because all four have a button of the same name.
        const std::string question = engine::Format("tap {0}/btnToolTip\nwait 0.3 seconds", slot);
        for (const char* help : {"OnBtnOwnEffectQuestionClick", "OnBtnEquipEffectQuestionClick"}) {
            game.Play(question);
            EXPECT_TRUE(card()) << slot;
            // The explanation covers other parts of the popup. A tap on its own button must open
            // the help and close the card, and must not go through to what lies beneath.
            game.Play(engine::Format("tap {0}\nwait 0.3 seconds", help));
            EXPECT_TRUE(DMessageBox::instance()->IsMessageBoxShowing()) << slot << " " << help;
            EXPECT_FALSE(card());
            // This closes the help and leaves the popup, so the next question can be tapped.
            game.Play("back\nwait 0.5 seconds");
        }
        game.Play(question);
        // A tap on the same spot while the card is open has to close it, not open it once more.
        game.TapAgain();
        game.Run(0.3f);
        EXPECT_FALSE(card()) << slot;
    }
    // With a card open, a single back closes the whole popup. It must take the card along, which
    // is checked by opening the popup again.
    game.Play("tap Slot1/btnToolTip\nwait 0.3 seconds\nback\nwait 1 seconds");
    EXPECT_FALSE(Popup_PromotionPackView::Live());
    Promotions().ForceShowPopUp(Sku("promo.destruction"));
    game.Run(2);
    EXPECT_FALSE(card()) << "it came back with the popup";
}

// He may have none of the guns.
TEST_F(StoreScreens, ASkinWithoutItsGunNamesIt) {
    const Page page = NewPage();
    // The plus belongs to the text looked for: the gun's name alone would not show that the gun
    // comes with the skin.
    for (const auto& [pack, gun] :
         {std::pair{"promo.destruction", "MP5 +"}, {"promo.skindeal.p90", "P90 +"}}) {
        page->Init(Sku(pack), TradeFeature::ShopIAP);
        EXPECT_TRUE(Shows(page->Object(), gun)) << pack;
    }
}

TEST_F(StoreScreens, ThePopupGoesOnWithTheOtherPacksAndClosesWithTheLast) {
    game.Run(1);
    const std::string deal = Promotions().NextDealOfTheDay();
    Promotions().ForceShowPopUp(deal);
    game.Run(2);
    // Collected anew at each call, because buying removes a page and a kept list would still hold
    // it.
    const auto pages = [] {
        return PopupPromotionPacks::Instance->Object().GetAllBelow<PromotionPacksContentItem>();
    };
    const std::size_t count = pages().size();
    // More than two, so that after one purchase there is still something to go on with.
    ASSERT_GT(count, 2u);
    // The pack that was asked for comes first, whatever else the popup adds.
    EXPECT_EQ(pages().front()->Current_SKU(), deal);
    pages().front()->Format()->BuyButtonClick();
    game.Run(3);
    EXPECT_EQ(Gold(), kGoldAtFirst + 250);
    // This stops the test if the number is wrong, before front() is used on a list that might be
    // empty.
    ASSERT_EQ(pages().size(), count - 1);
    EXPECT_NE(pages().front()->Current_SKU(), deal);
    // The popup has to notice by itself that no page is left; nobody tells it to close.
    for (const Page& page : pages()) page->Object().SetActive(false);  // as one does whose time is over
    game.Run(1);
    EXPECT_FALSE(Popup_PromotionPackView::Live());
}

// ---- Elsewhere

TEST_F(StoreScreens, TheMapShowsOnePackOfEachGroup) {
    // The number is the group: a and b share group 0, and the others have one each.
    Fill<ConfigPromotionOfferOnMapRecord>(ConfigManager::instance()->configPromotionOfferOnMaps,
                                          "Sku PriorityGroup", {"a 0", "b 0", "c 1", "d 3", "e 2"});
    // Groups come in rising order and give one icon each, so c b becomes b c and e d stays as it
    // is, 2 before 3. Within a group the table decides and not the order of the live packs: e d b
    // a with room for one gives a, although b was listed earlier. A sku without a row gives no
    // icon.
    const std::tuple<const char*, int, const char*> cases[] = {{"a b c", 5, "a c "}, {"c b", 5, "b c "},
                                                               {"e d", 5, "e d "},   {"e d b a", 1, "a "},
                                                               {"unknown", 5, ""},   {"", 5, ""}};
    for (const auto& [live, most, chosen] : cases) {
        // All packs are made before pointers to them are taken, since a growing vector moves its
        // elements and would leave the pointers dangling.
        std::vector<ConfigPromotionPacksRecord> packs;
        for (const std::string& sku : engine::Split(live, " ", engine::EmptyParts::Drop))
            packs.emplace_back().sku = sku;
        OfferIconGroup::Packs listed;
        for (auto& pack : packs) listed.push_back(&pack);
        std::string icons;
        for (const auto* pack : OfferIconGroup::GetListOfferWorldMap(listed, most)) icons += pack->sku + " ";
        EXPECT_EQ(icons, chosen) << live;
    }
}

TEST_F(StoreScreens, TheSubscriptionSaysWhetherItRuns) {
    // The store is opened only once the server's time is known, so that the state of the
    // subscription does not depend on how fast the answer came.
    game.RunUntil([] { return ServerConfigManager::instance()->HaveServerTime; }, "the server's time");
    ShopBankView::Open(ShopBankCategoryType::VIP);
    game.Run(1);
    EXPECT_TRUE(Shows(ShopBankView::Instance->Object(), DUtil::GetString(104058)));
    game.Play(
        "tap btnActivate\ntap btnOk\nwait 3 seconds\ntap Continue\nwait 1 seconds");  // he is shown the skin
    // The two texts exclude each other: the first is there before the subscription is bought, the
    // second after it.
    EXPECT_TRUE(Shows(ShopBankView::Instance->Object(), DUtil::GetString(10711)));
    EXPECT_FALSE(Shows(ShopBankView::Instance->Object(), DUtil::GetString(104058)));
}

TEST(ResultOffer, IsSoldOnce) {
    ModesGame game;
    ChooseResultPanel();
    // The test store has to be ready before it is told how the purchase will end.
    game.RunUntil(IAPManager::IsInitialized, "the store");
    TheStore().outcome = engine::TestPurchase::Bought;
    game.Run(1);
    // The result panel takes its offer from the state of the UI, so the deal is put there before
    // the battle begins.
    GUIManager::UIState()->popupPromotionPacksData.sku = Promotions().NextDealOfTheDay();
    game.StartBattle(23);
    game.WinAtOnce();
    game.Play("wait for panelBattleResult\nwait 4 seconds");
    // Read after the battle and its result, so that whatever the victory pays is not mistaken for
    // the pack's 250.
    const auto gold = Gold();
    game.Play("tap btnPurchase\nwait 3 seconds");
    EXPECT_EQ(Gold(), gold + 250);
    const SceneObject& result = ControlResult::Instance->Object();
    EXPECT_TRUE(Shows(result, DUtil::GetString(8330)));
    // The panel stays open after the purchase, so the button must refuse a second one; the changed
    // text tells him why.
    EXPECT_FALSE(engine::FindNearestBelow(result, "btnPurchase")->Get<engine::Button>()->IsInteractable());
}

}  // namespace
}  // namespace Orvale::test
