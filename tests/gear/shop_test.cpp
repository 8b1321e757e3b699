#include <gtest/gtest.h>

#include "config/config_manager.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/progress/config_rank_up.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/data/settings_store.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/scroll_view.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/guns/shop/weapon_upgrade_effect.h"
#include "meta/power/power_calculate.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/weapon_skin_view.h"
#include "player/player_controller.h"
#include "tests/support/battles.h"
#include "tests/support/spending.h"
#include "ui/gui_manager.h"
#include "ui/parts/notification_dot.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/ui_state.h"

namespace Orvale::test {
namespace {

DSystem& Me() { return *DSystem::instance(); }
ItemConfig& Gun(std::string_view name) {
    return *ConfigManager::instance()->configItem()->GetConfigByName(name);
}

struct Shop : testing::Test {
    RealGame game{"mission11", R"({"gameMoney": "100000", "payMoney": "1000"})"};

    Shop() { game.GoToMap(); }
    void Open(const std::string& gun, int skin = 0) {
        WeaponSkinView::InitListGunSkins(gun, skin);
        game.Run(1);
    }
    static const ShopButtonCtrl::Data& LookButton() {
        return WeaponSkinView::Instance->_btnBuyPrimary->Shown();
    }
    static bool IsBankOpen() { return GUIManager::instance()->IsCurrentView<Screen_ShopBankView>(); }
};

TEST(GearTour, HeHoldsWhatHeBoughtAlsoAfterARestart) {
    RealGame game(RealGame::ProfileOfTour("gear"));
    game.PlayTour("gear");
    EXPECT_EQ(Me().player->gun->gunID, 10);
    game.Restart();
    game.GoToMap();
    EXPECT_EQ(Me().userData->GunLevel(), 4);
    EXPECT_EQ(Me().userData->EquipedItems().at(0), 10);
    EXPECT_EQ(GunSkinManager::GetCurSkinIndex(10), 1);
}

TEST(GearOfANewPlayer, HisSecondSlotIsEmpty) {
    RealGame game("new");
    game.RunUntil([] { return DSystem::instance() && !Me().userData->Inventory().empty(); }, "his guns");
    game.Run(3);
    EXPECT_TRUE(Me().GetCurEquipedGun(0));
    EXPECT_FALSE(Me().GetCurEquipedGun(1));
}

TEST_F(Shop, SpendingGoesOverTheCeilingWithAGun) {
    Me().userData->gunLevel = 19;
    const int gun = WeaponSkinView::GetCheapestGun()->idItem;
    SpendOnTheMap(game);
    EXPECT_TRUE(Me().CheckHaveGun(gun));
    EXPECT_GT(Me().userData->GunLevel(), 20);
}

TEST_F(Shop, AShortfallOpensTheBankWhichClosesAgain) {
    Me().SetGameMoney(1);
    Me().SetIdGunSale(10);
    Open("AK47");
    for (const char* button : {"BuyGun", "Upgrade"}) {
        game.Play(std::string("tap ") + button + "\nwait 1 seconds");
        EXPECT_TRUE(IsBankOpen());
        game.Play("back\nwait 1 seconds");
        EXPECT_TRUE(GUIManager::instance()->IsCurrentView<Screen_WeaponShopView>());
    }
    EXPECT_EQ(Me().gameMoney(), 1);
}

TEST_F(Shop, ASaleEndsOnlyOncePaid) {
    Me().SetIdGunSale(10);
    Me().userData->timeSaleEnd = std::numeric_limits<int>::max();
    Me().SetPayMoney(Gun("AK47").priceSale - 1);
    EXPECT_FALSE(GunDeals::BuyGun(Gun("AK47"), GunDeals::UnlockPrice(Gun("AK47")), TradeFeature::UnlockGun));
    EXPECT_EQ(Me().idGunSale(), 10);
    Me().SetPayMoney(Gun("AK47").priceSale);
    EXPECT_TRUE(GunDeals::BuyGun(Gun("AK47"), GunDeals::UnlockPrice(Gun("AK47")), TradeFeature::UnlockGun));
    EXPECT_EQ(Me().idGunSale(), 0);
    EXPECT_EQ(Me().payMoney(), 0);
}

TEST_F(Shop, EachBuyButtonShowsByItsOwnPrice) {
    Gun("AK47").price = 0;
    Gun("MP5").priceUnlock = 0;
    Gun("P90").priceTypeUnlock = 5;
    Gun("M1911").levelUnlock = 250;  // has no cell
    for (const auto& [gun, forCash, forGold] : {std::tuple("AK47", false, true),
                                                {"MP5", true, false},
                                                {"P90", false, false},
                                                {"M1911", true, true},
                                                {"M4A1", true, true}}) {
        Open(gun);
        EXPECT_EQ(WeaponShopView::Instance->CurWeapon().picName, gun);
        EXPECT_EQ(WeaponShopView::Instance->_btnBuyPrimary->IsActive(), forCash) << gun;
        EXPECT_EQ(WeaponShopView::Instance->_btnBuySecondary->IsActive(), forGold) << gun;
    }
    game.Play("tap Guns/MP5");
    EXPECT_EQ(WeaponShopView::Instance->CurWeapon().picName, "MP5");
}

TEST_F(Shop, ALevelIsPaidFromTheBalanceThatItIsPricedIn) {
    ConfigManager::instance()->configUpgradeItem()->GetConfigByIdLevel(25, 0)->priceType = 1;
    Me().SetGameMoney(0);
    Me().SetPayMoney(GunSystem::instance()->GetGunUpgradePrice());
    Open("Blaster");
    game.Play("tap Upgrade");
    EXPECT_EQ(Me().userData->GunLevel(), 11);
    EXPECT_EQ(Me().payMoney(), 0);

    Gun("XM1014").levelUnlock = -1;  // pays with parts, of which he has none
    EXPECT_FALSE(GunDeals::RaiseLevel(Gun("XM1014")));
}

TEST_F(Shop, TheOrnamentsOfAnUpgradeBuyNothing) {
    Open("Blaster");
    game.Play(
        "call WeaponUpgradeEffect.PlayStarEffect\ncall WeaponUpgradeEffect.UpdateEffectProcessing\nwait 4 "
        "seconds");
    EXPECT_EQ(Me().gameMoney(), 100000);
}

TEST_F(Shop, TheRankOpensWithTheLastGunAtTheLastLevel) {
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) {
        Me().userData->gunLevel = 10 * static_cast<int>(Me().userData->inventory.size());
        EXPECT_FALSE(GunDeals::CanUpgradeRank());
        Me().UnlockGunByEvent(gun->picName, 0);
    }
    Me().userData->gunLevel += 9;
    Me().SetGameMoney(GunSystem::instance()->GetGunUpgradePrice());
    EXPECT_FALSE(GunDeals::RaiseRank());
    Open("Blaster");
    game.Play("tap Upgrade\ntap btn_ToggleRankLevel");
    EXPECT_FALSE(GunDeals::RaiseLevel(Gun("Blaster")));

