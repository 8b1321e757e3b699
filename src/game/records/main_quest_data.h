#pragma once

#include <string>

namespace Orvale {

enum class QuestType : int;

// How far the player is in one main quest. A quest has several rounds ("loops"), each with a higher
// objective. The tables give the reward in skulls, and CashForSkulls converts them into cash.
struct MainQuestData {
    int questId = 0;
    QuestType questType{1};  // QuestType::Payment
    int questObjType = 0;    // the id of what is counted, such as a kind of enemy or a gun; -1 for anything
    int questSkull = 0;      // the reward in skulls
    int questCounterObjDefine = 0;   // the objective of this round
    int questMaxCounterDefine = -1;  // the highest objective; -1 for no limit
    int questCounter = 0;            // the number that the player has reached in this round
    // How the objective grows with each round: a positive number is added, and -3 multiplies by 3. With -1,
    // the quest has only one round.
    int questLoopDefine = -1;
    int questLoopCounter = 0;      // the finished rounds
    int questRewardCashValue = 0;  // the reward in cash
    int questSkipGold = 0;         // the price in gold for skipping this round
    bool isReceiveReward = false;  // whether the player has claimed the reward of this round

    static MainQuestData LoadQuestFromConfig(int questId);  // gives an empty quest for an unknown id
    static MainQuestData FromString(std::string_view text);
    std::string ToString() const;

    int GetQuestId() const { return questId; }
    QuestType GetQuestType() const { return questType; }
    int GetQuestObjType() const { return questObjType; }
    int GetQuestSkull() const { return questSkull; }
    int GetCounter() const { return questCounter; }
    int GetGoalCounter() const { return questCounterObjDefine; }
    int GetQuestMaxCounter() const { return questMaxCounterDefine; }
    int GetQuestLoop() const { return questLoopCounter; }
    int GetQuestLoopDefine() const { return questLoopDefine; }
    int GetRewardCash() const { return questRewardCashValue; }
    int GetGoldSkipQuest() const { return questSkipGold; }
    bool IsReceiveRewards() const { return isReceiveReward; }
    void MarkRewardsReceived(bool isReceived) { isReceiveReward = isReceived; }

    bool IsCompleted() const;
    bool IsValidQuest() const;    // whether the quest has another round
    float GetDivCounter() const;  // the progress in this round, from 0 to 1
    void IncreaseObjCounter(int more);
    void SetObjCounter(int counter) { questCounter = counter; }
    void MarkCompleted();

    void SetQuestLoop(int loops);  // also raises the objective, but only once, however large `loops` is
    void IncreaseQuestLoop();
    void LevelUpQuest();          // begins the next round
    void ComputeNewObjCounter();  // raises the objective for the next round

    static int CashForSkulls(int skulls);          // more at a higher level of the player in the main quests
    void ComputeCashRewardValue(int numberSkull);  // sets the reward in cash; -1 stands for questSkull
    int ComputeGoldSkip() const;                   // the price for skipping this round
    void UpdateGoldSkip();                         // sets `questSkipGold` to that price
};

}  // namespace Orvale
