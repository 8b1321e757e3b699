#include "guns/smoking_horizon/smoke_horizon_gun.h"

#include <algorithm>
#include <set>

#include "battle/gameplay.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "effects/beams/laser_effect.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/particle_system.h"
#include "game/events/battle_events.h"
#include "game/game_hub.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "guns/smoking_horizon/pie_mesh_render.h"
#include "guns/touch_handler.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"
#include "ui/parts/motion/rotate_icon.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/target_panel.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "zombies/body/health_loss.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/ob_throw_by_zombie.h"
#include "zombies/pool/zombie_pool_manager.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SmokeHorizonGun, gunTube, pieMesh, waterMesh, soniBoomFx, spinShake, boomShake)

namespace {

constexpr float kBurnTime = 2;  // seconds that the fires burn on after the player stops firing

}  // namespace

SmokeHorizonGun::SmokeHorizonGun() = default;
SmokeHorizonGun::~SmokeHorizonGun() = default;

void SmokeHorizonGun::Init(PlayerController* player, float fireRate, int gunId) {
    SpecialGun::Init(player, fireRate, gunId);
    if (!player) return;
    UpdateWaterByCurBullets();
    if (!player->IsMain()) return;
    touchHandler = std::make_unique<TouchHandler>(
        [this](Vec2 drag, bool counterClockwise) { AnalogHandler(drag, counterClockwise); });
    SetupCrosshair();
}

void SmokeHorizonGun::OnEnable() {
    SpecialGun::OnEnable();
    GameHub::Events().AddEventHandler<&SmokeHorizonGun::OnTargetPanelSetup>(this);
    PauseGameUI::OnShowUI().Add(this, &SmokeHorizonGun::OnPauseScreen);
}

void SmokeHorizonGun::OnDisable() {
    GameHub::Events().RemoveEventHandler<&SmokeHorizonGun::OnTargetPanelSetup>(this);
    PauseGameUI::OnShowUI().Remove(this, &SmokeHorizonGun::OnPauseScreen);
    if (gun) StopSound(kBurnLoop, /*fadeDuration=*/0.5f);
    SpecialGun::OnDisable();
    currentBurningTimeLeft = 0;
    DeSpawnLaser();
    ShowSmokingHorizonArrow(false);
}

std::vector<Ref<SoundClip>> SmokeHorizonGun::Clips() const {
    return BundleUtil::GetAllAudioClips("SmokingHorizon");
}

// ---- The trigger

// Called when the player presses the trigger. The rays hit later, in UpdateGun, for as long as the gun fires.
void SmokeHorizonGun::Fire(Vec3 fromPoint, Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
                           bool freezeBySkin, bool isPowerBullet) {
    constexpr float kPause = 0.25f;  // seconds between two presses of the trigger
    if (Time::Now() - lastClick < kPause) return;
    lastClick = Time::Now();
    if (!_isFiring) Play("Smoking Horizon - 01. Fire From Gun Begin");
    SpecialGun::Fire(fromPoint, toPoint, isHitFastCollider, gunType, freezeBySkin, isPowerBullet);
    _player->lastAct = LastAction::SmokingHorizon;
    muzzelFx->Play();
}

void SmokeHorizonGun::StopFire() {
    if (!_isFiring) return;
    SpecialGun::StopFire();
    TurnOffSonicMode();
    rotateCount = 0;
    dragAmount = 0;
    wishedAngle = 0;
    isMomentumStarted = false;
    muzzelFx->Stop();
    pieMesh->StopShoot();
    StopSound(kFireLoop, /*fadeDuration=*/0.1f);
    if (rotateGunUI) rotateGunUI->rotateDir = 0;
    for (const Ray& ray : rays)
        if (ray.beam) ray.beam->Follow(ray.end, ray.end);  // hides the beam, but not the fire at its end
}

