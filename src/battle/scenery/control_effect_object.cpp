#include "battle/scenery/control_effect_object.h"

#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "engine/render/particle_system.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(ControlEffectObject, effectType)

namespace {

constexpr int kMostImpactsPerFrame = 5;
constexpr float kTowardsPlayer = 0.25f;  // so that the surface hides none of it
constexpr float kFarShot = 15;

using ReadyImpact = ParticleEffects::Slot ParticleEffects::*;

// The ids serve where the scene has no ready effects.
struct SurfaceImpact {
    EffectType surface;
    ReadyImpact ready;
    EffectID near, far, pellets = EffectID::None;
};

constexpr SurfaceImpact kImpacts[] = {
    {EffectType::Wall, &ParticleEffects::effBulletHitWall_Far, EffectID::GunHitWall,
     EffectID::BulletFreeHitWallFar, EffectID::ShotGunHitWall},
    {EffectType::Iron, &ParticleEffects::effBulletHitWall_Metal_Far, EffectID::GunHitIron,
     EffectID::BulletFreeHitMetalFar, EffectID::ShotGunHitIron},
    {EffectType::Ground, &ParticleEffects::effBulletHitGround_01, EffectID::GunHitGround,
     EffectID::BulletFreeHitGroundFar, EffectID::ShotGunHitGround},
    {EffectType::Sand, &ParticleEffects::effBulletHitSand, EffectID::GunHitGround,
     EffectID::BulletFreeHitGroundFar},
    {EffectType::Leaf, &ParticleEffects::effBulletHitLeaf, EffectID::GunHitLeaf, EffectID::GunHitLeaf},
    {EffectType::Water, &ParticleEffects::effBulletHitWater, EffectID::GunHitWater, EffectID::GunHitWater},
    {EffectType::Wood, &ParticleEffects::effBulletHitWood, EffectID::GunHitWood, EffectID::GunHitWood},
};

// By the end of an effect's path.
constexpr std::pair<std::string_view, ReadyImpact> kReadyInPlaceOf[] = {
    {"BulletHitWall_02", &ParticleEffects::effBulletHitWall_02},
    {"BulletHitWall_01", &ParticleEffects::effBulletHitWall_01},
    {"BulletHitWall", &ParticleEffects::effBulletHitWall},
    {"BulletHitGround_02", &ParticleEffects::effBulletHitGround_02},
    {"BulletHitGround_01", &ParticleEffects::effBulletHitGround_01},
    {"BulletHitShield", &ParticleEffects::effBulletHitShield},
};

const SurfaceImpact* ImpactOn(EffectType surface) {
    const auto* found = std::ranges::find(kImpacts, surface, &SurfaceImpact::surface);
    return found == std::end(kImpacts) ? nullptr : found;
}

bool EmitReady(ReadyImpact slot, Vec3 point, const Rotation& turn) {
    const ParticleEffects* effects = ParticleEffects::instance().Get();
    if (!effects || !(effects->*slot)) return false;
    (effects->*slot)->Object().SetPlace(point, turn);
    (effects->*slot)->Emit();
    return true;
}

void ShowSimulatedHit(PlayerController& player, Vec3 point, GunType gunType, EffectType surface) {
    const SurfaceImpact* impact = ImpactOn(surface);
    EffectID id = EffectID::BeShoot_Howl_Skill;
    if (!player.gun->IsHowl()) {
        if (!impact || impact->pellets == EffectID::None) return;
        id = gunType == GunType::ShotGun ? impact->pellets : impact->near;
    }
    const std::string path = DUtil::GetPathEffByID(id);
    const Rotation turn = Rotation::Look(player.Position() - point);
    for (const auto& [name, slot] : kReadyInPlaceOf)
        if (path.ends_with(name) && EmitReady(slot, point, turn)) return;
    if (const auto effect = EffectPoolManager::instance()->SpawnEff(path)) effect->SetPlace(point, turn);
}

}  // namespace

void ControlEffectObject::BeHit(PlayerController& player, const BulletHit& hit, GunType gunType,
                                float distance) {
    if (std::exchange(curFrameCount, engine::Time::Frame()) != engine::Time::Frame()) numTrail = 0;
    if (++numTrail > kMostImpactsPerFrame) return;

    const Vec3 back = (player.Position() - hit.hitPosition).Normalized();
    const Vec3 point = hit.hitPosition + back * kTowardsPlayer;
    const Rotation turn = Rotation::Look(hit.normal == Vec3{} ? back : hit.normal);
    const SurfaceImpact* impact = ImpactOn(effectType);
    if (player.gun->IsHowl()) {
        PlayCached(DUtil::GetPathEffByID(EffectID::BeShoot_Howl_Skill), point, turn);
    } else if (!impact || !EmitReady(impact->ready, point, turn)) {
        if (gunType == GunType::ChainSaw)
            PlayCached(DUtil::GetPathEffByID(EffectID::IronBeShootChainSaw), point, turn);
        else if (impact)
            PlayCached(DUtil::GetPathEffByID(distance <= kFarShot ? impact->near : impact->far), point, turn);
    }
    SoundManager::instance()->BulletFreeHit(effectType, point);
}

// A copy that has gone back to its pool is somebody else's.
void ControlEffectObject::PlayCached(const std::string& path, Vec3 point, const Rotation& turn) {
    engine::Ref<engine::SceneObject>& effect = _cachedPathEffMap[path];
    if (!effect || !effect->IsActive()) effect = EffectPoolManager::instance()->SpawnEff(path);
    if (!effect) return;
    effect->SetPlace(point, turn);
    for (const auto& particles : effect->GetAllBelow<engine::ParticleSystem>())
        particles->Play(engine::ParticleSystem::Which::This);
}

void ControlEffectObject::SimulateBeHit(PlayerController& player, Vec3 point, GunType gunType) {
    ShowSimulatedHit(player, point, gunType, effectType);
}

void ControlEffectObject::SimulateBeHitAtPoint(PlayerController& player, Vec3 point, GunType gunType,
                                               EffectType surface) {
    ShowSimulatedHit(player, point, gunType, surface);
    SoundManager::instance()->BulletFreeHit(surface);
}

}  // namespace Orvale
