#include "meta/quests/daily_quest_panel.h"

#include <algorithm>
#include <span>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "core/string_util.h"
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/limit_end.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/native_ads_display_object.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/d_message_box.h"
#include "ui/gui_manager.h"
#include "ui/parts/ad_icon.h"

namespace Orvale {

DESCRIBE(DailyQuestPanel, _Count, listDailyQuestItem, TaskGrid, txtNotifyQuest, txtAllReward, txtClaimCount,
         txtBackTomorrow, txtProgress, _txtNewQuestShortTimeEventComing, btnClaimAll, btnClaimAllX2,
         btnReclaim, btnRefresh, InProcess, imgProgress, icGold, groupQuestPass, go_NoServerTime, icExp,
         icPass, _effectPrefab, txt_QuestPass, txt_PassEXP_Value, txt_PassTier, txt_PassEndTime,
         _nativeAdsDisplay, OnButtonClaimAllClick, OnButtonClaimAllX2Click, OnButtonRefreshClick,
         OnClick_OpenQuestPass)

namespace {

constexpr int kAllRewardText = 5162, kCongratulationsText = 5476;
constexpr int kConnectText = 5175, kBackTomorrowText = 5176, kBackSoonText = 102341;
constexpr float kSecondsBetweenRows = 0.1f;
constexpr float kScrolledPastAd = 150;

DailyQuestManager& QuestRules() { return *DSystem::instance()->dailyQuestManager; }
int ComeBackText() {
    return EventShortTimeController::IsInSpecialSpace() ? kBackSoonText : kBackTomorrowText;
}

std::string InTitleCase(std::string_view text) {
    std::vector<std::string> words = engine::Split(engine::ToLower(text), " ");
    for (std::string& word : words) word = StringUtil::FirstLetterToUpper(word);
    return engine::Join(words, " ");
}

}  // namespace

void DailyQuestPanel::OnCreate() {
    Instance = this;
    InitEffect();
    DSystem::instance()->QuestComplete.Add(this, &DailyQuestPanel::OnQuestChange);
    DSystem::instance()->ResetDailyQuest.Add(this, &DailyQuestPanel::OnQuestChange);
}

void DailyQuestPanel::OnDisable() {
    showing = false;
    HideEffect();
}

engine::Ref<engine::Picture> DailyQuestPanel::GoldPicture(const engine::Ref<engine::Picture>& gold) {
    if (!EventShortTimeController::IsInSpecialSpace()) return gold;
    return GUIManager::instance()->GetSpriteRGBA(DailyQuestManager::PaysEventCoins() ? "EST_Coin"
                                                                                     : "wheel_ticket_01");
}

std::string DailyQuestPanel::DoublingText() {
    return "x2 " + engine::ToUpper(DUtil::GetString(SharedText::kReward));
}

void DailyQuestPanel::Show(bool slidesIn) {
    DSystem& game = *DSystem::instance();
    if (game.userData->dailyQuestData().empty()) QuestRules().Init(true);
    game.CallQuestComplete();
    RefreshTaskItem();
    TaskGrid->SetScroll({0, 1});
    for (int row = 0; slidesIn && row < listDailyQuestItem.Count(); ++row)
        listDailyQuestItem[row].PlayAppearAnim(kSecondsBetweenRows * static_cast<float>(row + 2));
    btnRefresh->SetActive(game.UsesCheats());
    showing = true;
}

void DailyQuestPanel::RefreshTaskItem() {
    isStale = false;
    auto& quests = DSystem::instance()->userData->dailyQuestData();
    std::ranges::stable_sort(quests, CompareDailyQuestData<DailyQuestData>);
    const auto shown = std::span(quests).first(std::min<std::size_t>(quests.size(), _Count));
    listDailyQuestItem.Show(
        shown, [&](DailyQuestUI& row, const DailyQuestData&, int index) { row.Show(shown[index]); });
    ShowBigReward();
    UpdateRemainTask();
    SetActiveQuestPass(IsPassRunning());
    PassSystem::instance()->HasPassEvent(EventID::BATTLEPASS_DAILY, [panel = engine::Ref(this)] {
        if (panel) panel->RefreshDailyPass();
    });
}

void DailyQuestPanel::UpdateRemainTask() {
    // In the Outbreak the list has a title there.
    const int waiting =
        EventShortTimeController::IsInSpecialSpace() ? 0 : QuestRules().CountFinishedQuestButNotClaimed();
    txtNotifyQuest->SetText(waiting > 0 ? std::to_string(waiting) : "");
}

void DailyQuestPanel::ShowBigReward() {
    auto& user = *DSystem::instance()->userData;
    const int needed = QuestRules().NUM_QUEST_TO_CLAIM_GOLD(), finished = QuestRules().CountFinishedQuest();
    const int amount = DailyQuestManager::GOLD_FINISH_ALL_QUEST();
    const bool isClaimed = user.dailyQuestClaimedBigReward(), isDue = QuestRules().CanClaimBigReward();
    icGold->SetPicture(GoldPicture(GUIManager::instance()->GetSpriteRGBA("Icon_Gold3")));
    txtAllReward->SetTextId(kAllRewardText, engine::Format("<color=#FFFF80>{0}</color>", needed));
    txtClaimCount->SetText(amount);
    txtProgress->SetText("{0}/{1}", finished, needed);
    imgProgress->SetAmount(static_cast<float>(finished) / static_cast<float>(std::max(needed, 1)));
    InProcess->SetActive(!isClaimed);
    txtBackTomorrow->SetActive(isClaimed);
    btnClaimAll->SetInteractable(isDue);
    btnClaimAll->SetTextId(isClaimed ? SharedText::kClaimed : SharedText::kClaim);
    btnClaimAllX2->SetActive(isDue);
    btnClaimAllX2->SetText(DoublingText());
    btnReclaim->SetActive(isClaimed && !user.dailyQuestClaimedBigRewardX2());
    btnReclaim->SetText("+{0}", amount);
    for (const auto& button : {btnClaimAllX2, btnReclaim}) ShowAdIcon(*button, !*DailyQuestUI::ReclaimAds);
}

void DailyQuestPanel::OnFrame() {
    if (!showing) return;
    if (isStale) RefreshTaskItem();
    UpdateNativeAd();
    _txtNewQuestShortTimeEventComing->SetActive(EventShortTimeController::IsInSpecialSpace());
    if (EventShortTimeController::IsInSpecialSpace()) UpdateResetQuestShortTimeEvent();
    SetActiveQuestPass(IsPassRunning());
    if (txtBackTomorrow->IsActive())
        txtBackTomorrow->SetTextId(DSystem::instance()->isNetworkAvailable() ? ComeBackText() : kConnectText);
}

void DailyQuestPanel::UpdateNativeAd() {
    using enum NativeAdsForceInteractable;
    _nativeAdsDisplay->SetForceInteractable(
        TaskGrid->Content().Offset().y > kScrolledPastAd ? CannotInteractable : None);
    _nativeAdsDisplay->Object().SetActive(!_nativeAdsDisplay->IsInvisible());
}

// What is done stays until it is claimed, however long he was away. A new list follows within a minute.
void DailyQuestPanel::UpdateResetQuestShortTimeEvent() {
    std::int64_t& resetTime = DSystem::instance()->userData->EST_dailyQuestResetTime;
    const std::int64_t now = ServerConfigManager::instance()->lServerTime(),
                       latest = now + MIN_TIME_RESET_SHORT_TIME_QUEST * engine::TimeSpan::kMinute;
    const bool isDue = resetTime != 0 && now >= resetTime;
    const bool waits = QuestRules().CountFinishedQuestButNotClaimed() > 0 || QuestRules().CanClaimBigReward();
    if (resetTime == 0 || isDue) resetTime = isDue && waits ? now + engine::TimeSpan::kMinute : latest;
    LimitEnd(resetTime, latest);
    _txtNewQuestShortTimeEventComing->SetTextId(
        SharedText::kNewIn, DUtil::GetFormatClockFromSeconds((resetTime - now) / engine::TimeSpan::kSecond));
    if (!isDue || waits) return;
    QuestRules().Init(true);
    Show();
}

// ---- Buttons

void DailyQuestPanel::OnButtonClaimAllClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    ClaimAll(false, DUtil::GetString(ComeBackText()));
}