void SmokeHorizonGun::UpdateGun() {
    if (touchHandler) touchHandler->HandleInput();
    if (currentBurningTimeLeft > 0 && Time::SinceSceneLoad() >= nextBurnTime) DealBurningDMG();
    if (refilledAt > 0 && Time::Now() >= refilledAt) {
        refilledAt = 0;
        UpdateWater(/*percent=*/1);  // full
    }
    UpdatePose();
    if (!_isFiring) return;

    if (rays.empty()) SpawnLaserFx();
    currentBurningTimeLeft = kBurnTime;
    Loop(kFireLoop, /*volume=*/1, /*fadeDuration=*/0.1f);  // does nothing if the loop is playing already
    UpdateWaterByCurBullets();
    // The arrows on the screen turn as fast as the fan spins. While it doesn't spin, they turn slowly.
    if (rotateGunUI) rotateGunUI->rotateDir = dragAmount == 0 ? -1 : static_cast<int>(dragAmount);
    // `_fireRate` is the gun's interval in milliseconds.
    const float pause = _fireRate / 1000 / static_cast<float>(rays.size());
    // The rays strike one after the other. In one interval of the gun, each ray strikes once.
    for (untilNextRay -= Time::Delta(); untilNextRay <= 0 && _isFiring; untilNextRay += pause) {
        nextRay = (nextRay + 1) % rays.size();
        StrikeRay(nextRay);
    }
}

void SmokeHorizonGun::OnLateFrame() {
    if (!gun || !gunConfig || !_player) return;
    if (_player->IsMain()) {
        RotatePieMeshByAnalogAngle();
        OnRotate();
    }
    if (_isFiring) FollowMuzzle();
}

// ---- Rays. A ray, which hits, starts at the eye as all shots do. Its visible beam starts at the muzzle.

void SmokeHorizonGun::SpawnLaserFx() {
    rays.resize(static_cast<std::size_t>(pieMesh->RayCount()));
    for (Ray& ray : rays)
        ray.beam = EffectPoolManager::instance()
                       ->SpawnEff("Effects/SmokingHorizonHit", "SmokingHorizon")
                       ->Get<LaserEffect>();
    untilNextRay = 0;
}

void SmokeHorizonGun::DeSpawnLaser() {
    for (const Ray& ray : std::exchange(rays, {}))
        if (ray.beam && EffectPoolManager::IsInstanceValid())
            EffectPoolManager::instance()->DeSpawnEff(ray.beam->Object());
}

// Moves the fan along with the player's view, and draws all beams. This function hits nobody.
void SmokeHorizonGun::FollowMuzzle() {
    const SceneObject& eye = playerCamera->Object();
    pieMesh->Object().SetPlace(eye.Position(), eye.Turn() * Rotation::Euler(0, 0, fanAngle));
    pieMesh->StartShoot();
    const Vec3 from = pieMesh->FirePos(), muzzle = gun->OBFire().Position();
    for (std::size_t i = 0; i < rays.size(); ++i) {
        rays[i].end = from + (pieMesh->HitTargets()[i] - from).Normalized() * rays[i].length;
        rays[i].beam->Follow(muzzle, rays[i].end);
    }
}

// Lets one ray hit what is nearest on its line. Until it strikes again, it keeps the length that it has now.
void SmokeHorizonGun::StrikeRay(std::size_t index) {
    constexpr float kInAir = 40;  // metres: the length of a ray that meets nothing
    if (pieMesh->HitTargets().size() != rays.size())
        FollowMuzzle();  // in the first frame the fan has no points
    const Vec3 from = pieMesh->FirePos(), to = pieMesh->HitTargets()[index];
    gun->lastTargetPoint = to;
    const auto hits = Trace(from, to, /*limit=*/1, /*isArmorPiercing=*/false);
    Ray& ray = rays[index];
    ray.isInAir = hits.empty() || !hits.front().hitObject;
    ray.length = ray.isInAir ? kInAir : Distance(from, hits.front().hitPosition);
    ray.end = from + (to - from).Normalized() * ray.length;
    if (ray.isInAir) return ray.beam->Follow(gun->OBFire().Position(), ray.end);  // a beam without a fire

    SceneObject& struck = *hits.front().hitObject;
    const auto part = struck.Get<ZombiePartDetectOnHit>();
    ray.beam->StartAction(gun->OBFire().Position(), ray.end, /*isHitZomebie=*/static_cast<bool>(part));
    if (part) return HitRayPart(*part, hits.front().hitPosition);

    // The ray has hit a thing, a wall or the gear of an enemy.
    PlaySound(kBurnLoop, ray.end, /*pitch=*/1, /*loop=*/true, /*fadeDuration=*/0.5f, /*volume=*/0.5f,
              kUsualPriority);
    if (const auto window = struck.Get<ObjWindow>()) window->BrokenFrom(_player->Object());
    if (const auto prop = struck.Get<ControlDynamicObject>())
        prop->BeHit(ray.end, Orvale::GunType::SmokingHorizon);
    const auto gear = struck.Get<EquipmentNew>();
    if (gear) gear->ShowBulletHit(*_player, hits.front(), /*trailSize=*/0);
    // CheckHitSkillItem hits gear and some other things. Only gear has health. The other things ignore the
    // amount of damage.
    DamageType type = DamageType::Normal;  // GetDamage sets it, but it is not needed here
    CheckHitSkillItem(&struck, gear ? gun->GetDamage(type) : 0, powerFirstBullet);
}

