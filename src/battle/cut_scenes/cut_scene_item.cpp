#include "battle/cut_scenes/cut_scene_item.h"

#include "core/paths/d_route.h"

namespace Orvale {

DESCRIBE(CutSceneElemBase, UseBlackScene, EndSceneDelay)
DESCRIBE(CutSceneElemSimple, From, To, MoveSpeed, RotSpeed, MoveDelay, RotateDelay, ForceRotate)
DESCRIBE(CutSceneElemRoute, Route, Speed, DelayBlack, Rotate, AutoBrake)
DESCRIBE(CutSceneElemRouteAnim, Anim)
DESCRIBE(CutSceneItem, Elements)

}  // namespace Orvale
