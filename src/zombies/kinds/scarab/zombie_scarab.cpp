#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/core/tween.h"
#include "skills/frame/targets.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// Small and many. A dead one lies on its back for a moment.
class ZombieScarab final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        animator->SetEnabled(false);
        const float height = Position().y - Targets::GroundBelow(Position()).y;
        const Vec3 middle = Pelvis->Position();
        const engine::Rotation over = Turn() * engine::Rotation::Euler(0, 0, 180);
        Object().SetPlace(middle + over * Turn().Inverse() * (Position() - middle), over);
        StopAndDie(part, skill, strength, skillType);
        if (isThrowUp) StopThrowUp();
        if (height > 0.1f) Fall(height);
        DeadDone(0);
    }

private:
    // A skill may have lifted it. As that lets go of it, it ends the tweens of the object.
    void Fall(float height) {
        constexpr float kPull = 9.8f, kLongest = 0.6f;  // before it goes
        engine::Tween::Run(
            *Pelvis, std::min(std::sqrt(2 * height / kPull), kLongest),
            [this, from = Position(), height](float t) { SetPosition(from - Vec3::Up() * (height * t)); })
            .Ease(engine::Ease::InQuad);
    }
};
DESCRIBE(ZombieScarab)

}  // namespace Orvale
