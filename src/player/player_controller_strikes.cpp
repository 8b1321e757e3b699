// Strikes that some gun skins call down on enemies: lightning, fire and sunbeams. Functions for fog and for
// lightning in the sky follow at the end.

#include "player/player_controller.h"

#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "engine/render/environment.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "skills/abilities/flame_damage.h"
#include "terms/damage_type.h"
#include "terms/e_popup.h"
#include "terms/effect_id.h"
#include "terms/skill_type.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/classic/zombie_walk.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_helper.h"

namespace Orvale {

using namespace engine;

namespace {

// Only fills an argument of ShowPopup: the HUD chooses the place of a popup itself.
constexpr Vec3 kStrikePopupOffset{-0.43f, -0.1f, 0};

}  // namespace

// Strikes all enemies within `range` metres of `posEffect`. With `fromskill`, the HUD shows the name of
// Poseidon's skill. With `skipboss`, the lightning spares bosses.
void PlayerController::UseLightning(Vec3 posEffect, float range, double lightingdamage, bool fromskill,
                                    bool skipboss) {
    EffectPoolManager::instance()->SpawnEffAt("Effects/Ef_lightning_2", posEffect);
    SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    if (fromskill && IsRelatingToMain())
        ZombieBase::ShowPopup(ePopup::PoseidonRage, kStrikePopupOffset, /*gold=*/0);
    for (const Ref<ZombieBase>& zombie : std::vector(ZombiePoolManager::Instance()->zombiesSpawned)) {
        // isDead() means that no health is left, isDeadAlready that the battle has counted the death.
        if (!zombie->IsInitialized() || zombie->isDead() || zombie->isDeadAlready ||
            (skipboss && zombie->IsBoss()))
            continue;
        if (Distance(ZombieHelper::FeetOf(*zombie), posEffect) >= range) continue;
        zombie->BeHitSkill({.player = this,
                            .skill = AnimSkill::Fire,  // the enemy reels as if fire had hit him
                            .damage = lightingdamage,
                            .pointHit = posEffect,
                            .dir = zombie->Position() - posEffect,
                            .skillType = Skill_Type::Lightning,
                            .isRagdoll = true});
    }
}

// Leaves a patch of fire, which hurts all enemies who come near.
void PlayerController::UseHellFire(Vec3 posEffect, float range, double firedamage) {
    if (const auto flame = EffectPoolManager::instance()->SpawnEffAt("Effects/EF_FlameDamage", posEffect))
        flame->Get<FlameDamage>()->Init(firedamage, range, *this);
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    if (IsRelatingToMain()) ZombieBase::ShowPopup(ePopup::FlameDamage, kStrikePopupOffset, /*gold=*/0);
}

void PlayerController::UseHadesSkill(ZombieBase* zombie) {
    if (zombie)
        LaunchSkill(DamageType::Hades, zombie, zombie->Position(), RollGunDamage() * (1 + gun->HadesDmgRate));
}
void PlayerController::UseZeusSkill(ZombieBase& zombie, Vec3 posEffect) {
    LaunchSkill(DamageType::Zeus, &zombie, posEffect, RollGunDamage());
}

// Strikes the enemy nearest to the crosshair with a sunbeam. He and the enemies around him are hurt, and
// stunned for `stune_time` seconds.
void PlayerController::UseSunShine(double damage, std::uint8_t stune_time) {
    const auto target = ZombiePoolManager::Instance()->FindZombieNearPlayerByAngle();
    if (!target) return;
    if (!sunStrikePrefab) sunStrikePrefab = BundleUtil::LoadSkillGameObject("Skill_SunShine", "FX_SunStrike");
    const auto strike = EffectPoolManager::instance()->SpawnEff(sunStrikePrefab);
    if (!strike) return;
    strike->SetLocalScale(Vec3::One());
    strike->SetPosition(target->Position());
    CameraGrenadesExplose();
    UseSpAbForSunShine(target->Position(), damage, stune_time);  // does the damage
    ShowSkillPopup(DamageType::SunShine);
}

// ---- Fog, and lightning in the sky

void PlayerController::SetFogEffect(float fogDensity) {
    Air& air = Environment::Changeable();
    if (air.hasFog) return;
    air.hasFog = true;
    air.fog = air.fogAtMoon = {Colour::White()};
    air.fogDensity = fogDensity;
    air.fogStart = air.fogEnd = 0;  // fog with a start and an end would ignore the density
}

void PlayerController::UnsetFogEffect() { Environment::Changeable().hasFog = false; }

// Lets lightning crackle around the player for two seconds. It hurts nobody.
void PlayerController::PlayLightingShow() {
    if (!lightningShow) return;
    lightningShow->Play();
    constexpr float kShowSeconds = 2;
    Timer::After(
        kShowSeconds, [this] { lightningShow->Stop(); }, this);
}

}  // namespace Orvale
