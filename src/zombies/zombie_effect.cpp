#include "zombies/zombie_effect.h"

#include "effects/effect_pool_manager.h"
#include "effects/particle_effects.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/effect.h"
#include "engine/render/particle_system.h"
#include "game/helpers/effect_paths.h"
#include "game/performance/optimize_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "services/auto_detect_country.h"
#include "terms/d_layer.h"
#include "terms/damage_type.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_part_detect_on_hit.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using engine::Random, engine::Rotation, engine::SceneObject;

namespace {

constexpr float kDecalOffset = 0.01f;  // metres
constexpr float kSteepest = 0.7f;      // the height of the normal of what counts as ground

bool IsGoreOn() { return !AutoDetectCountry::IsKR(); }

// Red blood that comes in no other colour has a stand-in where it must be green.
EffectID Allowed(EffectID red, EffectID otherwise) {
    return IsGoreOn() ? red : EffectPoolManager::ForThisDevice(otherwise);
}

// These have one object each, which emits again for every hit.
bool IsSharedSpray(EffectID id) {
    const int number = static_cast<int>(id);
    return (number >= 2000 && number <= 2005) || (number >= 2018 && number <= 2033);
}

engine::Vec3 EyeOr(engine::Vec3 otherwise) {
    const auto camera = engine::Camera::Main();
    return camera ? camera->Position() : otherwise;
}

engine::Ref<SceneObject> SpawnById(EffectID id) {
    const std::string path = DUtil::GetPathEffByID(id);
    return path.empty() ? nullptr : EffectPoolManager::instance()->SpawnEff(path);
}

// Right before the player, blood would hide who comes next: half as many pieces, and half as large.
void FitToDistance(const SceneObject& effect, float distance) {
    constexpr float kNear = 5;  // metres
    for (const auto& system : effect.GetAllBelow<engine::ParticleSystem>(true)) {
        const engine::ParticleEffect& played = *system->Played();
        const bool isNear = distance < kNear && played.burst > 0;
        system->SetMost(isNear ? std::max(1, played.burst / 2) : played.most);
        system->SetSize(played.size * (isNear ? 0.5f : 1));
    }
}

// Where on an enemy the aristocrat's mark sits, seen from the part; `choice` is the part's number.
engine::Vec3 MarkPlace(ZombieModel model, int choice, float jitter) {
    using enum ZombieModel;
    if (model == Troll && choice == 0) return {0.13f, 0.52f, 0};
    if (model == Chief) return {0, choice == 1 ? 0.14f : 0.23f, 0};
    const bool isSailor = model == Sailor || model == Sailor2022;
    if (!isSailor && model != Rocky && model != Butcher) return {0, jitter, 0};
    const float height = model == Butcher ? Random::Range(0.35f, 0.4f) : 0;
    return {0, isSailor ? 0.8f : choice == 1 ? height : 0.3f, choice == 2 ? 0 : Random::Range(-0.3f, 0.3f)};
}

}  // namespace

ZombieEffect::~ZombieEffect() = default;

void ZombieEffect::Update() {
    for (const auto& [id, player, pos, dir, scale] : std::exchange(dicPointPlay, {}))
        PlayEffDelay(id, player, pos, dir, scale);
}

void ZombieEffect::ResetAll() {
    dicPointPlay.clear();
    for (const auto& [id, shared] : std::exchange(cachedVFX, {}))
        if (shared) EffectPoolManager::instance()->pool().GiveBack(*shared);
}

// ---- Requests

void ZombieEffect::PlayEffect(Vec3 point, EffectID id, const Player& player) {
    PlayEffect(id, player, point, {}, {});
}
void ZombieEffect::PlayEffect(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale) {
    dicPointPlay.push_back({id, player, point, facing, scale});
}

