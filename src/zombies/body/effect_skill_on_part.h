#pragma once

#include <map>

#include "engine/scene/scene_object.h"
#include "terms/skill_type.h"

namespace Orvale {

// Shows what an element leaves on one part of a body: the effect that ConfigSkillSpAbEff names as Step4.
class EffectSkillOnPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Fire, ice and poison show only on the trunk, unless they are forced. Nothing shows on a boss.
    void PlayEffect(Skill_Type animSkill, float size, float rootSize, bool force);
    void StopEffect(Skill_Type animSkill);
    void StopEffect();

    bool isCanEffIce = false;  // it is the trunk

private:
    void OnCreate() override;
    bool IsBoss() const;

    std::map<Skill_Type, engine::Ref<engine::SceneObject>> dicGOEff;
};

}  // namespace Orvale
