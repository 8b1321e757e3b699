#include "battle/scenery/control_effect_object.h"

#include <algorithm>
#include <cmath>

#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/helpers/effect_paths.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Rotation, engine::Vec3;

DESCRIBE(ControlEffectObject, effectType, llong)

namespace {

constexpr float kTowardsPlayer = 0.25f;  // metres

using ReadyImpact = ParticleEffects::Slot ParticleEffects::*;

// `ready` is an effect that ParticleEffects keeps in the scene. If the scene doesn't have it, the effect
// `near` or `far` is spawned, depending on how far the shot flew. `pellets` is for simulated hits of a
// shotgun. Surfaces without `pellets` show no simulated hits at all.
struct SurfaceImpact {
    EffectType surface;
    ReadyImpact ready;
    EffectID near, far, pellets = EffectID::None;
};

constexpr SurfaceImpact effectDic[] = {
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

// Some effects need not be spawned, because ParticleEffects keeps them in the scene. They are found by the
// end of the effect's path.
constexpr std::pair<std::string_view, ReadyImpact> kReadyInPlaceOf[] = {
    {"BulletHitWall_02", &ParticleEffects::effBulletHitWall_02},
    {"BulletHitWall_01", &ParticleEffects::effBulletHitWall_01},
    {"BulletHitWall", &ParticleEffects::effBulletHitWall},
    {"BulletHitGround_02", &ParticleEffects::effBulletHitGround_02},
    {"BulletHitGround_01", &ParticleEffects::effBulletHitGround_01},
    {"BulletHitShield", &ParticleEffects::effBulletHitShield},
};

const SurfaceImpact* ImpactOn(EffectType surface) {
    const auto* impact = std::ranges::find(effectDic, surface, &SurfaceImpact::surface);
    return impact == std::end(effectDic) ? nullptr : impact;
}

// Plays an effect that ParticleEffects keeps in the scene. The result is false if the scene doesn't have it.
bool EmitReady(ReadyImpact slot, Vec3 point, const Rotation& turn) {
    const ParticleEffects* effects = ParticleEffects::instance().Get();
    if (!effects || !(effects->*slot)) return false;
    (effects->*slot)->Object().SetPlace(point, turn);
    (effects->*slot)->Emit();
    return true;
}

engine::PerRun<engine::Ref<engine::SceneObject>> _cachedHowlEff;

// Plays an effect that was spawned earlier once more. If the effect is switched off, it has gone back to its
// pool and may belong to somebody else. Then a new one is spawned.
void PlayCached(engine::Ref<engine::SceneObject>& effect, const std::string& path, Vec3 point,
                const Rotation& turn) {
    if (!effect || !effect->IsActive()) effect = EffectPoolManager::instance()->SpawnEff(path);
    if (!effect) return;
    effect->SetPlace(point, turn);
    for (const auto& particles : effect->GetAllBelow<engine::ParticleSystem>())
        particles->Play(engine::ParticleSystem::Which::This);
}

// With some skins a gun can howl for a while, and then does more damage. A howling gun shows the same effect
// on every surface.
void ShowSimulatedHit(bool isHowl, GunType gunType, EffectType surface, Vec3 point, const Rotation& turn) {
    const SurfaceImpact* impact = ImpactOn(surface);
    EffectID id = EffectID::BeShoot_Howl_Skill;
    if (!isHowl) {
        if (!impact || impact->pellets == EffectID::None) return;
        id = gunType == GunType::ShotGun ? impact->pellets : impact->near;
    }
    const std::string path = DUtil::GetPathEffByID(id);
    for (const auto& [name, slot] : kReadyInPlaceOf)
        if (path.ends_with(name) && EmitReady(slot, point, turn)) return;
    if (const auto effect = EffectPoolManager::instance()->SpawnEff(path)) effect->SetPlace(point, turn);
}

// A rotation that looks out of the box through the side on which the point lies. The point may be a
// thousandth away from that side. If it lies on no side, the result is the rotation of the box.
Rotation FacingOut(const engine::BoxCollider& box, Vec3 point) {
    const Vec3 local = box.Object().ToLocal(point) - box.Centre(), half = box.Size() / 2;
    Vec3 out;
    for (const auto axis : {&Vec3::x, &Vec3::y, &Vec3::z})
        if (ParticleEffects::CompareFloat(std::abs(local.*axis), half.*axis)) {
            out = {};
            out.*axis = local.*axis;
        }
    return out == Vec3{} ? box.Turn() : Rotation::Look(box.Turn() * out);
}

}  // namespace

void ControlEffectObject::BeHit(PlayerController& player, BulletHit& hit, GunType gunType, float distance) {
    if (!CountImpact() || !Get<engine::Collider>()) return;
    const Vec3 back = (player.Position() - hit.hitPosition).Normalized();
    hit.hitPosition += back * kTowardsPlayer;
    const Rotation turn = Rotation::Look(hit.normal == Vec3{} ? back : hit.normal);
    if (player.gun->IsHowl())
        PlayCached(*_cachedHowlEff, DUtil::GetPathEffByID(EffectID::BeShoot_Howl_Skill), hit.hitPosition,
                   turn);
    else
        ShowImpact(gunType, distance, hit.hitPosition, turn);
    SoundManager::instance()->BulletFreeHit(effectType, hit.hitPosition);
}

bool ControlEffectObject::CountImpact() {
    if (curFrameCount < engine::Time::Frame()) {
        curFrameCount = engine::Time::Frame() + deltaFrameToUpdateEffBeHit;
        numTrail = 0;
    }
    ++numTrail;
    return numTrail <= maxTrailPerDeltaFrame;
}

void ControlEffectObject::ShowImpact(GunType gunType, float distance, Vec3 point, const Rotation& turn) {
    const SurfaceImpact* impact = ImpactOn(effectType);
    if (impact && EmitReady(impact->ready, point, turn)) return;
    // Without a ready effect, a gun of the type ChainSaw shows the same sparks on every surface.
    if (!impact && gunType != GunType::ChainSaw) return;
    EffectID id = EffectID::IronBeShootChainSaw;
    if (gunType != GunType::ChainSaw) id = distance <= llong ? impact->near : impact->far;
    const std::string path = DUtil::GetPathEffByID(id);
    PlayCached(_cachedPathEffMap[path], path, point, turn);
}

void ControlEffectObject::SimulateBeHit(PlayerController& player, Vec3 point, GunType gunType) {
    if (const auto box = Get<engine::BoxCollider>())
        ShowSimulatedHit(player.gun->IsHowl(), gunType, effectType, point, FacingOut(*box, point));
}

void ControlEffectObject::SimulateBeHitAtPoint(PlayerController& player, Vec3 point, GunType gunType,
                                               EffectType surface) {
    ShowSimulatedHit(player.gun->IsHowl(), gunType, surface, point,
                     Rotation::Look(player.Position() - point));
    SoundManager::instance()->BulletFreeHit(surface);
}

}  // namespace Orvale
