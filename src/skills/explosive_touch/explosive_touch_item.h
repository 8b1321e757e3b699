#pragma once

#include "engine/animation/curve.h"
#include "skills/frame/skill_item.h"

namespace Orvale {

// A clock above an enemy's head. It spins faster and faster, and at its end tells where he is, and who he was if
// he lives. Unlike other marks he may have several, so it is spawned like any thing:
//
//     launch->Spawn<ExplosiveTouchItem>(clock, enemy->Position(), HeldZombie(enemy), tell, 1.25f);
class ExplosiveTouchItem final : public SkillMark {
    DESCRIBED(SkillMark)
public:
    // `face` is one of those of its template.
    void Init(const HeldZombie& marked, const SkillLaunch::MarkEnds& then, float seconds, int face = 0);

private:
    void OnFrame() override;
    void OnLateFrame() override;

    // Of its template
    engine::Ref<engine::SceneObject> tick;
    std::vector<engine::Ref<engine::SceneObject>> faces;
    engine::Curve tickCurve = engine::Curve::EaseIn();  // of its turns, over its time
    float turns = 10;

    float age = 0, lasts = 1;
};

}  // namespace Orvale