void ZombieEffect::PlayEffectByPart(Vec3 point, ZombiePart part, const Player& player) {
    PlayEffect(point, part == ZombiePart::Shield ? EffectID::GunHitWoodShield : EffectID::BeShoot, player);
}
void ZombieEffect::PlayBeHitEffect(Vec3 point, const Player& player) {
    PlayEffect(point, EffectID::BeShoot, player);
}
void ZombieEffect::PlayEffectZombiePartDead(Vec3 point, const Player& player) {
    PlayEffect(point, Allowed(EffectID::ZombiePartDead, EffectID::BeShoot_HeadShot_Dead_High), player);
}
void ZombieEffect::PlayEffectExplosionZombie(Vec3 point, const Player& player) {
    PlayEffect(point, Allowed(EffectID::BodyExplosion, EffectID::BeShoot_HeadShot_Dead_High), player);
}
void ZombieEffect::PlayEffectIceExplosionZombie(Vec3 point, const Player& player) {
    PlayEffect(point, EffectID::ZombieIceExplosionDead, player);
}
void ZombieEffect::PlayEffectZombiePumpkin(Vec3 point, const Player& player) {
    PlayEffect(point, EffectID::Pumpkin_HeadShot, player);
}
void ZombieEffect::PlayEffectSnowHeadShot(Vec3 point, const Player& player) {
    PlayEffect(point, EffectID::Snow_HeadShot, player);
}

void ZombieEffect::PlayEffectPartExplodeBlood(const Player& player, Vec3 point, Vec3 facing, Vec3 scale) {
    if (IsGoreOn())
        PlayEffect(EffectPoolManager::ForThisDevice(EffectID::BeShoot_Explode_Limb_High), player, point,
                   facing, scale);
}
void ZombieEffect::PlayEffectPartExplodeBlood(Vec3 point, const Player& player) {
    if (IsGoreOn()) PlayEffect(point, EffectID::FX_Blood_Limb, player);
}

void ZombieEffect::PlayEffectHeadShotDead(Vec3 point, const Player& player, const ZombieBase* zombie) {
    const bool isGreen = zombie && zombie->isGreenBloodZombie();
    const EffectID id =
        isGreen ? EffectID::BeShoot_HeadShot_Dead_High_Green : EffectID::BeShoot_HeadShot_Dead_High;
    PlayEffect(point, EffectPoolManager::ForThisDevice(id), player);
    SpawnBloodWallEffects(point, zombie, true);
}

void ZombieEffect::PlayEffectByPart(const Player& player, ZombiePart part, ZombiePartDetectOnHit& detector,
                                    bool howl, Vec3 hitPoint, Vec3, Vec3 direction) {
    using enum ZombieModel;
    const engine::Ref<ZombieBase> zombie = detector.zombieBase();
    const ZombieModel model = zombie ? zombie->ZOMBIE_TYPE() : None;
    const bool isFlesh = part != ZombiePart::Stone && part != ZombiePart::Enviroment;
    if (model == RipperNormal || model == RipperElite) return zombie->PlayHitFx(hitPoint, part);
    if (model == RipperBoss || model == RipperBoss2023) {
        if (!isFlesh || zombie->CanCauseDamageOn(part, hitPoint, 0)) return zombie->PlayHitFx(hitPoint, part);
        if (const auto& effects = ParticleEffects::instance())
            effects->HitProtectedZombie(&zombie->Object(), hitPoint);
        SoundManager::instance()->PlayAudio2D(EffectID::TrollProtected);
        return;
    }
    if (howl) return PlayEffect(hitPoint, EffectID::BeShoot_Howl_Skill, player);
    if (!player || PlaySkinHit(player, detector, hitPoint) || part == ZombiePart::Shield) return;
    if (player->gun->Is(GUNID::ChainSaw)) {
        if (detector.Object().Tag() != "Environment")
            PlayEffect(hitPoint, Allowed(EffectID::BeShootChainSaw, EffectID::BeShoot_Normal_Blood_High),
                       player);
        return;
    }
    if (!zombie) return;
    if (zombie->traits->isVehicle) return PlayEffect(hitPoint, EffectID::GunHitIron, player);
    if (model != Piranhas) return PlaySpray(player, *zombie, part, hitPoint, direction);
    // Nothing of a fish is shown while it dives.
    if (!zombie->IsOutOfReach()) PlayEffect(hitPoint, EffectPoolManager::GetEffectIDOnHitZb(*zombie), player);
}

