#include "ui/screens/mission/lost_mission.h"

#include <utility>

#include "engine/core/per_run.h"

namespace Orvale {

namespace {
engine::PerRun<int> lostMission, missionToOpen;
}

void LostMission::Note(int mission, bool isWin) { *lostMission = *missionToOpen = isWin ? 0 : mission; }
bool LostMission::Is(int mission) { return mission != 0 && mission == *lostMission; }
int LostMission::TakeForMap() { return std::exchange(*missionToOpen, 0); }

}  // namespace Orvale
