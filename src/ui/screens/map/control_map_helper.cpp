#include "ui/screens/map/control_map_helper.h"

#include "core/event_manager.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "shop/promotions/promotion_system.h"
#include "ui/actions/map_actions.h"
#include "ui/game_director.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/screens/map/control_map_view.h"

namespace Orvale {

namespace {

engine::PerRun<bool> logsBackButtons;

// PostOrder sends an event. The world map handles those with a ControlMapAction, and the top bar those with a
// TopHubAction. A parameter is a text such as "idMark=5", which the receiver reads by its key.
void PostOrder(ControlMapAction action, const std::vector<std::string>& parameters = {}) {
    GameDirector::Events().HandleEvent(ControlMapEvent(action, parameters));
}
void PostOrder(TopHubAction action, const std::vector<std::string>& parameters = {}) {
    GameDirector::Events().HandleEvent(TopHubActionEvent(action, parameters));
}
template <class Action, class Value>
void PostOrder(Action action, std::string_view key, Value value) {
    PostOrder(action, {engine::Format("{0}={1}", key, value)});
}

engine::Routine<> PostInNextFrame(ControlMapAction action) {
    co_await engine::NextFrame();
    PostOrder(action);
}

}  // namespace

bool& ControlMapHelper::IsLog() { return *logsBackButtons; }
void ControlMapHelper::UpdateCountFrameClick() { ControlMapView::UpdateCountFrameClick(); }
void ControlMapHelper::FixCountFrameClick() { ControlMapView::FixCountFrameClick(); }
bool ControlMapHelper::IsRunningPopupSpecialOffer() { return ControlMapView::isRunningPopupSpecialOffer; }
bool ControlMapHelper::IsRunningPopupSpecialOfferForm2() {
    return ControlMapView::isRunningPopupSpecialOfferForm2;
}

// In spite of its name, OnBattleOver is called here, when a battle starts. It counts the battles between two
// offers.
void ControlMapHelper::ShowBattleNotification() {
    if (!QZ2TutorialController::IsRunning())
        PromotionSystem::instance()->OnBattleOver(GameHub::instance()->missiontype() == MissionType::Normal);
    PostOrder(ControlMapAction::ShowBattleNotification);
}

void ControlMapHelper::CheckTutorial() {
    PostOrder(TopHubAction::CheckTutorial);
    PostOrder(ControlMapAction::InitTutorialNodes);
}

void ControlMapHelper::SetSpriteIconEvent(engine::Ref<engine::Picture> sprite) {
    GameDirector::Events().HandleEvent(
        ControlMapEvent(Query::Create(ControlMapAction::SetSpriteIconEvent), std::move(sprite)));
}

engine::Routine<> ControlMapHelper::AddRaidbossIconWhenBigMapEnable() {
    return PostInNextFrame(ControlMapAction::AddRaidbossIcon);
}
engine::Routine<> ControlMapHelper::AddEndlessIconWhenBigMapEnable() {
    return PostInNextFrame(ControlMapAction::AddEndlessIcon);
}
engine::Routine<> ControlMapHelper::AddP2PIconWhenBigMapEnable() {
    return PostInNextFrame(ControlMapAction::AddP2PIcon);
}

// ---- Events for the map, by name. The header tells which of them still have an effect.

void ControlMapHelper::ActiveTriggerPromo(bool isCrtPackExpired) {
    PostOrder(ControlMapAction::ActiveTriggerPromo, "value", isCrtPackExpired);
}
void ControlMapHelper::AddEndlessBoost(int boost) {
    PostOrder(ControlMapAction::AddEndlessBoost, "boost", boost);
}
void ControlMapHelper::AddMoreClickCash() { PostOrder(ControlMapAction::AddMoreClickCash); }
void ControlMapHelper::AddMoreClickGold() { PostOrder(ControlMapAction::AddMoreClickGold); }
void ControlMapHelper::Battle(int idMark) { PostOrder(ControlMapAction::Battle, "idMark", idMark); }
void ControlMapHelper::BattleSniper(int idMark) {
    PostOrder(ControlMapAction::BattleSniper, "idMark", idMark);
}
void ControlMapHelper::CancelPopupSpecialOfferForm2Running() {
    PostOrder(ControlMapAction::CancelPopupSpecialOfferForm2Running);
}
void ControlMapHelper::CancelPopupSpecialOfferRunning() {
    PostOrder(ControlMapAction::CancelPopupSpecialOfferRunning);
}
void ControlMapHelper::CheckNewPromoDelay() { PostOrder(ControlMapAction::CheckNewPromoDelay); }
void ControlMapHelper::CheckNotiGroupEvent() { PostOrder(ControlMapAction::CheckNotiGroupEvent); }
void ControlMapHelper::CheckRecommendPackBtn() { PostOrder(ControlMapAction::CheckRecommendPackBtn); }
void ControlMapHelper::CheckShowBtnEvent() { PostOrder(ControlMapAction::CheckShowBtnEvent); }
void ControlMapHelper::CheckShowBtnMystery() { PostOrder(ControlMapAction::CheckShowBtnMystery); }
void ControlMapHelper::CheckShowBtnOfferCampaignEvent() {
    PostOrder(ControlMapAction::CheckShowBtnOfferCampaignEvent);
}
void ControlMapHelper::CheckShowDiamondDealerEvent() { PostOrder(ControlMapAction::CheckShowDiamondDealer); }
void ControlMapHelper::CheckToShowBoostTrailOnWM() { PostOrder(ControlMapAction::CheckToShowBoostTrailOnWM); }
void ControlMapHelper::delayToTryOpenEventPackSaleoff(float value) {
    PostOrder(ControlMapAction::DelayToTryOpenEventPackSaleoff, "value", value);
}
void ControlMapHelper::DownloadAllEvent() { PostOrder(ControlMapAction::DownloadAllEvent); }
void ControlMapHelper::HideButtonSaleoffEvent() { PostOrder(ControlMapAction::HideButtonSaleoffEvent); }
void ControlMapHelper::HideFirstPurchasePackBtn() { PostOrder(ControlMapAction::HideFirstPurchasePackBtn); }
void ControlMapHelper::InitIconTrialMission() { PostOrder(ControlMapAction::InitIconTrialMission); }
void ControlMapHelper::LoadPromoPackageBinary() { PostOrder(ControlMapAction::LoadPromoPackageBinary); }
void ControlMapHelper::OnStartClick() { PostOrder(ControlMapAction::OnStartClick); }
void ControlMapHelper::OpenARMission() { PostOrder(ControlMapAction::OpenARMission); }
void ControlMapHelper::OpenCasino() { PostOrder(ControlMapAction::OpenCasino); }
void ControlMapHelper::OpenChallenge() { PostOrder(ControlMapAction::OpenChallenge); }
void ControlMapHelper::OpenHalloweenEvent() { PostOrder(ControlMapAction::OpenHalloweenEvent); }
void ControlMapHelper::OpenMysteryEvent() { PostOrder(ControlMapAction::OpenMysteryEvent); }
void ControlMapHelper::OpenSale() { PostOrder(ControlMapAction::OpenSale); }
void ControlMapHelper::OpenShop() { PostOrder(ControlMapAction::OpenShop); }
void ControlMapHelper::Payment(int idMark) { PostOrder(ControlMapAction::Payment, "idMark", idMark); }
void ControlMapHelper::QuickPlay() { PostOrder(ControlMapAction::QuickPlay); }
void ControlMapHelper::QuickPlayX(bool showmissioninfo) {
    PostOrder(ControlMapAction::QuickPlayX, "value", showmissioninfo);
}
void ControlMapHelper::ReloadPromoPackageBinary() { PostOrder(ControlMapAction::ReloadPromoPackageBinary); }
void ControlMapHelper::RemoveNoReloadTrialIcon() { PostOrder(ControlMapAction::RemoveNoReloadTrialIcon); }
void ControlMapHelper::RemoveSniperIcon() { PostOrder(ControlMapAction::RemoveSniperIcon); }
void ControlMapHelper::SetIsOpenningDailyPack(bool value) {
    PostOrder(ControlMapAction::IsOpenningDailyPack, "value", value);
}
void ControlMapHelper::SetIsOpenningEventPopup(bool value) {
    PostOrder(ControlMapAction::IsOpenningEventPopup, "value", value);
}
void ControlMapHelper::SetIsOpenningEventRewards(bool value) {
    PostOrder(ControlMapAction::IsOpenningEventRewards, "value", value);
}
void ControlMapHelper::SetIsOpenningPromoPack(bool value) {
    PostOrder(ControlMapAction::IsOpenningPromoPack, "value", value);
}
void ControlMapHelper::SetIsOpenningRateAppDialog(bool value) {
    PostOrder(ControlMapAction::IsOpenningRateAppDialog, "value", value);
}
void ControlMapHelper::SetIsOpenningRecommendPack(bool value) {
    PostOrder(ControlMapAction::IsOpenningRecommendPack, "value", value);
}
void ControlMapHelper::SetIsOpenningSpecialOffers(bool value) {
    PostOrder(ControlMapAction::IsOpenningSpecialOffers, "value", value);
}
void ControlMapHelper::SetMapActive(bool value) { PostOrder(ControlMapAction::SetMapActive, "value", value); }
void ControlMapHelper::SetupAfterLoading() { PostOrder(ControlMapAction::SetupAfterLoading); }
void ControlMapHelper::SetWaitForPopupLoadData(bool value) {
    PostOrder(ControlMapAction::WaitForPopupLoadData, "value", value);
}
void ControlMapHelper::SetWaitingbackfromquest(bool value) {
    PostOrder(ControlMapAction::Waitingbackfromquest, "value", value);
}
void ControlMapHelper::Shop(int idMark) { PostOrder(ControlMapAction::Shop, "idMark", idMark); }
void ControlMapHelper::ShowBoostInfo(int item) { PostOrder(ControlMapAction::ShowBoostInfo, "item", item); }
void ControlMapHelper::ShowIconAchivement(bool value) {
    PostOrder(ControlMapAction::ShowIconAchivement, "value", value);
}
void ControlMapHelper::ShowQuest2() { PostOrder(ControlMapAction::ShowQuest2); }
void ControlMapHelper::ShowRecommend() { PostOrder(ControlMapAction::ShowRecommend); }
void ControlMapHelper::ToggleMainMenu(bool active) {
    PostOrder(ControlMapAction::ToggleMainMenu, "active", active);
}
void ControlMapHelper::TryOpenRecommendPackNoAdsOffer() {
    PostOrder(ControlMapAction::TryOpenRecommendPackNoAdsOffer);
}
void ControlMapHelper::ZoomAfterTutorial() { PostOrder(ControlMapAction::ZoomAfterTutorial); }

// ---- Events for the top bar

void ControlMapHelper::FreeCashOpen() { PostOrder(TopHubAction::FreeCashOpen); }
void ControlMapHelper::FreeCashOpenLoading(bool isShow) {
    PostOrder(TopHubAction::FreeCashOpenLoading, "isShow", isShow);
}
void ControlMapHelper::InitRankPos() { PostOrder(TopHubAction::RankInitPos); }
void ControlMapHelper::RankMoveAllIn() { PostOrder(TopHubAction::RankMoveAllIn); }
void ControlMapHelper::RankMoveAllOut() { PostOrder(TopHubAction::RankMoveAllOut); }
void ControlMapHelper::SetNewMailCounter(int counter) {
    PostOrder(TopHubAction::SetNewMailCounter, "counter", counter);
}
void ControlMapHelper::ToggleCashEffect(bool active) {
    PostOrder(TopHubAction::ToggleCashEffect, "active", active);
}
void ControlMapHelper::ToggleTopbar(bool value) { PostOrder(TopHubAction::Toggle, "active", value); }
void ControlMapHelper::ToggleTopBarBlocker(bool active) {
    PostOrder(TopHubAction::ToggleTopBarBlocker, "active", active);
}
void ControlMapHelper::UpdateGoldAndCash() { PostOrder(TopHubAction::UpdateGoldAndCash); }
void ControlMapHelper::UpdateLevelProgessBar(float percent) {
    PostOrder(TopHubAction::UpdateLevelProgessBar, "percent", percent);
}
void ControlMapHelper::UpdateNotifySettings() { PostOrder(TopHubAction::UpdateNotifySettings); }

}  // namespace Orvale
