#include "meta/quests/daily_quest_ui.h"

#include "config/config_manager.h"
#include "config/tables/progress/config_daily_quest.h"
#include "effects/sound_manager.h"
#include "game/game_hub.h"
#include "game/helpers/game_text.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_text.h"
#include "services/ads/ad_video_manager.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/parts/ad_icon.h"
#include "ui/parts/notification_dot.h"
#include "ui/reward_received_manager.h"
#include "ui/second_click.h"

namespace Orvale {

DESCRIBE(DailyQuestUI, content, imgBGNormal, imgBGHighlight, imgDoneRim, txtDesc, txt_Reward, groupReward,
         reward01Icon, txtReward01Number, reward02Icon, txtReward02Number, sprGold, sprMoney, groupProcess,
         imgProgress, btnClaim, btnClaimX2, btnGo, imgTick, notiDot, go_PassEXP, txt_PassEXP, icExp,
         OnButtonClaimRewardClick, OnButtonClaimDoubleRewardClick, OnButtonGoClick)

namespace {

constexpr int kOnceMoreText = 101866;
constexpr float kRowComesFrom = 1500;  // canvas units to the right of the row's place
constexpr float kRowSlideSeconds = 0.25f;

// An old save may promise more gold for a quest than its table pays now. The row is looked for in the table
// of the quest's difficulty, then in table 0.
void LowerGoldToTable(DailyQuestData& quest) {
    const auto tables = ConfigManager::instance()->configDailyQuest();
    const int type = static_cast<int>(quest.questType);
    for (const int table : {engine::Index(quest.difficulty), 0}) {
        const auto* row = tables.at(table)->GetQuestByTypeAndCounter(type, quest.counterObjective);
        if (!row) continue;
        quest.rewardGold = std::min<int>(quest.rewardGold, row->gold);
        return;
    }
}

}  // namespace

// The dot shows while the player can press the button on which it is.
void DailyQuestUI::OnCreate() { notiDot->SetNotiContext<ClaimNotifier>(); }

DailyQuestData* DailyQuestUI::Quest() const {
    return data_battlepass ? nullptr : GameHub::instance()->dailyQuestManager->Find(data);
}

void DailyQuestUI::Show(DailyQuestData& quest) {
    LowerGoldToTable(quest);
    data = GameHub::instance()->dailyQuestManager->KeyOf(quest);
    data_battlepass = nullptr;
    Object().SetName("Daily task " + quest.questId);
    ShowBackground(/*isOfPass=*/false);
    ShowRewards(quest.rewardGold, quest.rewardMoney);
    ShowProgress(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, /*inCapitals=*/true),
                 quest.curCounter, quest.counterObjective);
    groupProcess->SetActive(true);
    ShowStatus(quest.status, quest.questType);
}

void DailyQuestUI::Show(NewQuestData& quest) {
    data_battlepass = &quest;
    ShowBackground(/*isOfPass=*/true);
    ShowRewards(quest.rewardAmount, /*cash=*/0);
    ShowProgress(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId), quest.curCounter,
                 quest.counterObjective);
    groupProcess->SetActive(quest.curCounter < quest.counterObjective);
    ShowStatus(quest.status, quest.questType);
}

void DailyQuestUI::ShowBackground(bool isOfPass) {
    imgBGNormal->SetActive(!isOfPass);
    imgBGHighlight->SetActive(isOfPass);
}

// A single reward is at the first place. Two rewards are gold at the first place and cash at the second. An
// amount of 0 is no reward. In the Outbreak, GoldPicture gives the picture of what the quests pay instead.
void DailyQuestUI::ShowRewards(int gold, int cash) {
    const bool hasBoth = gold > 0 && cash != 0;
    txt_Reward->SetText(DUtil::GetString(SharedText::kReward) + ": ");
    groupReward->SetActive(gold != 0 || cash != 0);
    reward01Icon->SetPicture(gold > 0 ? DailyQuestPanel::GoldPicture(sprGold) : sprMoney);
    txtReward01Number->SetText("{0:N0}", gold > 0 ? gold : cash);
    reward02Icon->SetActive(hasBoth);
    reward02Icon->SetPicture(sprMoney);
    txtReward02Number->SetText(hasBoth ? engine::Format("{0:N0}", cash) : "");
}

void DailyQuestUI::ShowProgress(const std::string& description, int counter, int objective) {
    txtDesc->SetText(description + " " + QuestProgressText(counter, objective));
    imgProgress->SetAmount(counter < objective ? static_cast<float>(counter) / static_cast<float>(objective)
                                               : 1);
}

