#include "zombies/kinds/prowler.h"

#include "battle/level/zombie_destination_limit.h"
#include "core/is_one_of.h"
#include "terms/skill_type.h"
#include "zombies/behaviours/walking.h"

namespace Orvale {

using engine::Rotation;

void Prowler::UpdateDestination() {
    if (!NewAgent->IsOnMesh()) return;
    ZombieSpecialNew::UpdateDestination();
    if (const Vec3 heading = NewAgent->Velocity().Flat(); heading != Vec3{}) desRot = Rotation::Look(heading);
}

void Prowler::UpdateLookAtTarget(bool, float counter, bool) {
    const Vec3 heading = (ZombieDestinationLimit::Instance()->Position() - Position()).Flat();
    desRot = Lerp(desRot, Rotation::Look(heading), engine::Clamp01(counter));
}

bool IsGunfire(const SkillHit& hit) {
    using enum Skill_Type;
    return hit.gunDmg || (hit.spab && IsOneOf(hit.skillType,
                                              {FireMiniGrenade, FireRocketLauncher, FireRocketLauncherMini}));
}

// For a clip that walks half a metre a second.
class OnHedgehogMove : public Walking<> {
    DESCRIBED(engine::StateBehaviour)
    void Enter() override {
        if (animator->Speed() > 0) ReleaseAgent();
        Frame(0);
        BeginSteps();
    }
    void Frame(float) override {
        zombie->SetAgentSpeed();
        zombie->UpdateDestination();
        zombie->SetFloat(DAnimParam::AnimMoveMultiplier, zombie->moveSpeed * 2);
    }
};
DESCRIBE(OnHedgehogMove)

class OnCrocodileMove : public OnHedgehogMove {
    DESCRIBED(OnHedgehogMove)
};
DESCRIBE(OnCrocodileMove)

}  // namespace Orvale
