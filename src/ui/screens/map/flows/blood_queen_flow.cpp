#include "ui/screens/map/flows/blood_queen_flow.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(BloodQueenFlow)

BloodQueenFlow::BloodQueenFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Default,
                .text = 27901,  // what the guide says
                .track = "BLOODQUEEN"}) {}

// The player must have won this very mission. The number of his highest won mission doesn't tell that,
// because he can win the next two missions before this one.
bool BloodQueenFlow::GatesHold() {
    constexpr int kMissionOfBloodQueen = 80;
    return GameHub::instance()->userData->BattleCompletedVal().Contains(kMissionOfBloodQueen);
}

engine::Routine<> BloodQueenFlow::Steps() {
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);  // tells analytics that this step is done
}

}  // namespace Orvale
