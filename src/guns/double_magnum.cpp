#include "guns/double_magnum.h"

#include "engine/core/random.h"
#include "engine/core/time.h"
#include "guns/bullet_controller.h"
#include "guns/gun_buffs.h"
#include "guns/gun_controller.h"

namespace Orvale {

using namespace engine;

namespace {

Routine<> FireDelay(GunController* gun, bool isRight, float delay) {
    co_await Seconds(delay);
    gun->FireOneSide(isRight);
}

}  // namespace

void DoubleMagnum::HandleShotting() {
    const int right = gunController.bulletController->curBullet(),
              left = gunController.bulletController->curBulletLeft();
    const bool hasPaused = Time::Now() > std::exchange(lasttimeshot, Time::Now()) + 1;
    gunController.isUltimateShooting = right == 1 && left == 1;
    gunController.isTweenShooting = hasPaused && right > 1 && left > 1;
    if (gunController.isUltimateShooting) return;
    if (!gunController.isTweenShooting) DoubleGunBase::HandleShotting();
    GunBuffs::SetInterval(gunController, "Revolvers",
                          gunController.isTweenShooting ? 2 : 1 + Random::Range(-0.1f, 0.1f));
}

void DoubleMagnum::UltimateShooting() {
    for (const float delay : rightgunultimatetrigger)
        gunController.StartRoutine(FireDelay(&gunController, true, delay));
    for (const float delay : leftgunultimatetrigger)
        gunController.StartRoutine(FireDelay(&gunController, false, delay));
}

}  // namespace Orvale
