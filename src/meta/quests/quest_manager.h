#pragma once

#include "engine/scene/component.h"
#include "terms/equipment_type.h"
#include "terms/quest_type.h"

namespace Orvale {

struct MainQuestData;

// The pool of main quests, and the three of them on display. They are switched off: battles report to
// `Counter`, which counts nothing.
class QuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static constexpr int MAIN_QUEST_MAX_QUEST = 3;

    void Init();
    static void InitVariables();
    static void MigrateOldSystem();
    static int GenQuestId();    // 1 to the last, and round again
    static int GetNextQuest();  // 0 when none is good
    static bool IsGoodQuestToAdd(int id);
    static bool CanGenerateThisQuest(QuestType type, int objType);

    void Counter(QuestType, int = -1, int = 1, EquipmentType = EquipmentType::None) {}
    void CheckProperty(QuestType, int) {}
    void ResetQuestBattle() { CheckResetIfNotCompleted(QuestType::HeadshotPerBattle); }
    void CheckResetIfNotCompleted(QuestType type);

    static MainQuestData* GetQuestData(int questId);
    static bool IsQuestTypeCompleted(QuestType type);
    int CounterQuestDone() const;  // on display, completed and not rewarded
};

}  // namespace Orvale
