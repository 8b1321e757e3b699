#include "meta/daily_bonus/daily_bonus_gui.h"

#include "config/tables/rewards/config_daily_bonus.h"
#include "core/util/dates.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"
#include "services/account/google_achievement_manager.h"
#include "services/ads/ad_video_manager.h"
#include "shop/vip_subscription_controller.h"
#include "terms/effect_id.h"
#include "terms/quest_type.h"
#include "ui/gui_manager.h"
#include "ui/parts/ad_icon.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale {

DESCRIBE(DailyBonusGui, isQuestTab, listItem, itemReceive, goDialogInfo, goDialogOk, loginDaysLb, lb_x2Value,
         BtnClaimClick, OnButtonClaimDoubleClick, BtnBackClick)

namespace {
constexpr int kDaysCountedText = 8083, kDoubleText = 8326;
constexpr float kShrinkSeconds = 0.25f;
constexpr float kSecondsBeforeNextPopup = 0.5f;
}  // namespace

void DailyBonusGui::OnCreate() {
    if (isQuestTab) return;
    View::OnCreate();
    Instance = this;
}

void DailyBonusGui::Show() {
    View::Show();
    ShowMe(DailyBonusManager::instance()->realDateTime);
}

bool DailyBonusGui::IsGiftDue() const {
    return currentDay != -1 && currentDay != GameHub::instance()->userData->countLastDayGift;
}

// The player can't leave the popup before he has claimed the gift.
std::string DailyBonusGui::GetBackWarning() const {
    return std::string(isGiveGift && IsGiftDue() ? GUIManager::CAN_NOT_BACK : "");
}

void DailyBonusGui::ShowMe(const engine::DateTime& date) {
    isOpen = true;
    currentDay = DUtil::GetNumberOfDayFromMilestoneFMaster(date);  // the date as the number of a day
    isGiveGift = IsGiftDue();
    if (!isGiveGift) {
        SetActive(false);
        // The screen manager is still opening this popup, so it can remove the popup only in the next frame.
        engine::Tween::Wait(*this, 0).Unscaled().OnEnd(
            [] { GUIManager::instance()->RemoveHistory(Popup_DailyLoginView::DescribedType()); });
        return;
    }
    DailyBonusManager::BeginDay(currentDay);
    ControlMapHelper::SetIsOpenningDailyPack(true);
    ControlMapHelper::ToggleMainMenu(false);
    lb_x2Value->SetText("x2 " + DUtil::GetString(kDoubleText));
    ShowAdIcon(*lb_x2Value, !*ReclaimAds);
    goDialogOk->SetActive(false);
    goDialogInfo->SetActive(true);
    ShowItems(currentDay);
}

void DailyBonusGui::ShowItems(int day) {
    const int curGiftIndex = day == 0 ? 0 : DailyBonusManager::GiftIndexOf(day);
    listItem.Show(DailyBonusManager::PageOf(curGiftIndex),
                  [&](ItemDailyBonus& cell, const DailyBonusConfig* gift) {
                      cell.Init(*gift, curGiftIndex, isQuestTab);
                  });
    UpdateShowStatusOfAllItems();
    // Missed days don't count, because dayFirstGetGift moves on by a day for each of them.
    const int daysCounted = day == 0 ? 0 : std::abs(day - GameHub::instance()->userData->dayFirstGetGift) + 1;
    if (isQuestTab) loginDaysLb->SetTextId(kDaysCountedText, daysCounted);
}

void DailyBonusGui::UpdateShowStatusOfAllItems() {
    for (int cell = 0; cell < listItem.Count(); ++cell) listItem[cell].RefreshDownloadStatus();
}

// ---- Claiming

void DailyBonusGui::BtnClaimClick() {
    ShowReceived(DailyBonusManager::Claim(currentDay, /*hasWatchedAd=*/false));
}

void DailyBonusGui::OnButtonClaimDoubleClick() {
    WatchAdFor([day = currentDay] { ClaimDoubleReward(day); });
}

void DailyBonusGui::WatchAdFor(std::function<void()> doubling) {
    if (std::exchange(*ReclaimAds, false)) return doubling();
    AdVideoManager::WatchFor(SEGMENT_ID::daily_login_double_reward, std::move(doubling));
}

// The ad network can report the end of an ad late. The player gets the gift even if the popup is closed by
// then.
void DailyBonusGui::ClaimDoubleReward(int day) {
    const auto payment = DailyBonusManager::Claim(day, /*hasWatchedAd=*/true);
    if (Instance && Instance->isOpen) Instance->ShowReceived(payment);
}

void DailyBonusGui::ShowReceived(const DailyBonusManager::Payment& payment) {
    if (payment.times == 0) return;  // nothing was due any more
    SoundManager::instance()->PlayAudio2D(EffectID::TechClick);
    goDialogInfo->SetActive(false);
    goDialogOk->SetActive(true);
    itemReceive->Object().SetActive(payment.gift);
    if (!payment.gift) return;
    itemReceive->Init(*payment.gift, /*giftIndex=*/payment.gift->day, /*isQuestTab=*/false);
    engine::Canvas::LayoutNow();  // the money flies from the item, so the item must be in its place
    itemReceive->ShowPayment(payment);
}

// ---- Closing

void DailyBonusGui::BtnBackClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::TechClick);
    HideMe();
}

void DailyBonusGui::HideMe() {
    if (engine::Tween::IsAnyRunningOn(*goDialogOk)) return;
    engine::Tween::Scale(*goDialogOk, {}, kShrinkSeconds).OnEnd([this] {
        goDialogOk->SetLocalScale(engine::Vec3::One());
        if (isOpen) GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    });
}

// Runs however the popup closes, so everything that has to follow happens here.
void DailyBonusGui::Hide() {
    View::Hide();
    if (!std::exchange(isOpen, false)) return;
    ControlMapHelper::SetIsOpenningDailyPack(false);
    ControlMapHelper::ToggleMainMenu(true);
    // The map opens several popups one after the other. If this popup was opened in this way, the next one
    // follows.
    PopupController& queue = *PopupController::Instance();
    if (queue.CurPopup && queue.CurPopup->PopupName == PopupController::POPUP_NAME::DAILYREWARD)
        queue.Pop(kSecondsBeforeNextPopup);
    const bool hasClaimed = isGiveGift && !IsGiftDue();
    isGiveGift = false;
    if (hasClaimed) EndVisit();
}

// Counts the visit for everything that rewards the player for coming every day.
void DailyBonusGui::EndVisit() {
    ELOWheelOfFortuneController::instance()->Counter(DailyQuestType::Login);
    EventLiveOpsController::Save();
    if (VIPSubscriptionController::IsActive()) VIPSubscriptionController::GrantDailyReward();
    using enum AchievementName;
    for (const AchievementName achievement : {DiligentRookie, HardWorkingPrivate, PersistentVeteran})
        GoogleAchievementManager::AddPoints(achievement, 1);
}

}  // namespace Orvale
