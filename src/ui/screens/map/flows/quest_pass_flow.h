#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Points at the quest pass when the quests are first opened after it has begun.
class QuestPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    static FirstTimeFlag FirstShow;
    QuestPassFlow();

    using IconFlow::RunTutorial;
    static bool CheckCurViewDailyQuest();

private:
    void Check() override;
    bool IsOnItsScreen() const override { return CheckCurViewDailyQuest(); }
    bool GatesHold() override;
    engine::Routine<> Steps() override;

    bool isFetched = false;
    float timeFetch = 0;
};

}  // namespace Orvale
