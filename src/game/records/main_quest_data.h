#pragma once

#include "terms/quest_type.h"

namespace Orvale {

// How far the player is in one main quest.
struct MainQuestData {
    int questId = 0;
    QuestType questType = QuestType::Payment;
    int questObjType = 0;  // what is counted: a kind of enemy, a gun
    int questSkull = 0;
    int questCounterObjDefine = 0;   // the objective
    int questMaxCounterDefine = -1;  // its cap; -1: none
    int questCounter = 0;
    int questLoopDefine = -1;  // added to the objective each round; -n multiplies it; -1: one round only
    int questLoopCounter = 0;
    int questRewardCashValue = 0;
    int questSkipGold = 0;
    bool isReceiveRewards = false;
};

}  // namespace Orvale
