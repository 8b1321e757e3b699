#pragma once

#include "ui/screens/map/flows/icon_flow.h"

namespace Orvale {

// Points at the quest pass when the quests are first opened after it has begun.
class QuestPassFlow : public IconFlow {
    DESCRIBED(IconFlow)
public:
    static FirstTimeFlag FirstShow;  // without its key: whether the first tier's reward is still to be had
    QuestPassFlow();

    using IconFlow::RunTutorial;
    static bool CheckCurViewDailyQuest();

private:
    int UnlockValue() const override;
    void Check() override;
    bool IsOnItsScreen() const override { return CheckCurViewDailyQuest(); }
    bool GatesHold() override;
    engine::Routine<> Steps() override;

    bool isFetched = false;
    float timeFetch = 0;
};

}  // namespace Orvale