void DailyQuestPanel::OnButtonClaimAllX2Click() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    AdVideoManager::WatchFor(SEGMENT_ID::daily_quest_double_reward, [list = QuestRules().ListNumber()] {
        if (list == QuestRules().ListNumber()) ClaimAllX2();
    });
}

void DailyQuestPanel::ClaimAllX2() { ClaimAll(true, InTitleCase(DUtil::GetString(kBackTomorrowText))); }

void DailyQuestPanel::ClaimAll(bool doubled, const std::string& notice) {
    const bool isFirst = QuestRules().CanClaimBigReward();
    bool isPaid = false;
    Trade{.allowed = [&] { return isFirst || doubled; }}.Make([&] {
        isPaid = doubled ? QuestRules().ClaimBigRewardX2() : QuestRules().ClaimBigReward();
        if (!isFirst || !IsPassRunning()) return;
        if (const auto* last = ConfigManager::instance()->configQuestPassEXP()->GetLastRecord())
            GainPassExperience(last->dailyQuest_EXP, Instance ? Instance->icExp : nullptr);
    });
    if (!isPaid || !Instance || !Instance->showing) return;
    Instance->RefreshTaskItem();
    DMessageBox::instance()->ShowNotice(engine::ToUpper(DUtil::GetString(kCongratulationsText)), notice,
                                        true);
}

void DailyQuestPanel::OnButtonRefreshClick() {
    if (!DSystem::instance()->UsesCheats()) return;
    QuestRules().Init(true);
    Show();
}

}  // namespace Orvale
