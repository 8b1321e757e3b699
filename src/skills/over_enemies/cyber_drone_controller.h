#pragma once

#include "skills/frame/skill_launch.h"

namespace Orvale {

// The drone that comes out of a cyber cube (cyber_cube_skill.cpp). Whenever the drone needs a target, the
// cube names an enemy. The drone then faces him and shoots at him by itself. At the end, the cube calls
// PowerShot. The drone's animator has the bool "Shot".
class CyberDroneController : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // `ground` is the place for the charged shot if the drone never has a target.
    void Init(const std::shared_ptr<SkillLaunch>& launchOfCube, float shotFactor, float shotsPerMinute,
              engine::Vec3 ground);
    void SetZbTarget(ZombieBase& zombie);
    bool RequestFindTarget() const { return !_targetZombie.IsAlive(); }  // whether the drone needs a target
    engine::Routine<> PowerShot(float seconds);  // charges for `seconds`, and ends with the shot
    void Exit();                                 // ends the shooting, and dissolves the drone

    engine::Vec3 Muzzle() const { return _shotPoint->Position(); }
    // Where the latest target stood when it became the target.
    engine::Vec3 TargetPositionBackup() const { return _targetPositionBackup; }

private:
    void OnFrame() override;
    engine::Routine<> Shoot();      // shoots at the targets, one shot after another, until it is stopped
    engine::Routine<> FlashLate();  // shows the flash of the charged shot, a moment after PowerShot
    void SetShot(bool isOn);        // only plays the clip of shooting
    void Flash();                   // shows the muzzle flash

    std::shared_ptr<SkillLaunch> launch;
    ZombieHandle _targetZombie;
    engine::Vec3 _targetPositionBackup;
    float damageMultiplier = 3;  // damage of a shot, as a multiple of the skill's
    float pause = 0.33f;         // seconds between two shots
    engine::RoutineHandle shooting;

    // Values of the template
    engine::Ref<engine::SceneObject> body, _muzzleFx, _shotPoint;  // _shotPoint: where shots begin
    engine::TemplateRef _spawnFx, _cubeBullet;
};

}  // namespace Orvale
