#pragma once

#include <optional>

#include "terms/quest_type.h"

namespace Orvale {

// The older form of a main quest. Nothing makes one; see MainQuestData.
struct QuestData {
    int questId = 0;
    QuestType questType = QuestType::Payment;
    int counterObjective = 0, currCounter = 0, oldCounter = 0;
    int idObject = 0;
    int rewardPaymentMoney = 0;  // cash
    bool rewarded = false;
    int oneTimeOffer = 0;

    static std::optional<QuestData> createQuestData(int questId);
    bool checkQuestData();  // takes its row's goal; false without one
};

}  // namespace Orvale
