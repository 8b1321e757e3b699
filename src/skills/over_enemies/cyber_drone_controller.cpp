#include "skills/over_enemies/cyber_drone_controller.h"

#include <algorithm>

#include "effects/dissolving.h"
#include "engine/animation/animator.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "skills/frame/skill_item.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

// Strikes its target alone. When he has died it flies on until it meets a wall or its time is up.
class CyberCubeBullet : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& enemy, float times) { _targetZombie = enemy, factor = times; }

private:
    Routine<> Live() override {
        constexpr float MOVE_SPEED = 60, kStrikes = 1, kMost = 5;
        for (float age = 0; age < kMost; age += Time::Delta()) {
            const float step = MOVE_SPEED * Time::Delta();
            const bool isAfterHim = _targetZombie.IsAlive();
            const Vec3 goal = isAfterHim ? ZombieUtils::GetTranformOnZombie(*_targetZombie)->Position()
                                         : Position() + Object().Forward() * (2 * step + kStrikes);
            const float left = Distance(Position(), goal);
            if (left > 0) SetTurn(Rotation::Look(goal - Position()));
            const auto wall = Physics::Raycast(Position(), Object().Forward(), std::min(step, left),
                                               DDefine::WallLayerMask);
            if (wall) co_return void(Effect::Play(_impactFx, wall->point));
            if (isAfterHim && left < step + kStrikes) {
                Effect::Play(_impactFx, goal);
                Hit(*_targetZombie, factor);
                co_return;
            }
            SetPosition(Position() + Object().Forward() * step);
            co_await NextFrame();
        }
    }
    ZombieHandle _targetZombie;
    float factor = 1;
    TemplateRef _impactFx;
};
DESCRIBE(CyberCubeBullet, _impactFx)

DESCRIBE(CyberDroneController, body, _muzzleFx, _shotPoint, _spawnFx, _cubeBullet)

void CyberDroneController::Init(const std::shared_ptr<SkillLaunch>& by, float shotFactor,
                                float shotsPerMinute, Vec3 ground) {
    constexpr float kMinute = 60;
    launch = by;
    _targetZombie = {};
    _targetPositionBackup = ground;
    damageMultiplier = shotFactor;
    pause = kMinute / shotsPerMinute;
    Object().SetActive(true);
    body->SetActive(false);
    _muzzleFx->SetActive(false);
    Dissolve(*body, 0, 0);
    Effect::Play(_spawnFx, Position());
    shooting = StartRoutine(Shoot());
}

void CyberDroneController::SetZbTarget(ZombieBase& zombie) {
    _targetZombie = &zombie;
    _targetPositionBackup = zombie.Position();
}

void CyberDroneController::OnFrame() {
    if (_targetZombie.IsAlive())
        Object().LookAt(ZombieUtils::GetTranformOnZombie(*_targetZombie)->Position());
}

void CyberDroneController::SetShot(bool isOn) { Get<Animator>()->SetBool("Shot", isOn); }

void CyberDroneController::Flash() {
    _muzzleFx->SetActive(false);
    _muzzleFx->SetActive(true);
}

// A target that comes after a while is shot at at once.
Routine<> CyberDroneController::Shoot() {
    constexpr float kBodyAppears = 0.75f, kIsReady = 2;
    co_await Seconds(kBodyAppears);
    body->SetActive(true);
    co_await Seconds(kIsReady - kBodyAppears);
    for (;;) {
        SetShot(_targetZombie.IsAlive());
        co_await Seconds(pause);
        co_await Until([this] { return _targetZombie.IsAlive(); });
        Flash();
        launch->Spawn<CyberCubeBullet>(_cubeBullet, {Muzzle(), Turn()}, _targetZombie, damageMultiplier);
    }
}

Routine<> CyberDroneController::PowerShot(float seconds) {
    shooting.Stop();
    SetShot(false);
    co_await Seconds(seconds);
    SetShot(true);
    StartRoutine(FlashLate());
}

Routine<> CyberDroneController::FlashLate() {
    constexpr float kLater = 0.5f;
    co_await Seconds(kLater);
    Flash();
    SetShot(false);
}

void CyberDroneController::Exit() {
    shooting.Stop();
    SetShot(false);
    Dissolve(*body, 1, 0.8f);
}

}  // namespace Orvale
