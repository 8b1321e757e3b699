// What some skins call down on enemies, and what it does to the air.

#include "player/player_controller.h"

#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "engine/render/environment.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "skills/strikes/death_timer.h"
#include "skills/strikes/flame_damage.h"
#include "skills/strikes/hades_skill.h"
#include "skills/strikes/zeus_skill.h"
#include "terms/e_popup.h"
#include "terms/effect_id.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/classic/zombie_walk.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_helper.h"

namespace Orvale {

using namespace engine;

namespace {

constexpr Vec3 kStrikePopupOffset{-0.43f, -0.1f, 0};

bool IsSailor(const ZombieBase& zombie) {
    return IsOneOf(zombie.GetZombieType(), {ZombieModel::Sailor, ZombieModel::Sailor2022});
}

template <class T>
Ref<T> SetOut(const std::string& path, Vec3 position, float scale = 1) {
    const auto effect = EffectPoolManager::instance()->SpawnEffAt(path, position, scale);
    return effect ? effect->Get<T>() : nullptr;
}

}  // namespace

void PlayerController::UseLightning(Vec3 posEffect, float range, double lightingdamage, bool fromskill,
                                    bool skipboss) {
    EffectPoolManager::instance()->SpawnEffAt("Effects/Ef_lightning_2", posEffect);
    SoundManager::instance()->PlayAudio2D(EffectID::Grenades_Explose);
    if (fromskill && IsRelatingToMain()) ZombieBase::ShowPopup(ePopup::PoseidonRage, kStrikePopupOffset, 0);
    for (const Ref<ZombieBase>& zombie : std::vector(ZombiePoolManager::Instance()->zombiesSpawned)) {
        if (!zombie->IsInitialized() || zombie->isDead() || zombie->isDeadAlready ||
            (skipboss && zombie->IsBoss()))
            continue;
        if (Distance(ZombieHelper::FeetOf(*zombie), posEffect) >= range) continue;
        zombie->BeHitSkill({.player = this,
                            .skill = AnimSkill::Fire,
                            .damage = lightingdamage,
                            .pointHit = posEffect,
                            .dir = zombie->Position() - posEffect,
                            .skillType = Skill_Type::Lightning,
                            .isRagdoll = true});
    }
}

void PlayerController::UseHellFire(Vec3 posEffect, float range, double firedamage) {
    if (const auto flame = SetOut<FlameDamage>("Effects/EF_FlameDamage", posEffect))
        flame->Init(firedamage, range, *this);
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    if (IsRelatingToMain()) ZombieBase::ShowPopup(ePopup::FlameDamage, kStrikePopupOffset, 0);
}

void PlayerController::UseHadesSkill(ZombieBase* zombie) {
    if (!zombie) return;
    if (const auto lava =
            SetOut<HadesSkill>("Effects/EF_HadesLava", zombie->Position(), IsSailor(*zombie) ? 2 : 1))
        lava->Init(zombie->Position(), RollGunDamage() * (1 + gun->HadesDmgRate), DamageType::Hades, *this);
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    ShowSkillPopup(DamageType::Hades);
}

void PlayerController::UseZeusSkill(ZombieBase& zombie, Vec3 posEffect) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    const bool isHuge = IsSailor(zombie);
    effects.SpawnEffAt("Effects/EF_Zeus_Bolt", zombie.Position() + zeusBoltPos * (isHuge ? 2 : 1),
                       isHuge ? 2.5f : 1);
    effects.SpawnEffAt("Effects/EF_Zeus_Bottom", zombie.Position());
    if (const auto origin = SetOut<ZeusSkill>("Effects/EF_ZeusOrigin", zombie.Position())) {
        const double damage = RollGunDamage();
        origin->Init(zombie, posEffect, damage, damage * gun->ZeusDmgRate, gun->ZeusSubDmgRate,
                     DamageType::Zeus, *this);
    }
    SoundManager::instance()->PlayAudio2D(EffectID::lighting_explosion);
    ShowSkillPopup(DamageType::Zeus);
}

void PlayerController::UseSunShine(double damage, std::uint8_t stune_time) {
    const auto target = ZombiePoolManager::Instance()->FindZombieNearPlayerByAngle();
    if (!target) return;
    if (!sunStrikePrefab) sunStrikePrefab = BundleUtil::LoadSkillGameObject("Skill_SunShine", "FX_SunStrike");
    const auto strike = EffectPoolManager::instance()->SpawnEff(sunStrikePrefab);
    if (!strike) return;
    strike->SetLocalScale(Vec3::One());
    strike->SetPosition(target->Position());
    CameraGrenadesExplose();
    UseSpAbForSunShine(target->Position(), damage, stune_time);
    ShowSkillPopup(DamageType::SunShine);
}

void PlayerController::UseDeathTimer(double dps, std::uint8_t lifetime, float slowrate) {
    const auto target = ZombiePoolManager::Instance()->FindZombieNearPlayerByAngle();
    const auto timer = target ? DeathTimer::CreateObject() : nullptr;
    if (!timer) return;
    const ZombieModel model = target->GetZombieType();
    const bool standsHigh = model == ZombieModel::Troll || model == ZombieModel::CrawlCeiling;
    timer->Object().SetLocalScale(Vec3::One() *
                                  (IsSailor(*target) || model == ZombieModel::Queen ? 1.5f : 1));
    timer->SetPosition(target->Position() - Vec3::Up() * (standsHigh ? 4.4f : 0));
    timer->Init(*this, dps, lifetime, slowrate);
}

// ---- The air

void PlayerController::SetFogEffect(float fogDensity) {
    Air& air = Environment::Changeable();
    if (air.hasFog) return;
    air.hasFog = true;
    air.fog = air.fogAtMoon = {Colour::White()};
    air.fogDensity = fogDensity;
    air.fogStart = air.fogEnd = 0;  // so the density counts
}

void PlayerController::UnsetFogEffect() { Environment::Changeable().hasFog = false; }

void PlayerController::PlayLightingShow() {
    if (!lightningShow) return;
    lightningShow->Play();
    Timer::After(
        2, [this] { lightningShow->Stop(); }, this);
}

}  // namespace Orvale
