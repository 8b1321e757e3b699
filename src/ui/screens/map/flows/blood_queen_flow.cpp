#include "ui/screens/map/flows/blood_queen_flow.h"

#include "game/game_hub.h"
#include "game/user_data.h"

namespace Orvale {

DESCRIBE(BloodQueenFlow)

namespace {
constexpr int kMissionOfQueen = 80;
}

FirstTimeFlag BloodQueenFlow::FirstShow{"first_time_blood_queen", [] {
                                            return GameHub::instance()->userData->BattleCompletedVal().Max() <=
                                                   kMissionOfQueen;
                                        }};

BloodQueenFlow::BloodQueenFlow()
    : IconFlow({.least = kMissionOfQueen,
                .hidesIcon = false,
                .firstShow = &FirstShow,
                .priority = TutorialPriority::Default,
                .text = 27901,
                .track = "BLOODQUEEN"}) {}

engine::Routine<> BloodQueenFlow::Steps() {
    co_await WaitWorldMap();
    co_await Say(row.text);
    co_await Track(1);
}

}  // namespace Orvale