    ConfigManager::instance()->configRankUp()->records.clear();  // free without a row
    game.Play("tap RankUp");
    EXPECT_EQ(Me().userData->RankLevel(), 1);

    game.Play("wait 1 seconds\ntap btn_ToggleRankLevel\nwait 1 seconds");
    EXPECT_FALSE(WeaponShopView::Instance->_btnUpgradeRank->IsActive());
    game.Play("tap addCashBtn\nwait 1 seconds\nback\nwait 1 seconds");
    EXPECT_FALSE(WeaponShopView::Instance->_btnUpgradeRank->IsActive()) << "he had turned to the levels";
}

TEST_F(Shop, ARedrawKeepsTheSkinAndATapSelectsItsOwnCell) {
    Me().UnlockGunByEvent("AK47", 0);
    Me().UnlockGunSkinOnly("AK47", 4, true);  // comes first now
    Open("Blaster");
    for (const int skin : {3, 4, 1}) {
        game.Play("tap Guns/Blaster\ntap Guns/AK47\ntap Looks/AK47_" + std::to_string(skin) +
                  "\ntap Upgrade");
        EXPECT_EQ(WeaponSkinView::Instance->SelectedSkin()->index, skin);
    }
}

// With few guns and with all, from the map and from a mission's card.
TEST_F(Shop, OpensWithTheGunAndTheLookInSight) {
    const auto isInSight = [](const char* list, const std::string& cell) {
        const auto content = engine::FindNearestBelow(WeaponShopView::Instance->Object(), list);
        return content->GetAbove<engine::ScrollView>()->Box().AreaOnScreen().Contains(
            content->Find<engine::Box>(cell)->AreaOnScreen().Centre());
    };
    const auto opens = [&](const std::string& gun) {
        Me().EquipedItems(0, Gun(gun).idItem);
        for (const auto& [way, back] :
             {std::pair("tap ShopIcon", "back"),
              {"tap Mission 11\nwait 1 seconds\ntap FirstGun", "back\nwait 1 seconds\nback"}}) {
            game.Play(std::string(way) + "\nwait 0.8 seconds");
            const auto& [selected, look] = GUIManager::UIState()->WeaponSkinData;
            EXPECT_TRUE(isInSight("Guns", selected)) << selected << " " << way;
            EXPECT_TRUE(isInSight("Looks", GunSkinManager::LookName(selected, look)))
                << selected << " " << look << " " << way;
            game.Play(std::string(back) + "\nwait 1 seconds");
        }
    };
    opens("Blaster");
    for (const ItemConfig* gun : *ConfigManager::instance()->configItem()) {
        Me().UnlockGunByEvent(gun->picName, 0);
        for (const WeaponSkinRecord* skin :
             ConfigManager::instance()->configItemSkin()->GetSkinRecordsForSaleByPicName(gun->picName))
            Me().UnlockGunSkinOnly(gun->picName, skin->index, true);
    }
    for (const char* const gun : {"Blaster", "AK47", "M4A1", "StaticBow"}) opens(gun);
}

TEST_F(Shop, WhoHasBeenAtTheBankOrIsShownHisNewSkinComesBackToIt) {
    const auto selected = [] {
        const WeaponSkinRecord* skin = WeaponSkinView::Instance->SelectedSkin();
        return skin ? GunSkinManager::LookName(skin->picName, skin->index) : "none";
    };
    Me().UnlockGunByEvent("AK47", 0);
    Me().SetGameMoney(1);
    Me().SetPayMoney(1);
    game.Play("tap ShopIcon\nwait 1 seconds\ntap Guns/AK47\ntap Looks/AK47_3");
    for (const char* button : {"UseLook", "Upgrade", "addGoldBtn", "addCashBtn"}) {
        game.Play(std::string("tap ") + button + "\nwait 1 seconds");
        EXPECT_TRUE(IsBankOpen()) << button;
        game.Play("back\nwait 1 seconds");
        EXPECT_EQ(selected(), "AK47_3") << button;
    }
    Me().SetPayMoney(1000);
    game.Play("tap UseLook\ntap Yes\nwait 6 seconds\ntap Continue\nwait 1 seconds");
    EXPECT_TRUE(Me().HaveSkin("AK47", 3));
    EXPECT_EQ(selected(), "AK47_3");
    game.Play("tap backBtn\nwait 1 seconds\ntap ShopIcon\nwait 1 seconds\ntap Guns/AK47\nwait 1 seconds");
    EXPECT_EQ(selected(), "none") << "a new visit begins with what the gun wears";
}

TEST_F(Shop, TheButtonOfASkinFollowsItsPriceType) {
    const struct {
        int type, price;
        const char *text, *icon;
        bool isOpen;
    } cases[] = {{1, 60, "Buy skin", "Icon_Gold0", true},
                 {2, 60, "Buy skin", "Icon_Money0", true},
                 {4, 10, "Claim", "", true},
                 {6, 60, "Claim", "", false},
                 {7, 1, "Claim", "", false},
                 {7, 0, "Claim", "", true},
                 {8, 0, "Claim", "", true},
                 {8, 1, "To the tower", "", false},
                 {9, 0, "Tower pass", "", false},
                 {13, 0, "Event", "", false},
                 {19, 0, "Event", "", false},
                 {21, 0, "Become a VIP", "", true}};
    SkinForSaleRecord& sale =
        *ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", 2);
    for (const auto& [type, price, text, icon, isOpen] : cases) {
        sale.pricetype = type;
        sale.price = price;
        Open("Blaster", 2);
        EXPECT_EQ(LookButton().MainText, text) << type;
        EXPECT_EQ(LookButton().IconName, icon) << type;
        EXPECT_EQ(LookButton().Interactable, isOpen) << type;
    }
    SkinForSaleRecord& later =
        *ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", 3);
    later.group = "C";
    later.InitStatus();
    Open("Blaster", 3);
    EXPECT_FALSE(LookButton().Interactable);  // coming soon
}

TEST_F(Shop, ALookThatHeHasIsWornAtATap) {
    const int gun = Gun("AK47").idItem;
    Me().UnlockGunByEvent("AK47", 0);
    Me().UnlockGunSkinOnly("AK47", 3, false);
    Me().EquipedItems(1, gun);
    for (const int look : {3, 0}) {
        Open("AK47", look);
        game.Play("tap UseLook\nwait 0.5 seconds");
        EXPECT_EQ(GunSkinManager::GetCurSkinIndex(gun), look);
        EXPECT_EQ(LookButton().MainText, "Skin worn");
        EXPECT_FALSE(LookButton().Interactable);
        EXPECT_EQ(Me().userData->EquipedItems().at(0), gun) << "what he dresses comes first";
    }
}

TEST_F(Shop, TheDotOfANewLookGoesWhereHeSeesIt) {
    Me().UnlockGunByEvent("AK47", 0);
    auto& isSeen = Me().userData->GunAcquiredVisitStatus();
    for (const int look : {3, 4}) {
        Me().UnlockGunSkinOnly("AK47", look, look == 3);  // and wears it
        isSeen[GunSkinManager::LookName("AK47", look)] = 0;
    }
    Open("Blaster");
    const auto dot = [] {
        return engine::FindNearestBelow(WeaponShopView::Instance->Object(), "Guns")
            ->Find<NotificationDot>("AK47/_content/notiDot")
            ->IsShowing();
    };
    EXPECT_TRUE(dot());
    game.Play("tap Guns/AK47\nwait 1 seconds");
    EXPECT_TRUE(isSeen["AK47_3"]);
    EXPECT_FALSE(isSeen["AK47_4"]);
    EXPECT_TRUE(dot());
    game.Play("tap Looks/AK47_4\nwait 1 seconds");
    EXPECT_FALSE(dot());
}

TEST_F(Shop, AGunIsNeverInBothSlots) {
    Me().userData->equipedItems.erase(1);
    EXPECT_FALSE(GunDeals::Equip(25));
    EXPECT_FALSE(Me().GetCurEquipedGun(1));
}

TEST_F(Shop, CancellingTheOfferOfAGunSpendsNothing) {
    Open("AK47", 1);
    game.Play("tap UseLook\ntap Cancel\nwait 1 seconds\ntap UseLook\nwait 1 seconds\nback\nwait 1 seconds");
    EXPECT_FALSE(Me().CheckHaveGun(10));
}

TEST_F(Shop, SeveralRewardsArePresentedTogetherAndThenTheMoneyFlies) {
    RewardReceivedManager& notice = *RewardReceivedManager::instance();
    int arrivals = 0;
    const int token = notice.GamemoneyChange.Add([&] { ++arrivals; });
    for (const char* gun : {"AK47", "MP5"}) Me().UnlockGunByEvent(gun, 0), notice.AddWeapon(gun);
    notice.AddCash(500, {}, true);
    game.Play("wait 6 seconds\ntap MP5/Use/_btnEquip\ntap right/_changeBtn\ntap Done\nwait 1 seconds");
    EXPECT_EQ(Me().userData->EquipedItems().at(1), 1);
    EXPECT_EQ(arrivals, 0);
    game.Play("tap Continue\nwait 2 seconds");
    EXPECT_EQ(arrivals, 1);
    notice.GamemoneyChange.Remove(token);
}

TEST_F(Shop, ACollectionNeedsItsGunsAndCountsOnce) {
    for (const char* gun : {"Blaster", "AK47", "XM1014", "M1911"}) Me().UnlockGunSkinOnly(gun, 1, false);
    EXPECT_FALSE(SkinCollectionController::Instance->ClaimSkinCombo(1));
    for (const char* gun : {"AK47", "M1911"}) Me().UnlockGunByEvent(gun, 0);
    EXPECT_TRUE(SkinCollectionController::Instance->ClaimSkinCombo(1));
    const double power = GunSystem::instance()->GetFirePowerUI();

    RealGame::Store damaged = engine::SettingsStore::Entries();
    damaged["skin_activated"] = "1|0|x|1|2|";
    damaged["PowerCalculateNew"] = "{\"BaseGun";
    game.RestartFrom(damaged);
    game.GoToMap();
    EXPECT_EQ(SkinCollectionController::Instance->ListSkinActivated, std::vector{1});
    EXPECT_EQ(GunSystem::instance()->GetFirePowerUI(), power);
}

TEST_F(Shop, ThePowerPanelCountsDownWhenABoosterHasEnded) {
    BoosterManager::Claim(BoosterType::Damage, BoosterManager::Payment::Free);
    GUIManager::instance()->ShowView<Screen_WeaponShopView>();
    game.Run(1);
    BoosterManager::Of(BoosterType::Damage).RemainItems = 0;
    game.Play("tap XM1014\nwait 0.5 seconds");
    const auto change = engine::FindObject("txtIncreaseValue")->Get<engine::Label>();
    EXPECT_TRUE(change->Text().starts_with("-")) << change->Text();
}

TEST_F(Shop, MemoryIsFlatOverManyVisits) {
    const auto visit = [&](int times) {
        for (int i = 0; i < times; ++i)
            game.Play("tap ShopIcon\nwait 0.5 seconds\ntap Guns/AK47\ntap backBtn\nwait 0.5 seconds");
        game.ForgetFlushes();
        return BytesInUse();
    };
    const std::int64_t warm = visit(3);
    EXPECT_LT(visit(kIsSanitized ? 3 : 20) - warm, 100'000);
}

TEST(Power, APoolGrowsByWholeStepsAndEvenlyBetween) {
    EXPECT_NEAR(PowerCalculate::PoolFactor(0.1f, 0.25), 1.2705, 1e-4);
    EXPECT_NEAR(PowerCalculate::PoolFactor(0.1f, 0.3), 1.331, 1e-4);
    EXPECT_EQ(PowerCalculate::PoolFactor(0, 0.5), 1.5);
}

}  // namespace
}  // namespace Orvale::test
