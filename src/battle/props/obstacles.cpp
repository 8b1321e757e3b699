#include "battle/props/obstacles.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/navigation/navigation_obstacle.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "game/d_system.h"
#include "game/events/state_events.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

using engine::SceneObject, engine::Tween, engine::Vec3;

DESCRIBE(ObstacleDoor, downEffect, ForcePoint, Force, TimeOpen, ShakeDir, OpenRot, otherDoor, _obstacle)
DESCRIBE(ObstacleFence, ForcePoint)
DESCRIBE(ObstaclePrisonDoor, moveDir, moveTarget, TimeOpen)
DESCRIBE(ObstacleScrollDoor, scrollup, TimeOpen, useForce, Force, forDir, DropEff, PhysicsCol)

namespace {

void KnockLoose(SceneObject& thing, std::optional<float> mass, const SceneObject& from, float force) {
    engine::RigidBody& body = *thing.GetOrAdd<engine::RigidBody>();
    if (mass) body.SetMass(*mass);
    body.SetKinematic(false);
    body.ApplyForceAt(from.Position(), from.Forward() * force);
}

}  // namespace

// ---- Doors

void ObstacleDoor::OnCreate() {
    ObstacleBase::OnCreate();
    closedAt = Object().LocalPosition();
    closedTurn = Object().LocalTurn();
    if (_obstacle) _obstacle->SetEnabled(false);
    DSystem::Events().AddEventHandler<&ObstacleDoor::OnBattleLoaded>(this);
}

void ObstacleDoor::OnDestroy() { DSystem::Events().RemoveEventHandler<&ObstacleDoor::OnBattleLoaded>(this); }

void ObstacleDoor::GetAttackEffect() {
    shakeeffect.Complete();
    ShakeAngles(Object().LocalAngles() - ShakeDir, Object().LocalAngles() + ShakeDir);
}

void ObstacleDoor::Down() {
    ObstacleBase::Down();
    beAttacked = true;
    Get<engine::BoxCollider>()->SetEnabled(false);
    if (downEffect == DownEffect::Open) {
        shakeeffect = Tween::TurnLocal(Object(), engine::Rotation::Euler(OpenRot), TimeOpen)
                          .Ease(engine::Ease::OutBack);
        if (_obstacle) _obstacle->SetEnabled(true);
    } else {
        KnockLoose(Object(), std::nullopt, *ForcePoint, Force);
        if (const auto own = Get<engine::NavigationObstacle>()) own->SetEnabled(false);
    }
    SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(EffectID::DoorKick), 0, 1, 0,
                                               Position());
    if (otherDoor && otherDoor->IsStanding()) otherDoor->Down();
}

void ObstacleDoor::ResetState() {
    if (!beAttacked) return;
    shakeeffect.Kill();
    if (const auto body = Get<engine::RigidBody>()) body->SetKinematic(true);
    Object().SetLocalPosition(closedAt);
    Object().SetLocalTurn(closedTurn);
    State = ObstacleState::Normal;
    HitCountToDown = 1;
    if (_obstacle) _obstacle->SetEnabled(false);
    Get<engine::BoxCollider>()->SetEnabled(true);
}

// ---- The others

void ObstacleFence::GetAttackEffect() {
    shakeeffect.Complete();
    ShakeAngles(Object().LocalAngles(), Object().LocalAngles() + Vec3{0, 0, 3});
}

void ObstacleFence::Down() {
    ObstacleBase::Down();
    Get<engine::Collider>()->SetEnabled(false);
    KnockLoose(Object(), 10, *ForcePoint, 1000);
}

void ObstaclePrisonDoor::GetAttackEffect() {
    shakeeffect.Complete();
    Shake(
        [this, rest = Object().LocalPosition()](float t) { Object().SetLocalPosition(rest + moveDir * t); });
}

void ObstaclePrisonDoor::Down() {
    ObstacleBase::Down();
    Tween::MoveLocal(Object(), moveTarget, TimeOpen);
}

void ObstacleScrollDoor::GetAttackEffect() {
    shakeeffect.Complete();
    const Vec3 rest = Object().LocalAngles();
    ShakeAngles({6, rest.y, rest.z}, {-6, rest.y, rest.z});
}

void ObstacleScrollDoor::Down() {
    ObstacleBase::Down();
    if (!useForce || !forDir) return void(Tween::MoveLocal(Object(), scrollup, TimeOpen));
    Get<engine::Collider>()->SetEnabled(false);
    SoundManager::instance()->PlayAudio2D(EffectID::DoorKick, 0.5f);
    KnockLoose(*PhysicsCol, 75, *forDir, Force);
    if (DropEff) DropEff->GetBelow<engine::ParticleSystem>()->Play();
}

}  // namespace Orvale
