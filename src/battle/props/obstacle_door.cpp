#include "battle/props/obstacle_door.h"

#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/navigation/navigation_obstacle.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "game/events/state_events.h"
#include "game/game_hub.h"
#include "game/helpers/effect_paths.h"

namespace Orvale {

using engine::Tween;

DESCRIBE(ObstacleDoor, downEffect, ForcePoint, Force, TimeOpen, ShakeDir, OpenRot, otherDoor, _obstacle,
         ResetState)

void ObstacleDoor::OnCreate() {
    ObstacleBase::OnCreate();
    closedAt = Object().LocalPosition();
    closedTurn = Object().LocalTurn();
    if (_obstacle) _obstacle->SetEnabled(false);
    GameHub::Events().AddEventHandler<&ObstacleDoor::OnBattleLoaded>(this);
}

void ObstacleDoor::OnDestroy() { GameHub::Events().RemoveEventHandler<&ObstacleDoor::OnBattleLoaded>(this); }

void ObstacleDoor::GetAttackEffect() {
    shakeeffect.Complete();
    ShakeAngles(Object().LocalAngles() - ShakeDir, Object().LocalAngles() + ShakeDir);
}

void ObstacleDoor::Down() {
    ObstacleBase::Down();
    beAttacked = true;
    Get<engine::BoxCollider>()->SetEnabled(false);
    if (downEffect == DownEffect::Open) {
        // No shake, but ResetState can stop the door's movement this way.
        shakeeffect = Tween::TurnLocal(Object(), engine::Rotation::Euler(OpenRot), TimeOpen)
                          .Ease(engine::Ease::OutBack);
        if (_obstacle) _obstacle->SetEnabled(true);
    } else {
        KnockLoose(Object(), /*mass=*/std::nullopt, *ForcePoint, Force);
        // This lasts: ResetState doesn't switch the obstacle on again.
        if (const auto obstacle = Get<engine::NavigationObstacle>()) obstacle->SetEnabled(false);
    }
    SoundManager::instance()->PlayAudio3DAtPos(DUtil::GetPathEffByID(EffectID::DoorKick), /*delay=*/0,
                                               /*volume=*/1, /*addPitch=*/0, Position());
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

}  // namespace Orvale
