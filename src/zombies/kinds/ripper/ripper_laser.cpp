#include "zombies/kinds/ripper/ripper_laser.h"

#include "core/global_layers_mask.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/particle_system.h"
#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

using engine::Rotation, engine::Time, engine::Vec3;

RipperLaser::RipperLaser(ZombieRipperBase& owner, engine::SceneObject& beam,
                         engine::ParticleSystem& disabledFx, engine::SceneObject& anchor, bool isLeft)
    : owner(owner),
      anchor(anchor),
      go(beam),
      endParticle(beam.Child(1)),
      laserParticle(beam.Child(2)),
      disabledFx(disabledFx),
      isLeft(isLeft) {
    Hide();
}

void RipperLaser::Show(Shot shot) {
    if (!IsEyeHit)
        firing = owner.StartRoutine(Fire(std::make_shared<const Shot>(std::move(shot))));
    else if (shot.finishAction)
        shot.finishAction();
}

// The eye glows, waits until it may fire, and then fires if nothing hides the player. Hide may switch the
// whole laser off in the meantime. Its parts must stay off then, too.
engine::Routine<> RipperLaser::Fire(std::shared_ptr<const Shot> shot) {
    constexpr float kUntilBeam = 0.55f, kBeam = 0.35f;  // seconds before the beam, and of the beam
    if (shot->showChargingImmediately) ShowLaser();
    if (!shot->readyCheck) co_await engine::Seconds(kUntilBeam);
    while (shot->readyCheck && !shot->readyCheck()) co_await engine::NextFrame();
    if (!shot->showChargingImmediately) ShowLaser();
    if (owner.CheckEye(position())) {
        laserParticle->SetActive(go->IsActiveSelf());
        if (shot->hitAction) shot->hitAction();
        co_await engine::Seconds(kBeam);
        laserParticle->SetActive(false);
        endParticle->SetActive(go->IsActiveSelf());
    }
    if (shot->finishAction) shot->finishAction();
}

void RipperLaser::Hide() {
    if (!go->IsActiveSelf()) return;
    for (const auto& part : {go, endParticle, laserParticle}) part->SetActive(false);
    damagedZbs.clear();
    angle = colliderCounter = 0;
}

void RipperLaser::Cut() {
    firing.Stop();
    Hide();
}

void RipperLaser::Update(Vec3 aimPos) {
    constexpr float kDriftSpeed = 0.5f, kGreatestDrift = 4;  // degrees a second, and degrees
    constexpr float kScalePerMetre = 0.1f;                   // the model of the beam is ten metres long
    const Vec3 fromAim = position() - aimPos;
    Rotation turn = Rotation::Look(fromAim);
    if (IsEyeHit) {  // put out while its beam shows; the beam drifts away from the player
        if (angle < kGreatestDrift) angle += kDriftSpeed * Time::Delta();
        turn = turn * Rotation::Euler(-angle / 2, isLeft ? -angle : angle, 0);
    }
    go->SetPlace(position(), turn);
    laserParticle->SetLocalScale({1, 1, kScalePerMetre * fromAim.Length() / go->Scale().z});
}

int RipperLaser::Update(Vec3 aimPos, std::span<engine::RaycastHit> rayHits) {
    constexpr float kBetweenChecks = 0.1f;  // seconds
    Update(aimPos);
    colliderCounter -= Time::Delta();
    if (colliderCounter >= 0) return 0;
    colliderCounter = kBetweenChecks;
    const Vec3 toAim = aimPos - position();
    return engine::Physics::RaycastInto(rayHits, position(), toAim, toAim.Length(),
                                        GlobalLayersMask::ZombieMask);
}

void RipperLaser::SetupAvoidPlayer() {
    constexpr float kMissesPlayer = 0.75f;  // degrees
    if (!go->IsActiveSelf()) angle = kMissesPlayer;
}

void RipperLaser::PlayDisableFx() { disabledFx->Play(); }
void RipperLaser::RemoveDisabledFx() { disabledFx->Stop(); }

}  // namespace Orvale
