#include "meta/quests/daily_quest_panel.h"

#include <algorithm>
#include <span>

#include "core/string_util.h"
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/limit_end.h"
#include "game/server_config_manager.h"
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
// The list begins with an ad, which is out of sight after the list has been scrolled this far (canvas units).
constexpr float kScrolledPastAd = 150;

DailyQuestManager& QuestRules() { return *DSystem::instance()->dailyQuestManager; }
// Tells when new quests come: tomorrow, or in the Outbreak soon.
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
    if (game.userData->dailyQuestData().empty()) QuestRules().Init(/*force=*/true);
    game.CallQuestComplete();  // updates the icon on the map; no quest has been completed
    RefreshTaskItem();
    TaskGrid->SetScroll({0, 1});  // to the top
    if (slidesIn) {
        constexpr float kSecondsBetweenRows = 0.1f;
        constexpr int kRowsOfPause = 2;  // the first row waits as long as if two rows came before it
        for (int row = 0; row < listDailyQuestItem.Count(); ++row)
            listDailyQuestItem[row].PlayAppearAnim(kSecondsBetweenRows *
                                                   static_cast<float>(row + kRowsOfPause));
    }
    btnRefresh->SetActive(game.UsesCheats());
    showing = true;
}

void DailyQuestPanel::RefreshTaskItem() {
    isStale = false;
    auto& quests = DSystem::instance()->userData->dailyQuestData();
    std::ranges::stable_sort(quests, CompareDailyQuestData<DailyQuestData>);
    const auto shown = std::span(quests).first(std::min<std::size_t>(quests.size(), _Count));
    // The row gets `shown[index]` because it may change the quest, and the list only passes a const quest.
    listDailyQuestItem.Show(
        shown, [&](DailyQuestUI& row, const DailyQuestData&, int index) { row.Show(shown[index]); });
    ShowBigReward();
    UpdateRemainTask();
    SetActiveQuestPass(DailyQuestManager::IsPassRunning());
    // HasPassEvent asks nothing: it begins the season that is due, and then calls the function.
    PassSystem::instance()->HasPassEvent(EventID::BATTLEPASS_DAILY, [panel = engine::Ref(this)] {
        if (panel) panel->RefreshDailyPass();
    });
}

void DailyQuestPanel::UpdateRemainTask() {
    // In the Outbreak the title of the list is at the place of this number.
    const int unclaimed =
        EventShortTimeController::IsInSpecialSpace() ? 0 : QuestRules().CountFinishedQuestButNotClaimed();
    txtNotifyQuest->SetText(unclaimed > 0 ? std::to_string(unclaimed) : "");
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
    InProcess->SetActive(!isClaimed);  // the progress towards the big reward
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
    SetActiveQuestPass(DailyQuestManager::IsPassRunning());
    if (txtBackTomorrow->IsActive())
        txtBackTomorrow->SetTextId(DSystem::instance()->isNetworkAvailable() ? ComeBackText() : kConnectText);
}

void DailyQuestPanel::UpdateNativeAd() {
    using enum NativeAdsForceInteractable;
    _nativeAdsDisplay->SetForceInteractable(
        TaskGrid->Content().Offset().y > kScrolledPastAd ? CannotInteractable : None);
    _nativeAdsDisplay->Object().SetActive(!_nativeAdsDisplay->IsInvisible());
}

// The Outbreak ("EST") replaces its quests when MIN_TIME_RESET_SHORT_TIME_QUEST minutes have passed. But a
// list with an unclaimed reward stays until the player has claimed it, however long he was away. So while a
// reward is unclaimed, a reset that is due moves on by a minute.
void DailyQuestPanel::UpdateResetQuestShortTimeEvent() {
    std::int64_t& resetTime = DSystem::instance()->userData->EST_dailyQuestResetTime;
    const std::int64_t now = ServerConfigManager::instance()->lServerTime();
    const std::int64_t latest = now + MIN_TIME_RESET_SHORT_TIME_QUEST * engine::TimeSpan::kMinute;
    const bool isUnset = resetTime == 0;
    const bool isDue = !isUnset && now >= resetTime;
    const bool hasUnclaimed =
        QuestRules().CountFinishedQuestButNotClaimed() > 0 || QuestRules().CanClaimBigReward();
    if (isDue && hasUnclaimed)
        resetTime = now + engine::TimeSpan::kMinute;
    else if (isDue || isUnset)
        resetTime = latest;
    LimitEnd(resetTime, latest);  // corrects a time that was saved while the clock was wrong
    _txtNewQuestShortTimeEventComing->SetTextId(
        SharedText::kNewIn, DUtil::GetFormatClockFromSeconds((resetTime - now) / engine::TimeSpan::kSecond));
    if (!isDue || hasUnclaimed) return;
    QuestRules().Init(/*force=*/true);
    Show();
}

// ---- Buttons

void DailyQuestPanel::OnButtonClaimAllClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    ClaimAll(/*doubled=*/false, DUtil::GetString(ComeBackText()));
}

void DailyQuestPanel::OnButtonClaimAllX2Click() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    // If a new list has come during the ad, the ad's reward is lost with the old list.
    AdVideoManager::WatchFor(SEGMENT_ID::daily_quest_double_reward, [list = QuestRules().ListNumber()] {
        if (list == QuestRules().ListNumber()) ClaimAllX2();
    });
}

// Promises new quests for tomorrow, also in the Outbreak, where they come much earlier.
void DailyQuestPanel::ClaimAllX2() {
    ClaimAll(/*doubled=*/true, InTitleCase(DUtil::GetString(kBackTomorrowText)));
}

// Claims the big reward. The name wrongly suggests that it claims the rewards of all quests.
void DailyQuestPanel::ClaimAll(bool doubled, const std::string& notice) {
    const bool feedsPass = QuestRules().CanClaimBigReward() && DailyQuestManager::IsPassRunning();
    const bool isPaid = doubled ? QuestRules().ClaimBigRewardX2() : QuestRules().ClaimBigReward();
    if (!isPaid || !Instance || !Instance->showing) return;
    if (feedsPass) Instance->ShowExpEffect(*Instance->icExp);
    Instance->RefreshTaskItem();
    DMessageBox::instance()->ShowNotice(engine::ToUpper(DUtil::GetString(kCongratulationsText)), notice,
                                        /*showCloseBtn=*/true);
}

void DailyQuestPanel::OnButtonRefreshClick() {
    if (!DSystem::instance()->UsesCheats()) return;
    QuestRules().Init(/*force=*/true);
    Show();
}

}  // namespace Orvale
