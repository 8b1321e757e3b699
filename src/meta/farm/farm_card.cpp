#include "meta/farm/farm_card.h"

#include <algorithm>

#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "meta/farm/pop_up_sweep.h"
#include "services/ads/ad_video_manager.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "terms/trade_feature.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/screens/wrappers/popups.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/top_persistent_hud.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(FarmCard, go_FarmMode, go_Mission, go_NoServerTime, remainTimeHijackMembership,
         txt_CurMissionFarmMode, txt_RemainingTimeFarmMode, txt_RemainingHijackTicket,
         txtRemainTimeHijackMembership, btn_NextFarmMode, btn_PrevFarmMode, btnHijackMembership, btnStart,
         btnStart_Ticket, btnStart_Ads, btn_OutOfAttemp, btnSweep, btnSweep_Ticket, btnSweep_Ads,
         btnSweepLocked, btn_OutOfAttemp_Sweep, OnClickSelect_FarmModeMission, OnStartClickByTicket,
         OnStartClickByAds, OnSweepClick, OnSweepClickByAds, OnClickBuyHijackMembership,
         OnClickGetHijackTicket)

namespace {

// The code calls this mode "farm mode", and players read "hijack".
constexpr int kFarmTitleText = 102474, kFreeStartText = 102604, kSweptText = 101927, kTicketText = 102598,
              kTooHardToSweepText = 28521;

FarmModeManager& Farm() { return *FarmModeManager::Instance(); }

// Whether the player still looks at this card. He may have left it before the ad network reports that he has
// watched the ad.
bool IsFarmCardInFront() {
    return DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP &&
           GUIManager::instance()->IsCurrentView<Screen_MissionInfoView>() &&
           GUIManager::UIState()->MissionInfoData.MissionType == MissionType::FarmMode;
}

// Shows an ad, and calls `earned` if the player watches it. CacheRewardedAds saves what he earns, so that he
// gets it even if the game ends during the ad.
void WatchForPlay(SEGMENT_ID placement, std::function<void()> earned) {
    if (const auto& ads = AdVideoManager::Instance())
        ads->CacheRewardedAds(eTypeLuckyGift::FarmModeTicket, 1);
    AdVideoManager::WatchFor(placement, std::move(earned));
}

engine::Routine<> PointAtFarmStart(QuickTutorial::Node start) {
    co_await QuickTutorial::TrackData(1, "FARMMODE");
    co_await QuickTutorial::ShowNode(start, /*onWorldMap=*/false);
    co_await QuickTutorial::TrackData(2, "FARMMODE");
}

}  // namespace

// ---- Showing

void FarmCard::SetShown(bool shown) {
    isShown = shown;
    for (const ObjectRef& part : go_FarmMode) part->SetActive(shown);
    for (const ObjectRef& part : go_Mission) part->SetActive(!shown);
    HideButtons();
    btnStart->SetTextId(SharedText::kStart);
}

void FarmCard::Fill() {
    if (const auto& bar = TopPersistentHUD::Instance()) bar->SetTitle(kFarmTitleText);
    updateFarmModeRemainingTimeText();
    shownDay = Farm().UserFarmModeData().tickTime_RestartLimit;
    shownAsMember = Farm().MembershipRemainTime().has_value();
    shownLevel = DSystem::instance()->current_FarmModeMission;
    txt_CurMissionFarmMode->SetText("{0} {1}", DUtil::GetString(SharedText::kMission), shownLevel);
    txt_RemainingHijackTicket->SetText(DUtil::GetStringFormatNum(Farm().Left(Payment::Ticket)));
    CheckButtonSelect_FarmMode();
    CheckButtonStart_FarmMode();
    if (FirstOpen_FarmMode.Get()) RunTutorialFarmMode();
}

void FarmCard::OnFrame() {
    if (!isShown) return;
    updateFarmModeRemainingTimeText();
    const bool isUpToDate = shownLevel == DSystem::instance()->current_FarmModeMission &&
                            shownDay == Farm().UserFarmModeData().tickTime_RestartLimit &&
                            shownAsMember == Farm().MembershipRemainTime().has_value();
    if (!isUpToDate) Get<MissionInfoView>()->ShowFarmModeInfo();
}

void FarmCard::updateFarmModeRemainingTimeText() {
    // Both times are empty if the server has not told the time.
    const auto untilNextDay = Farm().UpdateDay();
    const auto membership = Farm().MembershipRemainTime();
    go_NoServerTime->SetActive(!untilNextDay);
    const std::string time = untilNextDay ? untilNextDay->ToText(R"(hh\h\ mm\m\ ss\s)") : "-- : -- : --";
    txt_RemainingTimeFarmMode->SetText(DUtil::ParseString(SharedText::kNewIn, time));
    btnHijackMembership->SetActive(!membership);
    remainTimeHijackMembership->SetActive(membership.has_value());
    if (membership)
        txtRemainTimeHijackMembership->SetText(" <color=#78FF62>{0:00}d {1:00}:{2:00}:{3:00}</color>",
                                               membership->Days(), membership->Hours(), membership->Minutes(),
                                               membership->Seconds());
}

