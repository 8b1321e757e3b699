#pragma once

#include "engine/scene/component.h"
#include "game/time_scale_manager.h"

namespace Orvale {

class ZombieBase;

// The bullet of a last shot: the camera below it follows its flight, slowly, and then whom it has hit. The
// kill-cam has taken its place. In the scene Workbench, `call SniperBullet.Launch` lets it fly to its goal.
class SniperBullet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(engine::Vec3 destination, const engine::Ref<ZombieBase>& victim);
    void Launch();

private:
    enum Step { None = -1, Flying = 1, Touched = 2, Falling = 3 };

    void OnDisable() override { slowMotion.End(); }
    void OnTriggerEnter(engine::Collider& other) override;
    engine::Routine<> Fly();
    engine::Routine<> OnTouchZombie();
    void DriftBack();
    static void SetStep(Step step);

    engine::Ref<engine::SceneObject> Bullet, goal;
    float bulletRotateSpeed = 720, bulletRotateAcc = 1500;  // degrees
    float speed = 0.5f, accelerate = 0.5f;                  // shares of its way
    float lifeTime = 5, backSpeed = 0.25f, timeDelayActionState2 = 0.25f;

    engine::Vec3 toPoint, direction;
    engine::Ref<ZombieBase> zombie;
    bool isTouchZombie = false;
    SlowMotion slowMotion;
};

}  // namespace Orvale
