#include "ui/screens/wrappers/screens.h"

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE_WRAPPER(Screen_CardInfoView)
DESCRIBE_WRAPPER(Screen_CustomButtonsView)
DESCRIBE_WRAPPER(Screen_DailyQuestView)
DESCRIBE_WRAPPER(Screen_ELO_ExchangeSpinExchangeView)
DESCRIBE_WRAPPER(Screen_ELO_ExchangeSpinView)
DESCRIBE_WRAPPER(Screen_ELO_GachaBoxClaimRewardView)
DESCRIBE_WRAPPER(Screen_ELO_GachaBoxView)
DESCRIBE_WRAPPER(Screen_ELO_LuckyWheelView)
DESCRIBE_WRAPPER(Screen_ELO_StepUpPurchaseView)
DESCRIBE_WRAPPER(Screen_ELO_WheelOfFortuneView)
DESCRIBE_WRAPPER(Screen_EST_SpinMachineView)
DESCRIBE_WRAPPER(Screen_EST_Wheel10SlotView)
DESCRIBE_WRAPPER(Screen_EventLiveOpsView)
DESCRIBE_WRAPPER(Screen_EventRankView)
DESCRIBE_WRAPPER(Screen_LuckySpinnerView)
DESCRIBE_WRAPPER(Screen_MailBoxView)
DESCRIBE_WRAPPER(Screen_MissionInfoView)
DESCRIBE_WRAPPER(Screen_PreviewVideoView)
DESCRIBE_WRAPPER(Screen_PurchasePassView)
DESCRIBE_WRAPPER(Screen_QuestPassView)
DESCRIBE_WRAPPER(Screen_RaidBossView)
DESCRIBE_WRAPPER(Screen_RaidPassView)
DESCRIBE_WRAPPER(Screen_ReceiveWeaponView)
DESCRIBE_WRAPPER(Screen_SettingInGameView)
DESCRIBE_WRAPPER(Screen_SettingOutGameView)
DESCRIBE_WRAPPER(Screen_ShopBankView)
DESCRIBE_WRAPPER(Screen_SkinCollectionView)
DESCRIBE_WRAPPER(Screen_TowerInfoView)
DESCRIBE_WRAPPER(Screen_TowerPassView)
DESCRIBE_WRAPPER(Screen_WeaponShopView)
DESCRIBE_WRAPPER(Screen_WorldMapView)
DESCRIBE_WRAPPER(Screen_ZombieCategoryView)

void Screen_WorldMapView::Hide() {
    if (const auto view = Live()) view->BaseView::Hide();
}

void Screen_SettingInGameView::Hide(std::function<void()> onHidden) {
    if (const auto view = Live())
        view->BaseView::Hide(std::move(onHidden), /*playOutAnimation=*/true, /*useBackHistory=*/true);
}

ViewLayerType Screen_CustomButtonsView::LayerType() {
    const auto& system = GameHub::instance();
    return system && system->curSceneID == SceneID::Map ? ViewLayerType::Main : ViewLayerType::Topmost;
}

}  // namespace Orvale
