#include "zombies/body/effect_skill_on_part.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/timer.h"
#include "engine/render/particle_system.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(EffectSkillOnPart, isCanEffIce)

namespace {

engine::Ref<engine::SceneObject> SpawnStep(Skill_Type type, StepSkill step) {
    const std::string path = ConfigManager::instance()->configSkillSpAbEff()->GetSkillSpAbEff(type, step);
    return path.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(path);
}

}  // namespace

void EffectSkillOnPart::OnCreate() {
    // The bones of the trunk. Some kinds have their own names for them.
    for (const std::string_view trunk :
         {"Bip001 Spine1", "ZM_Eff_Fly", "Boomer_FastCollider", "Desmodus_FastCollider", "Bip002 Spine2",
          "ToadHead_FastCollider", "Bip001 Spine", "Bone001"})
        isCanEffIce = isCanEffIce || Name() == ZombieBone::NameInSkeleton(trunk);
}

bool EffectSkillOnPart::IsBoss() const {
    const auto zombie = Object().GetAbove<ZombieBase>();
    return zombie && zombie->IsBoss();
}

void EffectSkillOnPart::PlayEffect(Skill_Type animSkill, float size, float rootSize, bool force) {
    using enum Skill_Type;
    const bool isOnlyForTrunk = IsOneOf(animSkill, {Fire, Ice, FireEnvir, FireMiniGrenade, Toxic});
    if (IsBoss() || (isOnlyForTrunk && !isCanEffIce && !force)) return;
    engine::Ref<engine::SceneObject>& effect = dicGOEff[animSkill];
    // Effects are pooled: an old one may belong to another part by now.
    if (!effect || effect->Parent() != &Object()) effect = SpawnStep(animSkill, StepSkill::Step4);
    if (!effect) return;
    effect->SetParent(&Object());
    effect->SetPlace(Position(), {});
    effect->SetLocalScale(engine::Vec3::One() * rootSize);
    if (const auto particles = effect->Get<engine::ParticleSystem>()) particles->SetSize({size, size});
    effect->SetActive(true);
}

void EffectSkillOnPart::StopEffect(Skill_Type animSkill) {
    const auto shown = dicGOEff.find(animSkill);
    if (shown != dicGOEff.end() && shown->second && shown->second->Parent() == &Object())
        shown->second->SetActive(false);
}

void EffectSkillOnPart::StopEffect() {
    for (const auto& [type, effect] : dicGOEff) StopEffect(type);
}

}  // namespace Orvale
