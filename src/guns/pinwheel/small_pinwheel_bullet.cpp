#include "guns/pinwheel/small_pinwheel_bullet.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/particle_system.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(SmallPinwheelBullet, blade, _trail, _speed, _rotateSpeed)

void SmallPinwheelBullet::Init(const FiredShot& fired, int slot) {
    FiredItem::Init(fired);
    lifeFactor = 1 + 0.05f * static_cast<float>(slot);  // so the six blades don't burst at the same moment
    _countBounce = 0;
}

Routine<> SmallPinwheelBullet::Live() {
    constexpr float kStill = 0.1f;  // metres a second; a slower blade counts as lying still
    beginMovePos = Position();
    _trail->Play();
    RigidBody& body = *Get<RigidBody>();
    body.SetGravity(false);
    body.SetVelocity({});
    body.SetSpin({});
    body.ApplyForce(Object().Forward() * (_speed * 10));
    for (float age = 0; age < LONGEVITY_MAX * lifeFactor && _countBounce <= MAX_BOUNCE;
         age += Time::Delta()) {
        Grow(/*least=*/1, /*gain=*/3);
        blade->SetLocalTurn(blade->LocalTurn() * Rotation::Euler(0, 0, _rotateSpeed * Time::Delta()));
        co_await NextFrame();
        const bool liesStill = age > LONGEVITY_MIN * lifeFactor && body.Velocity().Length() < kStill;
        if (liesStill) break;
    }
    Explode();
}

void SmallPinwheelBullet::OnTriggerEnter(Collider& other) {
    if (!IsOut()) return;
    Get<RigidBody>()->SetGravity(true);  // the blade flies straight until it meets the first enemy
    if (!Strike(other, shot.damage, DamageType::Normal)) return;
    Show(EffectID::PinwheelSmallBulletZombie, Position(), /*size=*/1);
    Gun().Playsound("04. Impact - 02. Small - 03. Slash", Position(), /*pitch=*/1, /*loop=*/false,
                    /*fadeDuration=*/0, /*volume=*/1);
}

void SmallPinwheelBullet::OnContactEnter(const Contact& contact) {
    if (!IsOut()) return;
    ++_countBounce;                                          // ends the flight in Live
    Strike(contact.other, shot.damage, DamageType::Normal);  // a barrel, a window or another thing
}

void SmallPinwheelBullet::Explode() {
    constexpr float kRadius = 0.5f;  // metres
    Cut(Position(), kRadius, shot.damage);
    Show(EffectID::PinwheelSmallBulletEnvi, Position(), /*size=*/0.5f);
    PlayBurst(/*isBig=*/false, /*volume=*/0.25f, /*pitch=*/Random::Range(0.9f, 1.1f));
}

}  // namespace Orvale
