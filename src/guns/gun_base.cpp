#include "guns/gun_base.h"

#include "battle/bullet_hit.h"
#include "battle/props/obj_window.h"
#include "battle/scenery/control_dynamic_object.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/line.h"
#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(GunBase, RootGunModel, ListFiringPos)

void GunBase::Init(PlayerController* player, float fireRate, int gunId) {
    _player = player;
    _fireRate = fireRate;
    _gunId = gunId;
    if (!player) return;
    gun = player->gun;
    bulletController = player->bulletController;
    gunConfig = gun->gunConfig;
    playerCamera = player->mainCamera;
    SetupCustomAnim();
}

const std::vector<engine::Ref<engine::SceneObject>>& GunBase::Barrels() const { return ListFiringPos; }

bool GunBase::IsMainWeapon() const {
    return _gunId != 0 && gun && gun->gunConfig && gun->gunConfig->idItem == _gunId;
}

bool GunBase::CanDealDmg() {
    if (Time::SinceSceneLoad() < _nextFireTime) return false;
    constexpr float kMillisecondsPerSecond = 1000;
    _nextFireTime = Time::SinceSceneLoad() + _fireRate / kMillisecondsPerSecond;
    return true;
}

// Windows break and props react. The further arguments are for guns that also draw a trail to the hit.
void GunBase::BulletHitEnvr(PlayerController& player, const BulletHit& hit, Orvale::GunType gunType, float,
                            float, int) {
    if (const auto window = hit.hitObject->Get<ObjWindow>())
        window->BrokenFrom(player.Object());
    else if (const auto prop = hit.hitObject->Get<ControlDynamicObject>())
        prop->BeHit(hit.hitPosition, gunType);
}

void GunBase::CheckHitSkillItem(SceneObject* target, double damage, bool powerFirstBullet) {
    if (target) MainUIEvent::Current()->CheckHitSkillItem(*target, damage, powerFirstBullet);
}

void GunBase::ApplyDragDollForceToDeadZombie(ZombieBase& zombie, Vec3 direction, Vec3 hitPoint,
                                             float duration, float force, bool reuseRagdoll) {
    zombie.ApplyRagdollByGunForceInSecond(direction, hitPoint, duration, force, reuseRagdoll);
}
void GunBase::RemoveRagdollDelay(ZombieBase* zombie, float delay) {
    if (zombie) zombie->StartRoutine(zombie->RemoveRagdollDelay(delay));
}
void GunBase::RemoveRagdollForceDelay(ZombieBase* zombie, float delay) {
    if (zombie) zombie->StartRoutine(zombie->RemoveRagdollForceDelay(delay));
}
void GunBase::FreezeRagdollDelay(ZombieBase* zombie, float delay) {
    if (zombie) zombie->StartRoutine(zombie->FreezeRagdollDelay(delay));
}

void GunBase::UpdateDebugLine(std::vector<Vec3> points) {
    const auto line = Object().GetOrAdd<Line>();
    line->SetWidth(Curve::Constant(0.2f));
    line->SetPoints(std::move(points));
}

}  // namespace Orvale
