#include "config/tables/progress/config_quest_new.h"

#include <algorithm>
#include <numeric>

#include "engine/core/random.h"

namespace Orvale {

// In a pair such as (objId, "-1"), the text is the value of an empty cell.
DESCRIBE(NewQuestRecord, id, questType, descId, (objId, "-1"), (objName, "0"), counter, rate, rewardId,
         rewardAmount, questId)
DESCRIBE(BattlePassQuestRecord, id, week, pass, questType, descId, (objId, "-1"), (objName, "0"), counter,
         rate, rewardId, rewardAmount, skipQuestCard)

NewQuestRecord* ConfigQuestNew::GetQuestByType(int type) const {
    return FindFirst([&](const auto& quest) { return quest.questType == type; });
}

int ConfigQuestNew::CountAvailableQuest() const {
    return static_cast<int>(
        std::ranges::count_if(records, [](const auto* quest) { return quest->rate > 0; }));
}

std::vector<NewQuestRecord*> ConfigQuestNew::GetRandomQuest(int num) const {
    if (num >= count()) return records;
    std::vector<NewQuestRecord*> candidates = records, chosen;
    while (static_cast<int>(chosen.size()) < num) {
        const int sumOfRates = std::accumulate(candidates.begin(), candidates.end(), 0,
                                               [](int sum, auto* quest) { return sum + quest->rate; });
        if (sumOfRates <= 0) break;
        // Each quest has a part of the range, as long as its rate. The roll chooses the quest in whose part
        // it lies.
        int roll = engine::Random::Range(0, sumOfRates);
        auto next = candidates.begin();
        for (; roll >= (*next)->rate; ++next) roll -= (*next)->rate;
        chosen.push_back(*next);
        candidates.erase(next);
    }
    return chosen;
}

BattlePassQuestRecord* ConfigBattlePassQuest::GetQuestByType(int type) const {
    return FindFirst([&](const auto& quest) { return quest.questType == type; });
}

}  // namespace Orvale