void FarmCard::CheckButtonSelect_FarmMode() {
    const int level = DSystem::instance()->current_FarmModeMission;
    btn_NextFarmMode->SetActive(level < FarmModeManager::Levels());
    btn_PrevFarmMode->SetActive(level > 1);
}

void FarmCard::HideButtons() {
    StartButtons().Hide();
    SweepButtons().Hide();
    btnSweepLocked->SetActive(false);
}

void FarmCard::CheckButtonStart_FarmMode() {
    const TryButtons::Limits limits{/*free=*/Farm().FreePlaysADay(),
                                    /*ads=*/Farm().FARMMODE_MAX_LIMIT_PERDAYS};
    HideButtons();
    StartButtons().Show(Farm().Tries(), limits, kFreeStartText, SharedText::kStart);
    if (shownAsMember)
        SweepButtons().Show(Farm().Tries(), limits, SharedText::kSweep, SharedText::kSweep);
    else
        btnSweepLocked->SetActive(true);
}

void FarmCard::RunTutorialFarmMode() {
    const auto start = QZ2TutorialNode::On(
        btnStart->Object(), {.maskSize = {60, 60}, .border = {25, 25}, .handPosition = {0, 15}});
    QuickTutorial::Push([start] { return PointAtFarmStart(start); }, TutorialPriority::Default, this);
    FirstOpen_FarmMode.Set(false);
}

// ---- Buttons

void FarmCard::OnClickSelect_FarmModeMission(int step) {
    int& level = DSystem::instance()->current_FarmModeMission;
    level = std::clamp(level + step, 1, FarmModeManager::Levels());
    Get<MissionInfoView>()->ShowFarmModeInfo();
}

// The player only pays the ticket if he wins, and not now. But he should see here that he plays for a ticket:
// the first call takes it and shows a floating "-1" for half a second, and the second call gives it back
// without a number (so its `destroyTime` has no effect).
void FarmCard::OnStartClickByTicket() {
    DSystem::instance()->AddHijackTicket(-1, /*hidesNumber=*/false, TradeFeature::Unknown,
                                         /*destroyTime=*/0.5f);
    DSystem::instance()->AddHijackTicket(1, /*hidesNumber=*/true, TradeFeature::Unknown, /*destroyTime=*/2);
    Get<MissionInfoView>()->OnStartClick();
}

void FarmCard::OnStartClickByAds() {
    // If the player has left this card, he keeps the play that he has earned, and can use it later.
    WatchForPlay(SEGMENT_ID::farm_mode, [] {
        if (IsFarmCardInFront())
            Farm().OnClickStartBattleByAds();
        else
            Farm().TakeAdPlay();
    });
}

void FarmCard::OnSweepClick() {
    if (GUIManager::instance()->IsLastestView(Popup_SweepView::DescribedType())) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    if (!Farm().HasPower()) return ShowHowToSweep();
    Sweep(btnSweep_Ticket->Object().IsActiveSelf() ? Payment::Ticket : Payment::Free);
}

void FarmCard::OnSweepClickByAds() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Fire_Mission);
    if (!Farm().HasPower()) return ShowHowToSweep();
    WatchForPlay(SEGMENT_ID::farm_mode_sweep, OnSweepHijackByAds);
}

// The player is too weak for a sweep. A popup, which the tower uses too, tells him how much power he needs.
void FarmCard::ShowHowToSweep() {
    const auto& card = *MissionInfoView::instance();
    GUIManager::UIState()->UpdateIncreasePowerData(DUtil::GetString(kTooHardToSweepText), card.curPower,
                                                   card.suggestPower);
    GUIManager::instance()->ShowView<Popup_IncreasePowerTowerView>();
}

void FarmCard::Sweep(Payment payment) {
    const std::optional<int> cash = Farm().Sweep(payment);
    // A booster or the membership may have ended during the ad, so that the player can't sweep any more. He
    // then gets a play for the ad.
    if (!cash && payment == Payment::Ad) Farm().TakeAdPlay();
    if (!IsFarmCardInFront()) return;
    DSystem::instance()->SetMissiontype(MissionType::FarmMode);
    MissionInfoView::instance()->ShowFarmModeInfo();
    if (cash) PopUpSweep::Open(kSweptText, *cash);
}

void FarmCard::OnClickBuyHijackMembership() {
    GUIManager::instance()->ShowView<Popup_BuyHijackMembershipView>();
}

// PopupHijackMembership calls this while it closes.
void FarmCard::OnClickClosePopupBuyHijackMembership() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
}

// Only explains what a ticket is for.
void FarmCard::OnClickGetHijackTicket() { DMessageBox::Tell(kTicketText); }

}  // namespace Orvale
