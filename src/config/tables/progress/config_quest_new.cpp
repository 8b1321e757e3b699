#include "config/tables/progress/config_quest_new.h"

#include <algorithm>
#include <numeric>

#include "engine/core/random.h"

namespace Orvale {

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
    std::vector<NewQuestRecord*> left = records, picked;
    while (static_cast<int>(picked.size()) < num) {
        const int total = std::accumulate(left.begin(), left.end(), 0,
                                          [](int sum, auto* quest) { return sum + quest->rate; });
        if (total <= 0) break;
        int roll = engine::Random::Range(0, total);
        const auto next = std::ranges::find_if(left, [&](auto* quest) { return (roll -= quest->rate) < 0; });
        picked.push_back(*next);
        left.erase(next);
    }
    return picked;
}

BattlePassQuestRecord* ConfigBattlePassQuest::GetQuestByType(int type) const {
    return FindFirst([&](const auto& quest) { return quest.questType == type; });
}

}  // namespace Orvale
