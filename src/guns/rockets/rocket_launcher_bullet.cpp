#include "guns/rockets/rocket_launcher_bullet.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "battle/battle_statistics.h"
#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "guns/gun_controller.h"
#include "guns/gun_skin_manager.h"
#include "meta/quests/quest_manager.h"
#include "player/player_controller.h"
#include "terms/e_popup.h"
#include "terms/quest_type.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/target_panel.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using namespace engine;

DESCRIBE(RocketLauncherBullet, bullet, _trail, startspeed, maxspeed, accelerate, destroyTime, destroyAnyway,
         distanceexplose, sizeOverDistance, radius, bulletR, bulletS)

namespace {

// The flight is calculated in at least so many steps a second, however slow the frames are.
constexpr float kLeastSteps = 29;

Vec3 RandomSway() { return {Random::Range(-1.0f, 1.0f), Random::Range(-1.0f, 1.0f), 0}; }

}  // namespace

void RocketLauncherBullet::Init(const FiredShot& fired, const Ref<ZombiePartDetectOnHit>& part, float seconds,
                                int number) {
    FiredItem::Init(fired);
    target = part;
    delay = seconds;
    indexBullet = number;
    speed = startspeed;
    time = 0;
    hasTouched = false;
    hasReachedBoss = false;
    bulletD = RandomSway();
    bullet->SetActive(false);
    bullet->SetLocalPosition({});
    bullet->SetLocalScale({});
    SetTurn(Turn() * Rotation::Euler(0, Random::Range(-5.0f, 5.0f), 0));  // the rockets of a salvo spread
}

Routine<> RocketLauncherBullet::Live() {
    constexpr float kSmokeTime = 2;  // seconds in which the smoke fades after the burst
    co_await Seconds(delay);
    Launch();
    const float life = target ? destroyAnyway : destroyTime;  // seconds
    const auto isFlying = [&] { return !hasTouched && time <= life && !IsNearTarget(); };
    while (isFlying()) {
        co_await NextFrame();
        // A long frame is divided into steps. Otherwise the rocket would fly past its target.
        const float steps = std::ceil(Time::Delta() * kLeastSteps);
        for (float step = 0; step < steps && isFlying(); ++step) GoOn(Time::Delta() / steps);
    }
    bullet->SetActive(false);
    _trail->Stop();
    Explosion();
    co_await Seconds(kSmokeTime);
}

// A rocket that still flies vanishes when the player changes his gun.
void RocketLauncherBullet::OnFrame() {
    if (IsOut() && !Gun().Is(GUNID::RocketLauncher)) End();
}

void RocketLauncherBullet::Launch() {
    const SceneObject& muzzle = Gun().OBFire();
    bullet->SetActive(true);  // the visible rocket
    _trail->Play();
    SetPosition(muzzle.Position());
    // Rockets without a target are turned about their line by 0 and 180 degrees in turn. So the visible
    // rockets of a salvo fly on opposite sides of the line.
    if (!target)
        SetTurn(Rotation::Look(muzzle.Forward()) *
                Rotation::Euler(0, 0, 180 * static_cast<float>(indexBullet)));
}

// ---- The flight

void RocketLauncherBullet::GoOn(float seconds) {
    time += seconds;
    if (speed < maxspeed) speed += accelerate * seconds;
    Sway(Distance(Gun().OBFire().Position(), Position()), seconds);
    Sweep(Object().Forward() * (speed * seconds), radius);
    Steer(seconds);
}

// Moves the visible rocket around the real one, which hits. The visible rocket also grows with the distance
// from the muzzle. This is only for show.
void RocketLauncherBullet::Sway(float distance, float seconds) {
    constexpr float FALLING_DISTANCE = 3;                       // metres
    constexpr float kDeepestDip = 900, kDipWithoutTarget = 50;  // speeds, in the units of `bulletS`
    constexpr float kLeastSize = 0.5f, kMostGrowth = 2;         // times the size of the model
    // A rocket with a target drops as it leaves the muzzle: first faster and faster, then more slowly, until
    // it stops falling after FALLING_DISTANCE metres.
    const float share = std::min(distance, FALLING_DISTANCE) / FALLING_DISTANCE;
    const float dip = target ? -kDeepestDip * std::cos(std::numbers::pi_v<float> * (share * share - 0.5f))
                             : -kDipWithoutTarget;
    const Vec3 place = bullet->LocalPosition() + (bulletD * bulletS + Vec3::Up() * dip) * seconds;
    bullet->SetLocalPosition(place);
    bullet->SetLocalScale(Vec3::One() * (std::min(distance * sizeOverDistance, kMostGrowth) + kLeastSize));
    // Too far out, the visible rocket gets another direction.
    if (std::abs(place.x) > bulletR || std::abs(place.y) > bulletR) bulletD = RandomSway();
}

void RocketLauncherBullet::Steer(float seconds) {
    constexpr float kSeesTarget = 30;   // metres
    constexpr float kTurnRate = 1.25f;  // a larger value turns the rocket to its target faster
    constexpr float kOnCourse = 2;      // degrees
    // Without a target the player steers the rocket: it flies where the gun points now.
    if (!target) {
        const float roll = time * 360 + 180 * static_cast<float>(indexBullet);
        SetTurn(Rotation::Look(Gun().OBFire().Forward()) * Rotation::Euler(0, 0, roll));
    } else {
        const Vec3 toTarget = target->Position() - Position();
        if (toTarget.Length() < kSeesTarget && Angle(Object().Forward(), toTarget) > kOnCourse)
            SetTurn(Slerp(Turn(), Rotation::Look(toTarget), kTurnRate * seconds));
    }
    bullet->SetLocalAngles({0, 0, 360 * time});
}