// A "part" is not always a part of an enemy's body:
// - A part of the kind None can't be hit.
// - A stone that an enemy has thrown takes the damage of a shot.
// - A piece of the scene that belongs to no enemy is hit like any other thing.
// - Everything else belongs to an enemy, also the stones that a Ripper carries. The enemy takes the hit.
void SmokeHorizonGun::HitRayPart(ZombiePartDetectOnHit& part, Vec3 point) {
    PlaySound("Smoking Horizon - 04. Fire Hit Zombie", part.Position(), Random::Range(1.0f, 1.5f),
              /*loop=*/false, /*fadeDuration=*/0, /*volume=*/1, kUsualPriority);
    if (part.part == ZombiePart::None) return;
    // Only a thrown stone has an OBThrowByZombie above it.
    if (const auto thrown =
            part.part == ZombiePart::Stone ? part.Object().GetAbove<OBThrowByZombie>() : nullptr) {
        DamageType type = DamageType::Normal;
        const double damage = gun->GetDamage(type);
        thrown->Behit(point, damage, type, /*target=*/nullptr, powerFirstBullet);
    } else if (part.part == ZombiePart::Enviroment && !part.zombieBase()) {
        if (const auto prop = part.Get<ControlDynamicObject>())
            prop->BeHit(point, Orvale::GunType::SmokingHorizon);
        if (const auto hittable = part.Get<HittableObject>()) hittable->BeHit();
    } else {
        gun->BulletHitZombie();  // counts hits for a skill of the gun's skin
        part.BeHit(_player, part.Position(), /*dir=*/Vec3::Up(), isfreezebyskin, /*extraeffect=*/"",
                   /*fromGun=*/true, /*dameDealer=*/nullptr, powerFirstBullet);
    }
}

// ---- The fires at the ends of the rays

// Called once in each interval of the gun, until the fires go out.
void SmokeHorizonGun::DealBurningDMG() {
    // Metres around a fire in which enemies burn, and metres above or below the head of a fireproof enemy.
    constexpr float kReach = 1, kAroundHead = 0.75f;
    nextBurnTime = Time::SinceSceneLoad() + _fireRate / 1000;
    currentBurningTimeLeft -= _fireRate / 1000;
    std::set<ZombieHandle> zombiesIsBurning;  // an enemy burns once, even if he stands in several fires
    for (const Ray& ray : rays) {
        if (ray.isInAir) continue;
        for (const auto& zombie : ZombiePoolManager::Instance()->GetZombieInRange(ray.end, kReach)) {
            // A fireproof enemy (a Hazmat) only burns if the fire is at the height of his head.
            const bool isBeside =
                zombie->traits->isFireproof && std::abs(zombie->HeadPosition().y - ray.end.y) > kAroundHead;
            if (!zombie->isDead() && !isBeside && zombiesIsBurning.insert(zombie).second) BurnZombie(*zombie);
        }
    }
    if (currentBurningTimeLeft > 0) return;
    StopSound(kBurnLoop, /*fadeDuration=*/0.5f);
    for (const Ray& ray : rays) ray.beam->StopAction();
}

void SmokeHorizonGun::BurnZombie(ZombieBase& zombie) const {
    constexpr double kPartOfShot = 0.1;  // of a shot's damage
    const double damage = BoostedDamage() * kPartOfShot;
    const HealthLoss loss(zombie);
    // The fire is on the ground, and burns a random leg.
    zombie.BeHit({.player = _player,
                  .damage = damage,
                  .beHitPart = Random::Value() < 0.5f ? ZombiePart::LeftLegBelow : ZombiePart::RightLegBelow,
                  .pointHit = zombie.Position(),
                  .dir = Vec3::Up(),
                  .damageType = DamageType::SmokeHorizon,
                  .gunDmg = true,
                  .specialMissionType = Gameplay::instance()->specialMissionType,
                  .lastDamDealer = gun.Get()});
    loss.Show(damage, DamageType::Fire, zombie.HeadPosition(), _player->IsMain());
}

