#include "ui/screens/wrappers/popups.h"

#include "liveops/short_time/event_short_time_popup_exit.h"
#include "shop/offer_popups.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE_WRAPPER(Popup_AFKRewardView)
DESCRIBE_WRAPPER(Popup_BoxGacha_InfoNextLevelView)
DESCRIBE_WRAPPER(Popup_BoxGachaView)
DESCRIBE_WRAPPER(Popup_BuyHijackMembershipView)
DESCRIBE_WRAPPER(Popup_ChangeNameView)
DESCRIBE_WRAPPER(Popup_DailyLoginView)
DESCRIBE_WRAPPER(Popup_DoubleRewardView)
DESCRIBE_WRAPPER(Popup_ELO_GachaBoxLevelUpView)
DESCRIBE_WRAPPER(Popup_ELO_GachaBoxProbabilityView)
DESCRIBE_WRAPPER(Popup_ELO_GachaBoxRewardInfoView)
DESCRIBE_WRAPPER(Popup_ELO_LuckyWheelIntroView)
DESCRIBE_WRAPPER(Popup_ELO_LuckyWheelRewardView)
DESCRIBE_WRAPPER(Popup_ELO_WheelOfFortuneQuestView)
DESCRIBE_WRAPPER(Popup_ELO_WheelOfFortuneShopTicketView)
DESCRIBE_WRAPPER(Popup_EquipmentView)
DESCRIBE_WRAPPER(Popup_EST_EnergyView)
DESCRIBE_WRAPPER(Popup_EST_ExitView, eventShortTimePopupExit)
DESCRIBE_WRAPPER(Popup_ExtremePassRuleView)
DESCRIBE_WRAPPER(Popup_GiftCodeView)
DESCRIBE_WRAPPER(Popup_GrowthFundView)
DESCRIBE_WRAPPER(Popup_IncreasePowerTowerView)
DESCRIBE_WRAPPER(Popup_IncreasePowerView)
DESCRIBE_WRAPPER(Popup_IntroducePassView)
DESCRIBE_WRAPPER(Popup_OneTimeOfferView)
DESCRIBE_WRAPPER(Popup_PassRuleView)
DESCRIBE_WRAPPER(Popup_PauseGameView)
DESCRIBE_WRAPPER(Popup_PromotionPackView)
DESCRIBE_WRAPPER(Popup_QuestPassBannerView)
DESCRIBE_WRAPPER(Popup_RaidPassBannerView)
DESCRIBE_WRAPPER(Popup_RatingView)
DESCRIBE_WRAPPER(Popup_SweepView)
DESCRIBE_WRAPPER(Popup_SyncDataView)
DESCRIBE_WRAPPER(Popup_TowerPassBannerView)
DESCRIBE_WRAPPER(Popup_UnlockCardView)
DESCRIBE_WRAPPER(Popup_UpgradeCardView)
DESCRIBE_WRAPPER(Popup_VipSubscriptionView, content, OnButtonClose)
DESCRIBE_WRAPPER(Popup_WhatsNewView)

// Whoever opens this popup passes three parameters: what happens if the player leaves the event, and two
// objects of the map with the event's milestones. The popup borrows these milestones while it is open.
void Popup_EST_ExitView::StartView() {
    BaseView::StartView();
    using ObjectRef = EventShortTimePopupExit::ObjectRef;
    const auto leave = GetData<std::function<void()>>(0);
    const auto milestones = GetData<ObjectRef>(1), contentOfMilestones = GetData<ObjectRef>(2);
    eventShortTimePopupExit->ShowPopupExit(leave, milestones, contentOfMilestones);
}

void Popup_EST_ExitView::OnDispose() {
    eventShortTimePopupExit->GiveBackMilestones();
    BaseView::OnDispose();
}

void Popup_EST_ExitView::Hide() { eventShortTimePopupExit->HidePopupExit(); }

// The close button of this popup calls no function. It sends an event with its name.
bool Popup_ExtremePassRuleView::OnEvent(PimLibs::UI::IEventSender* sender, PimLibs::UI::UIEventType type,
                                        std::string_view name, const PimLibs::UI::EventParams& parameters) {
    if (type == PimLibs::UI::UIEventType::ButtonClicked && name == "CloseExtremePassRule")
        GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    return BaseView::OnEvent(sender, type, name, parameters);
}

void Popup_VipSubscriptionView::CloseImmediately() { OfferPopups::Close(); }
void Popup_VipSubscriptionView::OnButtonClose() { OfferPopups::CloseIntoStore(*content); }

}  // namespace Orvale
