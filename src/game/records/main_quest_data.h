#pragma once

#include <string>

namespace Orvale {

enum class QuestType : int;

// How far the player is in one main quest.
struct MainQuestData {
    int questId = 0;
    QuestType questType{1};  // Payment
    int questObjType = 0;    // what is counted: a kind of enemy, a gun
    int questSkull = 0;
    int questCounterObjDefine = 0;   // the objective
    int questMaxCounterDefine = -1;  // its cap; -1: none
    int questCounter = 0;
    int questLoopDefine = -1;  // added to the objective each round; -n multiplies it; -1: one round only
    int questLoopCounter = 0;
    int questRewardCashValue = 0;
    int questSkipGold = 0;
    bool isReceiveReward = false;

    static MainQuestData LoadQuestFromConfig(int questId);  // an empty one for an unknown id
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
    bool IsValidQuest() const;    // it has a round to come
    float GetDivCounter() const;  // 0 to 1
    void IncreaseObjCounter(int more);
    void SetObjCounter(int counter) { questCounter = counter; }
    void MarkCompleted();

    void SetQuestLoop(int loops);
    void IncreaseQuestLoop();
    void LevelUpQuest();  // the next round
    void ComputeNewObjCounter();

    static int CashForSkulls(int skulls);
    void ComputeCashRewardValue(int numberSkull);  // -1: its own
    int ComputeGoldSkip() const;
    void UpdateGoldSkip();
};

}  // namespace Orvale