void DailyQuestUI::ShowStatus(DailyQuestStatus status, DailyQuestType type) {
    using enum DailyQuestStatus;
    btnGo->SetActive(status == NEW &&
                     DailyQuestManager::GetQuestAction(type).action != DailyQuestAction::NONE);
    btnClaim->SetActive(false);
    btnClaimX2->SetActive(false);
    imgDoneRim->SetActive(false);
    imgTick->SetActive(false);
    ShowAdIcon(*btnClaimX2, !*ReclaimAds);
    if (status == DONE) SetToUnclaim();
    if (status == CLAIMED) SetToClaimed();
    if (status == CLAIMED_X2) SetToClaimedX2();
}

void DailyQuestUI::SetToUnclaim() {
    imgDoneRim->SetActive(true);
    btnClaim->SetActive(true);
    btnClaimX2->SetActive(true);
    btnClaimX2->SetText(DailyQuestPanel::DoublingText());
}

void DailyQuestUI::SetToClaimed() {
    btnClaimX2->SetActive(true);
    btnClaimX2->SetTextId(kOnceMoreText);
}

void DailyQuestUI::ShowInfoQuestPass() {
    go_PassEXP->SetActive(true);
    if (const DailyQuestData* quest = Quest())
        txt_PassEXP->SetText(DailyQuestManager::PassExperienceOf(*quest));
}

void DailyQuestUI::PlayAppearAnim(float delay) {
    engine::Tween::KillAllOf(*content);
    content->SetOffset({kRowComesFrom, 0});
    content->SlideTo({}, kRowSlideSeconds).Delay(delay);
}

// ---- Buttons

void DailyQuestUI::OnButtonClaimRewardClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    if (!data_battlepass) return ClaimReward(data, this);
    DailyQuestManager::Claim(*data_battlepass);
    Show(*data_battlepass);
}

void DailyQuestUI::OnButtonClaimDoubleRewardClick() {
    const DailyQuestData* quest = Quest();
    if (!quest || quest->status == DailyQuestStatus::NEW || quest->status == DailyQuestStatus::CLAIMED_X2)
        return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Claim_Quest);
    const bool isFree = *ReclaimAds;
    *ReclaimAds = false;
    if (isFree) return ClaimRewardDouble(data, this);
    AdVideoManager::WatchFor(SEGMENT_ID::daily_quest_double_reward,
                             [key = data, row = Row(this)] { ClaimRewardDouble(key, row); });
}

void DailyQuestUI::ClaimReward(DailyQuestManager::Key key, const Row& row) {
    ClaimUpTo(DailyQuestStatus::CLAIMED, key, row);
}
void DailyQuestUI::ClaimRewardDouble(DailyQuestManager::Key key, const Row& row) {
    ClaimUpTo(DailyQuestStatus::CLAIMED_X2, key, row);
}

void DailyQuestUI::ClaimUpTo(DailyQuestStatus status, DailyQuestManager::Key key, const Row& row) {
    DailyQuestManager& quests = *GameHub::instance()->dailyQuestManager;
    const DailyQuestData* found = quests.Find(key);
    if (!found) return;
    const DailyQuestData quest = *found;  // as it was before the claim
    const bool feedsPass = DailyQuestManager::FeedsPass(quest);
    const bool isPaid = quests.ClaimUpTo(status, key);
    if (!isPaid || !row) return;
    if (feedsPass) DailyQuestPanel::Instance->ShowExpEffect(*row->icExp);
    // Each claim moves the status on by one: DONE, CLAIMED, CLAIMED_X2.
    const int claims = engine::Index(status) - engine::Index(quest.status);
    // The claim has paid the gold. AddGold only shows it, with `pending` as soon as possible. In the special
    // space (the Outbreak), quests pay no gold.
    if (!EventShortTimeController::IsInSpecialSpace() && quest.rewardGold > 0)
        RewardReceivedManager::instance()->AddGold(quest.rewardGold * claims, row->reward01Icon->Position(),
                                                   /*pending=*/true);
}

void DailyQuestUI::OnButtonGoClick() {
    // After a claim the rows move up. A quick next click can then hit this button in place of a claim button.
    if (IsForAnotherButton()) return;
    if (data_battlepass) DailyQuestManager::ExecuteQuest(*data_battlepass);
    if (const DailyQuestData* quest = Quest()) DailyQuestManager::ExecuteQuest(*quest);
}

}  // namespace Orvale
