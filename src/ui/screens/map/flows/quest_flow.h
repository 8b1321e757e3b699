#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Introduces the daily quests. The guide leads the player to the first quest, which this flow has finished
// for him, so that he can claim a reward at once. Later this flow also shows a countdown on the icon. It
// appears when the player has claimed the big reward of the day, and ends at midnight, when new quests come.
class QuestFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static inline FirstTimeFlag FirstShow{"first_time_unlock_quest"};
    QuestFlow();

private:
    void OnFrame() override;
    void RunTutorial() override;
    engine::Routine<> MoreSteps() override;
    // Waits until the quest screen is open, and points at its first quest.
    static engine::Routine<> WaitShowDailyQuest();
};

}  // namespace Orvale
