/*
 * Lists the day's quests as rows with rewards, progress and buttons, above a summary of the reward
 * for finishing enough of them. The panel creates the quests if there are none, sorts them and
 * hands each to a row. A row fills itself in and remembers its quest, either by key for a daily
 * quest or by pointer for one of the older pass. Its clicks look at the pointer first and fall
 * back on the key.
 */
#include "unused/meta/quests/daily_task_event_panel.h"

#include <algorithm>

#include "game/d_system.h"
#include "game/game_hub.h"
#include "game/records/daily_quest_data.h"
#include "game/user_data.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_text.h"
#include "ui/gui_manager.h"

namespace Orvale {

DESCRIBE(DailyTaskItem, lbDesc, lbReward01Number, lbReward02Number, groupReward, goBGNormal, goBGSpecial,
         progress, reward01Icon, reward02Icon, btnClaim, btnGo, ClaimRewardClick, GoClick)
DESCRIBE(DailyTaskEventPanel, listDailyTaskItem, lockDailyQuest, dailyQuestReward, dailyQuestTemp, infoPanel,
         InProcess, lbAllReward, lblRewardNum, lbComplete, lbProgress, btnClaimAll, btnRefresh,
         sliderProgress, Show)
DESCRIBE(EventTaskItem, OnButtonClaimRewardClick)
DESCRIBE(EventTaskPanel, Show)
DESCRIBE(OnOffComponent, graphics, activeColor, deactiveColor)

namespace {

constexpr int kAllQuestsText = 5162, kNoNewQuestsText = 5175, kDoneForTodayText = 5176;
constexpr auto kClaimWord = "CLAIM", kClaimedWord = "CLAIMED";

DailyQuestManager& DaysQuests() { return *GameHub::instance()->dailyQuestManager; }

}  // namespace

// ---- A row

void DailyTaskItem::Show(const DailyQuestData& quest) {
    // Keeps a key and not a pointer, because the panel sorts the quests in place and an address
    // could then hold another quest.
    data = DaysQuests().KeyOf(quest);
    // Cleared before ShowRewards, which reads it. A pointer left from earlier use of the row would
    // also send clicks to the wrong quest.
    data_battlepass = nullptr;
    lbDesc->SetText(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, true) + " " +
                    QuestProgressText(quest.curCounter, quest.counterObjective));
    ShowRewards(quest.rewardGold, quest.rewardMoney);
    ShowProgress(quest.curCounter, quest.counterObjective, quest.questType,
                 quest.status >= DailyQuestStatus::CLAIMED);
}

void DailyTaskItem::Show(NewQuestData& quest) {
    // Set before ShowRewards, which picks the background by it and leaves the first icon alone for
    // such a quest.
    data_battlepass = &quest;
    lbDesc->SetText(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId) + " " +
                    QuestProgressText(quest.curCounter, quest.counterObjective));
    // The single reward goes in as gold, and no cash keeps the second reward hidden.
    ShowRewards(quest.rewardAmount, 0);
    ShowProgress(quest.curCounter, quest.counterObjective, quest.questType,
                 quest.status >= DailyQuestStatus::CLAIMED);
}

void DailyTaskItem::ShowRewards(int gold, int cash) {
    const auto draw = [](engine::Image& icon, const char* sprite) {
        GUIManager::instance()->GetCDNImage(icon, "AllUI1", sprite, false);
    };
    // The second place is used only when there are both kinds. With 100 gold and 5 cash the row
    // shows 100 and then 5; with 5 cash alone, the 5 moves to the first place.
    const bool hasBoth = gold > 0 && cash != 0;
    goBGNormal->SetActive(!data_battlepass);
    goBGSpecial->SetActive(data_battlepass != nullptr);
    groupReward->SetActive(gold != 0 || cash != 0);
    if (!data_battlepass) draw(*reward01Icon, gold > 0 ? "Icon_Gold1" : "Icon_Money3");
    lbReward01Number->SetText(gold > 0 ? gold : cash);
    reward02Icon->SetActive(hasBoth);
    draw(*reward02Icon, "Icon_Money3");
    lbReward02Number->SetText(hasBoth ? std::to_string(cash) : "");
}

