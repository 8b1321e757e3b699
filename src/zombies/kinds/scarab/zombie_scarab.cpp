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
        StopAndDie(part, skill, strength, skillType);
        if (isThrowUp) StopThrowUp();
        TurnOver(height > 0.1f ? height : 0);
        DeadDone(0);
    }

private:
    // It turns about its middle, and falls if a skill had lifted it. This runs on the pelvis: a skill that
    // lets go of the scarab ends the tweens of its own object.
    void TurnOver(float height) {
        constexpr float kTurning = 0.15f, kPull = 9.8f, kLongest = 0.6f;  // before it goes
        const float falling = std::min(std::sqrt(2 * height / kPull), kLongest);
        const float whole = std::max(kTurning, falling);
        const Vec3 middle = Pelvis->Position(), below = Turn().Inverse() * (Position() - middle);
        engine::Tween::Run(*Pelvis, whole, [=, this, turn = Turn()](float t) {
            const float turned = engine::Clamp01(t * whole / kTurning);
            const float fallen = falling > 0 ? engine::Clamp01(t * whole / falling) : 0;
            const engine::Rotation over = turn * engine::Rotation::Euler(0, 0, 180 * turned);
            Object().SetPlace(middle + over * below - Vec3::Up() * (height * fallen * fallen), over);
        }).Ease(engine::Ease::Linear);
    }
};
DESCRIBE(ZombieScarab)

}  // namespace Orvale
