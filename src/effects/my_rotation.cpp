#include "effects/my_rotation.h"

namespace Orvale {

DESCRIBE(MyRotation, rot)

void MyRotation::OnSceneStart() {
    const bool turnsBack = engine::Random::Range(0, 2) == 0;  // 0 or 1
    if (turnsBack) rot = rot * -1;
}

void MyRotation::OnFrame() {
    Object().SetLocalTurn(Object().LocalTurn() * engine::Rotation::Euler(rot * engine::Time::Delta()));
}

}  // namespace Orvale
