#pragma once

#include "engine/scene/component.h"
#include "terms/equipment_type.h"
#include "terms/quest_type.h"

namespace Orvale {

struct MainQuestData;

// Main quests, of which the player had three at a time. They are switched off: the game still creates them at
// each start and reports to `Counter` what the player does, but `Counter` does nothing.
class QuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAIN_QUEST_MAX_QUEST = 3;

    void Init();                     // creates all main quests, and chooses the three that the player has
    static void InitVariables();     // deletes all main quests
    static void MigrateOldSystem();  // lets GenQuestId begin with 1
    static int GenQuestId();         // gives the ids one after the other, and after the last one 1 again
    static int GetNextQuest();       // the next id that the player can get; 0 if there is none
    static bool IsGoodQuestToAdd(int id);  // whether the player can get the quest now
    // False if the quest is about an enemy who is in none of the player's missions. `objType` is the enemy's
    // type; other quests ignore it.
    static bool CanGenerateThisQuest(QuestType type, int objType);

    // Counter and CheckProperty do nothing, because main quests are switched off.
    void Counter(QuestType, int /*idObject*/ = -1, int /*counter*/ = 1, EquipmentType = EquipmentType::None) {
    }
    void CheckProperty(QuestType, int /*value*/) {}
    // Call this when a battle begins.
    void ResetQuestBattle() { CheckResetIfNotCompleted(QuestType::HeadshotPerBattle); }
    void CheckResetIfNotCompleted(QuestType type);  // unfinished quests of this type begin again

    static MainQuestData* GetQuestData(int questId);
    static bool IsQuestTypeCompleted(QuestType type);  // looks at the quest with the lowest id of that type
    int CounterQuestDone() const;                      // how many of the three are completed, but not claimed
};

}  // namespace Orvale
