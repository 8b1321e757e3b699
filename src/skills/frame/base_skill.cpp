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

// Hits by drones and hits without damage trigger no skill.
bool BaseSkill::Refuses(SkillManager& manager, const ZombieBehitEvent& hit) const {
    IDealDamage* const dealer = hit.zombie ? hit.zombie->LastDamageDealer : nullptr;
    const bool isDrone = dealer && !dynamic_cast<GunController*>(dealer);  // all dealers are guns or drones
    if (!isDrone && hit.damage != 0 && MayStart(hit)) return false;
    manager.FailToInitSkill(DamageType());
    return true;
}

engine::Ref<BaseSkill> BaseSkill::LiveInstance(const SkillManager& manager) const {
    const auto live = manager.Live(DamageType());
    return live ? live : NewInstance();
}

// The copy only becomes a child of the pool's object, and doesn't come from the pool. A skill from the pool
// would still know the things that it has sent out for its last owner.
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
    // The skill must not hide the player's target. GivesWay cuts a hole around the middle of the screen into
    // it, and `leavesFlakes` thins out what is close to the eye.
    if (!Get<engine::GivesWay>()) Object().Add<engine::GivesWay>()->leavesFlakes = true;
    player = owner;
    launch->player = owner;
    launch->kind = DamageType();
    isActive = true;
    if (player) gunController = player->gun;
}

void BaseSkill::Init(PlayerController* owner) {
    constexpr float kNameHeight = 300;  // the height of the effect, in the units of the HUD
    Begin(owner);
    if (!player) return;
    const bool hasParticles = PopupType() != ePopup::None && nameParticlePrefab;
    if (hasParticles && player->IsRelatingToMain())
        GuiManager::instance()->shotPopupController->shotPopup->CreateParticleForSkill(
            PopupType(), nameParticlePrefab, kNameHeight);
    ShowPopupDamage();
}

// Shows the skill's name on the HUD, and no damage.
void BaseSkill::ShowPopupDamage() const {
    if (DamageType() != Orvale::DamageType::Normal && player->IsRelatingToMain() && MainUIEvent::Current())
        MainUIEvent::Current()->ShotPopupByDamageType(DamageType(), PopupType());
}

void BaseSkill::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) Despawn();
}

void BaseSkill::Despawn() {
    if (!std::exchange(isActive, false)) return;
    if (gunController)  // the gun's Despawn destroys objects that don't come from the pool
        gunController->Despawn(Object(), /*assignParent=*/true);
    else
        Object().Destroy();
}

void ShakeCameraData::Play(GunController& gun) const {
    const engine::Curve curve =
        shakeAmplitudeCurve.Keys().empty() ? engine::Curve::Linear(1, 0) : shakeAmplitudeCurve;
    gun.CameraController->StopShaking();
    gun.CameraController->StartShakeCameraV2(curve, shakeAmplitudePosition, shakeAmplitudeRotation,
                                             shakeFrequency, shakeDuration, loop);
}

}  // namespace Orvale
