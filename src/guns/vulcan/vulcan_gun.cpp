#include "guns/vulcan/vulcan_gun.h"

#include <algorithm>

#include "battle/camera_slow_motion.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/figure.h"
#include "engine/render/particle_system.h"
#include "game/events/zombie_events.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "terms/skill_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/pool/zombie_pool_manager.h"

namespace Orvale {

using namespace engine;

DESCRIBE(VulcanGun, burstMuzzelFx, shotShake, burstShake, randomOffset, shotVibrato, coneAngleBurstShot,
         burstShotDmgModifier)

namespace {

constexpr float kStoneSeconds = 1.5f;  // how long an enemy stays stone after the last hit
constexpr const char* kStoneLook = "Stone";
constexpr float kMuzzleSmokes = 0.2f;  // seconds after the player has stopped firing

}  // namespace

void VulcanGun::Init(PlayerController* player, float fireRate, int gunId) {
    SpecialGun::Init(player, fireRate, gunId);
    burstMuzzelFx->Stop();
    playingSound = false;
}

void VulcanGun::OnDisable() {
    UnlockZb();
    SpecialGun::OnDisable();
}

// ---- Shots. When Fire is called, the clip has already lost this shot's bullet. If one bullet at most is
// left then, the shot is a burst, which takes that bullet, too. So every clip ends with exactly one burst.

void VulcanGun::Fire(Vec3 fromPoint, Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
                     bool freezeBySkin, bool isPowerBullet) {
    constexpr float kFirstCartridge = 0.5f, kLongestPause = 0.2f;  // seconds
    SpecialGun::Fire(fromPoint, toPoint, isHitFastCollider, gunType, freezeBySkin, isPowerBullet);
    _player->lastAct = LastAction::SmokingHorizon;  // another gun's, as LastAction has none for this one
    if (!muzzelFx->IsPlaying()) muzzelFx->Play();
    countDelayFireFx = -1;
    const bool isFirstShot = !playingSound;
    playingSound = true;
    if (isFirstShot)
        cartridgeFirstTimer = kFirstCartridge;
    else if (cartridgeFirstTimer <= 0 && cartridgeLoopTimer <= 0)
        cartridgeLoopTimer = Random::Range(0.0f, kLongestPause);
    if (bulletController->curBullet() <= 1)
        FireBurst(fromPoint, toPoint, isHitFastCollider);
    else
        FireLine(fromPoint, toPoint, isHitFastCollider);
    ShakeHand(randomOffset, shotVibrato);
}

// A usual shot. It goes through as many enemies as the gun can penetrate, and turns them to stone.
void VulcanGun::FireLine(Vec3 from, Vec3 to, bool& hasHit) {
    const auto hits = Trace(from, to, gun->PenetrationNow(), gunConfig->armorPiercing);
    const double damage = CheatManager::Instance()->GetDamage(*_player);  // the damage of one shot
    constexpr float kTrailInAir = 100;                                    // metres
    bool hasLocked = false, hasHitScenery = false;
    if (hits.empty())
        MainUIEvent::Current()->DrawBullet(*_player, from + (to - from).Normalized() * kTrailInAir,
                                           gunConfig->trailSize, /*order=*/0);
    for (const BulletHit& hit : hits) {
        const auto part = hit.hitObject ? hit.hitObject->Get<ZombiePartDetectOnHit>() : nullptr;
        const ZombieHandle zombie = part ? part->zombieBase() : nullptr;
        if (HitPart(hit, from, to)) {
            hasHit = true;
            if (zombie && !zombie->isBehindWall(_player->Object())) LockOn(*zombie, hasLocked);
        } else if (hit.hitObject && !hasHitScenery) {  // only the first wall on the line shows a hit
            hasHitScenery = true;
            BulletHitEnvr(*_player, hit, Orvale::GunType::Vulcan, gunConfig->trailSize, Distance(from, to),
                          /*order=*/0);
            EffectPoolManager::instance()->SpawnFx(EffectID::VulcanBehit, /*parent=*/nullptr,
                                                   hit.hitPosition);
        }
        // Hits the enemy's gear, and other things that can be hit.
        CheckHitSkillItem(hit.hitObject.Get(), damage, powerFirstBullet);
    }
    Loop("ShotLoop");
    Shake(shotShake);
}

// The last shot of a clip. It strikes all visible enemies ahead, however many they are. First all enemies who
// are stone are set free, and then those whom the burst hits turn to stone.
void VulcanGun::FireBurst(Vec3 from, Vec3 to, bool& hasHit) {
    toCollapseZb = {};
    UnlockZb();
    bulletController->SetCurBullet(0);
    lastBurst = Time::Now();
    muzzelFx->Stop();
    burstMuzzelFx->Play();
    gun->DamageModifier = burstShotDmgModifier;  // makes the hits of this loop stronger
    for (const auto& zombie : ZombiePoolManager::Instance()->GetLivingZombieVisibleTo(_player->Object())) {
        const auto& head = zombie->headPart ? zombie->headPart : zombie->bodyPart;
        if (!head || Angle(zombie->Position() - from, to - from) > coneAngleBurstShot / 2) continue;
        const Vec3 point = head->Position();
        const bool isHit = HitPart({head->Object(), point, Distance(from, point)}, from, point);
        hasHit = hasHit || isHit;
        SetZombieState(*zombie);
    }
    gun->DamageModifier = 1;
    StopSound("ShotLoop", /*fadeDuration=*/0);
    Play("BurstShot");
    Shake(burstShake);
}

void VulcanGun::StopFire() {
    SpecialGun::StopFire();
    if (countDelayFireFx < 0) countDelayFireFx = kMuzzleSmokes;
    if (!playingSound) return;
    playingSound = false;
    Play("ShotEnd");
    StopSound("ShotLoop", /*fadeDuration=*/0);
    toCollapseZb = {};
}

// ---- Stone. A hit turns an enemy to stone for a while. One enemy is the locked target: when he dies, all
// others are set free.

// The first classic walker (IsWalkingKind) on the line becomes the target, unless he is a boss or nothing can
// hold him. Any other enemy behind him clears the target again, so a shot through several enemies may lock on
// nobody.
void VulcanGun::LockOn(ZombieBase& zombie, bool& hasLocked) {
    const bool isTarget = !hasLocked && zombie.IsWalkingKind() && !zombie.IsBossType() && !zombie.CCImmune();
    toCollapseZb = isTarget ? ZombieHandle(&zombie) : ZombieHandle();
    hasLocked = hasLocked || isTarget;
    SetZombieState(zombie);
}

bool VulcanGun::IsStone(const ZombieBase& zombie) const {
    // The const_cast is harmless: a handle can only be made of a changeable enemy, and this one only serves
    // as a key.
    return behitZb.contains(const_cast<ZombieBase*>(&zombie));
}

// Turns the enemy to stone. During a kill-cam only those who are stone already get more time.
void VulcanGun::SetZombieState(ZombieBase& zombie) {
    if (!CameraSlowMotion::IsRunning() || IsStone(zombie)) ForcedSetZombieState(zombie);
}

// Turns the enemy to stone, also during a kill-cam. Bosses can't turn to stone, nor can enemies who are
// protected now (isImmune) or whom nothing can hold (CCImmune).
void VulcanGun::ForcedSetZombieState(ZombieBase& zombie) {
    if (zombie.isImmune() || zombie.CCImmune() || zombie.IsBoss()) return;
    const auto figure = zombie.Get<Figure>();
    if (!figure || !figure->Shows(kStoneLook))
        SpawnDeadFx(EffectID::VulcanZbBeStone, zombie.pelvis.Get(), zombie.Position());
    if (zombie.isDead()) {
        if (figure) figure->Begin(kStoneLook);  // the dead body stays stone
        return;
    }
    if (!IsStone(zombie) && !Holds::Begin(zombie, {.kind = Hold::Freeze, .look = kStoneLook}, this)) return;
    zombie.freezebyvulcan = true;
    behitZb[&zombie] = Time::Now() + kStoneSeconds;
}

void VulcanGun::SetFree(const ZombieHandle& zombie) {
    if (!zombie) return;
    Holds::End(*zombie, *this);
    zombie->freezebyvulcan = false;
    if (!zombie.IsAlive()) return;
    // The effect is the same as when he turned to stone.
    SpawnDeadFx(EffectID::VulcanZbBeStone, zombie->pelvis.Get(), zombie->Position());
    zombie->StopMoveToPosition();  // if something is moving him to a place, he brakes
}

void VulcanGun::UnlockZb() {
    for (const auto& [zombie, until] : std::exchange(behitZb, {})) SetFree(zombie);
}

// ---- Frame by frame

void VulcanGun::UpdateGun() {
    std::erase_if(behitZb, [this](const auto& entry) {
        const auto& [zombie, until] = entry;
        const bool isOver = Time::Now() >= until || !zombie.IsAlive();
        if (isOver) SetFree(zombie);
        return isOver;
    });
    if (countDelayFireFx >= 0) {
        countDelayFireFx -= Time::Delta();
        if (countDelayFireFx < 0) {
            muzzelFx->Stop();
            burstMuzzelFx->Stop();
        }
    }
    UpdateCartridges();
}

// Lets the player hear the empty cartridges fall.
void VulcanGun::UpdateCartridges() {
    if (cartridgeFirstTimer > 0) {
        cartridgeFirstTimer -= Time::Delta();
        if (cartridgeFirstTimer <= 0) PlayCartridge();
    }
    if (cartridgeLoopTimer < 0) return;
    cartridgeLoopTimer -= Time::Delta();
    if (cartridgeLoopTimer > 0) return;
    cartridgeLoopTimer = -1;
    PlayCartridge();
    const bool hasSecond = Random::Range(0, 2) == 0;  // every second time, on average
    if (hasSecond) StartRoutine(DropAnotherCartridge());
}

Routine<> VulcanGun::DropAnotherCartridge() {
    co_await Seconds(Random::Range(0.08f, 0.5f));
    PlayCartridge();
}

void VulcanGun::PlayCartridge() { Play("Cartridge", /*volume=*/1, /*pitch=*/Random::Range(0.9f, 1.1f)); }

void VulcanGun::OnHandStatus(TwoHandStatus status) {
    if (status != TwoHandStatus::Reloading) return;
    StopFire();
    PlayReload("Reload");
}

// A kill-cam silences the gun.
void VulcanGun::PlaySound(const std::string& soundName, Vec3 position, float pitch, bool loop,
                          float fadeDuration, float volume, int priority) {
    if (!CameraSlowMotion::IsRunning())
        SpecialGun::PlaySound(soundName, position, pitch, loop, fadeDuration, volume, priority);
}

// ---- Enemies whom this gun kills

void VulcanGun::OnZombieDead(const ZombieDeadEvent& event) {
    // Enemies whom a skill kills only count for this gun if they were stone.
    const bool isKillOfSkill = event.SkillType != Skill_Type::None;
    if (!gun || (isKillOfSkill && !IsStone(*event.ZombieBase))) return;
    ApplyEffectOnDeadZombie(*event.ZombieBase, event.LastDamageDealer);
    if (toCollapseZb.Get() != event.ZombieBase.Get()) return;
    toCollapseZb = {};
    UnlockZb();
}

void VulcanGun::ShowKill(ZombieBase& zombie) {
    constexpr float kDiesOfBurst = 0.2f;  // seconds after a burst; who dies in this time is thrown farther
    PlaySound("BurstShot", zombie.Position(), /*pitch=*/Random::Range(1.2f, 1.5f), /*loop=*/false,
              /*fadeDuration=*/0, /*volume=*/0.6f, /*priority=*/1);
    SpawnDeadFx(EffectID::VulcanZbBehitDead, zombie.headPart.Get(), zombie.LastPointHit());
    SpawnDeadFx(EffectID::VulcanZbBehitDeadBody, zombie.pelvis.Get(), zombie.Position());
    if (behitZb.erase(&zombie) > 0) {  // the dead body stays stone
        Holds::End(zombie, *this);
        if (const auto figure = zombie.Get<Figure>()) figure->Begin(kStoneLook);
    }
    zombie.ResetFreezeState();
    if (Time::Now() - lastBurst < kDiesOfBurst) Throw(zombie, killForce * 1.5f);
}

// Shows an effect at this part of the enemy, or at `place` if `part` is null. The enemy need not be dead.
void VulcanGun::SpawnDeadFx(EffectID effect, ZombiePartDetectOnHit* part, Vec3 place) const {
    const auto shown = EffectPoolManager::instance()->SpawnFx(effect, part ? &part->Object() : nullptr,
                                                              part ? part->Position() : place);
    if (shown) shown->LookAt(_player->Position());
}

void VulcanGun::DoFxBehitOnZombie(Vec3 position) {
    EffectPoolManager::instance()->SpawnFx(EffectID::VulcanZbBehit, /*parent=*/nullptr, position);
}

}  // namespace Orvale