// Gives the seconds for which an enemy who has flinched from the rays doesn't flinch again. Far enemies get a
// longer time. The Scientist flinches at every hit.
float SmokeHorizonGun::ImmuBehitDuration(Vec3 zombiePosition, ZombieBase* zombie) const {
    constexpr float kNear = 2, kFar = 50;   // metres
    constexpr float kShort = 2, kLong = 8;  // seconds
    if (zombie && zombie->GetZombieType() == ZombieModel::Scientist) return 0;
    return Lerp(kShort, kLong, (Distance(Position(), zombiePosition) - kNear) / (kFar - kNear));
}

void SmokeHorizonGun::ShowKill(ZombieBase& zombie) {
    EffectPoolManager& effects = *EffectPoolManager::instance();
    PlaySound("Smoking Horizon - 05. Fire Kill Zombie", zombie.Position(), Random::Range(1.0f, 1.5f),
              /*loop=*/false, /*fadeDuration=*/0, /*volume=*/1, kUsualPriority);
    if (const auto burst = effects.SpawnEff("Effects/SmokingHorizonKillZombie", "SmokingHorizon"))
        burst->SetPosition(zombie.Position());
    if (!zombie.bodyPart) return;
    if (const auto trail = effects.SpawnEff("Effects/SmokingHorizonKillZombieTrail", "SmokingHorizon")) {
        trail->SetParent(&zombie.bodyPart->Object());
        trail->SetLocalPosition({});
        trail->SetLocalScale(Vec3::One());
    }
}

// ---- The tank. The water in it shows how many bullets are left.

void SmokeHorizonGun::UpdateWater(float percent) {
    // `percent` goes from 0 to 1. The material shows an empty tank at -50 and a full one at 50.
    waterMesh->OwnMaterial().Set("_ManualControl", percent * 100 - 50);
}

void SmokeHorizonGun::UpdateWaterByCurBullets() {
    // During a reload the tank stays as it is, until UpdateGun shows it full.
    if (refilledAt == 0)
        UpdateWater(static_cast<float>(bulletController->curBullet()) /
                    static_cast<float>(std::max(bulletController->clipSize, 1)));
}

void SmokeHorizonGun::OnHandStatus(TwoHandStatus status) {
    constexpr float kRefillTime = 1.35f;  // seconds
    // `gun->handStatus` is still the old status, and `status` the new one. A gun at rest has no reload to
    // finish.
    if (gun->handStatus == TwoHandStatus::Idle) refilledAt = 0;
    if (status != TwoHandStatus::Reloading) return;
    StopFire();
    PlayReload("Smoking Horizon - 06. Reload", /*volume=*/0.5f);
    if (refilledAt == 0) refilledAt = Time::Now() + kRefillTime;
}

// ---- The HUD: a crosshair as wide as the fan, and arrows that show how the fan turns

void SmokeHorizonGun::SetupCrosshair() {
    const auto hud = _player && _player->IsMain() && IsActive() ? MainUIEvent::Current() : nullptr;
    if (!hud) return;
    hud->targetPanel->DisableAll();  // hides the crosshairs of all other guns
    ShowSmokingHorizonArrow(true);
}

void SmokeHorizonGun::ShowSmokingHorizonArrow(bool show) {
    const auto hud = _player && _player->IsMain() ? MainUIEvent::Current() : nullptr;
    if (!hud) return;
    hud->smokingHorizonArrows->SetActive(show);
    hud->smokingHorizonCrosshair->SetActive(show);
    rotateGunUI = hud->smokingHorizonArrows->GetBelow<RotateIcon>(/*withInactive=*/true);
}

// In sonic mode the gun starts no sounds. Only that of the spinning fan is heard, which has begun before.
void SmokeHorizonGun::PlaySound(const std::string& soundName, Vec3 position, float soundPitch, bool loop,
                                float fadeDuration, float volume, int priority) {
    if (!isSonicModeOn)
        SpecialGun::PlaySound(soundName, position, soundPitch, loop, fadeDuration, volume, priority);
}

}  // namespace Orvale
