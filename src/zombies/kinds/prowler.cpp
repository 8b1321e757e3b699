#include "zombies/kinds/prowler.h"

#include "battle/level/zombie_destination_limit.h"
#include "core/is_one_of.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

using engine::Rotation;

// Also sets `desRot`, the direction to which the body turns.
void Prowler::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    ZombieSpecialNew::UpdateDestination();
    if (const Vec3 heading = NewAgent->Velocity().Flat(); heading != Vec3{}) desRot = Rotation::Look(heading);
}

// Turns to the middle of the circle from which enemies attack. `counter` is the part of this turn that is
// made now, from 0 to 1. The two flags are ignored: this enemy turns neither to an obstacle nor up or down.
void Prowler::UpdateLookAtTarget(bool, float counter, bool) {
    const Vec3 heading = (ZombieDestinationLimit::Instance()->Position() - Position()).Flat();
    desRot = Lerp(desRot, Rotation::Look(heading), engine::Clamp01(counter));
}

bool IsGunfire(const SkillHit& hit) {
    using enum Skill_Type;
    // `spab` is the blast that did the damage.
    return hit.gunDmg || (hit.spab && IsOneOf(hit.skillType,
                                              {FireMiniGrenade, FireRocketLauncher, FireRocketLauncherMini}));
}

// The walking state of the hedgehog. The agent moves the hedgehog, and the clip plays as fast as it walks.
class OnHedgehogMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        if (animator->Speed() > 0) ReleaseAgent();  // a frozen enemy stays where he is
        Frame(0);
        BeginSteps();
    }
    void Frame(float) override {
        constexpr float kSpeedOfClip = 0.5f;  // metres a second
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
        zombie->SetFloat(DAnimParam::AnimMoveMultiplier, zombie->moveSpeed / kSpeedOfClip);
    }
};
DESCRIBE(OnHedgehogMove)

// The crocodile's animator has a name of its own for the same state.
class OnCrocodileMove : public OnHedgehogMove {
    DESCRIBED(OnHedgehogMove)
};
DESCRIBE(OnCrocodileMove)

}  // namespace Orvale
