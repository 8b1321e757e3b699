/*
 * Builds event quests from config rows and the player's level, and brings existing ones up to date
 * with their row. Creation and UpdateQuest share TakeTerms, so the objective and rewards are
 * worked out the same way in both, and the player's progress is not touched there.
 */
#include "unused/meta/quests/event_quest_data.h"

#include "config/config_manager.h"
#include "config/record_text.h"
#include "config/tables/progress/config_daily_quest.h"
#include "game/game_hub.h"
#include "game/helpers/c_debug.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(EventQuestData, questType, descriptionId, objectId, counterObjective, curCounter, rewardMoney,
         rewardGold, difficulty, status)

namespace {

const EventQuestRecord* EventQuestRow(int index) {
    const ConfigEventQuest* rows = ConfigManager::instance()->configEventQuest();
    // Null both when there is no config and when the index is out of range, so callers have a
    // single case to test.
    return rows && index >= 0 && index < rows->count() ? rows->GetQuest(index) : nullptr;
}

void TakeTerms(EventQuestData& quest, const EventQuestRecord& record, int playerLevel) {
    // Without useRank the level counts as 1. A bonus of 10 and money of 5 give 30 to a player at
    // level 4 with it, and 15 without.
    const int level = record.useRank ? playerLevel : 1;
    quest.descriptionId = record.descId;
    quest.counterObjective = record.counter;
    quest.rewardMoney = record.moneyBonus + level * record.money;
    quest.rewardGold = record.goldBonus + level * record.gold;
}

}  // namespace

EventQuestData EventQuestData::createEventQuestData(const DataNetworkTransfer::UserData& user,
                                                    EventQuestDifficulty difficulty,
                                                    const EventQuestRecord& record) {
    // The counter and status keep the defaults of a fresh quest, as nothing below sets them.
    EventQuestData quest;
    quest.questType = static_cast<EventQuestType>(record.questType);
    quest.objectId = record.objId;
    // DEFAULT is stored as EASY, so a quest built here does not hold DEFAULT.
    quest.difficulty = difficulty == EventQuestDifficulty::DEFAULT ? EventQuestDifficulty::EASY : difficulty;
    TakeTerms(quest, record, user.level);
    return quest;
}

std::optional<EventQuestData> EventQuestData::createEventQuestData(const DataNetworkTransfer::UserData& user,
                                                                   EventQuestDifficulty difficulty,
                                                                   int index) {
    const EventQuestRecord* record = EventQuestRow(index);
    // No row means no quest, which the caller sees as an empty optional.
    if (!record) return {};
    return createEventQuestData(user, difficulty, *record);
}

void EventQuestData::UpdateQuest(const EventQuestRecord& record) {
    // A record of another type or object leaves the quest alone. The level is the player's current
    // one, so rewards may differ from those at creation.
    if (record.questType == engine::Index(questType) && record.objId == objectId)
        TakeTerms(*this, record, GameHub::instance()->userData->level);
}

// Takes over only the type and the objective of the row. Without such a row it returns false and
// changes nothing.
bool EventQuestData::checkEventQuestData(int index) {
    const EventQuestRecord* record = EventQuestRow(index);
    if (!record) return false;
    questType = static_cast<EventQuestType>(record->questType);
    counterObjective = record->counter;
    return true;
}

// Orders by type alone, so two quests of one type compare as 0 even if their objects differ.
int EventQuestData::CompareTo(const EventQuestData& other) const {
    return engine::Index(questType) - engine::Index(other.questType);
}

void EventQuestData::PrintDebug() const { CDebug::Log(RecordText("EventQuestData", *this)); }

}  // namespace Orvale
