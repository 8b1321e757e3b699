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
};

// Points at the quest pass when the quests are first opened after it has begun.
class QuestPassFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static FirstTimeFlag FirstShow;  // without its key: whether the first tier's reward is still to be had
    QuestPassFlow();

private:
    int UnlockValue() const override;
    void Check() override;
    bool IsOnItsScreen() const override;
    bool GatesHold() override;
    engine::Routine<> Steps() override;

    bool isFetched = false;
    float timeFetch = 0;
};

}  // namespace Orvale
