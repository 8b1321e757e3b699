#include "config/tables/progress/config_daily_quest.h"

#include <algorithm>

#include "config/record_text.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(DailyQuestRecord, index, questType, descId, objId, counter, rate, useRank, money, gold, moneyBonus,
         goldBonus, questId)
DESCRIBE(EventQuestRecord, index, questType, descId, objId, counter, rate, useRank, money, gold, moneyBonus,
         goldBonus)
CONFIG_TABLE(ConfigDailyQuest)
CONFIG_TABLE(ConfigEventQuest)

namespace {

// With rates of 20, 15 and 30 in the file, `rate` becomes 20, 35 and 65. A random number from 1 to 100 then
// chooses the first quest whose `rate` is not below it.
void SumUpRates(const auto& quests) {
    std::int16_t sum = 0;
    for (auto* quest : quests) {
        sum = static_cast<std::int16_t>(sum + quest->rate);
        quest->rate = sum;
    }
}

// SumUpRates has run before. So only the quests before the first one with a rate in the file are left out.
int CountQuestsWithRate(const auto& quests) {
    return static_cast<int>(std::ranges::count_if(quests, [](const auto* quest) { return quest->rate > 0; }));
}

}  // namespace

void DailyQuestRecord::PrintDebug() const { CDebug::Log(RecordText("DailyQuestRecord", *this)); }
void EventQuestRecord::PrintDebug() const { CDebug::Log(RecordText("EventQuestRecord", *this)); }

void ConfigDailyQuest::OnDataLoaded() {
    RebuildIndexField("index");
    SumUpRates(records);
}

DailyQuestRecord* ConfigDailyQuest::GetQuestByType(int type) const {
    return FindFirst([&](const auto& quest) { return quest.questType == type; });
}

DailyQuestRecord* ConfigDailyQuest::GetQuestByTypeAndCounter(int type, int objectCounter) const {
    return FindFirst(
        [&](const auto& quest) { return quest.questType == type && quest.counter == objectCounter; });
}

int ConfigDailyQuest::CountAvailableQuest() const { return CountQuestsWithRate(records); }

void ConfigEventQuest::OnDataLoaded() {
    RebuildIndexField("index");
    SumUpRates(records);
}

bool ConfigEventQuest::HaveQuestType(int type, int objectid) const {
    return FindFirst([&](const auto& quest) { return quest.questType == type && quest.objId == objectid; });
}

int ConfigEventQuest::CountAvailableQuest() const { return CountQuestsWithRate(records); }

}  // namespace Orvale
