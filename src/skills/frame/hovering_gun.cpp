#include "skills/frame/hovering_gun.h"

#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/physics/physics.h"
#include "engine/render/effect.h"
#include "game/helpers/d_define.h"
#include "skills/frame/vanish.h"
#include "zombies/body/zombie_utils.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(HoveringGun, factor, lifeTime, speed, startsWithin, loses, sways, _firePosLeft, _firePosRight, shot,
         fxBulletHit, FireLeft, FireRight)

float HoveringGun::HeightOver(Vec3 place, float height) {
    constexpr float kLower = 2, kAboveGround = 0.1f;  // metres
    const Vec3 start = place + Vec3::Up() * kAboveGround;
    const bool isRoofed = Physics::Raycast(start, Vec3::Up(), kInfinity, DDefine::WallLayerMask).has_value();
    return isRoofed ? height - kLower : height;
}

Routine<> HoveringGun::Live() {
    constexpr float kVanishes = 0.25f;  // seconds
    target = {};
    hunt = StartRoutine(Hunt());
    co_await Seconds(lifeTime);
    hunt.Stop();
    co_await AfterHunt();
    SetShooting(false);
    co_await Vanish(Object(), kVanishes);
}

// While the gun shoots (`isNear`), it stays where it is. It only follows its target again when he is farther
// away than `loses`.
Routine<> HoveringGun::Hunt() {
    constexpr float kAppears = 1;   // seconds
    constexpr float kSwayPace = 2;  // a sway to and fro takes about 3 seconds
    co_await Seconds(kAppears);
    for (bool isNear = false;; co_await NextFrame()) {
        if (!target.IsAlive()) {
            isNear = false;
            target = Targets::Nearest(Targets::All(), Position());
        }
        if (target) {
            const Vec3 aim = ZombieUtils::GetTranformOnZombie(*target)->Position();
            const Vec3 above = aim + Vec3::Up() * height;
            isNear = isNear ? Distance(Position(), aim) <= loses : Distance(Position(), above) < startsWithin;
            if (!isNear) SetPosition(MoveTowards(Position(), above, speed * Time::Delta()));
            LookAtTarget();
        }
        SetShooting(isNear);
        SetPosition(Position() +
                    sways * (Random::Range(0.5f, 1.0f) * std::sin(kSwayPace * Time::Now()) * Time::Delta()));
    }
}

void HoveringGun::LookAtTarget() {
    if (target.IsAlive()) Object().LookAt(ZombieUtils::GetTranformOnZombie(*target)->Position());
}

void HoveringGun::SetShooting(bool isOn) { Get<Animator>()->SetBool("Shoot", isOn); }

void HoveringGun::Fire(SceneObject& muzzle) {
    if (!target.IsAlive()) return;
    const Vec3 aim = ZombieUtils::GetTranformOnZombie(*target)->Position();
    Effect::Play(shot, muzzle.Position())->SetEnd(aim);
    Effect::Play(fxBulletHit, aim);
    Hit(*target, factor);
}

}  // namespace Orvale
