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

engine::Routine<> RipperLaser::Fire(std::shared_ptr<const Shot> shot) {
    if (shot->showChargingImmediately) ShowLaser();
    if (!shot->readyCheck) co_await engine::Seconds(0.55f);
    while (shot->readyCheck && !shot->readyCheck()) co_await engine::NextFrame();
    if (!shot->showChargingImmediately) ShowLaser();
    if (owner.CheckEye(position())) {
        laserParticle->SetActive(go->IsActiveSelf());
        if (shot->hitAction) shot->hitAction();
        co_await engine::Seconds(0.35f);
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
    const Vec3 way = position() - aimPos;
    Rotation turn = Rotation::Look(way);
    if (IsEyeHit) {
        if (angle < 4) angle += 0.5f * Time::Delta();
        turn = turn * Rotation::Euler(-angle / 2, isLeft ? -angle : angle, 0);
    }
    go->SetPlace(position(), turn);
    laserParticle->SetLocalScale({1, 1, 0.1f * way.Length() / go->Scale().z});
}

int RipperLaser::Update(Vec3 aimPos, std::span<engine::RaycastHit> rayHits) {
    Update(aimPos);
    if ((colliderCounter -= Time::Delta()) >= 0) return 0;
    colliderCounter = 0.1f;
    const Vec3 way = aimPos - position();
    return engine::Physics::RaycastInto(rayHits, position(), way, way.Length(), GlobalLayersMask::ZombieMask);
}

void RipperLaser::SetupAvoidPlayer() {
    if (!go->IsActiveSelf()) angle = 0.75f;
}

void RipperLaser::PlayDisableFx() { disabledFx->Play(); }
void RipperLaser::RemoveDisabledFx() { disabledFx->Stop(); }

}  // namespace Orvale