// True when the last damage of the gun was that of a skin with a look of its own.
bool ZombieEffect::PlaySkinHit(const Player& player, ZombiePartDetectOnHit& detector, Vec3 point) {
    static const std::map<DamageType, EffectID> kLooks{
        {DamageType::Survival, EffectID::Survival_Hit_Skill},
        {DamageType::Aristocrat, EffectID::Aristocrat_Hit_Skill},
        {DamageType::Cybernetik, EffectID::Cybernetik_Hit_Skill}};
    GunController& gun = *player->gun;
    if (!(gun.hasCyberDamage || gun.HasSurvivalEffect() || gun.HasAristocratEffect()) ||
        gun.damageTypeRecords.empty())
        return false;
    const auto look = kLooks.find(gun.damageTypeRecords.back());
    if (look == kLooks.end()) return false;
    if (look->first == DamageType::Aristocrat)
        PlayAristocratEffectOnZombie(player, &detector, nullptr, false);
    PlayEffect(point, look->second, player);
    gun.damageTypeRecords.pop_back();
    return true;
}

// A little before the wound, so that the body doesn't hide it.
void ZombieEffect::PlaySpray(const Player& player, ZombieBase& zombie, ZombiePart part, Vec3 point,
                             Vec3 direction) {
    const float size = std::max({zombie.defaultSize.x, zombie.defaultSize.y, zombie.defaultSize.z});
    const float factor = std::clamp(size, 0.5f, 3.0f) / (size >= 2 && !zombie.IsBoss() ? 1.2f : 1);
    const Vec3 eye = EyeOr(player->Position());
    const Vec3 place = eye + direction.Normalized() * (Distance(eye, point) - 0.2f);
    PlayEffect(EffectPoolManager::GetEffectIDOnHitZb(zombie), player, place, (eye - place).Normalized(),
               Vec3::One() * factor);
    if (part != ZombiePart::Stone && part != ZombiePart::Enviroment)
        SpawnBloodWallEffects(place, &zombie, false);
}

// ---- Playing

engine::Ref<SceneObject> ZombieEffect::Shared(EffectID id) {
    engine::Ref<SceneObject>& shared = cachedVFX[id];
    if (shared && shared->IsActiveSelf()) return shared;
    shared = SpawnById(id);
    if (!shared) return {};
    if (const auto effect = shared->Get<engine::Effect>()) effect->SetLasts(engine::kInfinity);
    for (const auto& system : shared->GetAllBelow<engine::ParticleSystem>()) system->Stop();
    return shared;
}

void ZombieEffect::PlayEffDelay(EffectID id, const Player& player, Vec3 point, Vec3 facing, Vec3 scale) {
    if (!player || !ParticleEffects::instance()) return;
    if (id == EffectID::BeShoot) return PlayBulletHit(player, point);
    const engine::Ref<SceneObject> effect = IsSharedSpray(id) ? Shared(id) : SpawnById(id);
    if (!effect) return;
    if (id == EffectID::Ak47_Hit_Zombie)
        effect->SetLocalScale(Vec3::One() * 300 *
                              std::clamp(Distance(player->Position(), point) / 10, 0.75f, 1.5f));
    PrepareEffect(*effect, point, facing, scale);
    FitToDistance(*effect, Distance(EyeOr(point), point));
    if (!IsSharedSpray(id)) return;
    for (const auto& system : effect->GetAllBelow<engine::ParticleSystem>(true)) {
        const engine::ParticleEffect& played = *system->Played();
        system->Object().SetActive(true);
        system->Emit(std::max(1, played.burst > 0 ? played.burst : engine::RoundToInt(played.rate)));
    }
}

