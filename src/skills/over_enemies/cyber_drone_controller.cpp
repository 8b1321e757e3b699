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

// A shot of the drone. It follows its target, and hurts nobody else. If the target dies, the shot flies
// straight on until it meets a wall or its time is up.
class CyberCubeBullet : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& enemy, float damageFactor) {
        _targetZombie = enemy;
        factor = damageFactor;
    }

private:
    Routine<> Live() override {
        constexpr float MOVE_SPEED = 60;  // metres a second
        constexpr float kTouches = 1;     // metres from the target at which the target counts as hit
        constexpr float kLongest = 5;     // seconds that a shot can fly
        for (float age = 0; age < kLongest; age += Time::Delta()) {
            const float step = MOVE_SPEED * Time::Delta();
            const bool hasTarget = _targetZombie.IsAlive();
            // Farther ahead than the shot flies in this frame
            const Vec3 straightOn = Position() + Object().Forward() * (2 * step + kTouches);
            const Vec3 goal =
                hasTarget ? ZombieUtils::GetTranformOnZombie(*_targetZombie)->Position() : straightOn;
            const float left = Distance(Position(), goal);
            if (left > 0) SetTurn(Rotation::Look(goal - Position()));
            const auto wall = Physics::Raycast(Position(), Object().Forward(), std::min(step, left),
                                               DDefine::WallLayerMask);
            if (wall) {
                Effect::Play(_impactFx, wall->point);
                co_return;
            }
            if (hasTarget && left < step + kTouches) {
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

void CyberDroneController::Init(const std::shared_ptr<SkillLaunch>& launchOfCube, float shotFactor,
                                float shotsPerMinute, Vec3 ground) {
    constexpr float kMinute = 60;  // seconds
    launch = launchOfCube;
    _targetZombie = {};
    _targetPositionBackup = ground;
    damageMultiplier = shotFactor;
    pause = kMinute / shotsPerMinute;
    Object().SetActive(true);
    body->SetActive(false);
    _muzzleFx->SetActive(false);
    Dissolve(*body, /*to=*/0, /*seconds=*/0);  // 0 shows the body, which the last Exit has dissolved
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

// Switching the muzzle flash off and on starts its effect again.
void CyberDroneController::Flash() {
    _muzzleFx->SetActive(false);
    _muzzleFx->SetActive(true);
}

// Shoots at the target with a pause before each shot. If there is no target after the pause, the drone waits
// for one, and then shoots without another pause.
Routine<> CyberDroneController::Shoot() {
    constexpr float kBodyAppears = 0.75f, kIsReady = 2;  // seconds, both from the drone's start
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

// Only shows the charged shot: CyberCubeItem moves the ball.
Routine<> CyberDroneController::PowerShot(float seconds) {
    shooting.Stop();
    SetShot(false);
    co_await Seconds(seconds);
    SetShot(true);
    StartRoutine(FlashLate());
}

Routine<> CyberDroneController::FlashLate() {
    constexpr float kLater = 0.5f;  // seconds after the animation of the shot has begun
    co_await Seconds(kLater);
    Flash();
    SetShot(false);
}

void CyberDroneController::Exit() {
    shooting.Stop();
    SetShot(false);
    Dissolve(*body, /*to=*/1, /*seconds=*/0.8f);
}

}  // namespace Orvale
