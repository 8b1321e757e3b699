#pragma once

#include "ui/screen_wrapper.h"

// The types by which popups are opened.
namespace Orvale {

SCREEN_WRAPPER(Popup_AFKRewardView, Popup_AFKRewardController, Topmost)
SCREEN_WRAPPER(Popup_BoxGacha_InfoNextLevelView, Popup_BoxGacha_InfoNextLevelController, Topmost)
SCREEN_WRAPPER(Popup_BoxGachaView, Popup_BoxGachaController, Topmost)
SCREEN_WRAPPER(Popup_BuyHijackMembershipView, Popup_BuyHijackMembershipController, Topmost)
SCREEN_WRAPPER(Popup_ChangeNameView, Popup_ChangeNameController, Topmost)
SCREEN_WRAPPER(Popup_DailyLoginView, Popup_DailyLoginController, Topmost)
SCREEN_WRAPPER(Popup_DoubleRewardView, Popup_DoubleRewardController, Topmost)
SCREEN_WRAPPER(Popup_ELO_GachaBoxLevelUpView, Popup_ELO_GachaBoxLevelUpController, Topmost)
SCREEN_WRAPPER(Popup_ELO_GachaBoxProbabilityView, Popup_ELO_GachaBoxProbabilityController, Topmost)
SCREEN_WRAPPER(Popup_ELO_GachaBoxRewardInfoView, Popup_ELO_GachaBoxRewardInfoController, Topmost)
SCREEN_WRAPPER(Popup_ELO_LuckyWheelIntroView, Popup_ELO_LuckyWheelIntroController, Topmost)
SCREEN_WRAPPER(Popup_ELO_LuckyWheelRewardView, Popup_ELO_LuckyWheelRewardController, Topmost)
SCREEN_WRAPPER(Popup_ELO_WheelOfFortuneQuestView, Popup_ELO_WheelOfFortuneQuestController, Topmost)
SCREEN_WRAPPER(Popup_ELO_WheelOfFortuneShopTicketView, Popup_ELO_WheelOfFortuneShopTicketController, Topmost)
SCREEN_WRAPPER(Popup_EquipmentView, Popup_EquipmentController, Topmost)
SCREEN_WRAPPER(Popup_EST_EnergyView, Popup_EST_EnergyController, Topmost)
SCREEN_WRAPPER(Popup_GiftCodeView, Popup_GiftCodeController, Topmost)
SCREEN_WRAPPER(Popup_GrowthFundView, Popup_GrowthFundController, Topmost)
SCREEN_WRAPPER(Popup_IncreasePowerTowerView, Popup_IncreasePowerTowerController, Topmost)
SCREEN_WRAPPER(Popup_IncreasePowerView, Popup_IncreasePowerController, Topmost)
SCREEN_WRAPPER(Popup_IntroducePassView, Popup_IntroducePassController, Topmost)
SCREEN_WRAPPER(Popup_OneTimeOfferView, Popup_OneTimeOfferController, Topmost)
SCREEN_WRAPPER(Popup_PassRuleView, Popup_PassRuleController, Topmost)
SCREEN_WRAPPER(Popup_PauseGameView, Popup_PauseGameController, Topmost)
SCREEN_WRAPPER(Popup_PromotionPackView, Popup_PromotionPackController, Topmost)
SCREEN_WRAPPER(Popup_QuestPassBannerView, Popup_QuestPassBannerController, Topmost)
SCREEN_WRAPPER(Popup_RaidPassBannerView, Popup_RaidPassBannerController, Topmost)
SCREEN_WRAPPER(Popup_RatingView, Popup_RatingController, Topmost)
SCREEN_WRAPPER(Popup_SweepView, Popup_SweepController, Topmost)
SCREEN_WRAPPER(Popup_SyncDataView, Popup_SyncDataController, Topmost)
SCREEN_WRAPPER(Popup_TowerPassBannerView, Popup_TowerPassBannerController, Topmost)
SCREEN_WRAPPER(Popup_UnlockCardView, Popup_UnlockCardController, Topmost)
SCREEN_WRAPPER(Popup_UpgradeCardView, Popup_UpgradeCardController, Topmost)
SCREEN_WRAPPER(Popup_WhatsNewView, Popup_WhatsNewController, Topmost)

// Shrinks into the event's icon, so it closes by this Hide.
class EventShortTimePopupExit;
class Popup_EST_ExitController : public PimLibs::UI::Controller {};
class Popup_EST_ExitView
    : public ScreenWrapper<Popup_EST_ExitView, Popup_EST_ExitController, ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void StartView() override;
    void OnDispose() override;
    void Hide();

private:
    engine::Ref<EventShortTimePopupExit> eventShortTimePopupExit;
};

class Popup_ExtremePassRuleController : public PimLibs::UI::Controller {};
class Popup_ExtremePassRuleView
    : public ScreenWrapper<Popup_ExtremePassRuleView, Popup_ExtremePassRuleController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams& parameters) override;
};

class Popup_VipSubscriptionController : public PimLibs::UI::Controller {};
class Popup_VipSubscriptionView
    : public ScreenWrapper<Popup_VipSubscriptionView, Popup_VipSubscriptionController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    static void CloseImmediately();

private:
    void OnButtonClose();

    engine::Ref<engine::SceneObject> content;  // flies into the store's icon
};

}  // namespace Orvale
