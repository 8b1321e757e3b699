#include <gmock/gmock.h>

#include "config/tables/shop/config_skin_for_sale.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/input/screen.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/canvas.h"
#include "guns/gun_system.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/power/popup_increase_power.h"
#include "meta/skins/skin_sources.h"
#include "meta/skins/weapon_skin_view.h"
#include "player/firing_data.h"
#include "shop/shop_button_ctrl.h"
#include "tests/modes/modes_game.h"
#include "tutorial/tutorial_hand.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/settings/option_controller.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/ui_state.h"

namespace Orvale::test {
namespace {

const OptionController& Settings() { return *engine::FindAll<OptionController>().front(); }

// In parts of the screen.
engine::Vec2 MiddleOf(const engine::SceneObject& screen, const char* name) {
    engine::Canvas::LayoutNow();
    const engine::Vec2 middle =
        engine::FindNearestBelow(screen, name)->Get<engine::Box>()->AreaOnScreen().Centre();
    return {middle.x / engine::Screen::Size().x, middle.y / engine::Screen::Size().y};
}

void OpenLayout(RealGame& game) {
    GUIManager::instance()->ShowView<Screen_CustomButtonsView>();
    game.Run(1);
}

void DragFire(RealGame& game, engine::Vec2 to) {
    const engine::Vec2 from = MiddleOf(Screen_CustomButtonsView::Live()->Object(), "BtnFire");
    game.Play(engine::Format("drag {0} {1} {2} {3} 0.3\nwait 0.2 seconds", from.x, from.y, to.x, to.y));
}

// The texts that can be seen below an object, each with a bar behind it.
std::string TextsOn(const engine::SceneObject& screen, const char* name) {
    std::string texts;
    for (const auto& label : engine::FindNearestBelow(screen, name)->GetAllBelow<engine::Label>(false))
        texts += label->Text() + "|";
    return texts;
}

// The level or the gun that the hand points at, else the skin on the screen.
bool BuyWhatIsShown() {
    const WeaponShopView& shop = *WeaponShopView::Instance;
    const ItemConfig& gun = shop.CurWeapon();
    const auto hands = shop.Object().GetAllBelow<TutorialHand>(false);
    if (hands.empty()) {
        const auto& [picName, look] = GUIManager::UIState()->WeaponSkinData;
        const auto* sale = ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(picName, look);
        return sale && !SkinSources::WayTo(*sale) &&
               GunDeals::GetSkin(*sale, GunDeals::SkinPrice(*sale), TradeFeature::BuySkin, false);
    }
    if (hands.front()->IsOn(shop._btnUpgrade->Object())) return GunDeals::RaiseLevel(gun);
    return hands.front()->IsOn(shop._btnBuyPrimary->Object()) &&
           GunDeals::BuyGun(gun, GunDeals::BuyPrice(gun), TradeFeature::BuyGun);
}

}  // namespace

TEST(ButtonLayout, FollowsTheSideThatTheSettingsChoose) {
    GunBattle game("modes");
    game.Play(
        "tap settingBtn\nwait 1 seconds\ntap ControlsTab\ntap btnLeftHand\ntap btnSave\nwait 1 seconds");
    game.Begin(3);
    EXPECT_LT(MiddleOf(game.Hud().Object(), "BtnFire").x, 0.5f);
}

TEST(ButtonLayout, MovedAndMirroredItWorksInTheNextBattleAndAfterARestart) {
    GunBattle game("modes");
    OpenLayout(game);
    DragFire(game, {0.7f, 0.4f});
    game.Play("tap OnSwitchSideClick\ntap OnSaveClick\nwait 0.5 seconds\nback\nwait 0.5 seconds");
    for (int run = 0; run < 2; ++run) {
        game.Begin(3);
        EXPECT_LT(Distance(MiddleOf(game.Hud().Object(), "BtnFire"), engine::Vec2(0.3f, 0.4f)), 0.01f);
        EXPECT_GT(MiddleOf(game.Hud().Object(), "BtnChangeGun").x, 0.8f);
        const int bullets = game.Bullets();
        game.Play("drag 0.3 0.4 0.3 0.4 0.5");
        EXPECT_LT(game.Bullets(), bullets);
        game.Restart();
        game.GoToMap();
    }
}

TEST(ButtonLayout, AButtonStaysOnTheScreenAndUnsavedMovesGoHoweverItCloses) {
    ModesGame game;
    const auto usual = game.Player().userData->CBDCurrent;
    OpenLayout(game);
    DragFire(game, {0.001f, 0.001f});
    EXPECT_NEAR(MiddleOf(Screen_CustomButtonsView::Live()->Object(), "BtnFire").x, 93.0f / 1920, 0.002f);
    EXPECT_FALSE(game.Player().userData->CBDCurrent == usual);
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
    game.Run(1);
    EXPECT_TRUE(game.Player().userData->CBDCurrent == usual);
}

TEST(Settings, ALookAtTheLayoutOrHisNameKeepsWhatHeHasSetAndClosingDropsIt) {
    const struct {
        std::string open, openAgain, leave;
    } places[] = {{"tap settingBtn", "tap settingBtn", "back"},
                  {"tap pauseBtn\ntap Settings", "tap Settings", "back\nwait 1 seconds\ntap Resume"}};
    GunBattle game("modes");
    for (const auto& [open, openAgain, leave] : places) {
        if (open != places[0].open) game.Begin(3);
        for (const std::string look :
             {"tap ControlsTab\ntap OnBtnEditClick", "tap AccountTab\ntap OnButtonChangeName"}) {
            game.Play(open + "\nwait 1 seconds\ntap GameTab\ntap musicLb\n" + look +
                      "\nwait 1 seconds\nback\nwait 1 seconds");
            EXPECT_TRUE(Settings().isOptionChanged()) << open << look;
            game.Play("back\nwait 1 seconds\n" + openAgain + "\nwait 1 seconds");
            EXPECT_FALSE(Settings().isOptionChanged()) << open << look;
            game.Play(leave + "\nwait 1 seconds");
        }
    }
}

TEST(Settings, NameTheSideThatTheLayoutHasSwitchedTo) {
    ModesGame game;
    const auto isRight = [] { return DSystem::instance()->userData->isControlRightHand; };
    game.Play(
        "tap settingBtn\nwait 1 seconds\ntap ControlsTab\ntap OnBtnEditClick\nwait 1 seconds\ntap "
        "OnSwitchSideClick\ntap OnSaveClick\nwait 0.5 seconds\nback\nwait 0.5 seconds\nback\nwait 1 seconds");
    EXPECT_FALSE(isRight());
    EXPECT_FALSE(Settings().isOptionChanged());
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_FALSE(isRight());
}

TEST(ResultPanel, AnotherVariantShowsItAndItsAdPaysOnceAndSaves) {
    ModesGame game;
    ChooseResultPanel();
    const auto cash = game.Player().gameMoney();
    game.StartBattle(23);
    game.WinAtOnce();
    game.Play("wait for panelBattleResult\nwait 4 seconds");
    EXPECT_FALSE(ControlResult::Instance->IsContentShowing());
    const int reward = ControlResult::Instance->rewardCash;
    EXPECT_EQ(game.Player().gameMoney(), cash + reward);
    game.Play(
        "tap btnMoreInfo\nwait 0.5 seconds\ntap OnButtonCloseMoreInfoClick\ntap btnWatchAds\nwait 8 seconds");
    ControlResult::Instance->GetWatchVideoRewardClick();
    game.Run(8);
    const auto afterAd = game.Flushes().back();
    game.Play("tap btnClaim\nwait for Popup_UnlockCard");  // which this mission brings
    game.RestartFrom(afterAd);
    game.GoToMap();
    EXPECT_EQ(game.Player().gameMoney(), cash + 2 * reward);
}

TEST(ResultPanel, TellsOfEachKindOfBattleAndTheBotLeavesIt) {
    const struct {
        MissionType type;
        const char *heading, *numbers;
    } cases[] = {
        {MissionType::Normal, "Mission lost.*Mission 23.*", "Enemies killed.0.Accuracy.0%.Time.[0-9]:.*"},
        {MissionType::Extreme, "Floor lost.*Floor 1.*No reward.*No bonus.*", "Enemies killed.*"},
        {MissionType::FarmMode, "Hijack won.*Mission 1.*", "Damage dealt.*Best damage.*0/0.*"}};
    for (const auto& [type, heading, numbers] : cases) {
        ModesGame game;
        ChooseResultPanel();
        if (type == MissionType::Extreme) game.OpenTower();
        if (type == MissionType::FarmMode) game.OpenFarm();
        type == MissionType::Normal ? game.StartBattle(23) : game.Start();
        type == MissionType::FarmMode ? game.Wear(1) : void(RunBattle(game));
        game.Play("wait for panelBattleResult\ntap 0.05 0.5\nwait 1 seconds");
        ASSERT_TRUE(ControlResult::Instance->WaitsForPlayer()) << "a tap hurries it";
        const engine::SceneObject& result = ControlResult::Instance->Object();
        EXPECT_THAT(TextsOn(result, "panelBattleResult"), testing::ContainsRegex(heading));
        game.Play("tap btnMoreInfo");
        EXPECT_THAT(TextsOn(result, "groupMoreInfo"), testing::ContainsRegex(numbers));
        CheatManager::instance()->SetAuto(true);
        game.RunUntil([] { return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP; },
                      "the map");
    }
}

TEST(ResultPanel, ABeginnerSeesOnlyHisCash) {
    RealGame game;
    game.GoToMap();
    ChooseResultPanel();
    game.StartBattle(3);
    RunBattle(game, [] {
        DSystem::instance()->zombilePool->KillAllActiveZombies(DSystem::instance()->player.Get());
    });
    game.Play("wait for rewardFirst3Mission\nwait 4 seconds");
    EXPECT_THAT(TextsOn(ControlResult::Instance->Object(), "panelBattleResult"),
                testing::Not(testing::HasSubstr("onus")));
}

TEST(Bot, SwitchedOffInMidFightItLetsGoOfTheTrigger) {
    GunBattle game("modes");
    game.Begin(22);
    CheatManager::instance()->SetBotFights(true);
    game.RunUntil([] { return GunBattle::Player().firingData->isFireBtnPressed; }, "a shot");
    CheatManager::instance()->SetBotFights(false);
    const int held = game.Gun().gunID;
    game.Play("wait 1 seconds\ntap BtnChangeGun\nwait 2 seconds");
    EXPECT_NE(game.Gun().gunID, held);
}

TEST(IncreasePower, EachWayLeadsToItsPlaceInTheShop) {
    enum class Has { Upgrades, NoUpgrades, AllGuns };
    const struct {
        const char* button;
        Has has;
        bool showsOwnedGun;
    } cases[] = {{"OnButtonUpgrade", Has::Upgrades, true},
                 {"OnButtonUpgrade", Has::NoUpgrades, false},
                 {"OnButtonUpgrade", Has::AllGuns, true},
                 {"OnButtonBuyGun", Has::Upgrades, false},
                 {"OnButtonBuySkin", Has::Upgrades, true}};
    for (const auto& [button, has, showsOwnedGun] : cases) {
        SCOPED_TRACE(engine::Format("{0} {1}", button, static_cast<int>(has)));
        ModesGame game(engine::Format(R"({{"gameMoney": "9000000", "GunLevel": {0}}})",
                                      has == Has::NoUpgrades ? 900 : 2));
        if (has == Has::AllGuns)
            for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
                game.Player().UnlockGunByEvent(gun->picName, 0);
        game.Play("tap Mission 23\nwait 1 seconds");
        GunSystem::instance()->LastPowerMissionNeeded = 1e300;
        GUIManager::UIState()->UpdateIncreasePowerData("Needs{1}{0}", 10, 1500);
        GUIManager::instance()->ShowView<Popup_IncreasePowerView>();
        game.Run(1);
        EXPECT_THAT(TextsOn(Popup_IncreasePowerView::Live()->Object(), "panel"),
                    testing::ContainsRegex("Needs\n1,?500"));
        game.Play(engine::Format("tap {0}\nwait 1.5 seconds", button));
        ASSERT_TRUE(game.IsOpen<Screen_WeaponShopView>());
        const int shown = GUIManager::UIState()->WeaponShopData.SelectedWpId;
        EXPECT_EQ(game.Player().CheckHaveGun(shown), showsOwnedGun);
        if (!showsOwnedGun) EXPECT_EQ(shown, PopupIncreasePower::GetCheapestGun()->idItem);
        if (has != Has::AllGuns)
            EXPECT_FALSE(Screen_WeaponShopView::Live()->Object().GetAllBelow<TutorialHand>(false).empty());
    }
}

// The AK47 has one for 15,000 cash, beside others for 120 gold and more.
TEST(IncreasePower, LeadsToASkinThatHeCanPay) {
    ModesGame game(R"({"gameMoney": "20000", "payMoney": "0"})");
    const int rifle = game.Player().GetGunID("AK47");
    game.Player().UnlockGunByEvent("AK47", 0);
    EXPECT_EQ(PopupIncreasePower::GetRandomOwnedGunIDWithSkin(), rifle);
    EXPECT_EQ(WeaponSkinView::GetIndexCheapestSkin("AK47"), 1);
    game.Player().userData->payMoney = 1000;
    EXPECT_EQ(WeaponSkinView::GetIndexCheapestSkin("AK47"), 22);
}

TEST(IncreasePower, OffersOnlyWhatHeCanStillGet) {
    ModesGame game(R"({"gameMoney": "900000000", "GunLevel": 2, "first_time_show_rank": 0})");
    DSystem& player = game.Player();
    const auto buttons = [&] {
        GUIManager::instance()->ShowView<Popup_IncreasePowerTowerView>();
        game.Run(1);
        std::string texts;
        for (const auto& button :
             Popup_IncreasePowerTowerView::Live()->Object().GetAllBelow<engine::Button>(false))
            texts += button->Text() + "|";
        return texts;
    };
    EXPECT_EQ(buttons(), "|Buy a gun|Buy a skin|Upgrade|");
    game.Play("back\nwait 1 seconds");
    player.userData->GunLevel() = 900;
    EXPECT_EQ(buttons(), "|Buy a skin|Buy a gun|") << "no level is left for his guns";
    game.Play("back\nwait 1 seconds");

    for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
        player.UnlockGunByEvent(gun->picName, 0);
    const SkinForSaleRecord* last = nullptr;
    for (SkinForSaleRecord* skin : *ConfigManager::instance()->configSkinForSale())
        if (!SkinSources::WayTo(*skin) && !GunDeals::IsForEarning(*skin) &&
            skin->SellStatus() == GunSkinSaleStatus::Available) {
            if (last) player.UnlockGunSkinOnly(last->picName, last->skinIndex, false);
            last = skin;
        }
    EXPECT_EQ(buttons(), "|Buy a skin|Upgrade|");
    game.Play("tap OnButtonBuySkin\nwait 1.5 seconds");
    const auto& [gun, look] = GUIManager::UIState()->WeaponSkinData;
    EXPECT_EQ(std::pair(gun, look), std::pair(last->picName, last->skinIndex));
    game.Play("back\nwait 1 seconds");

    player.UnlockGunSkinOnly(last->picName, last->skinIndex, false);
    player.userData->GunLevel() = 900;
    EXPECT_EQ(buttons(), "|Upgrade|");
    game.Play("tap OnButtonUpgrade\nwait 1.5 seconds");
    EXPECT_TRUE(WeaponShopView::Instance->_btnUpgradeRank->Object().IsActive())
        << "ranks follow the last level";
}

// After a defeat the card's green button shows the way up. Whoever follows it and its hand buys something
// each time, until the button isn't green any more.
TEST(IncreasePower, TheGreenButtonLeadsToWhatHeCanPay) {
    constexpr int kMission = 23;
    ModesGame game;
    auto& user = *game.Player().userData;
    constexpr std::size_t kAll = 100, kAllWithSkins = 101;
    for (const std::size_t owned : {std::size_t{2}, std::size_t{6}, kAll, kAllWithSkins}) {
        for (const ItemConfig* gun : *ConfigManager::instance()->configItem())
            if (user.Inventory().size() < owned) game.Player().UnlockGunByEvent(gun->picName, 0);
        if (owned == kAllWithSkins)  // but those that he gets elsewhere
            for (const SkinForSaleRecord* skin : *ConfigManager::instance()->configSkinForSale())
                if (!SkinSources::WayTo(*skin))
                    game.Player().UnlockGunSkinOnly(skin->picName, skin->skinIndex, false);
        const int highest = static_cast<int>(user.Inventory().size()) *
                            GunSystem::instance()->NumberGunUpgradeAvailablePerGun();
        for (const int belowHighest : {0, 1, 15, 220})
            for (const int cash : {500, 20'000, 45'000, 120'000})
                for (const int gold : {0, 400}) {
                    user.GunLevel() = std::max(highest - belowHighest, 1);
                    user.GameMoney() = cash;
                    game.Player().SetPayMoney(gold);
                    LostMission::Note(kMission, false);
                    LostMission::TakeForMap();  // or the card opens by itself
                    for (int visit = 0; visit < 8; ++visit) {
                        SCOPED_TRACE(engine::Format("level {0} of {1}, {2} cash, {3} gold", user.GunLevel(),
                                                    highest, user.GameMoney(), gold));
                        game.Play(engine::Format("tap Mission {0}\nwait 1 seconds", kMission));
                        const bool isGreen(engine::FindObject("btnUpgradeFirst"));
                        const bool isEnough =
                            MissionInfoView::PowerInBattle() >= GunSystem::instance()->LastPowerMissionNeeded;
                        EXPECT_EQ(bool(engine::FindObject("goPowerEnough")), isEnough);
                        EXPECT_EQ(bool(engine::FindObject("imgWarning1")), !isEnough);
                        EXPECT_EQ(MissionInfoView::instance()->PassConditionToStartBattle(),
                                  isEnough || !isGreen);
                        if (isGreen) {
                            game.Play("tap btnUpgradeFirst\nwait 1.5 seconds");
                            EXPECT_TRUE(BuyWhatIsShown());
                            game.Play("back\nwait 1 seconds");
                        }
                        game.Play("tap btnBack\nwait 1 seconds");
                        if (!isGreen) break;
                    }
                }
    }
}

TEST(ButtonLayout, OverABattleItHidesTheControlsAndASavedMoveCountsAtOnce) {
    GunBattle game("modes");
    game.Begin(3);
    OpenLayout(game);
    EXPECT_FALSE(game.Hud().controllUI->IsActive());
    DragFire(game, {0.7f, 0.4f});
    game.Play("tap OnSaveClick\nwait 0.5 seconds\nback\nwait 0.5 seconds\ntap CloseLayout\nwait 0.5 seconds");
    EXPECT_TRUE(game.Hud().controllUI->IsActive());
    EXPECT_NEAR(MiddleOf(game.Hud().Object(), "BtnFire").x, 0.7f, 0.01f);

    const auto& layout = DSystem::instance()->userData->CBDCurrent;
    const auto& usual = DSystem::instance()->CBDDefault->Data;
    EXPECT_NE(layout.GetHashCode(), usual.GetHashCode());
    OpenLayout(game);
    game.Play("tap OnResetClick\nwait 0.5 seconds\ntap Yes\nwait 0.5 seconds");
    EXPECT_TRUE(layout == usual);
}

}  // namespace Orvale::test
