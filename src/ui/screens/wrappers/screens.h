#pragma once

#include "ui/screen_wrapper.h"

// The wrappers of full screens (popups.h explains wrappers and the short words in their names). Main and
// Topmost are the layers in which they open. Names that are easy to confuse:
//     LuckySpinner                       the spinner, a wheel of the normal game
//     EST_Wheel10Slot, EST_SpinMachine   the Outbreak has one of these two instead of the spinner
//     ELO_ExchangeSpin                   an event in which the player spins for crystals
//     ELO_ExchangeSpinExchange           the shop in which he spends the crystals
//     ShopBank, WeaponShop               the shop and the gun shop
//     EventRank                          the milestones and the leaderboard of the Outbreak
//     ZombieCategory                     the bestiary
namespace Orvale {

SCREEN_WRAPPER(Screen_CardInfoView, Screen_CardInfoController, Main)
SCREEN_WRAPPER(Screen_DailyQuestView, Screen_DailyQuestController, Main)
SCREEN_WRAPPER(Screen_ELO_ExchangeSpinExchangeView, Screen_ELO_ExchangeSpinExchangeController, Main)
SCREEN_WRAPPER(Screen_ELO_ExchangeSpinView, Screen_ELO_ExchangeSpinController, Main)
SCREEN_WRAPPER(Screen_ELO_GachaBoxClaimRewardView, Screen_ELO_GachaBoxClaimRewardController, Main)
SCREEN_WRAPPER(Screen_ELO_GachaBoxView, Screen_ELO_GachaBoxController, Main)
SCREEN_WRAPPER(Screen_ELO_LuckyWheelView, Screen_ELO_LuckyWheelController, Main)
SCREEN_WRAPPER(Screen_ELO_StepUpPurchaseView, Screen_ELO_StepUpPurchaseController, Main)
SCREEN_WRAPPER(Screen_ELO_WheelOfFortuneView, Screen_ELO_WheelOfFortuneController, Main)
SCREEN_WRAPPER(Screen_EST_SpinMachineView, Screen_EST_SpinMachineController, Main)
SCREEN_WRAPPER(Screen_EST_Wheel10SlotView, Screen_EST_Wheel10SlotController, Main)
SCREEN_WRAPPER(Screen_EventLiveOpsView, Screen_EventLiveOpsController, Main)
SCREEN_WRAPPER(Screen_EventRankView, Screen_EventRankController, Main)
SCREEN_WRAPPER(Screen_LuckySpinnerView, Screen_LuckySpinnerController, Main)
SCREEN_WRAPPER(Screen_MailBoxView, Screen_MailBoxController, Main)
SCREEN_WRAPPER(Screen_MissionInfoView, Screen_MissionInfoController, Main)
SCREEN_WRAPPER(Screen_PreviewVideoView, Screen_PreviewVideoController, Topmost)
SCREEN_WRAPPER(Screen_PurchasePassView, Screen_PurchasePassController, Main)
SCREEN_WRAPPER(Screen_QuestPassView, Screen_QuestPassController, Main)
SCREEN_WRAPPER(Screen_RaidBossView, Screen_RaidBossController, Main)
SCREEN_WRAPPER(Screen_RaidPassView, Screen_RaidPassController, Main)
SCREEN_WRAPPER(Screen_ReceiveWeaponView, Screen_ReceiveWeaponController, Main)
SCREEN_WRAPPER(Screen_SettingOutGameView, Screen_SettingOutGameController, Main)
SCREEN_WRAPPER(Screen_ShopBankView, Screen_ShopBankController, Main)
SCREEN_WRAPPER(Screen_SkinCollectionView, Screen_SkinCollectionController, Main)
SCREEN_WRAPPER(Screen_TowerInfoView, Screen_TowerInfoController, Main)
SCREEN_WRAPPER(Screen_TowerPassView, Screen_TowerPassController, Main)
SCREEN_WRAPPER(Screen_WeaponShopView, Screen_WeaponShopController, Main)
SCREEN_WRAPPER(Screen_ZombieCategoryView, Screen_ZombieCategoryController, Main)

class Screen_WorldMapController : public PimLibs::UI::Controller {};
class Screen_WorldMapView
    : public ScreenWrapper<Screen_WorldMapView, Screen_WorldMapController, ViewLayerType::Main> {
    DESCRIBED(BaseView)
public:
    static void Hide();  // only switches the map off; the view stays in its layer

private:
    bool RisesWhenShown() const override { return false; }  // the map stays below the other screens
};

// The settings over a paused battle. Over the map, they are a Screen_SettingOutGameView.
class Screen_SettingInGameController : public PimLibs::UI::Controller {};
class Screen_SettingInGameView
    : public ScreenWrapper<Screen_SettingInGameView, Screen_SettingInGameController, ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    static void Hide(std::function<void()> onHidden);  // closes the screen by a step back, like the back key
};

class Screen_CustomButtonsController : public PimLibs::UI::Controller {};
class Screen_CustomButtonsView
    : public ScreenWrapper<Screen_CustomButtonsView, Screen_CustomButtonsController, ViewLayerType::Main> {
    DESCRIBED(BaseView)
public:
    static ViewLayerType LayerType();  // Main on the map, and Topmost over a paused battle
};

}  // namespace Orvale
