#include "ui/screens/map/flows/blood_queen_flow.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(BloodQueenFlow)

BloodQueenFlow::BloodQueenFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Default,
                .text = 27901,
                .track = "BLOODQUEEN"}) {}

// The two missions after hers are open before she is beaten.
bool BloodQueenFlow::GatesHold() {
    constexpr int kHerMission = 80;
    return GameHub::instance()->userData->BattleCompletedVal().Contains(kHerMission);
}

engine::Routine<> BloodQueenFlow::Steps() {
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
}

}  // namespace Orvale
