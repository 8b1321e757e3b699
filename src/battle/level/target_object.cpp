#include "battle/level/target_object.h"

#include <map>

#include "battle/cut_scenes/cut_scene_manager.h"
#include "battle/gameplay.h"
#include "effects/effect_pool_manager.h"
#include "engine/core/time.h"
#include "engine/physics/rigid_body.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

using engine::Time, engine::Vec3;

DESCRIBE(TargetObject, status, startfrom, appeartype, destroytype, goObject, hitEffect, hitEffect_Particle,
         pos, target, rot, duration, speed, hp, id, Active, Behit, ForceHide)

namespace {

constexpr float kFlatPitch = -90;         // degrees; a hidden target lies flat
constexpr float kFlipSpeed = 180;         // degrees a second
constexpr float kBlinkFrom = 2;           // seconds for which a target blinks before it hides
constexpr float fixedwarningtime = 0.3f;  // seconds from one change of a blinking target to the next
constexpr float kSecondsAfterHit = 5;     // until a target that was shot disappears

engine::PerRun<std::map<int, int>> destroyobject;  // the number of targets that were shot, by `id`

// Arrows that stick in the target go back to their pool.
void GiveBackArrows(const engine::SceneObject& holder) {
    const auto children = holder.Children();
    for (engine::SceneObject* child : std::vector(children.begin(), children.end()))
        if (child->Name().starts_with("Arrow"))
            EffectPoolManager::instance()->DeSpawnEff(child);
        else
            GiveBackArrows(*child);
}

}  // namespace

void TargetObject::AddToDestroyList(int id) { ++(*destroyobject)[id]; }
int TargetObject::GetNumofObjectDestroyed(int id) { return (*destroyobject)[id]; }
void TargetObject::ForgetDestroyed() { destroyobject->clear(); }

void TargetObject::Active() {
    Object().SetActive(true);
    movetotarget = true;
    status = appeartype == AppearType::Rotate ? ObjectState::Appear : ObjectState::Active;
    if (status != ObjectState::Appear) return;
    pitch = kFlatPitch;
    Object().SetAngles({pitch, rot.y, rot.z});
}

void TargetObject::OnFrame() {
    if (!GameHub::instance()->isGameStarted || CutSceneManager::isPlayingCutScene()) return;
    if (status == ObjectState::Appear)
        UpdateAppear();
    else if (status == ObjectState::Active)
        UpdateActive();
    else if (status == ObjectState::Hit)
        UpdateDestroy();
    else if (status == ObjectState::Hide)
        UpdateHide();
}

void TargetObject::Flip(float direction) {
    pitch += direction * kFlipSpeed * Time::Delta();
    Object().SetAngles({pitch, rot.y, rot.z});
}

void TargetObject::UpdateAppear() {
    if (appeartype == AppearType::Rotate) Flip(1);
    if (appeartype != AppearType::Rotate || pitch > rot.x) status = ObjectState::Active;
}

void TargetObject::UpdateActive() {
    duration -= Time::Delta();
    const bool blinks = appeartype == AppearType::None && duration <= kBlinkFrom;
    if (blinks && Time::Now() >= nexttimecheckshowhide) {
        nexttimecheckshowhide = Time::Now() + fixedwarningtime;
        goObject->SetActive(!goObject->IsActiveSelf());
    }
    const Vec3 goal = movetotarget ? target : pos;
    SetPosition(MoveTowards(Position(), goal, speed * Time::Delta()));
    constexpr float kHasArrived = 0.1f;  // metres
    if (Distance(Position(), goal) > kHasArrived) return;
    movetotarget = !movetotarget;
    // The target only hides at an end of its way, so it may stay a little longer than `duration`.
    if (duration <= 0) ForceHide();
}

void TargetObject::ForceHide() {
    status = ObjectState::Hide;
    goObject->SetActive(true);                     // a blinking target can be invisible
    Gameplay::instance()->CheckSpawnNextObject();  // brings the next target, or wins the battle
}

void TargetObject::UpdateHide() {
    if (appeartype == AppearType::Rotate) Flip(-1);
    if (appeartype != AppearType::Rotate || pitch <= kFlatPitch) End();
}

// The target was shot, and stays for the rest of `duration`.
void TargetObject::UpdateDestroy() {
    duration -= Time::Delta();
    if (duration > 0) return;
    End();
    GiveBackArrows(Object());
}

void TargetObject::End() {
    status = ObjectState::Done;
    Object().SetActive(false);
}

void TargetObject::PlayHitEffect() {
    hitEffect->SetActive(true);
    hitEffect_Particle->Play();
}

void TargetObject::Behit(Vec3 point) {
    if (Name().starts_with("Target_Bullseye")) return;  // a bullseye can't be destroyed
    if (destroytype == DestroyState::Physic) {
        hitEffect->SetPosition(point);
        PlayHitEffect();
    }
    if (hp < 1) return;
    --hp;
    if (hp == 0) BeDestroy(point);
}

void TargetObject::BeDestroy(Vec3 point) {
    AddToDestroyList(id);
    status = ObjectState::Hit;
    duration = kSecondsAfterHit;
    if (destroytype == DestroyState::None) {
        hitEffect->SetParent(Object().Parent());
        PlayHitEffect();
        End();
    } else if (destroytype == DestroyState::Physic) {
        // The push comes from below the player, so that the target flies away from him and up.
        constexpr float kBelowPlayer = 10, kForcePerMetre = 250;
        const Vec3 belowPlayer = GameHub::instance()->player->Position() - Vec3::Up() * kBelowPlayer;
        Get<engine::RigidBody>()->SetKinematic(false);
        Get<engine::RigidBody>()->ApplyForceAt(point, (Position() - belowPlayer) * kForcePerMetre);
    }
    Gameplay::instance()->CheckSpawnNextObject();
}

}  // namespace Orvale
