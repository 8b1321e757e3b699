#include "ui/screens/mission/lost_mission.h"

#include <utility>

#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<int> lostMission, missionToOpen;  // 0 for none
}

void LostMission::Note(int mission, bool isWin) {
    const int lost = isWin ? 0 : mission;
    *lostMission = lost;
    *missionToOpen = lost;
}

bool LostMission::Is(int mission) { return mission != 0 && mission == *lostMission; }
int LostMission::TakeForMap() { return std::exchange(*missionToOpen, 0); }

}  // namespace Orvale
