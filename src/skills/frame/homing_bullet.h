#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A bullet that first grows where it is fired. Then it follows one enemy, and turns towards him more and more
// quickly. If the enemy dies first, the bullet vanishes and hurts nobody.
class HomingBullet : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& enemy, float damageFactor) {
        target = enemy;
        factor = damageFactor;
    }

protected:
    virtual void Strike(ZombieBase& enemy) { Hit(enemy, factor); }

    ZombieHandle target;
    float factor = 1;  // a multiple of the skill's damage

    // ---- Set in the template
    float speed = 10;            // metres a second
    float grows = 0.5f;          // seconds until the bullet has its full size and flies off
    engine::TemplateRef impact;  // an effect on the enemy

private:
    engine::Routine<> Live() override;
};

}  // namespace Orvale
