#pragma once

#include "ui/screen_wrapper.h"

// A wrapper is the type by which a screen is opened, for example
// GUIManager::instance()->ShowView<Popup_RatingView>(). This file has the wrappers of the popups.
// docs/screens.md tells how to add one. Popups open in the layer Topmost. In the names of screens and popups,
//     EST        is the Outbreak (an event with a campaign of its own)
//     ELO        stands for all other events
//     Extreme    is the tower
//     AFK        stands for rewards that collect while the player is away
//     Sweep      is a reward without a fight
//     BoxGacha   is a box with cards
namespace Orvale {

SCREEN_WRAPPER(Popup_AFKRewardView, Popup_AFKRewardController, Topmost)
SCREEN_WRAPPER(Popup_BoxGacha_InfoNextLevelView, Popup_BoxGacha_InfoNextLevelController, Topmost)
SCREEN_WRAPPER(Popup_BoxGachaView, Popup_BoxGachaController, Topmost)
SCREEN_WRAPPER(Popup_BuyHijackMembershipView, Popup_BuyHijackMembershipController, Topmost)
SCREEN_WRAPPER(Popup_ChangeNameView, Popup_ChangeNameController, Topmost)
SCREEN_WRAPPER(Popup_DailyLoginView, Popup_DailyLoginController, Topmost)
// Tells the player that his first pack of cash and his first pack of gold contain twice as much.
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
// The first one opens if the player is too weak for a floor of the tower or for the sweep of a hijack, and
// the second one if he is too weak for a mission.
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

// The question whether the player wants to leave the Outbreak. The popup closes by shrinking into the event's
// icon on the map, so it has a Hide of its own.
class EventShortTimePopupExit;
class Popup_EST_ExitController : public PimLibs::UI::Controller {};
class Popup_EST_ExitView
    : public ScreenWrapper<Popup_EST_ExitView, Popup_EST_ExitController, ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    void StartView() override;
    void OnDispose() override;
    void Hide();  // first plays the animation

private:
    engine::Ref<EventShortTimePopupExit> eventShortTimePopupExit;
};

class Popup_ExtremePassRuleController : public PimLibs::UI::Controller {};
class Popup_ExtremePassRuleView
    : public ScreenWrapper<Popup_ExtremePassRuleView, Popup_ExtremePassRuleController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    // Handles the close button.
    bool OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type, std::string_view name,
                 const PimLibs::UI::EventParams& parameters) override;
};

class Popup_VipSubscriptionController : public PimLibs::UI::Controller {};
class Popup_VipSubscriptionView
    : public ScreenWrapper<Popup_VipSubscriptionView, Popup_VipSubscriptionController,
                           ViewLayerType::Topmost> {
    DESCRIBED(BaseView)
public:
    static void CloseImmediately();  // without an animation

private:
    void OnButtonClose();

    engine::Ref<engine::SceneObject> content;  // shrinks into the icon of the shop when the popup closes
};

}  // namespace Orvale
