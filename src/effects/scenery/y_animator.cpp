#include "effects/scenery/y_animator.h"

#include <cmath>

#include "engine/core/time.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(YAnimator, yOffset, speed, passedTime)

void YAnimator::OnFrame() {
    passedTime += Time::Delta() * speed;
    SetPosition(normalPosition + Vec3::Up() * (yOffset * std::sin(passedTime)));
}

}  // namespace Orvale
