#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// Grows where it is fired, and then flies at one enemy, turning ever faster towards him. When he dies it
// bursts where it is and hurts nobody.
class HomingBullet : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& enemy, float times) { target = enemy, factor = times; }

protected:
    virtual void Strike(ZombieBase& enemy) { Hit(enemy, factor); }

    ZombieHandle target;
    float factor = 1;

    // Of its template
    float speed = 10;    // metres a second
    float grows = 0.5f;  // seconds
    engine::TemplateRef impact;

private:
    engine::Routine<> Live() override;
};

}  // namespace Orvale
