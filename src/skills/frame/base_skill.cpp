#include "skills/frame/base_skill.h"

#include "engine/render/free_middle.h"
#include "engine/scene/spawn_pool.h"
#include "game/events/zombie_events.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/camera_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/shot_popup.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(BaseSkill, nameParticlePrefab)
DESCRIBE(ShakeCameraData, shakeAmplitudeCurve, shakeAmplitudePosition, shakeAmplitudeRotation, shakeFrequency,
         shakeDuration, loop)

bool BaseSkill::Refuses(SkillManager& manager, const ZombieBehitEvent& hit) const {
    IDealDamage* const dealer = hit.zombie ? hit.zombie->LastDamageDealer : nullptr;
    const bool isDrone = dealer && !dynamic_cast<GunController*>(dealer);
    if (!isDrone && hit.damage != 0 && MayStart(hit)) return false;
    manager.FailToInitSkill(DamageType());
    return true;
}

engine::Ref<BaseSkill> BaseSkill::LiveInstance(const SkillManager& manager) const {
    const auto live = manager.Live(DamageType());
    return live ? live : NewInstance();
}

// Not from the pool: one that came back would still know the things of its last owner.
engine::Ref<BaseSkill> BaseSkill::NewInstance() const {
    return original->Clone(&GunController::spawnPool().Object())->Get<BaseSkill>();
}

void BaseSkill::BeginWith(const ZombieBehitEvent& hit) {
    Init(hit.zombie.Get(), hit.player.Get(), hit.damage);
    launch->hitPoint = hit.pointHit;
}

void BaseSkill::Init(ZombieBase* target, PlayerController* owner, double hitDamage) {
    launch->damage = hitDamage;
    launch->target = target;
    BaseSkill::Init(owner);
}

void BaseSkill::Begin(PlayerController* owner) {
    if (!Get<engine::GivesWay>()) Object().Add<engine::GivesWay>()->leavesFlakes = true;
    player = launch->player = owner;
    launch->kind = DamageType();
    isActive = true;
    if (player) gunController = player->gun;
}

void BaseSkill::Init(PlayerController* owner) {
    constexpr float kNameHeight = 300;
    Begin(owner);
    if (!player) return;
    if (PopupType() != ePopup::None && nameParticlePrefab && player->IsRelatingToMain())
        GuiManager::instance()->shotPopupController->shotPopup->CreateParticleForSkill(
            PopupType(), nameParticlePrefab, kNameHeight);
    ShowPopupDamage();
}

void BaseSkill::ShowPopupDamage() const {
    if (DamageType() != Orvale::DamageType::Normal && player->IsRelatingToMain() && MainUIEvent::Current())
        MainUIEvent::Current()->ShotPopupByDamageType(DamageType(), PopupType());
}

void BaseSkill::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) Despawn();
}

void BaseSkill::Despawn() {
    if (!std::exchange(isActive, false)) return;
    gunController ? gunController->Despawn(Object(), true) : Object().Destroy();
}

// Without a curve it dies away evenly.
void ShakeCameraData::Play(GunController& gun) const {
    gun.CameraController->StopShaking();
    gun.CameraController->StartShakeCameraV2(
        shakeAmplitudeCurve.Keys().empty() ? engine::Curve::Linear(1, 0) : shakeAmplitudeCurve,
        shakeAmplitudePosition, shakeAmplitudeRotation, shakeFrequency, shakeDuration, loop);
}

}  // namespace Orvale
