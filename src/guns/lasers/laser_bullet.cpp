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
    muzzle = Gun().OBFire().Position() - Position();
    way = 0;
    ShowBolt();
    bolt->SetActive(true);
    co_await Seconds(destroyAnyway);
}

void LaserBullet::OnPhysicsStep() {
    if (!IsOut()) return;
    way += speed * Time::Delta();
    Sweep(Object().Forward() * (speed * Time::Delta()), radius);
    if (IsOut()) ShowBolt();
}

void LaserBullet::ShowBolt() const {
    constexpr float kMerges = 8;  // metres
    bolt->SetPosition(Position() + muzzle * (1 - Clamp01(way / kMerges)));
}

void LaserBullet::OnMeet(Collider& other, Vec3) {
    if (DUtil::IsPenetrable(other.Object())) return;
    if (other.Get<ControlEffectObject>()) {
        StrikeAround();
        HitEffect(false);
    } else if (const auto window = other.Get<ObjWindow>()) {
        window->BrokenFrom(launch->player->Object());
        StrikeAround();
    } else if (StrikeAround()) {
        HitEffect(true);
    } else {
        return;
    }
    End();
}

bool LaserBullet::StrikeAround() const {
    constexpr float kReach = 2;  // metres, behind it and ahead
    const Vec3 ahead = Object().Forward() * kReach;
    return MainUIEvent::Current()->FireDoneMultiRayLaserEnd(*launch->player, Position() - ahead,
                                                            Position() + ahead, GunType::MultiRayLaser,
                                                            shot.freezeBySkin, shot.powerFirstBullet);
}

void LaserBullet::HitEffect(bool big) const {
    const auto& effects = ParticleEffects::instance();
    const auto flash = !effects ? nullptr : big ? effects->effLaserHitBig : effects->effLaserHit;
    if (!flash) return;
    flash->SetPosition(Position() - Object().Forward() * 0.5f);
    flash->Emit();
}

}  // namespace Orvale
