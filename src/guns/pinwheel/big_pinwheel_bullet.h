#pragma once

#include "guns/pinwheel/pinwheel_item.h"
#include "skills/frame/base_skill.h"

namespace engine {
class ParticleSystem;
}

namespace Orvale {

// The big saw of the pinwheel. It rolls through the enemies, draws those around it in, and stays with a boss.
// After LONGEVITY seconds it bursts and throws out petals. When a petal has come down on the ground, it hurts
// the enemies around the place of the burst once more.
class BigPinwheelBullet : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    // The saw flies along `vector`, a direction whose length counts. The longer the vector is, the harder the
    // saw is pushed. In stick mode the saw bursts at the first enemy.
    void Init(const FiredShot& fired, const engine::Vec3& vector, bool inStickMode);
    void ForceExplode() { isOver = true; }  // the saw bursts in the next frame
    // A saw that is thrown upward starts faster. With a result of 1 its speed is doubled. The result is 0 for
    // throws that go level, down or exactly straight up.
    static float SpeedBonus(engine::Vec3 vector);

private:
    static constexpr float LONGEVITY = 5;  // seconds until the saw bursts

    engine::Routine<> Live() override;
    void OnTriggerEnter(engine::Collider& other) override;
    void OnContactEnter(const engine::Contact& contact) override;
    void HitZombie(engine::Collider& other);
    void StickToBoss();
    void CutAround();   // also chooses the enemies for PullAround
    void CutTouched();  // cuts only enemies whom the disc touches, but more often
    void PullAround();  // draws enemies towards the saw
    void Explode();
    void PlayLoops() const;

    // ---- Set by the saw's template
    engine::Ref<engine::SceneObject> _topPoint;                   // the disc
    engine::Ref<engine::ParticleSystem> _blood, _ground, _trail;  // for cuts, for bounces, and for the flight
    engine::TemplateRef petal;
    int petals = 8;
    float _speed = 6;                // newtons for each metre of `launchVector`
    float _rotateSpeed = 900;        // degrees a second
    float _radiusIntervalSaw = 1;    // the radius of CutAround, as a part of the saw's width
    float _intervalDmgTime = 0.25f;  // seconds between two calls of CutAround
    float _pullRange = 10;           // metres from which enemies are drawn in
    float _pullSpeed = 4;            // metres a second
    ShakeCameraData shake;

    engine::Vec3 launchVector;
    ZombieUtils::Zombies drawnIn;
    bool isStickMode = false;  // the saw bursts at the first enemy
    bool isSticking = false;   // the saw stays with a boss
    bool isOver = false;       // the saw bursts in the next frame, or has burst
};

// One of the blades that fly off when a saw bursts.
class BigPinwheelBulletPetal : public PinwheelItem {
    DESCRIBED(PinwheelItem)
public:
    void Init(const FiredShot& fired, const engine::Vec3& placeOfSaw) {
        FiredItem::Init(fired);
        burstPlace = placeOfSaw;
    }

private:
    engine::Routine<> Live() override;
    void OnMeet(engine::Collider& other, engine::Vec3 point) override;

    float _speed = 50;        // metres a second
    engine::Vec3 burstPlace;  // where the saw has burst, which is also where this petal does its damage
    bool hasLanded = false;
};

}  // namespace Orvale
