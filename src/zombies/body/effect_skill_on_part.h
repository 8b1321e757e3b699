#pragma once

#include <map>

#include "engine/scene/scene_object.h"
#include "terms/skill_type.h"

namespace Orvale {

// Shows the effect of a skill on one part of an enemy's body, for example flames or ice. ZombieSbApEffControl
// adds this component to his limbs and his trunk, unless his template has some already. The table
// ConfigSkillSpAbEff names the effects: the one for a body part is in its column Step4.
class EffectSkillOnPart : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Bosses show no effect. Fire, ice and poison appear only on the trunk; with `force` on any part. `size`
    // is the size of the particles, and `rootSize` the scale of the whole effect.
    void PlayEffect(Skill_Type animSkill, float size, float rootSize, bool force);
    void StopEffect(Skill_Type animSkill);
    void StopEffect();  // ends the effects of all skills

    bool isCanEffIce = false;  // whether the part belongs to the trunk, and so shows fire, ice and poison

private:
    void OnCreate() override;
    bool IsBoss() const;

    std::map<Skill_Type, engine::Ref<engine::SceneObject>> dicGOEff;  // the latest effect of each skill
};

}  // namespace Orvale
