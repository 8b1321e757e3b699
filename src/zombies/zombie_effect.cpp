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

constexpr float kDecalOffset = 0.01f;  // metres in front of the surface, so that the stain doesn't flicker
// A surface counts as ground if its normal (1 metre long) rises higher than this, else as a wall.
constexpr float kSteepest = 0.7f;

// In South Korea the game shows green blood and hides wounds.
bool IsGoreOn() { return !AutoDetectCountry::IsKR(); }

// `red` has no green version. Where gore isn't shown, `otherwise` replaces it: ForThisDevice finds the green
// version of `otherwise`, and also chooses how elaborate the effect is.
EffectID Allowed(EffectID red, EffectID otherwise) {
    return IsGoreOn() ? red : EffectPoolManager::ForThisDevice(otherwise);
}

// Whether all effects with this id are particles of one object. These are the sprays of blood, whose ids form
// two groups.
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

// Blood right in front of the player would hide the next enemies, so it has half as many drops of half the
// size there.
void FitToDistance(const SceneObject& effect, float distance) {
    constexpr float kNear = 5;  // metres
    for (const auto& system : effect.GetAllBelow<engine::ParticleSystem>(/*withInactive=*/true)) {
        const engine::ParticleEffect& played = *system->Played();
        const bool isNear = distance < kNear && played.burst > 0;
        system->SetMost(isNear ? std::max(1, played.burst / 2) : played.most);
        system->SetSize(played.size * (isNear ? 0.5f : 1));
    }
}

// The parts that can get the mark of the skin "Aristocrat".
constexpr int kMarkOnBody = 0, kMarkOnHead = 1, kMarkOnPelvis = 2;

