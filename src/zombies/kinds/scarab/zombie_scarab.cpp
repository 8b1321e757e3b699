#include <algorithm>
#include <cmath>

#include "engine/animation/animator.h"
#include "engine/core/tween.h"
#include "skills/frame/targets.h"
#include "zombies/zombie_special_new.h"

namespace Orvale {

// A small beetle that comes in large numbers. A dead scarab turns onto its back before it vanishes.
class ZombieScarab final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        animator->SetEnabled(false);
        constexpr float kStandsOnGround = 0.1f;  // metres
        const float height = Position().y - Targets::GroundBelow(Position()).y;
        StopAndDie(part, skill, strength, skillType);
        if (isThrowUp) StopThrowUp();  // a skill had lifted the scarab
        TurnOver(height > kStandsOnGround ? height : 0);
        DeadDone(/*timeLength=*/0);  // the body still stays for 0.8 seconds
    }

private:
    // Turns the scarab about its middle. If a skill has lifted it, it also falls by `height` metres. The
    // tween belongs to the pelvis, because a skill that lets go of the scarab ends all tweens of the scarab's
    // object.
    void TurnOver(float height) {
        constexpr float kTurnTime = 0.15f;        // seconds
        constexpr float kLongestFallTime = 0.6f;  // seconds; the body vanishes soon after that
        constexpr float kGravity = 9.8f;          // metres a second, each second
        const float fallTime = std::min(std::sqrt(2 * height / kGravity), kLongestFallTime);
        const float seconds = std::max(kTurnTime, fallTime);
        const Vec3 middle = Pelvis->Position();
        const Vec3 fromMiddle = Turn().Inverse() * (Position() - middle);
        engine::Tween::Run(*Pelvis, seconds, [=, this, turn = Turn()](float t) {
            const float turned = engine::Clamp01(t * seconds / kTurnTime);
            const float fallen = fallTime > 0 ? engine::Clamp01(t * seconds / fallTime) : 0;
            const engine::Rotation over = turn * engine::Rotation::Euler(0, 0, 180 * turned);
            Object().SetPlace(middle + over * fromMiddle - Vec3::Up() * (height * fallen * fallen), over);
        }).Ease(engine::Ease::Linear);
    }
};
DESCRIBE(ZombieScarab)

}  // namespace Orvale
