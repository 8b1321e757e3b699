#include "zombies/gear/equipment.h"

#include "battle/fast_collider.h"
#include "battle/gun_hits.h"
#include "config/config_manager.h"
#include "config/tables/gear/config_equipment.h"
#include "core/is_one_of.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/core/log.h"
#include "engine/core/timer.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "guns/techs/gun_techs.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"

namespace Orvale {

using engine::Vec3;

DESCRIBE(Equipment, equipmentType, rigidCollider, curHP, attackSpeed, moveSpeed)
DESCRIBE(ShieldEquipment, animation, fastColliders)
DESCRIBE(ParasiteEquipment, animatorController, effPos)

namespace {

// The speed at which a thing is shot off. It grows with the distance from the player.
Vec3 AwayFromPlayer(Vec3 place) { return place - GameHub::instance()->player->Position() + Vec3::Up() * 2; }

// By how many per cent the gun's techs raise its damage to shields or hats.
double TechBoostAgainst(EquipmentType type, const GunController& gun) {
    using enum EquipmentType;
    if (IsOneOf(type, {MetalShield, WoodenShield, ImmortalShied, EnergyShield}))
        return GunTechs::Boost(gun, TechEffectType::BOOST_DAMAGE_ON_SHIELD);
    return IsOneOf(type, {NormalHat, MetalHat, ImmortalHat, Parasite})
               ? GunTechs::Boost(gun, TechEffectType::BOOST_DAMAGE_ON_HAT)
               : 0;
}

}  // namespace

void Equipment::Init(int id, EquipmentType kind, double biashealth) {
    equipmentType = kind;
    OnDestroyed.Clear();
    isParasiteActivated = false;
    SetSolid(false);
    // Two things of the season have no row, and keep the values of their template. Their `id` is their type.
    if (const EquipmentItem* row = ConfigManager::instance()->configEquipment()->GetEquipmentItem(id)) {
        equipType = EquipmentType{row->EquipmentType};
        totalHp = curHP = row->ApplyBiasHealth ? std::trunc(row->Hp * biashealth) : row->Hp;
        isImmortal = row->IsImmortal;
        damage = row->Damage;
    } else if (!IsOneOf(EquipmentType{id},
                        {EquipmentType::EventHalloweenPumpkin, EquipmentType::EventNoelHat})) {
        engine::log::Error(engine::Format("Equipment::Init Error with ID: {0}", id));
    }
}

// An immortal thing only seems to be protected. It loses health like all others.
void Equipment::BeHit(double damage, Vec3 pointHit, const PlayerRef& player) {
    constexpr float kLies = 2;  // seconds; only an energy shield disappears at once
    if (isImmortal) {
        if (const auto& effects = ParticleEffects::instance())
            effects->HitProtectedEquipment(nullptr, pointHit);
        SoundManager::instance()->PlayAudio2D(EffectID::TrollProtected);
    }
    // The techs count only for the user's own player, not for his squad.
    if (player && player->IsMain()) damage += damage * TechBoostAgainst(equipmentType, *player->gun) / 100;
    curHP -= damage;
    if (curHP > 0) return;

    OnDestroyed();
    OnDestroyed.Clear();
    if (equipmentType == EquipmentType::Parasite) {
        Burst();
        return Object().Destroy();
    }
    OnBeHit();
    engine::Timer::After(
        equipType == EquipmentType::EnergyShield ? 0 : kLies, [this] { Object().Destroy(); }, this);
}

// Called only for the hit that breaks the thing.
void Equipment::OnBeHit() {
    SetSolid(true);
    LetFall().SetVelocity(AwayFromPlayer(Position()));
}

// A hand weapon is destroyed. The others are hidden, and ActiveEventEquip can show them again.
void Equipment::DropAndDeactive(bool force) {
    constexpr float kLies = 4;  // seconds
    const bool isWeapon = equipType == EquipmentType::HandWeapon;
    if (isWeapon) OnDestroyed();
    SetSolid(true);
    engine::RigidBody& body = LetFall();
    // The additional speed is always against the z axis of the world, wherever the player stands.
    if (force) body.SetVelocity(AwayFromPlayer(Position()) + Vec3{0, 0, -4});
    if (equipmentType == EquipmentType::Parasite) return Burst();
    const auto disappear = [this, isWeapon] {
        if (isWeapon)
            Object().Destroy();
        else
            Object().SetActive(false);
    };
    engine::Timer::After(kLies, disappear, this);
}

void Equipment::SetSolid(bool isSolid) {
    if (rigidCollider) rigidCollider->Get<engine::Collider>()->SetEnabled(isSolid);
}

engine::RigidBody& Equipment::LetFall() {
    Object().SetParent(nullptr);
    const auto body = Object().GetOrAdd<engine::RigidBody>();
    body->SetKinematic(false);
    return *body;
}

void Equipment::Burst() {
    StopAllRoutines();
    if (const auto& effects = ParticleEffects::instance()) {
        effects->EffParasiteBurst()->SetPosition(Position());
        effects->EffParasiteBurst()->Emit();
    }
    SoundManager::instance()->PlayAudio2D(EffectID::ParasiteDeadSound);
}

// ---- The shield

bool ShieldEquipment::IsBulletHit(Vec3 fromPoint, Vec3 toPoint, float radius,
                                  std::vector<BulletHit>& bulletHits) {
    for (const auto& collider : fastColliders) {
        Vec3 point;
        if (!collider) continue;
        const bool isHit = radius > 0 ? collider->IsCylindricalIntersect(fromPoint, toPoint, radius, point)
                                      : collider->IsLineSegmentIntersect(fromPoint, toPoint, point);
        if (!isHit) continue;
        DUtil::AddBulletHit({&collider->Object(), point, Distance(fromPoint, point), {}}, bulletHits);
        return true;
    }
    return false;
}

void ShieldEquipment::PlayShieldAnimation(ShieldAnimation anim, float speed) {
    // In the order of ShieldAnimation. AnimDead has no clip.
    constexpr std::string_view kClips[] = {"Zombie_0001_Idle_Shield_0001", "Zombie_0001_WalkShield_0001",
                                           "Zombie_0001_Attack_Shield_0001", "Zombie_0001_Shield_Body_0001"};
    if (!animation) return;
    if (anim == ShieldAnimation::AnimDead) return animation->Stop();
    const std::string_view clip = kClips[engine::Index(anim)];
    if (engine::ClipPlayer::Track* track = animation->Find(clip)) track->speed = speed;
    animation->CrossFade(clip);
}

void ShieldEquipment::OnBeHit() {
    PlayShieldAnimation(ShieldAnimation::AnimDead, /*speed=*/0);
    LetFall().SetVelocity({0, 3, 3});  // up and along the z axis of the world, wherever the player stands
}

// ---- The parasite

void ParasiteEquipment::ParasiteActivate() {
    isParasiteActivated = true;
    SetSolid(false);
}

// The argument says how the host lies. The parasite moves in the same way in all cases.
void ParasiteEquipment::PlayParasiteActivateAnimation(int) {
    StopAllRoutines();
    StartRoutine(WakeUp());
}

engine::Routine<> ParasiteEquipment::WakeUp() {
    constexpr float kSleeps = 4;  // seconds after the host has begun to stand up
    co_await engine::Seconds(kSleeps);
    animatorController->SetBool("isActivated", true);
    if (const auto& effects = ParticleEffects::instance()) {
        effects->effParasite_Activated->SetPosition(effPos->Position());
        effects->effParasite_Activated->Emit();
    }
}

// A parasite is never pushed.
void ParasiteEquipment::DropAndDeactive(bool) { Equipment::DropAndDeactive(/*force=*/false); }

}  // namespace Orvale
