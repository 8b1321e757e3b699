#include "effects/my_rotation.h"

namespace Orvale {

DESCRIBE(MyRotation, rot)

void MyRotation::OnSceneStart() {
    if (engine::Random::Range(0, 2) == 0) rot = rot * -1;
}

void MyRotation::OnFrame() { Object().SetLocalTurn(Object().LocalTurn() * engine::Rotation::Euler(rot * engine::Time::Delta())); }

}  // namespace Orvale