void ZombieEffect::PlayBulletHit(const Player& player, Vec3 point) {
    if (player->gun->Is(GunType::Vulcan) || player->gun->Is(GunType::Bee))
        return player->gun->DoFxOnZombie(point);
    const ParticleEffects& effects = *ParticleEffects::instance();
    EnvHitEff& effect =
        *(Distance(player->Position(), point) < 15 ? effects.effBeShot_01 : effects.effBeShot_02);
    PrepareEffect(effect.Object(), point, Rotation(), {});
    effect.Emit();
}

void ZombieEffect::PlayEffectParasiticBlood(Vec3 point, const Player& player) {
    PlayEffDelay(EffectPoolManager::ForThisDevice(EffectID::BeShoot_Normal_Blood_High), player, point,
                 (EyeOr(point) - point).Normalized(), Vec3::One());
}

void ZombieEffect::PlayAristocratEffectOnZombie(const Player& player, ZombiePartDetectOnHit* detector,
                                                ZombieBase* zombie, bool removeRecord) {
    if (!player || !player->gun->HasAristocratEffect()) return;
    const int choice = Random::Range(0, 3);
    if (!detector && zombie)
        detector = std::array{zombie->bodyPart, zombie->headPart, zombie->pelvis}[choice].Get();
    if (!zombie && detector) zombie = detector->zombieBase().Get();
    if (!detector || !zombie || !zombie->CanAddAristocratEff()) return;
    const float jitter = Random::Range(-0.01f, 0.01f);
    std::vector<DamageType>& records = player->gun->damageTypeRecords;
    if (records.empty() || records.back() != DamageType::Aristocrat) return;
    const engine::Ref<SceneObject> mark = SpawnById(EffectID::Aristocrat_Zombie_Hit_Skill);
    if (!mark) return;
    mark->SetParent(&detector->Object());
    mark->SetLocalPosition(MarkPlace(zombie->ZOMBIE_TYPE(), choice, jitter));
    mark->SetLocalScale(Vec3::One());
    if (zombie->IsBoss()) mark->SetLocalTurn({});
    zombie->AddAristocratEff();
    if (removeRecord) records.pop_back();
}

void ZombieEffect::PlayChainsawBulletHit(Vec3 point, ZombiePartDetectOnHit& detector) {
    if (detector.part == ZombiePart::Shield) return;
    if (const auto hit =
            EffectPoolManager::instance()->SpawnFx(EffectID::BeShootChainSaw, &detector.Object(), point))
        hit->SetLocalScale(Vec3::One());
}

void ZombieEffect::PrepareEffect(SceneObject& node, Vec3 point, Vec3 facing, Vec3 scale) {
    PrepareEffect(node, point, Rotation::Look(facing), scale);
}

// Particles take the scale of all their ancestors, so that of the node is enough.
void ZombieEffect::PrepareEffect(SceneObject& node, Vec3 point, const Rotation& turn, Vec3 scale) {
    node.SetPosition(point);
    node.SetLocalTurn(turn);
    if (!(scale == Vec3{})) node.SetLocalScale(scale);
}

std::string ZombieEffect::GetPathEffectID() { return DUtil::GetPathEffByID(EffectID::BeShoot); }

// ---- Stains

void ZombieEffect::Stain(EffectID id, Vec3 point, const Rotation& turn) {
    const engine::Ref<SceneObject> shared = Shared(id);
    if (const auto system = shared ? shared->GetBelow<engine::ParticleSystem>() : nullptr)
        system->EmitAt(point, turn);
}

