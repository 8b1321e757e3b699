#pragma once

#include "engine/scene/component.h"
#include "terms/equipment_type.h"
#include "terms/quest_type.h"

namespace Orvale {

// The main quests. There are none yet.
class QuestManager : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init() {}
    void ResetQuestBattle() {}
    void Counter(QuestType, int = -1, int = 1, EquipmentType = EquipmentType::None) {}
    void CheckResetIfNotCompleted(QuestType) {}
    void CheckProperty(QuestType, int) {}
    int CounterQuestDone() const { return 0; }
};

}  // namespace Orvale
