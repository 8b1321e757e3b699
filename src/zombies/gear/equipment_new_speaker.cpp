#include "zombies/gear/equipment_new_speaker.h"

#include "battle/gameplay.h"
#include "core/paths/oblique_throwing.h"
#include "engine/physics/rigid_body.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/kinds/bystanders.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

DESCRIBE(EquipmentNew_Speaker, obliqueThrowing, ActiveEffect, Radius, MoveSpeedBuff, Duration)

void EquipmentNew_Speaker::Init(int ID, ZombieEquipmentNew& holder) {
    EndThrow();
    ShowEffect(false);
    EquipmentNew::Init(ID, holder);
}

void EquipmentNew_Speaker::EquipmentBuffMoveSpeed() {
    auto hearers = Bystanders::Within(Wearer(), Radius);  // the other enemies nearby
    hearers.emplace_back(Wearer());
    for (const auto& hearer : hearers) Gameplay::instance()->BuffMoveSpeed(*hearer, MoveSpeedBuff, Duration);
}

void EquipmentNew_Speaker::ThrowTo(engine::SceneObject& target) {
    EquipmentNew::ThrowTo(target);
    enemyTarget = Wearer().targetPlayer();
    enemyTargetObject = enemyTarget ? &enemyTarget->GetTransform() : nullptr;
    Object().SetParent(nullptr);
    zombieEquipmentNew->ForcedDropItem();  // tells the enemy that his hand is empty
    obliqueThrowing->Play(Position(), target.Position());
}

void EquipmentNew_Speaker::OnFrame() {
    EquipmentNew::OnFrame();
    const bool hasArrived = CurState == MyState::Free && !obliqueThrowing->IsEnabled();
    if (!hasArrived || GameHub::instance()->IsGameEnd()) return;
    if (enemyTargetObject) enemyTarget->BeHit(GetAttackDamageBonus(), Wearer().ZOMBIE_TYPE(), &Wearer());
    EndThrow();
    Vanish();
}

void EquipmentNew_Speaker::DoDeadExtend() {
    constexpr float kImpulse = 5;  // kilograms times metres a second
    EndThrow();
    // The effect usually ends with the call. But the enemy may lose the speaker before.
    ShowEffect(false);
    myRigidbody->ApplyForce(GameHub::instance()->player->Object().Forward() * kImpulse,
                            engine::ForceMode::Impulse);
}

void EquipmentNew_Speaker::EndThrow() {
    obliqueThrowing->SetEnabled(false);
    obliqueThrowing->Despawn();
}

}  // namespace Orvale
