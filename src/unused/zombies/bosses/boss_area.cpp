/*
 * Picks a random point on a circle, level with its centre, and moves the target there.
 */
#include "unused/zombies/bosses/boss_area.h"

#include <cmath>

#include "engine/core/random.h"

namespace Orvale {

DESCRIBE(BossArea, radius, target, _tf)

void BossArea::OnCreate() {
    if (!_tf) _tf = Object();
}

engine::Ref<engine::SceneObject> BossArea::getTarget() {
    const float angle = engine::Random::Range(0.0f, 2 * engine::kPi);
    // Each call moves the same object, so targets returned earlier move too.
    target->SetPosition(_tf->Position() + engine::Vec3{std::cos(angle), 0, std::sin(angle)} * radius);
    return target;
}

}  // namespace Orvale
