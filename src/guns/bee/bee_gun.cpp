#include "guns/bee/bee_gun.h"

#include <algorithm>

#include "battle/battle_statistics.h"
#include "core/is_one_of.h"
#include "effects/effect_pool_manager.h"
#include "engine/animation/clip_player.h"
#include "engine/core/tween.h"
#include "engine/render/particle_system.h"
#include "guns/bee/bee_gun_bee_bullet.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(BeeGun, bee, beeBulletPosReserve, magazineObj, baseBeeBullet, shake, randomOffset, shotVibrato)

void BeeGun::InitDone() { bee->PlayAgain("RaiseUp"); }

void BeeGun::Fire(Vec3 fromPoint, Vec3 toPoint, bool& isHitFastCollider, Orvale::GunType gunType,
                  bool freezeBySkin, bool isPowerBullet) {
    SpecialGun::Fire(fromPoint, toPoint, isHitFastCollider, gunType, freezeBySkin, isPowerBullet);
    _player->lastAct = LastAction::Bee;
    muzzelFx->Play();
    Vec3 aim = toPoint;
    int& hits = *BattleStatistics::hitBulletCount;
    int& headshots = *BattleStatistics::headshotCount;
    const int hitsBefore = hits, headshotsBefore = headshots;
    const std::vector<ZombieHandle> hit = FirePellets(fromPoint, aim, isHitFastCollider);
    // The statistics count all pellets of a shot as one bullet.
    hits = std::min(hits, hitsBefore + 1);
    headshots = std::min(headshots, headshotsBefore + 1);
    // The faster the gun fires, the higher the pitch. Both rates are milliseconds between two shots.
    const float pitch =
        static_cast<float>(gunConfig->fireRate) / static_cast<float>(std::max(gun->fireRate, 1));
    Play("Shoot", /*volume=*/1, pitch);
    Shake(shake);
    ShakeHand(randomOffset, shotVibrato);
    SendBee(aim, hit, /*hasHit=*/hits > hitsBefore);
}

std::vector<ZombieHandle> BeeGun::FirePellets(Vec3 from, Vec3& aim, bool& hasHit) {
    std::vector<ZombieHandle> struck;
    const Vec3 to = aim;
    for (int pellet = 0; pellet < gunConfig->bulletCount; ++pellet) {
        const Vec3 end = MainUIEvent::RandomPoint2(from, to, gunConfig->angle);
        for (const BulletHit& hit : Trace(from, end, gun->PenetrationNow(), gunConfig->armorPiercing)) {
            const auto part = hit.hitObject ? hit.hitObject->Get<ZombiePartDetectOnHit>() : nullptr;
            const ZombieHandle zombie = part ? part->zombieBase() : nullptr;
            if (HitPart(hit, from, end)) {
                hasHit = true;
                aim = hit.hitPosition;
            } else if (hit.hitObject) {
                BulletHitEnvr(*_player, hit, Orvale::GunType::Bee, gunConfig->trailSize, Distance(from, end),
                              pellet);
            }
            if (zombie && !IsOneOf(zombie, struck)) struck.push_back(zombie);
            // For things that are no part of an enemy. Enemies' gear is hit, too, but takes no damage here.
            CheckHitSkillItem(hit.hitObject.Get(), /*damage=*/0, /*powerFirstBullet=*/false);
        }
    }
    std::ranges::stable_sort(struck, std::greater(), [this](const ZombieHandle& zombie) {
        return zombie ? Distance(zombie->Position(), _player->Position()) : 0;
    });
    return struck;
}

void BeeGun::SendBee(Vec3 aim, const std::vector<ZombieHandle>& hit, bool hasHit) {
    constexpr float kSlidesIn = 0.5f;    // seconds
    constexpr float kFromScale = 0.7f;   // the size at which the next bee appears
    constexpr int kDamagePerPellet = 2;  // times the gun's damage
    SceneObject& place = bee->Object();
    // A bee that still slides in jumps to its place first, and starts from there.
    Tween::CompleteAllOf(place);
    const Vec3 from = place.Position();
    const FiredShot shot{.damage = BoostedDamage() * gunConfig->bulletCount * kDamagePerPellet,
                         .type = DamageType::Critical,
                         .hasHit = hasHit};
    FiredItem::Send<BeeGunBeeBullet>(*gun, baseBeeBullet, {from, Rotation::Look(aim - from)}, shot, aim, hit);
    place.SetLocalPosition(beeBulletPosReserve->LocalPosition());
    place.SetLocalScale(Vec3::One() * kFromScale);
    Tween::MoveLocal(place, {}, kSlidesIn);
    Tween::Scale(place, Vec3::One(), kSlidesIn);
    bee->PlayAgain("StartShoot");
}

void BeeGun::OnHandStatus(TwoHandStatus status) {
    if (status == TwoHandStatus::ShootStart) bee->PlayAgain("Shoot");
    if (status == TwoHandStatus::TakeGunDownChangeGun) bee->PlayAgain("TookDown");
    if (status != TwoHandStatus::Reloading) return;
    PlayReload("Reload");
    StopFire();
    magazineObj->SetActive(true);
    bee->PlayAgain("Reload");
}

void BeeGun::DoFxBehitOnZombie(Vec3 position) {
    EffectPoolManager::instance()->SpawnFx(EffectID::BeeBehit, /*parent=*/nullptr, position);
}

}  // namespace Orvale
