#pragma once

#include "skills/frame/skill_launch.h"

namespace engine {
class Animator;
}

namespace Orvale {

// The drone that comes out of a cyber cube. The cube gives it a target whenever it has none; it faces and
// shoots him by itself, and charges the last shot when it is told. Its animator has the bool "Shot".
class CyberDroneController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `ground` is where its last shot goes as long as it has had no target.
    void Init(const std::shared_ptr<SkillLaunch>& by, float shotFactor, float shotsPerMinute,
              engine::Vec3 ground);
    void SetZbTarget(ZombieBase& zombie);
    bool RequestFindTarget() const { return !_targetZombie.IsAlive(); }
    engine::Routine<> PowerShot(float seconds);  // ends as it fires
    void Exit();

    engine::Vec3 Muzzle() const { return _shotPoint->Position(); }
    engine::Vec3 TargetPositionBackup() const {
        return _targetPositionBackup;
    }  // where he stood when it took him

private:
    void OnFrame() override;
    engine::Routine<> Shoot();
    engine::Routine<> FlashLate();
    void SetShot(bool isOn);
    void Flash();

    std::shared_ptr<SkillLaunch> launch;
    ZombieHandle _targetZombie;
    engine::Vec3 _targetPositionBackup;
    float damageMultiplier = 3, pause = 0.33f;
    engine::RoutineHandle shooting;

    // Of its template
    engine::Ref<engine::SceneObject> body, _muzzleFx, _shotPoint;
    engine::TemplateRef _spawnFx, _cubeBullet;
};

}  // namespace Orvale
