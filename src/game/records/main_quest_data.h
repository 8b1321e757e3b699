#pragma once

#include <string>

namespace Orvale {

enum class QuestType : int;

// How far the player is in one main quest. A quest has several rounds, each with a higher objective. Its
// reward depends on its skulls.
struct MainQuestData {
    int questId = 0;
    QuestType questType{1};  // QuestType::Payment
    int questObjType = 0;    // the id of what is counted, such as a kind of enemy or a gun; -1 for anything
    int questSkull = 0;
    int questCounterObjDefine = 0;   // the objective of this round
    int questMaxCounterDefine = -1;  // the highest objective; -1 for no limit
    int questCounter = 0;            // the number that the player has reached in this round
    // How the objective grows with each round: a positive number is added, and -3 multiplies by 3. With -1,
    // the quest has only one round.
    int questLoopDefine = -1;
    int questLoopCounter = 0;  // the finished rounds
    int questRewardCashValue = 0;
    int questSkipGold = 0;         // the price for skipping this round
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

    void SetQuestLoop(int loops);  // also raises the objective once, as for the next round
    void IncreaseQuestLoop();
    void LevelUpQuest();  // begins the next round
    void ComputeNewObjCounter();

    static int CashForSkulls(int skulls);
    void ComputeCashRewardValue(int numberSkull);  // -1 stands for questSkull
    int ComputeGoldSkip() const;
    void UpdateGoldSkip();
};

}  // namespace Orvale
