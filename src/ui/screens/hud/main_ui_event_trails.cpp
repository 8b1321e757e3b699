#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "effects/eff_bullet_trail.h"
#include "effects/particle_effects.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/text/text.h"
#include "guns/gun_controller.h"
#include "guns/gun_loader.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

// The trails of bullets. A shot leaves one trail, which ends at the last thing that the shot has hit. It is
// drawn in the next frame, when the muzzle has moved on, and begins at the muzzle's new place.
namespace Orvale {

namespace {

constexpr float kShortestTrail = 3;  // metres

// A skin can list several colours for its trails. Each shot takes one of them at random. A skin with a single
// colour changes nothing here.
void ColourBySkin(Eff_BulletTrail& trail, const GunController& gun) {
    const WeaponSkinRecord* skin = gun.skinIndex > 0 ? gun.CurrentSkin() : nullptr;
    if (!skin) return;
    const std::vector<std::string> colours =
        engine::Split(skin->bulletTrailColor, "|", engine::EmptyParts::Drop);
    if (colours.size() >= 2)
        trail.SetColor(colours[engine::Random::Range(0, static_cast<int>(colours.size()))]);
}

}  // namespace

void MainUIEvent::DrawBullet(PlayerController& player, Vec3 pointB, float trailSize, int order) {
    if (CameraSlowMotion::IsRunning()) return;  // the kill-cam shows the bullet itself
    curSizeTrail = trailSize;
    const HitPointInfo end{pointB, player, player.gun->isRightGunShooting, hitSource()};
    // `order` is the trail's place in the list.
    if (order >= 0 && order < std::ssize(listPointTrail)) {
        listPointTrail[order] = end;
    } else {
        listPointTrail.push_back(end);
        frameDrawBullet = engine::Time::Frame() + 1;
    }
}

void MainUIEvent::DrawQueuedTrails() {
    if (engine::Time::Frame() < frameDrawBullet) return;
    for (auto end = listPointTrail.rbegin(); end != listPointTrail.rend(); ++end)
        if (end->player) DrawBullwtDelay(*end, curSizeTrail);
    listPointTrail.clear();
}

// Two guns have no trail. The heavy rifle (McMilanCS5) leaves smoke instead, also while a sniper's last shot
// is filmed, and the flame thrower leaves nothing.
void MainUIEvent::DrawBullwtDelay(const HitPointInfo& hitPoint, float trailSize) {
    GunController& gun = *hitPoint.player->gun;
    const bool hasNoTrail = gun.Is(GUNID::McMilanCS5) || gun.Is(GUNID::FlameThrower);
    const bool isFilmed = Gameplay::instance()->playingLastShotSniperStep != -1;
    if (!hasNoTrail && isFilmed) return;
    curFrameCount = engine::Time::Frame();
    constexpr int kPuffs = 2;  // together they look thicker
    if (gun.Is(GUNID::McMilanCS5))
        for (int i = 0; i < kPuffs; ++i) gun.SmokeTrailEffectMove(hitPoint.point);
    if (hasNoTrail) return;

    const engine::SceneObject& muzzle = gun.GetOBFire(hitPoint.isRightGun);
    const float route = Distance(muzzle.Position(), hitPoint.point) - lengthEff;  // how far the trail flies
    // The muzzle is not in the middle of the view. So a trail to a hit that is very near would fly across the
    // picture. It goes straight on along the barrel instead, except with the two revolvers.
    const bool goesAlongBarrel = route < kShortestTrail && !gun.Is(GUNID::Magnum);
    const Vec3 end = goesAlongBarrel ? muzzle.Position() + muzzle.Forward() * kShortestTrail : hitPoint.point;

    const Ref<Eff_BulletTrail> trail =
        hitPoint.source ? ParticleEffects::instance()->effBulletTrailDrone->Get<Eff_BulletTrail>()
                        : gun.GetBulletTrail(hitPoint.isRightGun);
    isMinigun = gun.Is(GunType::Vulcan) || gun.Is(GunType::MiniGun);
    if (hitPoint.player->IsMain()) ColourBySkin(*trail, gun);
    if (gun.gunLoader)
        trail->Emit(end, std::max(route, kShortestTrail), gun.gunLoader->configAnim->bulletSpeed, trailSize,
                    isMinigun);
}

void MainUIEvent::RemoveBulletTrail(const PlayerController& player) {
    std::erase_if(listPointTrail, [&](const HitPointInfo& end) { return end.player.Get() == &player; });
}

void MainUIEvent::StopNormalBulletTrail() {
    for (const Ref<PlayerController>& player : ActingPlayers())
        for (const Ref<Eff_BulletTrail>& trail : {player->gun->bulletTrail, player->gun->bulletTrailL})
            if (trail) trail->StopBulletTrail();
}

}  // namespace Orvale