void ZombieEffect::SpawnBloodWallEffects(Vec3 position, const ZombieBase* zombie, bool headShot) {
    if (!IsGoreOn()) return;
    const PerformanceType level = OptimizeController::GetCurPerformance();
    const int rays = (level == PerformanceType::LOW      ? 0
                      : level == PerformanceType::MEDIUM ? 2
                                                         : 3) *
                     (headShot ? 3 : 1);
    const float length = headShot ? 3 : 1.5f, spread = headShot ? 360 : 180;
    const Vec3 away = (position - EyeOr(position)).Normalized(), side = Cross(-away, Vec3::Up()).Normalized();
    for (int ray = 0; ray < rays; ++ray) {
        const float yaw = Random::Range(-spread, spread), pitch = Random::Range(-spread / 2, spread / 2);
        const Vec3 way = Rotation::AngleAxis(pitch, side) * (Rotation::AngleAxis(yaw, Vec3::Up()) * away);
        const Vec3 from = position + Vec3{Random::Range(-0.3f, 0.3f), Random::Range(-0.1f, 0.1f),
                                          Random::Range(-0.3f, 0.3f)};
        if (const auto hit =
                engine::Physics::Raycast(from, way, length, engine::LayerMask::Of(DLayer::Ground)))
            SpawnBloodWallDecal(hit->point, hit->normal, zombie);
    }
}

void ZombieEffect::PlayEnvironmentBloodEffects(Vec3 position, bool headShot) {
    SpawnBloodWallEffects(position, nullptr, headShot);
}

void ZombieEffect::SpawnBloodWallDecal(Vec3 point, Vec3 normal, const ZombieBase* zombie) {
    if (std::abs(normal.y) >= kSteepest) return;
    const EffectID first =
        zombie && zombie->isGreenBloodZombie() ? EffectID::BloodWall1_Green : EffectID::BloodWall1;
    const auto id = static_cast<EffectID>(static_cast<int>(first) + Random::Range(0, 4));
    Stain(id, point + normal * kDecalOffset,
          Rotation::Look(-normal) * Rotation::Euler(0, 0, Random::Range(-5.0f, 5.0f)));
}

void ZombieEffect::SpawnBloodGroundEffects(Vec3 position) {
    constexpr float kCone = 20;  // degrees
    const Vec3 side = Cross(EyeOr(position) - position, Vec3::Up()).Normalized();
    const Vec3 way = Rotation::AngleAxis(Random::Range(-kCone, kCone), side) * -Vec3::Up();
    const Vec3 from = position + Vec3{Random::Range(-0.5f, 0.5f), 1, Random::Range(-0.5f, 0.5f)};
    if (const auto hit = engine::Physics::Raycast(from, way, 3, engine::LayerMask::Of(DLayer::Ground)))
        SpawnBloodGroundDecal(hit->point, hit->normal, false);
}

void ZombieEffect::SpawnBloodGroundNoRaycast(Vec3 point, Vec3 normal, bool green) {
    SpawnBloodGroundDecal(point, normal, green);
}

void ZombieEffect::SpawnBloodGroundDecal(Vec3 point, Vec3 normal, bool green) {
    const EffectID id = green ? EffectID::BloodGround1_Green : EffectID::BloodGround1;
    const int most = GetMaxDecalsForDevice(OptimizeController::GetCurPerformance());
    if (normal.y > kSteepest && GetActiveDecalCount(DUtil::GetPathEffByID(id)) < most)
        Stain(id, point + Vec3::Up() * kDecalOffset, {});
}

int ZombieEffect::GetActiveDecalCount(const std::string& path) const {
    const auto found = _activeDecalCountByPath.find(path);
    return found == _activeDecalCountByPath.end() ? 0 : found->second;
}
void ZombieEffect::RegisterDecal(const std::string& path) {
    if (!path.empty()) ++_activeDecalCountByPath[path];
}
void ZombieEffect::UnregisterDecal(const std::string& path) {
    if (GetActiveDecalCount(path) > 0) --_activeDecalCountByPath[path];
}

int ZombieEffect::GetMaxDecalsForDevice(PerformanceType level) {
    return 10 + 10 * std::clamp(static_cast<int>(level), 0, 2);
}

}  // namespace Orvale
