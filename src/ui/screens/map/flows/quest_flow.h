#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Leads to the first quest, which it finishes for the player. After the day's big reward its icon counts down
// to midnight.
class QuestFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_quest"};
    QuestFlow();

private:
    void OnFrame() override;
    void RunTutorial() override;
    engine::Routine<> MoreSteps() override;
    static engine::Routine<> WaitShowDailyQuest();  // and points at its first quest
};

}  // namespace Orvale
