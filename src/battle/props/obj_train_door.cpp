#include "battle/props/obj_train_door.h"

#include "engine/core/tween.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(ObjTrainDoor::Leaf, object, to, duration)
DESCRIBE(ObjTrainDoor, TweenDoor1, TweenDoor2, Open)

void ObjTrainDoor::Open() {
    CDebug::Log("door was opened");
    for (const Leaf& leaf : {TweenDoor1, TweenDoor2}) Tween::MoveLocal(*leaf.object, leaf.to, leaf.duration);
    // This object is the sensor in front of the doors. The doors are other objects, and go on moving.
    Object().SetActive(false);
}

}  // namespace Orvale
