#include "battle/kill_cam/my_auto_rotate.h"

#include "engine/core/time.h"
#include "engine/scene/scene_object.h"

namespace Orvale {

using engine::Rotation, engine::Time;

DESCRIBE(MyAutoRotate, RotateSpeed, IsIgnoreTimeScale)

void MyAutoRotate::OnFrame() {
    // The speed is the square of the vector's length: twice the length gives four times the speed.
    const float degrees =
        RotateSpeed.SquaredLength() * (IsIgnoreTimeScale ? Time::UnscaledDelta() : Time::Scale());
    if (degrees != 0)
        Object().SetLocalTurn(Object().LocalTurn() * Rotation::AngleAxis(degrees, RotateSpeed.Normalized()));
}

}  // namespace Orvale
