#include "battle/cut_scenes/cut_scene_action.h"

#include "core/paths/d_route.h"
#include "terms/effect_id.h"

namespace Orvale {

DESCRIBE(CutSceneAction, ZombieCutscene, MoveType, Route, Speed, ActionType, StartTime, StartActionTime,
         EndTime, ActionObject, ForceDir, Idle, Anim, isLoopAnim, Sounds, SoundTiming)

}  // namespace Orvale