bool RocketLauncherBullet::IsNearTarget() const {
    constexpr float kIsArmedAfter = 0.5f;    // seconds in which the rocket does not burst near its target
    constexpr float kBeforeDesmodus = 2.5f;  // metres; for the Vampire Bat in place of `distanceexplose`
    if (!target || time <= kIsArmedAfter) return false;
    const auto zombie = target->zombieBase();
    const bool isDesmodus = zombie && zombie->GetZombieType() == ZombieModel::Desmodus;
    return Distance(Position(), target->Position()) < (isDesmodus ? kBeforeDesmodus : distanceexplose);
}

void RocketLauncherBullet::OnMeet(Collider& other, Vec3 point) {
    // A "ZombieObjectBlocker" belongs to a skill that protects the player. It only stops what enemies do.
    if (other.Object().Tag() == "ZombieObjectBlocker" || DUtil::IsPenetrable(other.Object())) return;
    if (const auto prop = other.Get<ControlDynamicObject>(); prop && !hasTouched)
        prop->BeHit(point, GunType::RocketLauncher);
    hasTouched = true;
    const auto zombie = other.Object().GetAbove<ZombieBase>();
    hasReachedBoss = target && zombie && zombie->IsBoss() && zombie == target->zombieBase();
}

// ---- The burst

void RocketLauncherBullet::Explosion() {
    constexpr float kWindowRadius = 5;  // metres in which windows break
    if (!ZombieBase::IsInBattle()) return;
    for (const auto& window : Gameplay::instance()->GetWindowInRange(Position(), kWindowRadius))
        window->BrokenFrom(Object());
    const auto zombie = target ? target->zombieBase() : nullptr;
    // The collider around a boss may begin far before the part that the rocket aims at.
    if (hasReachedBoss) SetPosition(target->Position());
    if (target) HitTarget();
    // At the Great Ripper and the Vine Ripper the blast is at the target part, even if the rocket has burst
    // elsewhere.
    const bool isRipper = zombie && (zombie->GetZombieType() == ZombieModel::RipperBoss ||
                                     zombie->GetZombieType() == ZombieModel::RipperBoss2023);
    const Vec3 place = isRipper ? target->Position() : Position();
    // Hurts the enemies around, and throws out burning pieces.
    launch->player->UseRocketLauncherExplosion(place, shot.damage, shot.freezeBySkin, shot.powerFirstBullet);
    if (const auto hittable = target ? target->Get<HittableObject>() : nullptr) hittable->BeHit();
}

// The direct hit, which comes before the blast. It counts as a hit by a small grenade. On most enemies
// such a hit only hurts weak points and carried stones. All other damage comes from the blast.
void RocketLauncherBullet::HitTarget() {
    constexpr float kDirectHit = 2.5f;  // metres
    if (Distance(Position(), target->Position()) >= kDirectHit) return;
    const auto zombie = target->zombieBase();
    // MainUIEvent, the HUD, also works out the hits of all guns.
    MainUIEvent::Current()->BulletHitZombie(*launch->player, GunType::MiniGrenades, target.Get(),
                                            target->Position(), /*to=*/{}, /*from=*/{},
                                            /*alreadyHit=*/nullptr,
                                            /*trailSize=*/0, /*order=*/0, shot.freezeBySkin, /*fromGun=*/true,
                                            /*dameDealer=*/nullptr, shot.powerFirstBullet, /*normal=*/{});
    if (!zombie) return;  // the target is a thing that an enemy has thrown
    ++*BattleStatistics::hitBulletCount;
    CheckHeadShot(*zombie);
    // These two calls can start skills of the gun's skin.
    Gun().CheckIfLightOrFlameDamage(zombie.Get(), shot.damage);
    Gun().CheckIfSpecialSkill(zombie.Get(), shot.damage);
}

// Counts a headshot for quests and statistics, and pays its reward.
void RocketLauncherBullet::CheckHeadShot(ZombieBase& zombie) const {
    const DSystem& system = *DSystem::instance();
    if (target->part != ZombiePart::Head || system.missiontype() == MissionType::RaidBoss) return;
    Gameplay& director = *Gameplay::instance();
    const int gun = Gun().gunID;
    // `headShotPlusGold` is cash, too.
    const auto cash = static_cast<std::uint16_t>(
        (system.headShotPlusGold + GunSkinManager::GetHeadShotCashBonus(gun)) * director.GetBiasReward());

    ++*BattleStatistics::headShotContinuously;
    ZombieTally::Quest(QuestType::Headshot);
    ZombieTally::Quest(QuestType::HeadShotZombieType, Index(zombie.GetZombieType()));
    ZombieTally::DailyAndWheel(DailyQuestType::Headshot);
    // IsMain is only true for the user's own player, and IsRelatingToMain below also for his hologram.
    if (launch->player->IsMain()) ++director.CounterHeadShotPerBattle;
    system.questManager->CheckProperty(QuestType::HeadshotPerBattle, director.CounterHeadShotPerBattle);
    ZombieTally::Quest(QuestType::HeadshotZBByGunId, gun);
    if (launch->player->IsRelatingToMain()) {
        const auto& middle = MainUIEvent::Current()->targetPanel->Center;
        ZombieBase::ShowPopup(ePopup::HeadShort10, middle ? middle->Position() : Vec3(), cash);
    }
    *BattleStatistics::headShots += cash;  // the cash that headshots have earned, and not their number
    ++*BattleStatistics::headShotCount;
}

}  // namespace Orvale
