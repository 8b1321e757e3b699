#pragma once

#include "guns/pinwheel/pinwheel_item.h"
#include "skills/frame/base_skill.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The big saw of the pinwheel. It rolls through the enemies, draws those around it in, and stays with a boss.
// Then it bursts, and its petals burst once more where they come down.
class BigPinwheelBullet : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    // In stick mode it bursts at the first enemy.
    void Init(const FiredShot& fired, const engine::Vec3& way, bool sticks);
    void ForceExplode() { isOver = true; }
    static float SpeedBonus(engine::Vec3 way);  // for one that is thrown upward

private:
    static constexpr float LONGEVITY = 5;

    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void HitZombie(engine::Collider& other);
    void StickToBoss();
    void Saw();
    void SawNear();
    void PullAround();
    void Explode();
    void SoundItsWay() const;

    // Of its template
    engine::Ref<engine::SceneObject> _topPoint;  // the disc
    engine::Ref<engine::ParticleSystem> _blood, _ground, _trail;
    engine::TemplateRef petal;
    int petals = 8;
    float _speed = 6;  // newtons for each metre of `launchWay`
    float _rotateSpeed = 900, _radiusIntervalSaw = 1, _intervalDmgTime = 0.25f, _pullRange = 10,
          _pullSpeed = 4;
    ShakeCameraData shake;

    engine::Vec3 launchWay;
    ZombieUtils::Zombies drawnIn;
    bool isStickMode = false, isSticking = false, isOver = false;
};

// One of the blades that fly off a saw that bursts.
class BigPinwheelBulletPetal : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    void Init(const FiredShot& fired, const engine::Vec3& sawsPlace) {
        FiredItem::Init(fired);
        burstPlace = sawsPlace;
    }

private:
    engine::Routine<> Live() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    float _speed = 50;  // metres a second
    engine::Vec3 burstPlace;
    bool hasLanded = false;
};

}  // namespace Orvale
