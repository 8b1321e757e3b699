#include "zombies/zombie_special_new.h"

#include "engine/animation/animator.h"

namespace Orvale {

// Small and many. A dead one lies on its back for a moment.
class ZombieScarab final : public ZombieSpecialNew {
    DESCRIBED(ZombieSpecialNew)
public:
    void Dead(ZombiePart part, AnimSkill skill, AnimStrength strength, Skill_Type skillType) override {
        if (isDeadAlready) return;
        animator->SetEnabled(false);
        const Vec3 middle = Pelvis->Position();
        const engine::Rotation over = Turn() * engine::Rotation::Euler(0, 0, 180);
        Object().SetPlace(middle + over * Turn().Inverse() * (Position() - middle), over);
        StopAndDie(part, skill, strength, skillType);
        DeadDone(0);
    }
};
DESCRIBE(ZombieScarab)

}  // namespace Orvale