void DailyTaskItem::ShowProgress(int counter, int objective, DailyQuestType type, bool isClaimed) {
    const bool isDone = counter >= objective;
    // Testing for done first caps the bar at 1, so 12 of 10 is full, and keeps an objective of 0
    // out of the division. Otherwise 3 of 4 gives 0.75.
    progress->SetAmount(isDone ? 1 : static_cast<float>(counter) / static_cast<float>(objective));
    // Unfinished quests get the button only if their type has an action to go to.
    btnGo->SetActive(!isDone && DailyQuestManager::GetQuestAction(type).action != DailyQuestAction::NONE);
    btnClaim->SetActive(isDone);
    // Undoes what SetToClaimed did to the row earlier, so it has to come before the isClaimed
    // check below.
    btnClaim->SetInteractable(true);
    btnClaim->SetText(kClaimWord);
    if (isClaimed) SetToClaimed();
}

void DailyTaskItem::SetToClaimed() {
    btnClaim->SetInteractable(false);
    btnClaim->SetText(kClaimedWord);
}

// Locks the button before claiming, so a second press cannot start another claim. A daily quest is
// claimed only if its key still finds it and its status is DONE.
void DailyTaskItem::ClaimRewardClick() {
    SetToClaimed();
    if (data_battlepass)
        DailyQuestManager::Claim(*data_battlepass);
    else if (DailyQuestData* quest = DaysQuests().Find(data);
             quest && quest->status == DailyQuestStatus::DONE)
        DaysQuests().Claim(*quest);
    if (DailyQuestPanel::Instance) DailyQuestPanel::Instance->RefreshTaskItem();
}

void DailyTaskItem::GoClick() {
    if (data_battlepass) return DailyQuestManager::ExecuteQuest(*data_battlepass);
    // A key that finds nothing makes the click do nothing.
    if (const DailyQuestData* quest = DaysQuests().Find(data)) DailyQuestManager::ExecuteQuest(*quest);
}

// ---- The list

void DailyTaskEventPanel::OnEnable() {
    dailyQuestReward->SetActive(true);
    dailyQuestTemp->SetActive(true);
    lockDailyQuest->SetActive(false);
}

int DailyTaskEventPanel::CompareDailyQuestData(const DailyQuestData& a, const DailyQuestData& b) {
    // Less gold comes first: 50 against 80 gives -30. RefreshTaskItem sorts in the same order.
    return a.rewardGold - b.rewardGold;
}

void DailyTaskEventPanel::Show() {
    if (DSystem::instance()->userData->dailyQuestData().empty()) DaysQuests().Init(true);
    infoPanel->SetActive(true);
    RefreshTaskItem();
}

void DailyTaskEventPanel::RefreshTaskItem() {
    DSystem& game = *DSystem::instance();
    // A reference, so the sort below reorders the user's own list and not a copy.
    auto& quests = game.userData->dailyQuestData();
    // Stable, so quests with equal gold keep their order from one refresh to the next.
    std::ranges::stable_sort(quests, {}, &DailyQuestData::rewardGold);
    game.CallQuestComplete();
    listDailyTaskItem.Show(quests, [](DailyTaskItem& row, const DailyQuestData& quest) { row.Show(quest); });

    const int needed = DaysQuests().NUM_QUEST_TO_CLAIM_GOLD(), done = DaysQuests().CountFinishedQuest();
    const bool isClaimed = game.userData->dailyQuestClaimedBigReward();
    lbAllReward->SetTextId(kAllQuestsText, engine::Format("<color=Ember>{0}</color>", needed));
    lblRewardNum->SetText(DailyQuestManager::GOLD_FINISH_ALL_QUEST());
    // Only the needed number counts, not the whole list: with 4 needed, the button works at 4 done
    // even if a fifth quest is open. Once claimed, it stays locked.
    btnClaimAll->SetInteractable(!isClaimed && done >= needed);
    btnClaimAll->SetText(isClaimed ? kClaimedWord : kClaimWord);
    lbProgress->SetText("{0}/{1}", done, needed);
    // Cast to float, since 2 of 5 in whole numbers would leave the bar empty.
    sliderProgress->SetAmount(static_cast<float>(done) / static_cast<float>(needed));
    lbComplete->SetActive(isClaimed);
    // The wording depends on the network, but the label is visible only after the reward is
    // claimed.
    lbComplete->SetTextId(game.isNetworkAvailable() ? kDoneForTodayText : kNoNewQuestsText);
    InProcess->SetActive(!isClaimed);
    btnRefresh->SetActive(game.isUseCheat);
}

void OnOffComponent::SetActive(bool isActive) {
    // Only recolours the graphics; none of them is switched on or off.
    for (const auto& graphic : graphics) graphic->SetColour(isActive ? activeColor : deactiveColor);
}

}  // namespace Orvale
