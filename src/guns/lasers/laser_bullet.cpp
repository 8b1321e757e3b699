#include "guns/lasers/laser_bullet.h"

#include "battle/gun_hits.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_effect_object.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "effects/particle_effects.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LaserBullet, bolt, speed, destroyAnyway, radius)

Routine<> LaserBullet::Live() {
    eyeToMuzzle = Gun().OBFire().Position() - Position();  // OBFire is the muzzle
    flown = 0;
    ShowBolt();
    bolt->SetActive(true);
    co_await Seconds(destroyAnyway);  // the flight itself is in OnPhysicsStep
}

void LaserBullet::OnPhysicsStep() {
    if (!IsOut()) return;
    flown += speed * Time::Delta();
    Sweep(Object().Forward() * (speed * Time::Delta()), radius);
    if (IsOut()) ShowBolt();
}

void LaserBullet::ShowBolt() const {
    constexpr float kMerges = 8;  // metres after which the visible bolt is on the line from the eye
    bolt->SetPosition(Position() + eyeToMuzzle * (1 - Clamp01(flown / kMerges)));
}

void LaserBullet::OnMeet(Collider& other, Vec3) {
    if (DUtil::IsPenetrable(other.Object())) return;
    if (other.Get<ControlEffectObject>()) {  // a wall, the ground or another surface
        StrikeAround();
        HitEffect(/*big=*/false);
    } else if (const auto window = other.Get<ObjWindow>()) {
        window->BrokenFrom(launch->player->Object());
        StrikeAround();
    } else if (StrikeAround()) {  // an enemy, or a thing that can be hit
        HitEffect(/*big=*/true);
    } else {
        return;  // for example an enemy's collider without a part of him: the bolt flies on
    }
    End();
}

// Hits everything on a short line through the bolt, as if the gun had fired a bullet along this line.
// MainUIEvent, the HUD, also works out the hits of all guns.
bool LaserBullet::StrikeAround() const {
    constexpr float kReach = 2;  // metres behind the bolt, and as many ahead
    const Vec3 ahead = Object().Forward() * kReach;
    return MainUIEvent::Current()->FireDoneMultiRayLaserEnd(*launch->player, Position() - ahead,
                                                            Position() + ahead, GunType::MultiRayLaser,
                                                            shot.freezeBySkin, shot.powerFirstBullet);
}

void LaserBullet::HitEffect(bool big) const {
    constexpr float kBeforeHit = 0.5f;  // metres by which the flash is nearer than the bolt, to be in view
    const auto& effects = ParticleEffects::instance();
    if (!effects) return;
    const auto flash = big ? effects->effLaserHitBig : effects->effLaserHit;
    if (!flash) return;
    flash->SetPosition(Position() - Object().Forward() * kBeforeHit);
    flash->Emit();
}

}  // namespace Orvale