// Where the mark sits, in metres from the bone of its part. The numbers for these large bosses were tuned by
// eye. On all other enemies the mark is at the bone itself, moved up or down by `jitter`.
engine::Vec3 MarkPlace(ZombieModel model, int part, float jitter) {
    using enum ZombieModel;
    if (model == Troll && part == kMarkOnBody) return {0.13f, 0.52f, 0};
    if (model == Chief) return {0, part == kMarkOnHead ? 0.14f : 0.23f, 0};
    const bool isSailor = model == Sailor || model == Sailor2022;
    if (!isSailor && model != Rocky && model != Butcher) return {0, jitter, 0};
    const float heightOnHead = model == Butcher ? Random::Range(0.35f, 0.4f) : 0;
    const float height = isSailor ? 0.8f : part == kMarkOnHead ? heightOnHead : 0.3f;
    return {0, height, part == kMarkOnPelvis ? 0 : Random::Range(-0.3f, 0.3f)};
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
// Shows another effect than the function above. Nothing calls this version today.
void ZombieEffect::PlayEffectPartExplodeBlood(Vec3 point, const Player& player) {
    if (IsGoreOn()) PlayEffect(point, EffectID::FX_Blood_Limb, player);
}

void ZombieEffect::PlayEffectHeadShotDead(Vec3 point, const Player& player, const ZombieBase* zombie) {
    const bool isGreen = zombie && zombie->isGreenBloodZombie();
    const EffectID id =
        isGreen ? EffectID::BeShoot_HeadShot_Dead_High_Green : EffectID::BeShoot_HeadShot_Dead_High;
    PlayEffect(point, EffectPoolManager::ForThisDevice(id), player);
    SpawnBloodWallEffects(point, zombie, /*headShot=*/true);
}

// The effect of a bullet: the first rule that applies decides.
//   1. Rippers choose their effects themselves. Hits on a protected part of a Ripper boss strike sparks.
//   2. The gun's skin ability "howl" is active, or the skin has an effect of its own.
//   3. Shields show nothing here.
//   4. The chainsaw, vehicles and diving fish have special effects.
//   5. Everybody else bleeds.
void ZombieEffect::PlayEffectByPart(const Player& player, ZombiePart part, ZombiePartDetectOnHit& detector,
                                    bool howl, Vec3 hitPoint, Vec3, Vec3 direction) {
    using enum ZombieModel;
    const engine::Ref<ZombieBase> zombie = detector.zombieBase();
    const ZombieModel model = zombie ? zombie->ZOMBIE_TYPE() : None;
    const bool isFlesh = part != ZombiePart::Stone && part != ZombiePart::Enviroment;
    if (model == RipperNormal || model == RipperElite) return zombie->PlayHitFx(hitPoint, part);
    if (model == RipperBoss || model == RipperBoss2023) {
        if (!isFlesh || zombie->CanCauseDamageOn(part, hitPoint, /*dmg=*/0))
            return zombie->PlayHitFx(hitPoint, part);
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
    // A piranha shows no hits while it dives.
    if (!zombie->IsOutOfReach()) PlayEffect(hitPoint, EffectPoolManager::GetEffectIDOnHitZb(*zombie), player);
}

// Plays the effect of the gun's skin if the last shot did the extra damage of that skin. Each shot appends
// the type of its damage to `damageTypeRecords`. Returns whether there was such an effect.
bool ZombieEffect::PlaySkinHit(const Player& player, ZombiePartDetectOnHit& detector, Vec3 point) {
    static const std::map<DamageType, EffectID> kLooks{
        {DamageType::Survival, EffectID::Survival_Hit_Skill},
        {DamageType::Aristocrat, EffectID::Aristocrat_Hit_Skill},
        {DamageType::Cybernetik, EffectID::Cybernetik_Hit_Skill}};
    GunController& gun = *player->gun;
    const bool hasSkinDamage = gun.hasCyberDamage || gun.HasSurvivalEffect() || gun.HasAristocratEffect();
    if (!hasSkinDamage || gun.damageTypeRecords.empty()) return false;
    const auto look = kLooks.find(gun.damageTypeRecords.back());
    if (look == kLooks.end()) return false;
    if (look->first == DamageType::Aristocrat)
        PlayAristocratEffectOnZombie(player, &detector, /*zombie=*/nullptr, /*removeRecord=*/false);
    PlayEffect(point, look->second, player);
    gun.damageTypeRecords.pop_back();
    return true;
}

// The spray starts a little in front of the wound, so that the body doesn't hide it. Large enemies bleed
// more, but from two metres on a little less than in proportion to their size, unless they are bosses.
void ZombieEffect::PlaySpray(const Player& player, ZombieBase& zombie, ZombiePart part, Vec3 point,
                             Vec3 direction) {
    const float size = std::max({zombie.defaultSize.x, zombie.defaultSize.y, zombie.defaultSize.z});
    const bool isReduced = size >= 2 && !zombie.IsBoss();
    const float factor = std::clamp(size, 0.5f, 3.0f) / (isReduced ? 1.2f : 1);
    constexpr float kInFront = 0.2f;  // metres
    const Vec3 eye = EyeOr(player->Position());
    const Vec3 place = eye + direction.Normalized() * (Distance(eye, point) - kInFront);
    PlayEffect(EffectPoolManager::GetEffectIDOnHitZb(zombie), player, place, (eye - place).Normalized(),
               Vec3::One() * factor);
    if (part != ZombiePart::Stone && part != ZombiePart::Enviroment)
        SpawnBloodWallEffects(place, &zombie, /*headShot=*/false);
}

// ---- Playing

// A new object neither ends nor emits by itself. It emits only when a hit asks for it.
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
    if (id == EffectID::Ak47_Hit_Zombie) {
        // The effect grows with the distance, so that it looks about equally large from everywhere.
        constexpr float kScale = 300, kUsualDistance = 10;  // the scale at this distance in metres
        const float factor = std::clamp(Distance(player->Position(), point) / kUsualDistance, 0.75f, 1.5f);
        effect->SetLocalScale(Vec3::One() * kScale * factor);
    }
    PrepareEffect(*effect, point, facing, scale);
    FitToDistance(*effect, Distance(EyeOr(point), point));
    if (!IsSharedSpray(id)) return;
    for (const auto& system : effect->GetAllBelow<engine::ParticleSystem>(/*withInactive=*/true)) {
        const engine::ParticleEffect& played = *system->Played();
        const int particles = played.burst > 0 ? played.burst : engine::RoundToInt(played.rate);
        system->Object().SetActive(true);
        system->Emit(std::max(1, particles));
    }
}

// The plain hit effect `BeShoot`. There is one version for near hits and one for far hits.
void ZombieEffect::PlayBulletHit(const Player& player, Vec3 point) {
    if (player->gun->Is(GunType::Vulcan) || player->gun->Is(GunType::Bee))
        return player->gun->DoFxOnZombie(point);
    constexpr float kFar = 15;  // metres
    const ParticleEffects& effects = *ParticleEffects::instance();
    const bool isNear = Distance(player->Position(), point) < kFar;
    EnvHitEff& effect = *(isNear ? effects.effBeShot_01 : effects.effBeShot_02);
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
    // One of the three parts above. If the caller gives a `detector`, the mark is on that part all the same,
    // and this number only varies its place.
    const int part = Random::Range(0, 3);
    if (!detector && zombie)
        detector = std::array{zombie->bodyPart, zombie->headPart, zombie->pelvis}[part].Get();
    if (!zombie && detector) zombie = detector->zombieBase().Get();
    if (!detector || !zombie || !zombie->CanAddAristocratEff()) return;
    const float jitter = Random::Range(-0.01f, 0.01f);
    std::vector<DamageType>& records = player->gun->damageTypeRecords;
    if (records.empty() || records.back() != DamageType::Aristocrat) return;
    const engine::Ref<SceneObject> mark = SpawnById(EffectID::Aristocrat_Zombie_Hit_Skill);
    if (!mark) return;
    mark->SetParent(&detector->Object());
    mark->SetLocalPosition(MarkPlace(zombie->ZOMBIE_TYPE(), part, jitter));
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

// Particles inherit the scale of all objects above them, so it is enough to scale the effect's root object.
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

// Sends rays in random directions from the wound, and leaves a stain where one hits a wall. Headshots send
// more and longer rays.
void ZombieEffect::SpawnBloodWallEffects(Vec3 position, const ZombieBase* zombie, bool headShot) {
    if (!IsGoreOn()) return;
    const PerformanceType level = OptimizeController::GetCurPerformance();
    const int raysOfDevice = level == PerformanceType::LOW ? 0 : level == PerformanceType::MEDIUM ? 2 : 3;
    const int rays = raysOfDevice * (headShot ? 3 : 1);
    const float length = headShot ? 3 : 1.5f;   // metres
    const float spread = headShot ? 360 : 180;  // degrees to each side
    const Vec3 away = (position - EyeOr(position)).Normalized();
    const Vec3 side = Cross(-away, Vec3::Up()).Normalized();
    for (int ray = 0; ray < rays; ++ray) {
        const float yaw = Random::Range(-spread, spread), pitch = Random::Range(-spread / 2, spread / 2);
        const Vec3 direction =
            Rotation::AngleAxis(pitch, side) * (Rotation::AngleAxis(yaw, Vec3::Up()) * away);
        const Vec3 from = position + Vec3{Random::Range(-0.3f, 0.3f), Random::Range(-0.1f, 0.1f),
                                          Random::Range(-0.3f, 0.3f)};
        const auto hit =
            engine::Physics::Raycast(from, direction, length, engine::LayerMask::Of(DLayer::Ground));
        if (hit) SpawnBloodWallDecal(hit->point, hit->normal, zombie);
    }
}

void ZombieEffect::PlayEnvironmentBloodEffects(Vec3 position, bool headShot) {
    SpawnBloodWallEffects(position, nullptr, headShot);
}

void ZombieEffect::SpawnBloodWallDecal(Vec3 point, Vec3 normal, const ZombieBase* zombie) {
    if (std::abs(normal.y) >= kSteepest) return;
    const EffectID first =
        zombie && zombie->isGreenBloodZombie() ? EffectID::BloodWall1_Green : EffectID::BloodWall1;
    const auto id = static_cast<EffectID>(static_cast<int>(first) + Random::Range(0, 4));  // four shapes
    Stain(id, point + normal * kDecalOffset,
          Rotation::Look(-normal) * Rotation::Euler(0, 0, Random::Range(-5.0f, 5.0f)));
}

// Stains the ground roughly below `position`.
void ZombieEffect::SpawnBloodGroundEffects(Vec3 position) {
    constexpr float kCone = 20;   // degrees to each side of straight down
    constexpr float kLength = 3;  // metres
    const Vec3 side = Cross(EyeOr(position) - position, Vec3::Up()).Normalized();
    const Vec3 down = Rotation::AngleAxis(Random::Range(-kCone, kCone), side) * -Vec3::Up();
    const Vec3 from = position + Vec3{Random::Range(-0.5f, 0.5f), 1, Random::Range(-0.5f, 0.5f)};
    const auto hit = engine::Physics::Raycast(from, down, kLength, engine::LayerMask::Of(DLayer::Ground));
    if (hit) SpawnBloodGroundDecal(hit->point, hit->normal, /*green=*/false);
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

// 10, 20 or 30 stains on the ground, by the speed of the device.
int ZombieEffect::GetMaxDecalsForDevice(PerformanceType level) {
    return 10 + 10 * std::clamp(static_cast<int>(level), 0, 2);
}

}  // namespace Orvale
