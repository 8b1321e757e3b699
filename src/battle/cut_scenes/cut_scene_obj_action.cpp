#include "battle/cut_scenes/cut_scene_obj_action.h"

#include <utility>

namespace Orvale {

DESCRIBE(CutSceneObjAction, Obj, isStoreOriginal, StartTime, Action, Done)

void CutSceneObjAction::Action() { StartRoutine(BeginInTime()); }

engine::Routine<> CutSceneObjAction::BeginInTime() {
    if (StartTime > 0) co_await engine::Seconds(StartTime);
    hasBegun = true;
    Begin();
}

void CutSceneObjAction::Done() {
    StopAllRoutines();
    if (std::exchange(hasBegun, false)) End();
}

}  // namespace Orvale
