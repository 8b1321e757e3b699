#pragma once

#include "liveops/passes/pass_flow.h"

namespace Orvale {

// Introduces the quest pass, which gives extra rewards for daily quests. The pass has no icon on the map. Its
// button is in the screen of the daily quests, so this flow waits until the player opens this screen.
class QuestPassFlow : public PassFlow {
    DESCRIBED(PassFlow)
public:
    // If the save has no such flag yet, GuessFirstTime concludes from the claimed rewards whether the player
    // knows the pass.
    static FirstTimeFlag FirstShow;
    QuestPassFlow();

    using IconFlow::RunTutorial;           // public here, but at present only IconFlow calls it
    static bool CheckCurViewDailyQuest();  // whether the screen of the daily quests is open

private:
    void Check() override;
    bool IsOnItsScreen() const override { return CheckCurViewDailyQuest(); }
    bool GatesHold() override;
    engine::Routine<> Steps() override;

    bool isFetched = false;  // whether a season of the pass runs; the introduction needs one
    float timeFetch = 0;     // seconds since this flow last asked for the season
};

}  // namespace Orvale
